#include "game/hud/StreakMeter.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/BoardLabels.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/train/TrainLevel.h"
#include "game/tutorial/FTUERules.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(StreakMeter);

bool StreakMeter::IsFullAgain() const { return isStreakIconAnimationRunning && Streak + pendingExtraStreaks >= Streak_Reward_At; }
static const Unrest::Kind nextReward{"next streak reward", Unrest::Judgement,
                                     [] { return StreakMeter::Instance->IsFullAgain(); }};

// The dog's puzzles have none.
static bool AreStreaksPlayed() {
    return FTUERules::CheckStreakIsUnlocked(ServerDataConfig::CurrentLevelIndex()) &&
           !DaviDailyPuzzleController::IsDaviPuzzleLevel();
}

// ---- A card is played ----

static void RevealUnder(Ref<Card> card) {
    card->Check_Depended_Cards(true);
    GameManager& game = *GameManager::Instance;
    if (BoardManager::Instance->IsLevelComplete()) game.Run(game.OnBoardComplete(nullptr));
}

void StreakMeter::OnCardMatchStreakUpdate(Ref<Card> card) {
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

void StreakMeter::Update_Streak(Ref<Card> currentCard) {
    ++Streak;
    ++PlayingScore::Instance->TotalStreak;
    if (AreStreaksPlayed()) BoardLabels::Instance->ShowStreakTextCallout(currentCard->Object().WorldPosition(), Streak);
}

// Plus cards that a played card uncovers wait for the meter, and so do all others under it.
void StreakMeter::UpdateMatchStreak(Ref<Card> cardMatched, bool arePlusCardsUncovered) {
    StreakUpdateAnim([cardMatched, arePlusCardsUncovered] {
        if (arePlusCardsUncovered && cardMatched) RevealUnder(cardMatched);
    });
}

void StreakMeter::StreakUpdateAnim(std::function<void()> action) {
    Check_Streak(std::move(action));
    Update_Streak(StreakEvent::Match);
}

// ---- Is it full? ----

void StreakMeter::Check_Streak(std::function<void()> action) {
    // Once, whatever fails: it turns up the cards under the played one.
    auto act = [isDone = std::make_shared<bool>(false), action = std::move(action)] {
        if (!std::exchange(*isDone, true) && action) action();
    };
    try {
        StreakRewardManager& rewards = *StreakRewardManager::Instance;
        bool isFull = Streak >= Streak_Reward_At;
        if (isFull) pendingExtraStreaks += std::exchange(Streak, Streak_Reward_At) - Streak_Reward_At;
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

Task<> StreakMeter::StartNextStreak() {
    co_await Seconds(0.25);
    setStreakDotEnable();
    co_await Seconds(0.25);
    resetStreak();
}

void StreakMeter::resetStreak() {
    if (Streak < Streak_Reward_At) return;
    // A run that is full by now waits for its turn beyond the last dot, where no draw takes it for the one that has just paid.
    Streak = std::min(pendingExtraStreaks, Streak_Reward_At - 1);
    pendingExtraStreaks -= Streak;
    Update_Streak(StreakEvent::New);
}

// ---- A draw ends the run ----

void StreakMeter::BreakStreak() {
    // A quick player's next run is complete by now, and only waits until the last one has been paid.
    if (Streak < Streak_Reward_At && IsFullAgain()) return PlayingScore::SetStreakCount(0);
    if (Streak > 2 && !DaviDailyPuzzleController::IsDaviPuzzleLevel()) LogStreakBreakEvent();
    if (GameManager::IsResuming()) return;
    if (Streak > 0) Update_Streak(StreakEvent::Break);
    Streak = std::clamp(Streak - Streak_Reward_At, 0, Streak_Reward_At);
    ClearStreakCard();
    PlayingScore::SetStreakCount(0);
}

void StreakMeter::LogStreakBreakEvent() const {
    LevelEvents::LogAction(Words::Game::STREAK, {.phylum = Words::Game::BREAK,
                                                 .value = Streak,
                                                 .value2 = static_cast<float>(Streak_Reward_At - Streak),
                                                 .value3 = TrainLevel::TrainStationForLog(GetStreakCode().value_or(""))});
}

// ---- The cards of the run ----

void StreakMeter::AddToStreakCards(Ref<Card> card) { StreakCards.Add(card->GetCardCode()); }

void StreakMeter::RemoveLastStreakIcon() {
    if (!StreakIconIndex.empty()) StreakIconIndex.pop_back();
}

void StreakMeter::RemoveLastStreakCard() {
    if (!StreakCards.empty()) StreakCards.pop_back();
}

std::optional<std::string> StreakMeter::GetStreakCode() const {
    if (StreakCards.empty()) return {};
    return fmt::format("{}", fmt::join(StreakCards, ":"));
}
