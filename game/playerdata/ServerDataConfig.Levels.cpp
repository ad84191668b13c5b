#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/DaviDailyPuzzleLevels.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

namespace ServerDataConfig {

namespace Keys = Constants::PlayerPrefsKeys;

namespace {

int lastLevelWonIndex = 0;
int lastLevelWonAttemptsCount = 0;
int lastLevelRetriesCount = 0;
int lastLoggedDaviLoopbackLevel = -1;

// Before the player record is there, levels and attempts count as 0.
Shared<ConstantUpdatedData> Constant() {
    return ServerConfig::Instance && ServerConfig::Instance->ServerData ? ServerConfig::Instance->ServerData->ConstantData
                                                                        : nullptr;
}

Shared<CurrentUpdatedData> Current() {
    return ServerConfig::Instance && ServerConfig::Instance->ServerData ? ServerConfig::Instance->ServerData->CurrentData
                                                                        : nullptr;
}

Shared<VezavOrerezEventUserProgress> League() {
    auto constant = Constant();
    return constant && constant->UserEventProgressList ? constant->UserEventProgressList->VezavOrerez : nullptr;
}

}

int CurrentLevelIndex() {
    auto constant = Constant();
    return constant ? std::min(constant->CurrentLevelIndex, Constants::Limit::MaxLevels + 1) : 0;
}

int CurrentLevelAttempts() {
    auto current = Current();
    return current ? current->AttemptNumber : 0;
}

int AttemptSinceAdShown() {
    auto current = Current();
    return current ? current->AttemptSinceAdShown : 0;
}

int CurrentLevelRetries() { return Data()->CurrentData->LevelRetriesCount; }
int CurrentLoadLevelIndex() { return IsVezavOrerezRunning() ? CurrentVezavOrerezlevelIndex() : CurrentLevelIndex(); }
int CurrentAnalyticseventLevelStartedIndex() { return Player().CurrentAnalyticsEventsLevelStartedNumber; }
int ExtraCardCollectCount() { return Player().ExtraCardWatchAdsCounts; }

// ---- The last won level ----

int LastLevelWonIndex() { return lastLevelWonIndex; }
int LastLevelWonAttemptsCount() { return lastLevelWonAttemptsCount; }
int LastLevelRetryCount() { return lastLevelRetriesCount; }

void SetLastLevelWonDetails() {
    lastLevelWonIndex = CurrentLoadLevelIndex();
    lastLevelWonAttemptsCount = CurrentLevelAttempts();
    lastLevelRetriesCount = CurrentLevelRetries();
    Preferences::SetInt(Keys::LAST_LEVEL_WON_INDEX, lastLevelWonIndex);
    Preferences::SetInt(Keys::LAST_LEVEL_WON_RETRIES, lastLevelWonAttemptsCount);
    Preferences::SetInt(Keys::LAST_LEVEL_RETRIES_COUNT, lastLevelRetriesCount);
    RecordLevelWin();
}

void SetLastLevelWonDetailsFromPlayerPrefs() {
    lastLevelWonIndex = Preferences::GetInt(Keys::LAST_LEVEL_WON_INDEX);
    lastLevelWonAttemptsCount = Preferences::GetInt(Keys::LAST_LEVEL_WON_RETRIES);
    lastLevelRetriesCount = Preferences::GetInt(Keys::LAST_LEVEL_RETRIES_COUNT);
}

// ---- The league ----

bool IsVezavOrerezRunning() {
    auto league = League();
    return Ask::RunningLeague() && league && league->HasUserJoined;
}

int CurrentVezavOrerezlevelIndex() {
    constexpr int firstLevelOfTheLeague = 1501;
    if (!Constant()) return 0;
    auto league = League();
    return league ? league->CurrentLevelIndex : firstLevelOfTheLeague;
}

int CurrentVezavOrerezRoundIndex() {
    auto league = League();
    return league ? league->RoundNumber : 0;
}

bool IsVezavOrerezCycleOver() try {
    auto league = League();
    if (!league || !league->HasUserJoined) return false;
    if (league->IsCompleted) return true;
    return !league->EventEndTimeInUTCString.empty() && EventClock::UtcNow() > league->EndTime();
} catch (...) {
    AnalyticsSDK::LogException("ServerDataConfig.IsVezavOrerezCycleOver");
    return false;
}

// ---- The dog's puzzles ----

int CurrentDaviLevelIndex() try {
    auto constant = Constant();
    int level = constant && constant->DaviDailyPuzzleProgress ? constant->DaviDailyPuzzleProgress->CurrentLevel : 0;
    if (level < 1) return 0;
    auto config = FirebaseConfig::Instance ? FirebaseConfig::Instance->FirebaseStaticData : nullptr;
    if (!config || config->DaviDailyPuzzles.empty()) return level;

    const FirebaseData::DaviDailyPuzzleLevels& last = *config->DaviDailyPuzzles.back();
    if (level <= last.end) return level;
    int middle = (last.start + last.end) / 2;
    int again = middle + (level - last.end - 1) % (last.end - middle + 1);
    if (level != lastLoggedDaviLoopbackLevel) {
        lastLoggedDaviLoopbackLevel = level;
        AnalyticsSDK::LogException(std::runtime_error(fmt::format("Level {} not found loading Level {} instead", level, again)),
                                   "ServerDataConfig.CurrentDaviLevelIndex");
    }
    return again;
} catch (...) {
    AnalyticsSDK::LogException("ServerDataConfig.CurrentDaviLevelIndex");
    return 0;
}

int CurrentDaviLevelAttempts() { return Player().DaviDailyPuzzleProgress->FailedAttemptsOnDay; }

// ---- What analytics events say ----

std::string LevelIndexForAnalytics() {
    return std::to_string(Ask::IsDaviPuzzleLevel() ? CurrentDaviLevelIndex() : CurrentLevelIndex());
}

std::string LevelAttemptsForAnalytics() {
    return std::to_string(Ask::IsDaviPuzzleLevel() ? CurrentDaviLevelAttempts() : CurrentLevelAttempts());
}

std::string LevelAttemptsForPreBoardAnalytics() {
    if (Ask::IsDaviPuzzleLevel() && !Ask::IsLevelBeingRestored()) return std::to_string(CurrentDaviLevelAttempts() + 1);
    return LevelAttemptsForAnalytics();
}

}
