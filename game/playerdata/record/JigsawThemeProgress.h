#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"

namespace FirebaseData {

ENUM(JigsawFrameType, NONE, SILVER, GOLD)

struct JigsawFrameProgressData {
    std::string CurrentFrameIdentifier;
    JigsawFrameType CurrentFrameAchieved = JigsawFrameType::NONE;
    std::set<std::string> PuzzleSetsCompleted;

    FIELDS(CurrentFrameIdentifier, CurrentFrameAchieved, PuzzleSetsCompleted)
};

// How close the player is to the profile frames of each jigsaw theme.
struct JigsawThemeProgress {
    std::string FirstPlayedTheme;
    std::map<std::string, JigsawFrameProgressData> FrameProgress;

    // A theme that the player meets for the first time gets its entry here.
    JigsawFrameProgressData& GetFrameProgress(const std::string& theme) { return FrameProgress[theme]; }

    FIELDS(FirstPlayedTheme, FrameProgress)
};

}
