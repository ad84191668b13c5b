#include "game/specials/PowerUse.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/StreakMeter.h"
#include "game/match/LevelEvents.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/train/TrainLevel.h"

namespace Words = Constants::AnalyticsConstants;

void PowerUse::CountForMonthlyPass() {
    GameStateManager::SetMonthlyPassAutoPopupPowerUpsAndBoostersCount(
        ++ProcessConfig::Instance->MonthlyPassAutoPopupPowerUpsAndBoostersCount);
}

void PowerUse::Log(const char* power, const std::string& from, std::optional<int> moveNumber, const std::string& card) {
    LevelEvents::LogMove(Words::Game::POWER, {.phylum = power,
                                              .analyticsClass = from,
                                              .value = moveNumber,
                                              .value2 = static_cast<float>(StreakMeter::Instance->Streak),
                                              .value3 = TrainLevel::TrainStationForLog(card)});
}

void PowerUse::LogEconomy(const char* power, const std::string& from, const std::string& currency, int coinsUsed, int totalValue,
                          const std::string& card) {
    VezavOrerezAnalytics::LogEconomyWithEocFallback(Constants::AnalyticsEvents::GAME_MOVE, currency, Words::Economy::SPEND,
                                                    AnalyticsSDK::InLevel({.kingdom = Words::Game::POWER,
                                                                           .phylum = power,
                                                                           .analyticsClass = from,
                                                                           .value = coinsUsed,
                                                                           .value2 = static_cast<float>(coinsUsed),
                                                                           .value3 = TrainLevel::TrainStationForLog(card),
                                                                           .totalValue = totalValue}));
}
