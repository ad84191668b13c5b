#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

// One step of the tutorials inside a level: what is said, where, and which cards it points at. Places are in the table's units.
struct FTUE {
    std::string FtueName;
    int Level = 0;            // -1: started by name, on any level
    List<float> TipPosition;  // of the middle of the box's left edge
    int BoxVersion = 0;       // 2: the narrow box
    std::string FtueText;
    List<int> CardIndex;
    std::string HighlightType;  // NONE, GREEN or YELLOW
    bool ShowPointingHand = false;
    List<float> PointingHandOffset;
    std::string FtueType;  // ACTION waits for the player; TIMED also ends when it has been read
    std::string ObstacleName;
    Shared<FTUE> ftue;  // follows at once; only built-in tutorials have a second step

    FIELDS(FtueName, Level, TipPosition, BoxVersion, FtueText, CardIndex, HighlightType, ShowPointingHand, PointingHandOffset,
           FtueType, ObstacleName)
};
