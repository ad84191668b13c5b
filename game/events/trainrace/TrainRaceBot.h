#pragma once

#include <string>

#include "engine/data/Fields.h"

// An opponent on the train race's track.
struct TrainRaceBot {
    std::string BotId;
    std::string Name;
    std::string AvatarId;
    std::string FrameId;
    std::string BadgeId;
    std::string NameStyleId;
    int Score = 0;
    bool IsVisible = false;
    int LastViewedScore = 0;

    FIELDS((BotId, Style(EmptyAsNull)), (Name, Style(EmptyAsNull)), (AvatarId, Style(EmptyAsNull)), (FrameId, Style(EmptyAsNull)),
           (BadgeId, Style(EmptyAsNull)), (NameStyleId, Style(EmptyAsNull)), Score, IsVisible, LastViewedScore)
};
