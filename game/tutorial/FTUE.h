#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// One step of the tutorials inside a level: what is said, where, and which cards it points at.
struct FTUE {
    std::string FtueName;
    int Level = 0;  // -1: started by name, on any level
    List<float> TipPosition;
    int BoxVersion = 0;
    std::string FtueText;
    List<int> CardIndex;
    std::string HighlightType;
    bool ShowPointingHand = false;
    List<float> PointingHandOffset;
    std::string FtueType;
    std::string ObstacleName;

    FIELDS(FtueName, Level, TipPosition, BoxVersion, FtueText, CardIndex, HighlightType, ShowPointingHand, PointingHandOffset,
           FtueType, ObstacleName)
};
