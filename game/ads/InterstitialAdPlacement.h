#pragma once

#include "engine/data/Enum.h"

// After what an ad comes between two levels.
ENUM(InterstitialAdPlacement, OnLevelSuccess, OnLevelFailed, OnLevelQuit)
