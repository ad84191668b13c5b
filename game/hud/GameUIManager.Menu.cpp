/*
 * Answers the buttons of the pause, end-game and game-over screens and keeps the clock of an
 * endless booster. Handlers that lead out of the level drop the tap while ProcessConfig is busy,
 * and several then run a coroutine that sleeps a moment before it acts. Quit, retry and back meet
 * in HandleSceneChange, with the result of the level asked of PlayingHandle at that moment. For
 * boosters, setBoosterTimer starts boosterTimeCounter, which holds two Preferences marks at 1
 * until the time is up.
 */
#include "game/hud/GameUIManager.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Money.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/Movements.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/InputController.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/store/StoreUI.h"

static bool IsBusy() { return ProcessConfig::Instance->InProcess(false); }

// ---- The pause popup's buttons ----

void GameUIManager::ShowGameMenu() {
    if (!IsBusy()) Movements::Click_Anim(GameMenu_Btn);
}

void GameUIManager::CloseGameMenuClick() {
    if (IsBusy()) return;
    Movements::Click_Anim(pauseKeepPlayingBtn);
    OnPauseKeepPlayingClicked();
    StackManager::Instance->OnBackBtn();
}

void GameUIManager::OnPauseKeepPlayingClicked() {
    PlayingHandle::Instance->LogButtonClickEvent(*pauseKeepPlayingBtn, "keep_playing");
}

void GameUIManager::giveUpGameMenuClick() {
    if (IsBusy()) return;
    Movements::Click_Anim(pauseGiveUpBtn);
    PlayingHandle::Instance->ClosePauseButtonClick();
}

// ---- The end-game button beside the empty talon ----

void GameUIManager::OnGiveUp() {
    const BoardManager& board = *BoardManager::Instance;
    // Logged before the checks below, so taps that are then ignored are recorded too.
    LevelEvents::LogAction("end_game", {.value = board.GetMapCardCount(), .value3 = "button_click"});
    if (IsBusy() || GameManager::Instance->Current_Game_State == Game_States::OVER || board.IsLevelComplete()) return;
    // Input stays off until GiveUpAnim turns it on again after its short wait, which keeps a
    // second tap from starting another run.
    InputController::Instance->DisableInput();
    AudioManager::Instance->OnButtonClick();
    Run(GiveUpAnim());
}

Task<> GameUIManager::GiveUpAnim() {
    CoinCounter::Instance->CoinText->SetText(Money::ToMoney(ServerDataConfig::TotalCoins(), MoneyFormatSeperator::Comma));
    Movements::Click_Anim(End_Game_Btn);
    ZovoraziPlusCards::Instance->OnHide();
    co_await Seconds(0.025);
    InputController::Instance->EnableInput();
    // The level may have been completed during the wait, so this is asked again. Input is turned
    // on before the question, so the early return doesn't leave it off.
    if (BoardManager::Instance->IsLevelComplete()) co_return;
    ProcessConfig::Instance->IsPopupProcessing = false;
    PlayingHandle::Instance->OnLeaveButtonClick([] { PlayingHandle::Instance->OnExitButtonClick(false, true); });
}

void GameUIManager::EndGame() {
    // With the state at OVER, OnGiveUp ignores further taps and a running CoinTextAnim ends after
    // its next wait.
    GameManager::Instance->Current_Game_State = Game_States::OVER;
    ProcessConfig::Instance->IsPopupProcessing = true;
    BoardManager::Instance->Remove();
}

// ---- Quit, try again, and back to the home screen ----

static void PlayHomeMusic() { AudioManager::Instance->Set_BackgroundClip(AudioManager::DashboardMusic, true); }
static bool IsWon() { return !PlayingHandle::Instance->IsLevelFailed; }

void GameUIManager::QuitBtn() {
    if (!IsBusy()) Run(QuitAnim());
}

Task<> GameUIManager::QuitAnim() {
    co_await Seconds(0.3);
    PlayHomeMusic();
    HandleSceneChange(IsWon(), "Dashboard", LevelWinIntertitialAdType::NONE, false);
}

void GameUIManager::Retry_Btn() {
    if (!IsBusy()) Run(RetryBtnAnim());
}

Task<> GameUIManager::RetryBtnAnim() {
    co_await Seconds(0.25);
    // Another try needs the entry fee in hand: at a fee of 100, a player with 99 coins gets the
    // store and stays in this scene, one with 100 goes on.
    if (ServerDataConfig::TotalCoins() < PlayingScore::Instance->Entry_Fee)
        StoreUI::Instance->OnPurchaseButtonClick();
    else
        HandleSceneChange(IsWon(), "ZovOrazi", LevelWinIntertitialAdType::LEVEL_RETRY, false);
}

void GameUIManager::GameoverCloseBtn() {
    if (!IsBusy()) Run(GameoverCloseBtnAnim());
}

Task<> GameUIManager::GameoverCloseBtnAnim() {
    co_await Seconds(0.25);
    Back_Btn();
}

void GameUIManager::Back_Btn() {
    PlayHomeMusic();
    HandleSceneChange(IsWon(), "Dashboard",
                      IsWon() ? LevelWinIntertitialAdType::LEVEL_WIN : LevelWinIntertitialAdType::LEVEL_FAILED, false);
}

// ---- The offer of a VIP pass, opened from the store ----

void GameUIManager::ShowMonthlyPassVIPPassPopup() {
    CoinCounter::Instance->CloseCoinInStore();
    Extends::OpenPopup(MonthlyPassVIPPassPopup);
}

void GameUIManager::CloseMonthlyPassVIPPassPopup() {
    // Calls back the counter that ShowMonthlyPassVIPPassPopup closed, even if the popup is no
    // longer active.
    CoinCounter::Instance->OnCoinInStore(false);
    if (MonthlyPassVIPPassPopup->IsActive()) Extends::CloseStacks(MonthlyPassVIPPassPopup);
}

// ---- The time left of an endless booster ----

bool GameUIManager::setBoosterTimer(const std::string& timerKey, const std::string& selectionKey, Ref<SceneObject> display,
                                    Ref<Text> text, const std::string& infiniteKey, Ref<Image> /*background*/) {
    // True means that the booster is running and a counter was started, a further one for each
    // such call. A missing key, or an end that isn't later than now, gives false and leaves the
    // display and the marks as they were.
    if (!Preferences::Has(timerKey)) return false;
    const DateTime now = UnbiasedTime::Instance()->Now();
    const DateTime end = ServerConfig::ReadTimestamp(timerKey, now);
    if (end <= now) return false;
    Run(boosterTimeCounter(end, selectionKey, display, text, infiniteKey));
    return true;
}

// The strings come by value because the coroutine lives on after setBoosterTimer has returned.
Task<> GameUIManager::boosterTimeCounter(DateTime end, std::string selectionKey, Ref<SceneObject> display, Ref<Text> text,
                                         std::string infiniteKey) {
    const auto mark = [&](int isOn) {
        Preferences::SetInt(selectionKey, isOn);
        Preferences::SetInt(infiniteKey, isOn);
    };
    display->SetActive(true);
    while (true) {
        // Worked out from the clock in each round instead of counted down, so late wake-ups don't
        // add up. With 2.5 seconds left it writes at 0, 1 and 2 seconds and ends at 3, half a
        // second after the true end.
        const TimeSpan left = end - UnbiasedTime::Instance()->Now();
        if (left.TotalSeconds() <= 0) break;
        mark(1);
        text->SetText(Expression::ToTime(left));
        co_await Seconds(1);
    }
    mark(0);
    display->SetActive(false);
}
