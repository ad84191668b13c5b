#include "game/attempt/GivingUp.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LevelExit.h"
#include "game/attempt/LostLevel.h"
#include "game/attempt/PlayingHandle.h"
#include "game/device/AudioManager.h"
#include "game/events/EventManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviZovoraziManager.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Screens.h"
#include "game/hud/Wallet.h"
#include "game/localization/LocalizationData.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/pouch/WildRush.h"

using LocalizationData::GetLocalizedString;

COMPONENT(GivingUp, OnExitButton);

// ---- The question ----

void GivingUp::OnExitButton() {
    ProcessConfig::Instance->IsPopupProcessing = false;
    const bool isDirect =
        PlayingHandle::IsClimbingCastle() || (Wallet::Instance->GetIsWalletEmpty() && LostLevel::IsMysteryRewardDue());
    OnLeaveButtonClick([isDirect] { Instance->OnExitButtonClick(isDirect, true); });
}

void GivingUp::OnLeaveButtonClick(Action action) {
    if (ProcessConfig::IsBusy()) return;
    GaveUp->Tap.Clear();
    GaveUp->Tap.Add(this, [this, action] { Abandon(action, true); });

    const bool losesProgress = EventManager::Instance && !EventManager::Instance->GetQuitScreenEvents().empty();
    if (!losesProgress && !ExperimentHelper::IsLivesApplicable()) return Abandon(action, false);

    AudioManager::Instance->OnPopupOpenSound(0.15f);
    LevelLeavePopupInfoText->SetText(GetLocalizedString(Localize::POPUP_LEAVE_INFO_01) + "\n" +
                                     GetLocalizedString(Localize::POPUP_LEAVE_INFO_02));
    LevelLeavePopupBottomText->SetKey(WildRush::IsAtStake() ? "popup/lose_streaks" : "popup/lose_rewards");
    if (LevelDifficultyIndicator::Instance) LevelDifficultyIndicator::Instance->UpdatePlayingAreaDifficultyIndicator();
    if (DaviZovoraziManager::Instance) DaviZovoraziManager::Instance->SetupQuitPanel();
    Extends::OpenPopup(LeaveGame, [this] { AnalyticsSDK::LogUIViewedEvent(*LeaveGame, AnalyticsSDK::InLevel({})); });
}

void GivingUp::Abandon(const Action& action, bool isConfirmed) try {
    if (ProcessConfig::IsBusy() || _levelAbandonTriggered) return;
    _levelAbandonTriggered = true;
    if (isConfirmed) {
        if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) AudioManager::Instance->OnButtonClick();
        PlayingHandle::Instance->LogButtonClickEvent(GaveUp->Object(), Constants::AnalyticsConstants::Game::GIVE_UP);
    }
    action();
    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::LEVEL_ABANDON);
} catch (...) {
    _levelAbandonTriggered = false;
    AnalyticsSDK::LogException(isConfirmed ? "PlayingHandle.OnLeaveButtonClick.GaveUpConfirm"
                                           : "PlayingHandle.OnLeaveButtonClick.DirectAbandon");
}

// ---- The answer ----

void GivingUp::OnExitButtonClick(bool IsDirectClose, bool shouldPlayButtonSound) {
    if (ProcessConfig::IsBusy()) return;
    if (shouldPlayButtonSound) AudioManager::Instance->OnButtonClick();
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel()) ProcessConfig::Instance->UpdateScoreForWildRush = WinOrLose::LOSE;
    isUserLost = true;

    if (LeaveGame && LeaveGame->IsActiveInScene())
        Extends::ClosePopup(LeaveGame, [=, this] { HandleExitButtonClick(IsDirectClose, shouldPlayButtonSound); });
    else
        HandleExitButtonClick(IsDirectClose, shouldPlayButtonSound);
}

void GivingUp::HandleExitButtonClick(bool IsDirectClose, bool shouldPlayButtonSound) {
    PlayingHandle& attempt = *PlayingHandle::Instance;
    if (IsDirectClose) {
        attempt.IsLevelFailed = true;
        attempt.LogGiveUpEvent();
        PlayingHandle::NotifyTrainRace(TrainRaceLogic::OnLevelQuit, "PlayingHandle.NotifyTrainRaceLevelQuit");
        DaviDailyPuzzleController::IsDaviPuzzleLevel() ? attempt.LogDaviLevelLoseEvent() : attempt.LogLevelLostEvent();
        AudioManager::Instance->Set_BackgroundClip(AudioManager::DashboardMusic, true);
        LevelExit::Instance->HandleSceneChange(false, Constants::SceneName::DASHBOARD, LevelWinIntertitialAdType::LEVEL_FAILED,
                                               false);
        AnalyticsSDK::SendEventsToServer(false);
        return;
    }
    if (ProcessConfig::IsBusy() || ProcessConfig::Instance->IsAdDisplaying) {
        // The level goes on, and the player may leave it later.
        _levelAbandonTriggered = isUserLost = false;
        return;
    }
    if (shouldPlayButtonSound) AudioManager::Instance->OnButtonClick();
    attempt.Lose();
}
