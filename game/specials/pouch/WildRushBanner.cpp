#include "game/specials/pouch/WildRushBanner.h"

#include <fmt/format.h>

#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/PlayingUI.h"
#include "game/localization/LocalizationData.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/InputController.h"
#include "game/specials/pouch/WildRush.h"
#include "game/specials/pouch/WildRushBar.h"

COMPONENT(WildRushBanner, OnInfoButtonClick, OnInfoClose);

void WildRushBanner::WildRushTryAgainPopupDisplay() try {
    const int level = ServerDataConfig::CurrentLevelIndex();
    draining_.Stop();
    Object().SetActive(false);
    if (!ExperimentHelper::IsWildRushApplicable() || WildRush::Streak() < 1 || DaviDailyPuzzleController::IsDaviPuzzleLevel())
        return;

    const bool isAnnounced =
        ExperimentHelper::IsEventForeshadowApplicable() && level >= ExperimentHelper::EventForeshadowUnlockLevel();
    StreakObject->SetActive(WildRush::IsUnlocked());
    ForeshadowObject->SetActive(!WildRush::IsUnlocked() && isAnnounced);
    ForeshadowLevelText->SetText(
        fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(Localize::WILDRUSH_EFS_UNLOCKS_AT)),
                    ExperimentHelper::WildRushUnlockLevel()));
    const int border = static_cast<int>(LevelDifficultyIndicator::GetLevelDifficulty(level)) - 1;
    for (int i = 0; i < BorderObjects.Count(); i++)
        BorderObjects[i]->SetActive(i == (border >= 0 && border < BorderObjects.Count() ? border : 0));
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
    AnalyticsSDK::LogActivityEvent("ui_action",
                                   AnalyticsSDK::GetProperties(Extensions::GetCurrentScreenName(InfoObject->Object()), "info",
                                                               "wild_rush_reward", {}, {}, {}, {}, "button_click"));
    InputController::Instance->DisableInput();
    InfoObject->Object().SetActive(true);
    AnalyticsSDK::LogUIViewedEvent(InfoObject->Object(), "wild_rush_reward");
    co_await Seconds(0.5);
    InputController::Instance->EnableInput();
}

Task<> WildRushBanner::OnInfoClose() {
    InputController::Instance->DisableInput();
    InfoObject->Play(Constants::ANIMATIONS::WILD_RUSH_INFO_CLOSE);
    co_await Seconds(0.5);
    InfoObject->Object().SetActive(false);
    InputController::Instance->EnableInput();
}
