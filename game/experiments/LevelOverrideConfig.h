#pragma once

// A level as an experiment changes it.
struct LevelOverrideConfig {
    int Ease = -1;  // above 0: the level's ease
};
