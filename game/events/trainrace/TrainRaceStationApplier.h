#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/events/trainrace/TrainRaceStationConfig.h"

class Image;

// Dresses a view in the art of a station. Its images are named like the sprites of the station, and any may be missing.
class TrainRaceStationApplier : public Component {
public:
    // At once when the station is in memory, otherwise when it has come; until then the view stays as it is.
    void ShowStation(int stageIndex);
    void Apply(Shared<TrainRaceStationConfig> config);
    Event<> Applied;
    Shared<TrainRaceStationConfig> CurrentConfig;

    void SetChestBoxLidFrame(int frameIndex);

private:
    Task<> EnsureStationLoadedAndApply(int stageIndex);

    Refs<Image> stationBackgroundImage = Maybe("StationBackground"), stationBoardImage = Maybe("StationBoard"),
                stationNameBoardImage = Maybe("StationNameBoard"), rewardPanelImage = Maybe("RewardPanel"),
                rewardPillarImage = Maybe("RewardPillar"), stationChestBoxImage = Maybe("StationChestBox"),
                chestBoxBaseImage = Maybe("ChestBoxBase"), chestBoxBaseFrontImage = Maybe("ChestBoxBaseFront"),
                chestBoxLidImage = Maybe("ChestBoxLid"), chestRewardImage = Maybe("ChestReward"),
                positionMarkerImage = Maybe("PositionMarker"), ticketIconImage = Maybe("TicketIcon"),
                trainPlayerBodyImage = Maybe("TrainPlayerBody"), dashboardIconImage = Maybe("DashboardIcon"),
                timerBackgroundImage = Maybe("TimerBackground");
    int wanted_ = -1;
};
