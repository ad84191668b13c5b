#include "game/attempt/PlayingHandle.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/events/EventManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviZovoraziManager.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/Wallet.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/PlayingScore.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/pouch/WildRush.h"
#include "game/tutorial/FirstTimeUserInterface.h"

using LocalizationData::GetLocalizedString;

void PlayingHandle::OnPauseButtonClick() {
    LogButtonClickEvent(*PlayingUI::Instance->PauseBtn, "pause");
    LogGameStatusEvent();

    const bool isTutorialShown = FirstTimeUserInterface::Instance && FirstTimeUserInterface::Instance->IsTutorialProcessing;
    if (ProcessConfig::Instance->InProcess(false) || Unrest::Holds(Unrest::Leaving) || isTutorialShown ||
        BoardManager::Instance->IsLevelComplete())
        return;

    GameManager::HideHints();
    PlayingUI::Instance->OpenPauseMenu();
}

void PlayingHandle::ClosePauseButtonClick() {
    LogButtonClickEvent(*PlayingUI::Instance->PauseGame, "give_up");
    GameManager::Instance->Current_Game_State = Game_States::PLAY;
    if (ProcessConfig::Instance->InProcess(false)) return;
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    AudioManager::Instance->OnButtonClick();

    const auto leave = [this] {
        if (!GameManager::Instance->IsBonusLevel) PlayingScore::Instance->AddCoins(Wallet::Instance->walletValue);
        UpdateLevelRetriesCount();
        OnExitButtonClick(true, true);
    };
    Extends::CloseStacks(PlayingUI::Instance->PauseGame, [this, leave] {
        GameManager::HideHints();
        PlayingUI::Instance->ShowPauseButton(true);
        OnLeaveButtonClick(leave);
    });
}

void PlayingHandle::CloseSpecialPauseButtonClick() {
    if (ProcessConfig::Instance->InProcess(false)) return;
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    AudioManager::Instance->OnButtonClick();
    StackManager::Instance->SetBackButtonCompleteAction(
        [] { StackManager::Instance->OnBackBtn(); }, [this] { OnLeaveButtonClick([this] { OnExitButtonClick(true, true); }); });
}

void PlayingHandle::OnLeaveButtonClick(Action action) {
    if (ProcessConfig::Instance->InProcess(false)) return;
    PlayingUI& screen = *PlayingUI::Instance;
    screen.GaveUp->Tap.Clear();
    screen.GaveUp->Tap.Add(this, [this, action] { Abandon(action, true); });

    const bool losesProgress = EventManager::Instance && !EventManager::Instance->GetQuitScreenEvents().empty();
    if (!losesProgress && !ExperimentHelper::IsLivesApplicable()) return Abandon(action, false);

    AudioManager::Instance->OnPopupOpenSound(0.15f);
    screen.LevelLeavePopupInfoText->SetText(GetLocalizedString(Localize::POPUP_LEAVE_INFO_01) + "\n" +
                                            GetLocalizedString(Localize::POPUP_LEAVE_INFO_02));
    screen.LevelLeavePopupBottomText->SetKey(WildRush::IsAtStake() ? "popup/lose_streaks" : "popup/lose_rewards");
    if (LevelDifficultyIndicator::Instance) LevelDifficultyIndicator::Instance->UpdatePlayingAreaDifficultyIndicator();
    if (DaviZovoraziManager::Instance) DaviZovoraziManager::Instance->SetupQuitPanel();
    Extends::OpenPopup(screen.LeaveGame, [] {
        AnalyticsSDK::LogUIViewedEvent(*PlayingUI::Instance->LeaveGame, {}, {}, ServerDataConfig::LevelIndexForAnalytics(),
                                       ServerDataConfig::LevelAttemptsForAnalytics());
    });
}

void PlayingHandle::Abandon(const Action& action, bool isConfirmed) try {
    if (ProcessConfig::Instance->InProcess(false) || _levelAbandonTriggered) return;
    _levelAbandonTriggered = true;
    if (isConfirmed) {
        if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) AudioManager::Instance->OnButtonClick();
        LogButtonClickEvent(PlayingUI::Instance->GaveUp->Object(), "give_up");
    }
    action();
    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::LEVEL_ABANDON);
} catch (...) {
    _levelAbandonTriggered = false;
    AnalyticsSDK::LogException(isConfirmed ? "PlayingHandle.OnLeaveButtonClick.GaveUpConfirm"
                                           : "PlayingHandle.OnLeaveButtonClick.DirectAbandon");
}

bool PlayingHandle::IsClimbingCastle() {
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) return false;
    // A climb whose event was taken back waits for the next one.
    if (!EventManager::Instance || !EventManager::Instance->GetZerirarCastleEvent()) return false;
    const auto& events = ServerDataConfig::Data()->ConstantData->UserEventProgressList;
    return events && events->ZerirarCastle && events->ZerirarCastle->IsClimbing();
}

void PlayingHandle::OnExitButton() {
    ProcessConfig::Instance->IsPopupProcessing = false;
    const bool isDirect = IsClimbingCastle() || (Wallet::Instance->GetIsWalletEmpty() && IsMysteryRewardDue());
    OnLeaveButtonClick([isDirect] { Instance->OnExitButtonClick(isDirect, true); });
}

void PlayingHandle::OnExitButtonClick(bool IsDirectClose, bool shouldPlayButtonSound) {
    if (ProcessConfig::Instance->InProcess(false)) return;
    if (shouldPlayButtonSound) AudioManager::Instance->OnButtonClick();
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel()) ProcessConfig::Instance->UpdateScoreForWildRush = WinOrLose::LOSE;
    GameUIManager::Instance->isUserLost = true;

    const Ref<SceneObject>& popup = PlayingUI::Instance->LeaveGame;
    if (popup && popup->IsActiveInScene())
        Extends::CloseStacks(popup, [=, this] { HandleExitButtonClick(IsDirectClose, shouldPlayButtonSound); });
    else
        HandleExitButtonClick(IsDirectClose, shouldPlayButtonSound);
}

void PlayingHandle::NotifyTrainRace(void (*notify)(), const char* tag) try {
    const auto race = EventManager::Instance ? EventManager::Instance->GetTrainRaceEvent() : nullptr;
    if (race && race->IsEnabled) notify();
} catch (...) {
    AnalyticsSDK::LogException(tag);
}

void PlayingHandle::HandleExitButtonClick(bool IsDirectClose, bool shouldPlayButtonSound) {
    const bool isDogPuzzle = DaviDailyPuzzleController::IsDaviPuzzleLevel();
    if (IsDirectClose) {
        IsLevelFailed = true;
        LogGiveUpEvent();
        NotifyTrainRace(TrainRaceLogic::OnLevelQuit, "PlayingHandle.NotifyTrainRaceLevelQuit");
        isDogPuzzle ? LogDaviLevelLoseEvent() : LogLevelLostEvent();
        AudioManager::Instance->Set_BackgroundClip(AudioManager::DashboardMusic, true);
        GameUIManager::Instance->HandleSceneChange(false, "Dashboard", LevelWinIntertitialAdType::LEVEL_FAILED, false);
        AnalyticsSDK::SendEventsToServer(false);
        return;
    }
    if (ProcessConfig::Instance->InProcess(false) || ProcessConfig::Instance->IsAdDisplaying) {
        // The level goes on, and the player may leave it later.
        _levelAbandonTriggered = false;
        GameUIManager::Instance->isUserLost = false;
        return;
    }
    if (shouldPlayButtonSound) AudioManager::Instance->OnButtonClick();
    Lose();
}

void PlayingHandle::Lose() {
    GameManager::Instance->Current_Game_State = Game_States::OVER;
    AudioManager::Instance->Play_GameOverClip();
    LogLevelLostEvent();
    AdEventTracker::TrackLevelComplete(ServerDataConfig::CurrentLevelIndex(), false);
    BoardManager::Instance->Remove();
}

void PlayingHandle::UpdateLevelRetriesCount() {
    // The main level's ease depends on them, so a dog's puzzle doesn't count.
    if (isRetryCounted_ || !BoardManager::Instance->Deck_Cards.empty() || DaviDailyPuzzleController::IsDaviPuzzleLevel()) return;
    isRetryCounted_ = true;
    ServerDataConfig::Data()->CurrentData->LevelRetriesCount++;
}
