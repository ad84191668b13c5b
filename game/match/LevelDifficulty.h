#pragma once

#include "engine/data/Enum.h"

// The kind of a level. An ordinary one is MEDIUM; EASY only keeps its place.
ENUM(LevelDifficulty, EASY, MEDIUM, HARD, SUPER_HARD, BONUS)
