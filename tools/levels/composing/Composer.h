#pragma once

#include <optional>

#include "tools/levels/Levels.h"

// One of the countless forms that a level could take, with the special cards planned for it. The same numbers give the same
// level, always. Many give none, and whether one looks good and can be won is for fitting to find out.
std::optional<Level> Compose(int number, int variation);
