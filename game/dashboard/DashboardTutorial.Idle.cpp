#include "game/dashboard/DashboardTutorial.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/ScriptableDataExtension.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

using namespace ServerDataConfig;
namespace Words = Constants::AnalyticsConstants;

ENLIST(DashboardAutoOpen::OnTurnBegins, [] {
    if (const auto tutorial = DashboardTutorial::Instance; tutorial && tutorial->IsLevelPlayButtonTutorial)
        tutorial->CloseLevelPlayButtonTutorial();
});
ENLIST(DashboardAutoOpen::OnNothingPending, [] {
    if (DashboardTutorial::Instance) DashboardTutorial::Instance->OnDashboardAutoEventComplete();
});

namespace {

bool ShouldTrackIdleTime() { return CurrentLevelIndex() < 31; }
bool IsPopupPending() { return DashboardAutoOpen::Instance && DashboardAutoOpen::Instance->CheckPendingPopup(false); }

void LogHint(const char* screen) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::FTUE,
                                   AnalyticsSDK::BeforeAttempt({.kingdom = screen, .phylum = Words::Home::PLAY}));
}

}

bool DashboardTutorial::IsLevelStartPopupOpen() {
    return StackExtension::IsContain(StackManager::Instance->PeekScreen(), "LevelStart");
}

bool DashboardTutorial::IsLevelStartPopupFTUEShowing() const {
    return IsLevelStartPopupOpen() && (CreditCostTutorial->IsActive() || ZovoraziBoosters::Instance->IsCrumpledTutorialShown());
}

bool DashboardTutorial::ShoudShowPlayFTUE() const {
    if (ProcessConfig::Instance->IsLogging) return false;
    if (StackExtension::IsNullable()) return !isPlayButtonFTUEShown;
    return IsLevelStartPopupOpen() && !isPopupPlayButtonFTUEShown;
}

bool DashboardTutorial::IsWatchingForIdleness() const {
    return IsFirstBuildTaskCompleted && ShouldTrackIdleTime() && ShoudShowPlayFTUE();
}

bool DashboardTutorial::ShouldResetUserActivity() const {
    if (!IsWatchingForIdleness()) return false;
    if (ProcessConfig::IsBusy() || IsLevelStartPopupFTUEShowing() || IsTutorialEnable) return true;
    return IsPopupPending() ? !IsLevelStartPopupOpen() : Extensions::HasUserInteracted();
}

void DashboardTutorial::OnFrame() {
    if (IsLevelPlayButtonTutorial) {
        // At the level of the task tutorial it stays until something opens.
        const bool yieldsToTap = CurrentLevelIndex() != FirebaseData::ConstantData()->TaskBuildFTUELevelIndex;
        if ((yieldsToTap && Extensions::HasUserInteracted()) || !StackExtension::IsNullable()) CloseLevelPlayButtonTutorial();
    }
    if (ShouldResetUserActivity()) ResetUserActivity();
}

void DashboardTutorial::OnDashboardAutoEventComplete() {
    if (IsWatchingForIdleness()) ResetUserActivity();
}

void DashboardTutorial::ResetUserActivity() {
    isUserActive = true;
    LevelStartPlayButtonHandTutorial->SetActive(false);
    PlayTipFTUEHand->SetActive(false);
    StartTrackingIdleTime();
}

void DashboardTutorial::StartTrackingIdleTime() {
    idleRoutine.Stop();
    if (ShouldTrackIdleTime()) idleRoutine = Run(TrackIdleTime());
}

// The hand comes after two quiet periods in a row.
Task<> DashboardTutorial::TrackIdleTime() {
    while (ShoudShowPlayFTUE()) {
        co_await Seconds(FirebaseData::ConstantData()->HomeIdleThreshold);
        if (std::exchange(isUserActive, false) || !ShoudShowPlayFTUE()) continue;
        if (StackExtension::IsNullable()) {
            ShowPlayHint();
        } else {
            LogHint(Words::Home::LEVEL_PREP);
            isPopupPlayButtonFTUEShown = true;
            LevelStartPlayButtonHandTutorial->SetActive(!HandTutorial->IsActive());
        }
    }
}

void DashboardTutorial::ShowPlayHint() {
    LogHint(Words::ScreenName::HOME);
    isPlayButtonFTUEShown = IsTutorialEnable = IsLevelPlayButtonTutorial = true;
    PlayTipFTUE->SetActive(true);
    PlayTipFTUEHand->SetActive(true);
    LiftPlayButton(true);
}

void DashboardTutorial::CloseLevelPlayButtonTutorial() {
    IsTutorialEnable = IsLevelPlayButtonTutorial = false;
    PlayTipFTUE->SetActive(false);
    LiftPlayButton(false);
}

void DashboardTutorial::LiftPlayButton(bool isLifted) {
    using namespace Constants::SortingOrder;
    const auto sort = [isLifted](const Ref<SceneObject>& object, int during, int after) {
        if (object) ScriptableDataExtension::AddCanvas(*object, isLifted ? during : after);
    };
    const ZovoraziBoosters& boosters = *ZovoraziBoosters::Instance;
    sort(PlayButton, PlayButtonFTUE, PlayButtonPostFTUE);
    sort(boosters.InfiniteBoosterTimerUI, PlayButtonInfinteTimerFTUE, PlayButtonInfinteTimerPostFTUE);
    sort(boosters.InfiniteBoosterIcon, PlayButtonInfinteIconFTUE, PlayButtonInfinteIconPostFTUE);
    sort(boosters.TwoXRewardsIndicator, PlayButton2xIconFTUE, PlayButton2xIconPostFTUE);
}

void DashboardTutorial::ResetLevelStartFTUE() {
    isPopupPlayButtonFTUEShown = false;
    LevelStartPlayButtonHandTutorial->SetActive(false);
}
