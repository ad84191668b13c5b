#include "game/attempt/OutOfMoves.h"

#include <fmt/format.h>

#include "engine/data/DateTime.h"
#include "engine/motion/Animator.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "game/ads/w2e/W2ERecoveryManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GivingUp.h"
#include "game/attempt/PauseMenu.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/dashboard/AnimationData.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/BoardLabels.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/Movements.h"
#include "game/hud/TextCallout.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/StreakRewardManager.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/lock/Locks.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/UndoManager.h"
#include "game/store/StoreUI.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(OutOfMoves, OnGiveUp, EndGame);

// ---- The button that ends a level without moves ----

void OutOfMoves::Show_End_Game_UI() {
    if (Bombs::Instance->IsBombExplodeAnimationRunning) return;
    if (ExperimentHelper::IsNoBuyInEconomyAssigned() && !GameManager::Instance->IsBonusLevel) {
        // One offer is enough, however many notice that the talon is empty.
        if (!checkingMoves_ && currentRunningAnimation.empty()) checkingMoves_ = Run(CheckForTalonAndMapCards());
        return;
    }
    End_Game_Btn->Get<FadeGroup>()->SetTakesTaps(true);
    AnimationData::OnScale(End_Game_Btn);
}

void OutOfMoves::Hide_End_Game_UI() {
    End_Game_Btn->Get<FadeGroup>()->SetTakesTaps(false);
    AnimationData::DownScale(End_Game_Btn);
}

void OutOfMoves::OnGiveUp() {
    const BoardManager& board = *BoardManager::Instance;
    LevelEvents::LogAction(Words::Game::END_GAME, {.value = board.GetMapCardCount(), .value3 = Words::BUTTON_CLICK});
    if (ProcessConfig::IsBusy() || GameManager::Instance->Current_Game_State == Game_States::OVER || board.IsLevelComplete())
        return;
    AudioManager::Instance->OnButtonClick();
    Run(GiveUpAnim());
}

Task<> OutOfMoves::GiveUpAnim() {
    CoinCounter::Instance->CoinText->SetText(Money::ToMoney(ServerDataConfig::TotalCoins(), MoneyFormatSeperator::Comma));
    Movements::Click_Anim(End_Game_Btn);
    ZovoraziPlusCards::Instance->OnHide();
    co_await InputLock::For(0.025);
    if (BoardManager::Instance->IsLevelComplete()) co_return;
    ProcessConfig::Instance->IsPopupProcessing = false;
    GivingUp::Instance->OnLeaveButtonClick([] { GivingUp::Instance->OnExitButtonClick(false, true); });
}

void OutOfMoves::EndGame() {
    GameManager::Instance->Current_Game_State = Game_States::OVER;
    ProcessConfig::Instance->IsPopupProcessing = true;
    BoardManager::Instance->Remove();
}

// ---- Is the player really out of moves? ----

static void ReportStuckAnimation(float seconds) {
    const KiteBlockerManager& kites = *KiteBlockerManager::Instance;
    const bool isKiteMoving = kites.IsCloudAnimRunning || kites.IsKiteFlyOffAnimRunning || kites.IsKiteFlyBackInAnimRunning ||
                              kites.IsKiteBlockersFadeOffOnBoardEmptyAnimRunning;
    const bool goOn[] = {Unrest::Holds(Unrest::Buttons),
                         StreakRewardManager::Instance->IsStreakAnimRunning,
                         Fish::IsFishCardAnimation,
                         !ProcessConfig::Instance->MovingCards.empty(),
                         Locks::IsTrapCardAnimRunning,
                         Plus::IsPlusCardAnimating,
                         UndoManager::Instance->Is_Undo_Task_Running,
                         Bombs::IsBombCardMatchAnimRunning,
                         isKiteMoving};
    std::string flags;
    for (const bool flag : goOn) flags += flag ? "True" : "False";
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                   {.kingdom = "CheckForTalonAndMapCards",
                                    .phylum = "Exception",
                                    .analyticsClass = "Checking for Talon and board cards",
                                    .order = AnalyticsSDK::NowText(),
                                    .family = fmt::format("{}", seconds),
                                    .value3 = flags});
}

static bool CanGoOn() {
    const AIManager& search = *AIManager::Instance;
    const BoardManager& board = *BoardManager::Instance;
    return search.is_head_card_Match_with_map_card(*GameManager::Instance->Head_Card) || board.IsLevelComplete() ||
           !board.Deck_Cards.empty() || search.IsWildCardAvailableInBoard();
}

// Three cards for an ad that was watched just before the app was ended
static bool GrantsLostReward() try {
    if (!W2ERecoveryManager::HasValidPlusThreeRecovery()) return false;
    W2ERecoveryManager::ExecutePlusThreeRecovery([] {});
    return true;
} catch (...) {
    AnalyticsSDK::LogException("CheckForTalonAndMapCards.W2ERecovery");
    return false;
}

Task<> OutOfMoves::CheckForTalonAndMapCards() {
    float waited = 0;
    bool isReported = false;
    for (int moves = GameManager::Instance->moveNumber; Unrest::Any() || StoreUI::IsVisited();) {
        if (Bombs::Instance->BombAtZero()) co_return;  // that has an offer of its own
        // A quick player keeps the table moving for long.
        if (std::exchange(moves, GameManager::Instance->moveNumber) != GameManager::Instance->moveNumber) waited = 0;
        // A deal with its boosters and tutorials, a win, a train's ride and a look into the store take longer.
        const bool isPlayed = GameManager::Instance->Current_Game_State == Game_States::PLAY && !StoreUI::IsVisited();
        if (isPlayed && !BoardManager::Instance->IsLevelComplete() && !TrainLevel::Instance->IsBetweenSegments)
            waited += Clock::Delta();
        if (waited > 8 && !isReported) {
            isReported = true;
            ReportStuckAnimation(waited);
        }
        co_await EndOfFrame();
    }
    if (Bombs::Instance->BombAtZero() || CanGoOn() || GrantsLostReward()) co_return;

    const InputLock quiet;  // until the offer is there
    PauseMenu::Instance->CloseMenus("OutOfMoves.CloseMenus");
    if (ExperimentHelper::ShouldMakeTableDifficultyEasyPostOutOfCards() && !DaviDailyPuzzleController::IsDaviPuzzleLevel())
        LevelManipulator::Instance->SetTableDifficultyMidGame(LevelEase::Easy, "out_of_cards");

    if (!ShouldShowOutOfMovesBanner) {
        ShouldShowOutOfMovesBanner = true;
        co_await Seconds(1);
        PlayOnOffer::Instance->ShowPlayOnPopup("store");
        co_return;
    }
    AudioManager::Instance->Background_AS.Pause();
    currentRunningAnimator = OutOfCardsObject->Get<Animator>();
    currentRunningAnimation = Constants::ANIMATIONS::OUT_OF_CARDS;
    if (const Ref<TextCallout>& praise = BoardLabels::Instance->TextCallout) praise->StopAnimation();
    OutOfCardsObject->SetActive(true);
    co_await CheckAnimationCompletion(true);
}

Task<> OutOfMoves::CheckAnimationCompletion(bool shouldComplete) {
    co_await NextFrame();
    while (currentRunningAnimator && currentRunningAnimator->IsPlaying()) co_await NextFrame();
    if (shouldComplete) OnAnimationComplete();
}

void OutOfMoves::OnAnimationComplete() {
    if (currentRunningAnimation != Constants::ANIMATIONS::OUT_OF_CARDS) return;
    OutOfCardsObject->SetActive(false);
    currentRunningAnimation.clear();
    currentRunningAnimator = nullptr;
    PlayOnOffer::Instance->ShowPlayOnPopup("game");
}
