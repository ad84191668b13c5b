/*
 * Registers the component; its one setting is declared in the header.
 */
#include "game/tutorial/IntroducationConfig.h"

COMPONENT(IntroducationConfig);
