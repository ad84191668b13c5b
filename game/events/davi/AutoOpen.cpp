#include "engine/time/Wait.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/davi/CoinHarvestTimeHandle.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/events/davi/Common.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/events/davi/DaviDownloadManager.h"
#include "game/events/davi/DaviLevels.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"

// When the dog's popups open by themselves. The question about notifications is in NotificationPrompt.cpp.

using namespace Davi;
using namespace ServerDataConfig;
using Constants::PlayerPrefsKeys::DAVI_PRE_LEVEL_POPUP_LAST_SHOWN_LEVEL;
namespace Words = Constants::AnalyticsConstants;
using enum PopupName;

namespace {

CoinHarvestUI& Dog() { return *CoinHarvestUI::Instance; }

// ---- The crate ----

bool IsCrateShown() { return CoinHarvestUI::Instance && Dog().IsCrateIconShown(); }

bool IsArrivalDue() { return !IsSet(CRATE_DROP_ANIMATION) && CurrentLevelIndex() == DaviLevels::CrateDrop(); }
void DropCrate() { DashboardTutorial::Instance->CheckKennelArrivalEvent(); }

bool IsProgressDue() { return IsCrateShown() && IsSet(SHOULD_SHOW_USER_LEVEL_PROGRESS); }
void ShowProgress() { Dog().Run(Dog().ShowUserLevelCrateProgressAnimation()); }

bool IsRewardDue() {
    return IsCrateShown() && !IsSet(SHOULD_SHOW_USER_LEVEL_PROGRESS) && CurrentLevelIndex() == DaviLevels::KennelReveal();
}
void OpenCrate() {
    if (!IsCrateShown()) return;
    Dog().Run(Dog().OpenFullCrate());
}

void RevealPet() {
    Dog().OnKennelTimerComplete();
    Dog().CanPlayPetRevealAnimation();
}

// ---- Feeding ----

bool IsIconUntouched() { return CoinHarvestUI::IsDogFeedSystemEnabled() && !IsSet(StaticData::HarvestIcon); }

// Who finds him asleep has fed him, on another device.
bool WasFedElsewhere() { return IsIconUntouched() && !CoinHarvestTimeHandle::IsPetAvailable(); }
void MarkIconTouched() { Set(StaticData::HarvestIcon); }

void LogFeedMeFtue(int popupScore) try {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::FTUE,
        AnalyticsSDK::BeforeAttempt(
            {.kingdom = Words::ScreenName::HOME, .phylum = Words::Home::FEED_ME, .value2 = float(popupScore)}));
} catch (...) {
    AnalyticsSDK::LogException("LogFeedMeFtue");
}

bool IsTutorialDue() { return IsIconUntouched() && CoinHarvestTimeHandle::IsPetAvailable() && !Player().hasUserSeenFeedMeFTUE; }
void ShowTutorial() {
    DashboardTutorial::Instance->CheckHarvestTutorial();
    LogFeedMeFtue(DashboardAutoOpen::GetPopupScore(PET_FEED_ME_FTUE));
}

// It is asked for while the home screen is still starting, which then begins its own music.
Task<> ShowYardOnceStarted() {
    co_await NextFrame();
    Dog().ShowDaviActivityScreen();
}
void ShowYard() { Dog().Run(ShowYardOnceStarted()); }

// ---- The daily puzzle ----

bool IsLost() {
    return ExperimentHelper::IsDaviDailyPuzzleEnabled() && CoinHarvestUI::IsDogFeedSystemEnabled() &&
           Player().shouldShowDaviLostPopup;
}
void ShowLost() try {
    if (!CoinHarvestUI::Instance) return;
    Dog().ShowDaviLostPopup();
} catch (...) {
    AnalyticsSDK::LogException("DashboardAutoOpen", "GetDaviLostPopup");
}

int LevelsPlayedToday() {
    return Player().DaviDailyPuzzleProgress ? Player().DaviDailyPuzzleProgress->PreLevelPopupLevelsToday : 0;
}

bool ShouldShowPreLevelPopup() try {
    if (!ExperimentHelper::IsDaviDailyPuzzleEnabled() || CoinHarvestUI::IsTodaysPuzzleSolved()) return false;
    if (!Player().hasUserSeenFeedMeFTUE || LevelsPlayedToday() < ExperimentHelper::GetDaviPreLevelPopupShow()) return false;
    const int last = Preferences::GetInt(DAVI_PRE_LEVEL_POPUP_LAST_SHOWN_LEVEL);
    return last < 1 || LevelsPlayedToday() - last >= ExperimentHelper::GetDaviPreLevelPopupCooldown();
} catch (...) {
    AnalyticsSDK::LogException("GetPreDaviLevelAutoPopup.rule");
    return false;
}

bool IsPuzzleDue() { return DaviDownloadManager::Instance && ShouldShowPreLevelPopup(); }
void OfferPuzzle() try {
    if (!DashboardAutoOpen::IsAfterLevel()) return;
    Preferences::SetInt(DAVI_PRE_LEVEL_POPUP_LAST_SHOWN_LEVEL, LevelsPlayedToday());
    if (!DaviDashboardManager::Instance) return;
    DaviDashboardManager::Instance->OnDaviLevelButtonClick(false);
} catch (...) {
    AnalyticsSDK::LogException("DashboardAutoOpen", "GetPreDaviLevelAutoPopup");
}

}

ENLIST(PopupCatalogue, {CRATE_ARRIVAL, IsArrivalDue, DropCrate});
ENLIST(PopupCatalogue, {CRATE_PROGRESS, IsProgressDue, ShowProgress});
ENLIST(PopupCatalogue, {CRATE_REWARD_POPUP, IsRewardDue, OpenCrate});
ENLIST(PopupCatalogue, {PET_UNLOCK, CoinHarvestUI::IsKennelUnlocked, RevealPet});
ENLIST(PopupCatalogue, {PET_FEED_ME_STATE, WasFedElsewhere, MarkIconTouched});
ENLIST(PopupCatalogue, {PET_FEED_ME_FTUE, IsTutorialDue, ShowTutorial});
ENLIST(PopupCatalogue, {PET_ACTIVITY, AutoOpenCatalogue::NeverDue, ShowYard});
ENLIST(PopupCatalogue, {DAVI_LOST_POPUP, IsLost, ShowLost});
ENLIST(PopupCatalogue, {PRE_DAVI_LEVEL_AUTO_OPEN_POPUP, IsPuzzleDue, OfferPuzzle});
