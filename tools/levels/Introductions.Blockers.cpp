#include "tools/levels/Levels.h"

std::map<int, Level> BlockerIntroductions() { return {}; }
