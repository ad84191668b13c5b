#include "game/events/trainrace/TrainRaceStationApplier.h"

#include "engine/ui/Image.h"
#include "game/events/trainrace/TrainRaceDownloadManager.h"

COMPONENT(TrainRaceStationApplier, SetChestBoxLidFrame);

static void Paint(const Refs<Image>& images, const std::string& sprite) {
    if (sprite.empty()) return;
    for (const Ref<Image>& image : images) image->SetSprite(sprite);
}

void TrainRaceStationApplier::ShowStation(int stageIndex) {
    wanted_ = stageIndex;
    const Ref<TrainRaceDownloadManager> downloads = TrainRaceDownloadManager::EnsureInstance();
    if (const auto station = downloads->GetCachedStation(stageIndex))
        Apply(station);
    else
        downloads->Run(EnsureStationLoadedAndApply(stageIndex));  // the view may not be shown yet
}

Task<> TrainRaceStationApplier::EnsureStationLoadedAndApply(int stageIndex) {
    const auto station = co_await TrainRaceDownloadManager::Instance->DownloadStationAsync(stageIndex);
    if (stageIndex == wanted_) Apply(station);
}

void TrainRaceStationApplier::Apply(Shared<TrainRaceStationConfig> config) try {
    if (!config) return;
    CurrentConfig = config;
    Paint(stationBackgroundImage, config->StationBackground);
    Paint(stationBoardImage, config->StationBoard);
    Paint(stationNameBoardImage, config->StationNameBoard);
    Paint(rewardPanelImage, config->RewardPanel);
    Paint(rewardPillarImage, config->RewardPillar);
    Paint(stationChestBoxImage, config->StationChestBox);
    Paint(chestBoxBaseImage, config->ChestBoxBase);
    Paint(chestBoxBaseFrontImage, config->ChestBoxBaseFront);
    Paint(chestRewardImage, config->ChestReward);
    Paint(positionMarkerImage, config->PositionMarker);
    Paint(ticketIconImage, config->TicketIcon);
    Paint(trainPlayerBodyImage, config->TrainPlayerBody);
    Paint(dashboardIconImage, config->DashboardIcon);
    Paint(timerBackgroundImage, config->TimerBackground);
    SetChestBoxLidFrame(0);
    Applied();
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceStationApplier.Apply");
}

void TrainRaceStationApplier::SetChestBoxLidFrame(int frameIndex) {
    if (CurrentConfig && CurrentConfig->ChestBoxLidFrames.Has(frameIndex))
        Paint(chestBoxLidImage, CurrentConfig->ChestBoxLidFrames[frameIndex]);
}
