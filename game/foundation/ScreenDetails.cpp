#include "game/foundation/ScreenDetails.h"

COMPONENT(ScreenDetails);
