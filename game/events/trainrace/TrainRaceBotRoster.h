#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// How the game asks the server for a station's rivals, and what it answers.
struct TrainRaceBotRosterRequest {
    int numberOfBots = 0;
    List<std::string> excludeBots;

    FIELDS(numberOfBots, (excludeBots, Style(EmptyAsNull)))
};

struct TrainRaceBotDto {
    std::string botId, name, avatarId, frameId, badgeId, nameStyleId;

    FIELDS(botId, name, avatarId, frameId, badgeId, nameStyleId)
};

struct TrainRaceBotRosterData {
    List<std::optional<TrainRaceBotDto>> bots;

    FIELDS(bots)
};

struct TrainRaceBotRosterResponse {
    std::string status;
    std::optional<TrainRaceBotRosterData> data;

    FIELDS(status, data)
};
