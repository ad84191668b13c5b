#pragma once

#include "engine/data/Enum.h"

ENUM(MilestoneRewardStatus, UNACHIEVED, ACHIEVED, CLAIMED)
