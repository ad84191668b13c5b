#include <algorithm>

#include <fmt/format.h>

#include "game/board/BoardManager.h"
#include "game/board/LevelData.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/TalonCardManipulation.h"
#include "game/playerdata/ServerDataConfig.h"

using Given = AnalyticsSDK::Text;

namespace {

// All of them tell the level and the attempt as well.
void Log(Given kingdom, Given phylum, Given analyticsClass, std::optional<int> value, std::optional<float> value2 = {},
         Given value3 = {}) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        "game_action", AnalyticsSDK::GetProperties(kingdom, phylum, analyticsClass, ServerDataConfig::LevelIndexForAnalytics(),
                                                   ServerDataConfig::LevelAttemptsForAnalytics(), value, value2, value3));
}

List<Ref<Card>> Lying(const List<Ref<Card>>& cards, bool faceDown) {
    List<Ref<Card>> found;
    for (const Ref<Card>& card : cards)
        if (card->Object().IsActive() && card->Is_Folded == faceDown) found.Add(card);
    return found;
}

std::string WithStation(std::string text) { return GameManager::Instance->TrainStationForLog(std::move(text)); }

}

void BoardManager::LogFaceDownCardsDealt() {
    Log("board_start", "face_down", {}, Lying(Map_Cards, true).Count(), {}, WithStation(""));
}

void BoardManager::LogFaceUpCardsDealt() try {
    const List<Ref<Card>> open = Lying(Map_Cards, false);
    std::string codes;
    for (const Ref<Card>& card : open) codes += (codes.empty() ? "" : ",") + card->GetCardCode();
    Log("board_start", "face_up", {}, open.Count(), static_cast<float>(LevelManipulator::Instance->SelectedEase),
        WithStation(codes));
} catch (...) {
    AnalyticsSDK::LogException("LogFaceUpCardsDealt");
}

void BoardManager::LogLevelHasHiddenCards() {
    if (const int hidden = LevelData::Instance->map.data->ScrollableCards.Count())
        Log("board_start", "scroll_hidden", {}, hidden);
}

void BoardManager::LogTalonCardsDealt() {
    const Data& layout = *LevelData::Instance->map.data;
    Given change, reason;
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel()) {
        change = fmt::format("{}", PersonalisedLevelTuningManager::Instance->GetNextLevelTalonChange());
        if (ExperimentHelper::GetCardCountForOptimisation(ServerDataConfig::CurrentLevelIndex(),
                                                          ServerDataConfig::CurrentLevelRetries()) >= 1)
            reason = "retry_optimization";
    }
    Log("board_start", "talon", change, layout.OrigialNumOfDeckCards, static_cast<float>(layout.NumberOfDeckCards), reason);
}

void BoardManager::LogPileCardDealt(const std::string& matchType) {
    const GameManager& game = *GameManager::Instance;
    const Card& waste = *game.Head_Card;
    std::string type = matchType;
    std::optional<int> matches;
    if (game.IsTalonValuesDefined()) {
        type = matchType == "non_match" ? "fixed_nm" : "fixed_value";
        matches = std::ranges::any_of(Lying(Map_Cards, false), [&](const Ref<Card>& card) {
            return !card->IsOutsideOfViewArea && AIManager::Does_Card_Match(*card, waste);
        });
    }
    Log("board_start", "pile", type, matches, static_cast<float>(TalonCardManipulation::Instance->karmaCount),
        waste.GetCardCode());
}

// Leaving a level is told by the screen that comes next.
void BoardManager::LogLevelScreenClosedEvent() {}

void BoardManager::LogRanOutOfTalonCards() { Log("talon_empty", {}, {}, GetMapCardCount(), {}, WithStation("")); }

void BoardManager::LogStreakBreakEvent() {
    const GameManager& game = *GameManager::Instance;
    Log("streak", "break", {}, game.Streak, static_cast<float>(game.Streak_Reward_At - game.Streak),
        WithStation(game.GetStreakCode().value_or("")));
}
