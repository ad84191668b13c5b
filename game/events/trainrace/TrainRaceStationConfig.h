#pragma once

#include <string>

#include "engine/content/Assets.h"
#include "engine/data/List.h"

// The sprites of one station of the train race. It is downloaded, as the record "TrainRaceStationConfig_1" to "_3".
struct TrainRaceStationConfig {
    int Station = 1;
    std::string TrainPlayerBody, OpponentsToken;
    std::string StationBackground, StationBoard, StationNameBoard, RewardPanel, RewardPillar, TimerBackground;
    std::string StationChestBox, ChestBoxBase, ChestBoxBaseFront, ChestReward;
    List<std::string> ChestBoxLidFrames;  // as it opens
    std::string PositionMarker, TicketIcon, DashboardIcon;
    std::string TicketSpriteAsset;  // the ticket within texts

    FIELDS(Station, TrainPlayerBody, StationBackground, StationBoard, StationNameBoard, RewardPanel, RewardPillar,
           StationChestBox, ChestBoxBase, ChestBoxBaseFront, ChestBoxLidFrames, ChestReward, PositionMarker, TicketIcon,
           TicketSpriteAsset, OpponentsToken, DashboardIcon, TimerBackground)
};

// Where the three are found. It comes with the game.
struct TrainRaceStationCatalog {
    AssetReference station1Config, station2Config, station3Config;

    FIELDS(station1Config, station2Config, station3Config)
};
