#include "game/events/trainrace/TrainRaceUIController.h"

#include "engine/content/Templates.h"
#include "game/events/shared/DownloadGate.h"
#include "game/events/trainrace/TrainRaceDashboardIcon.h"
#include "game/events/trainrace/TrainRaceDownloadManager.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/events/trainrace/TrainRacePopup.h"
#include "game/events/trainrace/TrainRacePopups.h"
#include "game/events/trainrace/TrainRaceRewardChestAnimation.h"
#include "game/events/trainrace/TrainRaceRewards.h"

COMPONENT(TrainRaceUIController);

static constexpr int NoStation = -1;

void TrainRaceUIController::UpdateEventIcon() { eventIcon->Refresh(); }

Task<bool> TrainRaceUIController::EnsureTrainRaceAssets() {
    const Ref<TrainRaceDownloadManager> downloads = TrainRaceDownloadManager::EnsureInstance();
    return DownloadGate::Pass(
        {.IsThere = TrainRaceEventController::AreTrainRaceAssetsReady,
         .Fetch = [downloads](auto onProgress) { return downloads->DownloadAllStationAssetsAsync(onProgress); },
         .Tag = "TrainRaceUIController.EnsureTrainRaceAssetsThenRun"});
}

// ---- Loading and opening ----

// Of two loads at the same time, the first makes the screen.
template <class Screen>
Task<> TrainRaceUIController::Make(Ref<Screen>* cached, std::string address) {
    if (*cached) co_return;
    const auto loaded = co_await RequestOutcome<TemplateAsset>::Of(address, {.Priority = AddressablesRequestPriority::Critical});
    if (loaded.Error) throw std::runtime_error(loaded.Error->Message);
    if (*cached) co_return;
    const Ref<SceneObject> made = Templates::Make(loaded.Asset->Name, Object());
    *cached = made->Get<Screen>();
    if (*cached) co_return;
    SceneObject::Destroy(made);
    throw std::runtime_error(address + " lacks the component of its screen");
}

// A station that can't be had doesn't keep its screen shut.
template <class Screen>
Task<bool> TrainRaceUIController::OpenPopup(Ref<Screen>* cached, std::string address, std::string operation, int stationIndex,
                                            std::function<void(Screen&)> initialize) try {
    if (popupLoadsInProgress_[operation]) co_return false;
    const Hold loading(popupLoadsInProgress_[operation]);
    if (stationIndex != NoStation)
        co_await TrainRaceDownloadManager::EnsureInstance()->DownloadStationAsync(
            std::clamp(stationIndex, 0, TrainRaceLogic::FinalStageIndex));
    if (*cached && (*cached)->IsClosing()) *cached = nullptr;
    co_await Make(cached, address);
    initialize(**cached);
    (*cached)->Show();
    co_return true;
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceUIController." + operation);
    if (*cached) SceneObject::Destroy((*cached)->Object());
    co_return false;
}

bool TrainRaceUIController::IsOpening() const {
    return std::ranges::any_of(popupLoadsInProgress_, [](const auto& load) { return load.second; });
}

// ---- The popups ----

Task<bool> TrainRaceUIController::OpenEntryPopup(int stageIndex, bool fromAutoOpen) {
    TrainRaceEventController::Instance->PrefetchBotsForEntry(stageIndex);
    return OpenPopup<TrainRaceEntryPopup>(&entryPopup_, entryPopupTemplate, "OpenEntryPopup", stageIndex,
                                          [=](auto& popup) { popup.Initialize(stageIndex, fromAutoOpen); });
}

Task<bool> TrainRaceUIController::OpenCooldownPopup() {
    return OpenPopup<TrainRaceCooldownPopup>(&cooldownPopup_, cooldownPopupTemplate, "OpenCooldownPopup", NoStation,
                                             [](auto& popup) { popup.Initialize(); });
}

Task<bool> TrainRaceUIController::OpenHowToPlay(Shared<TrainRaceStationConfig> station, bool isLastStation) {
    return OpenPopup<TrainRaceHowToPlayScreen>(&howToPlay_, howToPlayTemplate, "OpenHowToPlay", NoStation,
                                               [=](auto& screen) { screen.Initialize(station, isLastStation); });
}

Task<bool> TrainRaceUIController::OpenRacePopup(int stageIndex, bool fromAutoOpen, bool fromEntryPopup) {
    return OpenPopup<TrainRacePopup>(&racePopup_, racePopupTemplate, "OpenRacePopup", stageIndex,
                                     [=](auto& popup) { popup.Initialize(stageIndex, fromAutoOpen, fromEntryPopup); });
}

void TrainRaceUIController::RefreshRaceTracks() try {
    if (racePopup_) racePopup_->RefreshTracks();
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceUIController.RefreshRaceTracks");
}

// ---- A won station ----

Task<> TrainRaceUIController::OpenRacePopupWin(int stageIndex) try {
    if (!co_await OpenPopup<TrainRacePopup>(&racePopup_, racePopupTemplate, "OpenRacePopupWin", stageIndex,
                                            [=](auto& popup) { popup.Initialize(stageIndex, false, false); }))
        co_return;
    racePopup_->PlayWinSequence([=, this] { Run(PrewarmRewardChest(stageIndex)); },
                                [this] {
                                    if (rewardChest_) rewardChest_->Appear();
                                });
    co_await Until([popup = racePopup_] { return !popup; });
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceUIController.OpenRacePopupWin");
    if (racePopup_) SceneObject::Destroy(racePopup_->Object());
}

Task<> TrainRaceUIController::PrewarmRewardChest(int stageIndex) try {
    co_await Make(&rewardChest_, rewardChestTemplate);
    rewardChest_->Prewarm(stageIndex);
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceUIController.PrewarmRewardChest");
}

Task<> TrainRaceUIController::PlayRewardChest(int stageIndex) {
    try {
        co_await Make(&rewardChest_, rewardChestTemplate);
        co_await rewardChest_->Play(stageIndex);
    } catch (...) {
        AnalyticsSDK::LogException("TrainRaceUIController.PlayRewardChest");
        TrainRaceRewardGranter::TryGrantStageReward(stageIndex);
    }
    if (rewardChest_) SceneObject::Destroy(rewardChest_->Object());
}
