#pragma once

#include "engine/data/Enum.h"

// Where the game offers something for watching an ad.
ENUM(AdPlacement, OnLevelStart, OnLevelEnd, OnExtraCards, OnExtraCoinAtLevelWin, OnFreeSpinWithAds, ExtraLifes, MovieNight)
