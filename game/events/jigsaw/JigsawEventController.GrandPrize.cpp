#include "game/events/jigsaw/JigsawEventController.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/PuzzleDetails.h"
#include "game/events/jigsaw/content/JigsawFrameDownloadManager.h"
#include "game/events/jigsaw/popup/JigsawFrameRewardPopup.h"
#include "game/events/jigsaw/popup/JigsawGrandPrizePopup.h"
#include "game/events/jigsaw/popup/RewardFlight.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/EventDelegatesManager.h"

COMPONENT(JigsawEventController, OnGrandPrizePopupClaimButtonClick);

using FirebaseData::JigsawFrameType;
namespace Words = Constants::AnalyticsConstants;

// ---- Frames ----

static bool IsKnownFrame(const std::string& frameId) { return JigsawFrameDownloadManager::AllJigsawFrameIds().contains(frameId); }

static void OnFrameAchieved(const std::string& frameId) {
    const auto profile = ServerDataConfig::GetCurrentUserProfileInfo();
    if (IsKnownFrame(frameId)) profile->FrameID = frameId;
    profile->PremiumFramesCollected.Add({.ID = frameId});
}

static void LogFrameRewardGranted(const std::string& themeId, JigsawFrameType frame, int completedSets) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::REWARD_GRANTED, {.kingdom = Words::Home::PUZZLE_ALBUM,
                                                                                .phylum = Words::FRAME,
                                                                                .analyticsClass = themeId,
                                                                                .order = NameOf(frame),
                                                                                .value2 = static_cast<float>(completedSets)});
}

bool JigsawEventController::UpdateFrameProgressForCompletedPuzzle(const std::string& bundleName) try {
    const auto theme = JigsawHelper::ThemeOf(ExperimentHelper::GetJigsawThemeDetailsVariableValue(), bundleName);
    if (!theme || !theme->FrameRewards) return false;
    auto& progress = JigsawHelper::ThemeProgress().GetFrameProgress(theme->Identifier);
    progress.PuzzleSetsCompleted.insert(bundleName);
    const int completed = JigsawHelper::CompletedSetsOf(theme->Identifier);

    const JigsawFrameType before = progress.CurrentFrameAchieved;
    for (const auto& [frame, reward] : {std::pair(JigsawFrameType::SILVER, theme->FrameRewards->Silver),
                                        std::pair(JigsawFrameType::GOLD, theme->FrameRewards->Gold)}) {
        if (!reward || completed < reward->RequiredPuzzleSets) continue;
        progress.CurrentFrameIdentifier = reward->Identifier;
        progress.CurrentFrameAchieved = frame;
    }
    if (progress.CurrentFrameAchieved == before) return false;
    OnFrameAchieved(progress.CurrentFrameIdentifier);
    LogFrameRewardGranted(theme->Identifier, progress.CurrentFrameAchieved, completed);
    return IsKnownFrame(progress.CurrentFrameIdentifier);
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.UpdateFrameProgressForCompletedPuzzle");
    return false;
}

// ---- The prize ----

bool JigsawEventController::CountFinishedRun() {
    UpdateXlEventUserProgressOnEventOver();
    return UpdateFrameProgressForCompletedPuzzle(GetBundleNameFromServerData());
}

// For a week that ends although its last chance can't be shown, as when its pictures are gone from the device.
void JigsawEventController::PayUncoveredPuzzleUnseen() {
    if (!GetCurrentPuzzleDetails()) return;
    PayCurrentPuzzle([this] {
        if (HasCompletedAllPuzzles() && CountFinishedRun()) EventDelegatesManager::PublishProfileUpdate();
    }).LandAll();
}

void JigsawEventController::OpenGrandPrizePopup() {
    if (!claim_) claim_ = Run(LoadAndOpenGrandPrizeAsync());
}

// When that fails the prize stays due, and the week stays for it.
Task<> JigsawEventController::LoadAndOpenGrandPrizeAsync() {
    try {
        const InputLock quiet;
        co_await LoadGrandPrizePopupAsync();
        if (grandPrizePopup) grandPrizePopup->Open(GetCurrentPuzzleDetails()->Rewards());
    } catch (...) {
        AnalyticsSDK::LogException("JigsawEventController.OpenGrandPrizePopupInner");
    }
}

void JigsawEventController::OnGrandPrizePopupClaimButtonClick() {
    if (claim_ || !ShouldShowGrandPrize()) return;
    Closing::Click();
    claim_ = Run(AnimateGrandPrizeRewards());
}

Task<> JigsawEventController::AnimateGrandPrizeRewards() {
    try {
        bool hasWonFrame = false;
        const Payment paid = PayCurrentPuzzle([&] { hasWonFrame = CountFinishedRun(); });
        {
            const RewardShowTime time;
            co_await grandPrizePopup->SendOff(paid);
        }
        co_await RewardFlight::OpenEnvelopes(paid);
        if (hasWonFrame) co_await ShowFrameRewardPopup();
    } catch (...) {
        AnalyticsSDK::LogException("JigaswEventController.OnGrandPrizePopupClaimButtonClick");
    }
    if (isLastChance) EndWeek();
    EventManager::Instance->VerifyRunningEvents();
}

Task<> JigsawEventController::ShowFrameRewardPopup() try {
    co_await LoadFrameRewardPopupAsync();
    if (frameRewardPopup) co_await frameRewardPopup->Present();
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.ShowFrameRewardPopup");
}
