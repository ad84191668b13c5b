#include "game/events/vezavorerez/VezavOrerezAnalytics.h"

#include <charconv>
#include <map>

#include "game/events/EventManager.h"
#include "game/events/vezavorerez/LeagueWeek.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

namespace VezavOrerezAnalytics {

namespace Events = Constants::AnalyticsEvents;
namespace Home = Constants::AnalyticsConstants::Home;
namespace Words = Constants::AnalyticsConstants::VezavOrerez;
using Progress = Shared<VezavOrerezEventUserProgress>;

// ---- Week and round ----

static int GetCurrentWeekNumber() { return LeagueWeekOf(EventClock::UtcNow()); }

int GetEocVersionId(const Progress& progress) {
    const std::string number = progress ? progress->WeekId.substr(0, progress->WeekId.find('_')) : "";
    int week = 0;
    const auto [end, fault] = std::from_chars(number.data(), number.data() + number.size(), week);
    return fault == std::errc() && end == number.data() + number.size() ? week : GetCurrentWeekNumber();
}

int GetEocVersionIdFromController() {
    const auto& league = VezavOrerezEventController::Instance;
    return GetEocVersionId(league ? league->GetUserEventProgress() : nullptr);
}

static std::string GetInLevelEocGenus(const Progress& progress, int roundNumber) {
    return std::to_string(int64_t(GetEocVersionId(progress)) * 10000 + roundNumber);
}

// ---- Events of a level ----

static const std::map<std::string_view, const char*>& EocActionMap() {
    using namespace Events;
    static const std::map<std::string_view, const char*> twins{
        {LEVEL_START, LEVEL_START_EOC}, {LEVEL_PREP, LEVEL_PREP_EOC},     {LEVEL_PERSONALISE, LEVEL_PERSONALISE_EOC},
        {LEVEL_BUYIN, LEVEL_BUYIN_EOC}, {GAME_ACTION, GAME_ACTION_EOC},   {GAME_MOVE, GAME_MOVE_EOC},
        {GAME_ASSIST, GAME_ASSIST_EOC}, {LIFE_EXHAUST, LIFE_EXHAUST_EOC}, {AD_REWARD_GRANTED, AD_REWARD_GRANTED_EOC},
        {UI_VIEWED, UI_VIEWED_EOC},     {WILD_RUSH, WILD_RUSH_EOC},       {LEVEL_WIN, LEVEL_WIN_EOC},
        {LEVEL_LOSE, LEVEL_LOSE_EOC}};
    return twins;
}

static bool IsInVezavOrerezRound() try { return ServerDataConfig::IsVezavOrerezRunning(); } catch (...) {
    AnalyticsSDK::LogException("VezavOrerezAnalytics.IsInVezavOrerezRound");
    return false;
}

// A win moves the round on before it is told; up to the next level's start, all belongs to the round that was won.
static int ResolveEocRoundNumber(std::string_view normalAction, int liveRoundNumber) {
    static bool _eocPostWin = false;
    if (normalAction == Events::LEVEL_WIN) _eocPostWin = true;
    if (normalAction == Events::LEVEL_START) _eocPostWin = false;
    return _eocPostWin && liveRoundNumber >= 1 ? liveRoundNumber - 1 : liveRoundNumber;
}

// The name of the twin, if the event goes by one; it has got its round then.
static const char* Tag(std::string_view normalAction, EventProperties& props, const char* failure) try {
    const auto twin = EocActionMap().find(normalAction);
    if (twin == EocActionMap().end() || !IsInVezavOrerezRound()) return nullptr;
    const Progress progress = EventManager::AllProgress().VezavOrerez;
    props.order = GetInLevelEocGenus(progress, ResolveEocRoundNumber(normalAction, progress->RoundNumber));
    return twin->second;
} catch (...) {
    AnalyticsSDK::LogException(failure);
    return nullptr;
}

void LogActivityWithEocFallback(std::string_view normalAction, EventProperties props) {
    if (const char* twin = Tag(normalAction, props, "VezavOrerezAnalytics.LogActivityWithEocFallback"))
        AnalyticsSDK::LogActivityEventWithLevel(twin, props, 0, 0);
    else
        AnalyticsSDK::LogActivityEvent(normalAction, props);
}

void LogEconomyWithEocFallback(std::string_view normalAction, std::string_view currency, std::string_view transaction,
                               EventProperties props, bool isPriority, bool shouldFlushEvent) {
    if (const char* twin = Tag(normalAction, props, "VezavOrerezAnalytics.LogEconomyWithEocFallback"))
        AnalyticsSDK::LogEconomyEventWithLevel(twin, currency, transaction, props, 0, 0, isPriority, shouldFlushEvent);
    else
        AnalyticsSDK::LogEconomyEvent(normalAction, currency, transaction, props, isPriority, shouldFlushEvent);
}

// ---- The league's own ----

static const char* GetClassForRank(int rank) {
    const auto& league = VezavOrerezEventController::Instance;
    return league && league->IsUserRewardEligible(rank) ? Words::CLASS_RANKED : Words::CLASS_PARTICIPATION;
}

static void LogOfWeek(const char* event, const char* kingdom, int weekNumber, AnalyticsSDK::Text rankClass, int value,
                      std::optional<float> value2, AnalyticsSDK::Text value3) {
    AnalyticsSDK::LogActivityEvent(event, {.kingdom = kingdom,
                                           .phylum = std::to_string(weekNumber),
                                           .analyticsClass = rankClass,
                                           .value = value,
                                           .value2 = value2,
                                           .value3 = value3});
}

void LogEocPopupViewed(int weekNumber, const std::string& entryPoint) {
    LogOfWeek(Events::UI_VIEWED, Words::EOC_POPUP, weekNumber, {}, weekNumber, {}, entryPoint);
}

void LogOptIn(int weekNumber, int leaderboardSize) {
    LogOfWeek(Events::UI_ACTION, Words::OPT_IN, weekNumber, {}, leaderboardSize, {}, {});
}

void LogLeaderboardViewed(int weekNumber, int currentRank, float currentShields, const std::string& previousScreen) {
    LogOfWeek(Events::UI_VIEWED, Words::LEADERBOARD, weekNumber, {}, currentRank, currentShields, previousScreen);
}

void LogResultsViewed(int weekNumber, int finalRank, float finalShields) {
    LogOfWeek(Events::UI_VIEWED, Words::RESULTS, weekNumber, GetClassForRank(finalRank), finalRank, finalShields, {});
}

void LogClaimRewards(int weekNumber, int finalRank, float secondsToClaim, const std::string& nextDestination) {
    LogOfWeek(Events::UI_ACTION, Words::CLAIM_REWARDS, weekNumber, GetClassForRank(finalRank), finalRank, secondsToClaim,
              nextDestination);
}

static void LogEarned(const char* event, std::string_view currency, const Progress& progress, std::string order,
                      AnalyticsSDK::Text family, int count, int total) {
    const auto cycleStart = progress ? AnalyticsSDK::Text(progress->EventStartTimeInUTCString) : std::nullopt;
    AnalyticsSDK::LogEconomyEvent(event, currency, Home::EARN,
                                  {.kingdom = Home::EVENT,
                                   .phylum = Constants::Event::VezavOrerez::Id,
                                   .analyticsClass = cycleStart,
                                   .order = order,
                                   .family = family,
                                   .value = count,
                                   .totalValue = total});
}

void LogRewardGranted(const Progress& progress, const std::string& rewardName, int rewardCount, int balanceAfter) {
    LogEarned(Events::REWARD_GRANTED, rewardName, progress, std::to_string(GetEocVersionId(progress)), {}, rewardCount,
              balanceAfter);
}

void LogShieldDoober(const Progress& progress, int shieldsThisRound, int cumulativeShields, int roundNumberJustWon,
                     int attemptNumber) {
    LogEarned(Events::DOOBER_COLLECTED, Words::SHIELDS_CURRENCY, progress, GetInLevelEocGenus(progress, roundNumberJustWon),
              std::to_string(attemptNumber), shieldsThisRound, cumulativeShields);
}

}
