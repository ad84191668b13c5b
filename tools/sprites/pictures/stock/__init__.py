"""Everything that a picture is composed of: the castle's stock, things borrowed from its areas, and the world outside."""

from areas.places.a01_castle import gatehouse, keep, mountain, rainbow
from areas.places.a03_meeting_room import hearth, knitting
from areas.places.a05_garden import footbridge
from areas.places.a06_water_sport import beach_ball, jetty, life_ring, lighthouse, sandcastle, shell, starfish, yacht
from areas.places.a09_library import owl
from areas.places.a10_mini_golf import toadstool
from areas.places.a12_camp_site import fox, hamper
from areas.stock import *

from .beasts import *
from .birds import *
from .buildings import *
from .keepsakes import *
from .land import *
from .plants import *
from .sea import *
from .sweets import *
from .things import *
from .vehicles import *
