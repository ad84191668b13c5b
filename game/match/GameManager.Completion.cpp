#include "game/match/GameManager.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Particles.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/PuzzleDay.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/match/LevelEvents.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/pluscards/Plus.h"
#include "game/store/StoreUI.h"

void GameManager::Card_Match_Anim(Ref<Card> card) {
    if (BoardManager::Instance->IsLevelComplete())
        Run(OnBoardComplete(card));
    else if (card->IsCardKiteClearingCard)
        Run(card->MoveCardMatchingWithKiteAnim());
    else
        Run(card->Move_Card_Anim(nullptr, true));
}

Task<> GameManager::OnBoardComplete(Ref<Card> card) {
    PlayingUI::Instance->CloseMenus();  // opened while the last card left by itself
    if (!BoardManager::Instance->IsCurrentLevelTrainLevel())
        co_await OnGameComplete(card);
    else if (!IsTrainStationAnimationRunning)
        co_await OnTrainSegmentComplete(card);
    else if (card)  // a plus card that had just arrived was the first to find the table empty
        Run(card->Move_Card_Anim(nullptr, true));
}

// The dog came home: its streak of days grows, and the puzzle can't be won again from a snapshot.
void GameManager::RecordDaviWin() {
    hasDaviLevelWon = true;
    LogDaviLevelWinEvent();
    FirebaseData::DaviDailyPuzzleProgress& progress = Davi::Progress();
    progress.HasSeenDaviInGameFTUE = true;
    GameStateManager::ResetSaveState("OnGameComplete_Davi");
    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 0);
    Preferences::SetInt(Constants::PlayerPrefsKeys::DAVI_LEVEL_SAVE_STATE, 0);
    ++progress.CurrentStreak;
    ++progress.CurrentLevel;
    progress.LastLevelWonDate =
        progress.LevelStartDate.empty() ? Davi::Today().ToText(Davi::DayPattern) : progress.LevelStartDate;
    progress.FailedAttemptsOnDay = 0;
    progress.StreakChanceDateLimit =
        DateTime::Parse(progress.LastLevelWonDate, Davi::DayPattern).value_or(Davi::Today()).AddDays(2).ToText(Davi::DayPattern);
    progress.LevelStartDate.clear();
    ServerConfig::Instance->SaveLocalData();
    DaviDailyPuzzleController::ScheduleDaviDailyPuzzleNotifications();
}

// The wallet goes above the celebration.
static void LiftWallet(GameUIManager& screen) {
    namespace Layers = Constants::Layers;
    if (screen.WalletCanvas) {
        screen.WalletCanvas->SetLayer(Layers::UI);
        screen.WalletCanvas->SetOrder(Constants::SortingOrder::WalletAfterWin);
    }
    for (const Ref<Particles>& sparks : {screen.WalletBlastPS, screen.WalletSoftCircle1PS, screen.WalletSoftCircle2PS})
        if (sparks) sparks->layer = std::string(Layers::UI);
    if (screen.Overlays) screen.DimTable();
}

Task<> GameManager::OnGameComplete(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    GameUIManager& screen = *GameUIManager::Instance;
    bool isTrainLevel = board.IsCurrentLevelTrainLevel();
    while (StoreUI::IsVisited()) co_await NextFrame();
    InputController::Instance->DisableInput();
    ProcessConfig::Instance->IsTapToSkipClicked = false;
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel() && !hasDaviLevelWon) RecordDaviWin();

    if (card) {
        if (!isTrainLevel) co_await card->Move_Last_Card_Anim();
        board.Run(board.MoveLayerOfTalonCards());  // before the shade falls
        LiftWallet(screen);
        co_await NextFrame();
        if (!isTrainLevel) {
            if (card->LastCard) card->LastCard->SetActive(true);
            Run(InactiveLastCard(card));
        }
    }
    ProcessConfig::Instance->IsAnimationPlaying = true;
    if (screen.End_Game_Btn) screen.End_Game_Btn->SetInteractable(false);
    screen.UpdateGameState();

    const auto areCardsOnTheWay = []() -> bool { return Plus::IsPlusCardAnimating; };
    co_await LevelEvents::WaitWhile(areCardsOnTheWay, 8, [](const std::string& waited) {
        LevelEvents::LogTrouble("Card_Match_Anim", "plus card animation running", waited, 1);
    });
    co_await Seconds(isTrainLevel ? 0.7 : 1.7);
    screen.SaveLevelData();
    NotifyTrainRaceLevelWin();
    screen.On_Game_Win();
}

Task<> GameManager::InactiveLastCard(Ref<Card> card) {
    co_await Seconds(2);
    if (card->LastCard) card->LastCard->SetActive(false);
}
