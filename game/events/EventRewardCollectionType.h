#pragma once

#include "engine/data/Enum.h"

// How a live event hands out a reward: as it is, in a chest to open, saved up in the bank, or several at once.
ENUM(EventRewardCollectionType, AdHoc, Chest, BonusBank, Bundle)
