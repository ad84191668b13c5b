#include <algorithm>

#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelData.h"
#include "game/cards/Card.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/TalonCardManipulation.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/train/TrainLevel.h"

namespace Words = Constants::AnalyticsConstants;

namespace {

List<Ref<Card>> Lying(const List<Ref<Card>>& cards, bool faceDown) {
    List<Ref<Card>> found;
    for (const Ref<Card>& card : cards)
        if (card->Object().IsActive() && card->Is_Folded == faceDown) found.Add(card);
    return found;
}

std::string WithStation(std::string text) { return TrainLevel::TrainStationForLog(std::move(text)); }

}

void BoardManager::LogFaceDownCardsDealt() {
    LevelEvents::LogAction(
        Words::Game::BOARD_START,
        {.phylum = Words::Game::FACE_DOWN, .value = Lying(Map_Cards, true).Count(), .value3 = WithStation("")});
}

void BoardManager::LogFaceUpCardsDealt() try {
    const List<Ref<Card>> open = Lying(Map_Cards, false);
    std::string codes;
    for (const Ref<Card>& card : open) codes += (codes.empty() ? "" : ",") + card->GetCardCode();
    LevelEvents::LogAction(Words::Game::BOARD_START, {.phylum = Words::Game::FACE_UP,
                                                      .value = open.Count(),
                                                      .value2 = static_cast<float>(LevelManipulator::Instance->SelectedEase),
                                                      .value3 = WithStation(codes)});
} catch (...) {
    AnalyticsSDK::LogException("LogFaceUpCardsDealt");
}

void BoardManager::LogLevelHasHiddenCards() {
    if (const int hidden = LevelData::Instance->map.data->ScrollableCards.Count())
        LevelEvents::LogAction(Words::Game::BOARD_START, {.phylum = Words::Game::SCROLL_HIDDEN, .value = hidden});
}

void BoardManager::LogTalonCardsDealt() {
    const Data& layout = *LevelData::Instance->map.data;
    LevelEvents::Details talon{.phylum = Words::Game::TALON,
                               .value = layout.OrigialNumOfDeckCards,
                               .value2 = static_cast<float>(layout.NumberOfDeckCards)};
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel()) {
        talon.analyticsClass = fmt::format("{}", PersonalisedLevelTuningManager::Instance->GetNextLevelTalonChange());
        if (ExperimentHelper::GetCardCountForOptimisation(ServerDataConfig::CurrentLevelIndex(),
                                                          ServerDataConfig::CurrentLevelRetries()) >= 1)
            talon.value3 = Constants::AnalyticsEvents::RETRY_OPTIMIZATION;
    }
    LevelEvents::LogAction(Words::Game::BOARD_START, talon);
}

void BoardManager::LogPileCardDealt(const std::string& matchType) {
    const GameManager& game = *GameManager::Instance;
    const Card& waste = *game.Head_Card;
    LevelEvents::Details pile{.phylum = Words::Game::PILE,
                              .analyticsClass = matchType,
                              .value2 = static_cast<float>(TalonCardManipulation::Instance->karmaCount),
                              .value3 = waste.GetCardCode()};
    if (game.IsTalonValuesDefined()) {
        pile.analyticsClass =
            matchType == Words::MatchType::NON_MATCH ? Words::MatchType::FIXED_NM : Words::MatchType::FIXED_VALUE;
        pile.value = std::ranges::any_of(Lying(Map_Cards, false), [&](const Ref<Card>& card) {
            return !card->IsOutsideOfViewArea && AIManager::Does_Card_Match(*card, waste);
        });
    }
    LevelEvents::LogAction(Words::Game::BOARD_START, pile);
}

// Leaving a level is told by the screen that comes next.
void BoardManager::LogLevelScreenClosedEvent() {}

void BoardManager::LogRanOutOfTalonCards() {
    LevelEvents::LogAction(Words::Game::TALON_EMPTY, {.value = GetMapCardCount(), .value3 = WithStation("")});
}
