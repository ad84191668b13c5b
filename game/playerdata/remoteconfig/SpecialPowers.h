#pragma once

#include "engine/data/Enum.h"

namespace FirebaseData {

// Boosters and rewards by number, as stocks, stores and chests store them.
ENUM(SpecialPowers, DiceCards, CrumpledCards, Undo, WildCard, Plus5Card, Coins, WindMill, Coins1, Coins2, Coins3, InfiniteSlicer,
     InfiniteDice, InfiniteWindMill, x2, InfiniteLife, JigsawPuzzlePiece, None)

}
