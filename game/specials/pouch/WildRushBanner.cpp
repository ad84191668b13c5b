#include "game/specials/pouch/WildRushBanner.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/PlayingUI.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/screens/InputLock.h"
#include "game/specials/pouch/WildRush.h"
#include "game/specials/pouch/WildRushBar.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(WildRushBanner, OnInfoButtonClick, OnInfoClose);

void WildRushBanner::WildRushTryAgainPopupDisplay() try {
    draining_.Stop();
    Object().SetActive(false);
    if (!ExperimentHelper::IsWildRushApplicable() || WildRush::Streak() < 1 || DaviDailyPuzzleController::IsDaviPuzzleLevel())
        return;

    StreakObject->SetActive(WildRush::IsUnlocked());
    ForeshadowObject->SetActive(!WildRush::IsUnlocked() && WildRush::IsAnnounced());
    ForeshadowLevelText->SetText(WildRush::Announcement());
    WildRush::ShowBorderOfLevel(BorderObjects);
    Object().SetActive(true);
    // The popup isn't open yet, and may be closed before the bar is empty.
    if (WildRush::IsUnlocked()) draining_ = PlayingUI::Instance->Run(WildRushTryAgainPopupLoseAnim());
} catch (const std::exception& problem) {
    ReportToDevelopers("WildRushTryAgainpPopupDisplay", problem);
}

Task<> WildRushBanner::WildRushTryAgainPopupLoseAnim() {
    const int streak = WildRush::Streak();
    co_await Bar->Drain(streak, 0.1, false);
    WildRush::LogWildRushRankChange(0, streak);
}

Task<> WildRushBanner::OnInfoButtonClick() {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Extensions::GetCurrentScreenName(InfoObject->Object()),
                                    .phylum = Words::Home::INFO,
                                    .analyticsClass = Words::Home::WILD_RUSH_REWARD,
                                    .value3 = Words::BUTTON_CLICK});
    InfoObject->Object().SetActive(true);
    AnalyticsSDK::LogUIViewedEvent(InfoObject->Object(), {.phylum = Words::Home::WILD_RUSH_REWARD});
    co_await InputLock::For(0.5);
}

Task<> WildRushBanner::OnInfoClose() {
    InfoObject->Play(Constants::ANIMATIONS::WILD_RUSH_INFO_CLOSE);
    co_await InputLock::For(0.5);
    InfoObject->Object().SetActive(false);
}
