#include "game/match/GameManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"

void GameManager::LogDaviLevelWinEvent() try {
    const BoardManager& board = *BoardManager::Instance;
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Constants::AnalyticsEvents::LEVEL_WIN,
        AnalyticsSDK::GetProperties(Constants::AnalyticsConstants::Home::DAILY_PUZZLE, {}, {},
                                    std::to_string(ServerDataConfig::CurrentDaviLevelIndex()),
                                    std::to_string(ServerDataConfig::CurrentDaviLevelAttempts()), moveNumber,
                                    float(board.Deck_Cards.Count()), std::to_string(board.GetMapCardCount())));
} catch (...) {
    AnalyticsSDK::LogException("GameManager.LogDaviLevelWinEvent");
}
