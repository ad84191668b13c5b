#pragma once

#include "engine/data/Fields.h"

// Up to which level a player gets the beginners' rewards of the top-bar event.
struct ZuziruzUzazuEarlyLevelVariableValue {
    bool IsEnabled = false;
    int LevelCap = 20;

    FIELDS(IsEnabled, (LevelCap, Key("LC")))
};
