"""Everything that an area's file draws with."""

import math
from random import Random

from ..colours import *
from ..shapes import *
from ..stage import HIGH, WIDE, Area
from .building import *
from .emblems import *
from .figures import *
from .furniture import *
from .lights import *
from .nature import *
from .ruin import *
from .tableware import *
