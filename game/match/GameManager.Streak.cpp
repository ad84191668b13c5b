#include <fmt/format.h>

#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/Wallet.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/InputController.h"
#include "game/specials/pluscards/Plus.h"
#include "game/tutorial/FTUERules.h"

// A quick run may have filled the meter once more while it still celebrates.
static bool IsFullAgain() {
    const GameManager& game = *GameManager::Instance;
    return game.isStreakIconAnimationRunning && game.Streak + game.pendingExtraStreaks >= game.Streak_Reward_At;
}
static const Unrest::Kind nextReward{"next streak reward", Unrest::Judgement, IsFullAgain};

// The dog's puzzles have none.
static bool AreStreaksPlayed() {
    return FTUERules::CheckStreakIsUnlocked(ServerDataConfig::CurrentLevelIndex()) &&
           !DaviDailyPuzzleController::IsDaviPuzzleLevel();
}

void GameManager::OnCardMatchStreakUpdate(Ref<Card> card) {
    if (isStreakIconAnimationRunning || Streak == Streak_Reward_At)
        ++pendingExtraStreaks;
    else
        Update_Streak(card);

    bool arePlusCardsUncovered = Plus::CheckForDependedPlusCards(*card);
    if (AreStreaksPlayed())
        UpdateMatchStreak(card, arePlusCardsUncovered);
    else if (arePlusCardsUncovered)
        RevealUnder(card);
    if (!arePlusCardsUncovered) card->Check_Depended_Cards(true);
}

void GameManager::Update_Streak(Ref<Card> currentCard) {
    ++Streak;
    ++PlayingScore::Instance->TotalStreak;
    if (AreStreaksPlayed()) GameUIManager::Instance->ShowStreakTextCallout(currentCard->Object().WorldPosition(), Streak);
}

// Plus cards that a played card uncovers wait for the streak meter, and so do all others under it.
void GameManager::UpdateMatchStreak(Ref<Card> cardMatched, bool arePlusCardsUncovered) {
    StreakUpdateAnim([this, cardMatched, arePlusCardsUncovered] {
        if (arePlusCardsUncovered && cardMatched) RevealUnder(cardMatched);
    });
}

void GameManager::RevealUnder(Ref<Card> card) {
    card->Check_Depended_Cards(true);
    if (BoardManager::Instance->IsLevelComplete()) Run(OnBoardComplete(nullptr));
}

void GameManager::StreakUpdateAnim(std::function<void()> action) {
    Check_Streak(std::move(action));
    GameUIManager::Instance->Update_Streak(StreakEvent::Match);
}

void GameManager::Check_Streak(std::function<void()> action) {
    // Once, whatever fails: it turns up the cards under the played one.
    auto act = [isDone = std::make_shared<bool>(false), action = std::move(action)] {
        if (!std::exchange(*isDone, true) && action) action();
    };
    try {
        StreakRewardManager& rewards = *StreakRewardManager::Instance;
        bool isFull = Streak >= Streak_Reward_At;
        if (isFull) pendingExtraStreaks += Streak - Streak_Reward_At;
        if (!isFull || pendingExtraStreaks >= 1) {
            act();
            if (Streak == Streak_Reward_At - 1) AIManager::Instance->Check_Wild_Card_Suggestion();
            rewards.IsNewStreakStarted = true;
            return;
        }

        Streak = Streak_Reward_At;
        LevelManipulator::Instance->Is_Streak_Reached = true;
        ++Streak_Total;
        if (AreStreaksPlayed()) {
            rewards.Reward(act);
            Run(StartNextStreak());
        } else {
            act();
        }
        rewards.IsNewStreakStarted = false;
    } catch (...) {
        AnalyticsSDK::LogException("Check_Streak");
        act();
    }
}

Task<> GameManager::StartNextStreak() {
    co_await Seconds(0.25);
    setStreakDotEnable();
    co_await Seconds(0.25);
    resetStreak();
}

void GameManager::resetStreak() {
    if (Streak < Streak_Reward_At) return;
    if (pendingExtraStreaks >= 1)
        Streak = std::exchange(pendingExtraStreaks, 0);
    else
        Streak = std::min(Streak - Streak_Reward_At, Streak_Reward_At);
    InputController::Instance->EnableInput();
    GameUIManager::Instance->Update_Streak(StreakEvent::New);
}

void GameManager::setStreakDotEnable() {
    const GameUIManager& screen = *GameUIManager::Instance;
    for (int i = 0; i < std::min(screen.StreakDots.Count(), screen.StreakDotCardAnimImage.Count()); ++i)
        screen.StreakDotCardAnimImage[i]->SetSprite(screen.StreakDots[i]->Sprite());
}

std::optional<std::string> GameManager::GetStreakCode() const {
    const List<std::string>& cards = GameUIManager::Instance->StreakCards;
    if (cards.empty()) return {};
    return fmt::format("{}", fmt::join(cards, ":"));
}

void GameManager::ShowCardClickRewardAnim(Ref<Card> currentCard) {
    GameUIManager::Instance->Card_Match_Coin(currentCard->Object().WorldPosition(), PlayingScore::GetCardMatchCoinCount(0),
                                             [this, currentCard](int coins, bool shouldAnimate) {
                                                 if (coins > 0) Wallet::Instance->Receive(coins, shouldAnimate);
                                                 if (coins >= 0) LogValidMoveEconomy(currentCard, coins);
                                             });
}
