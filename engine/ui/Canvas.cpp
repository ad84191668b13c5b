/*
 * Names the two components; all their methods stand in the header.
 */
#include "engine/ui/Canvas.h"

COMPONENT(Canvas);
COMPONENT(Mask);
