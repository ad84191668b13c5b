#pragma once

#include "engine/data/Enum.h"

// How kindly a level is dealt.
ENUM(LevelEase, None, Easy, EasyMedium, Medium, MediumHard, Hard, SuperHard)
