#pragma once

#include "engine/data/Enum.h"

// How the last level ended, for the score animation of the Viro Duve event on the home screen.
ENUM(WinOrLose, EMPTY, WIN, LOSE)
