#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/foundation/DateTimeUtils.h"
#include "game/foundation/Extends.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/record/VozudChallengeV3Progress.h"
#include "game/playerdata/record/W2EAdCappingData.h"

// What a wrong clock does to the player's record. A device that is started anew without a network has nothing but its own clock,
// and that may run years ahead. Whatever was noted down meanwhile is put right here as soon as the server tells the time, for all
// features at once.

using namespace Constants::PlayerPrefsKeys;
using ServerDataConfig::Harvest;

namespace {

constexpr TimeSpan Minute = TimeSpan(0, 1, 0);  // clocks are never quite alike
constexpr auto Day = Constants::DefaultValue::DATE_FORMAT;
constexpr int DaysOfDogsStreak = 2;  // it goes on when the next puzzle is solved before that many have passed

constexpr std::string Harvest::* StartsOfPeriods[] = {&Harvest::DiceLostTimes,
                                                      &Harvest::SlicerLostTimes,
                                                      &Harvest::WindmillLostTimes,
                                                      &Harvest::TwoxRewardLostTimes,
                                                      &Harvest::InfiniteLivesRewardLostTimes,
                                                      &Harvest::NoAdsLostTimes};

// ---- A moment that has passed can't lie ahead: it counts as now ----

bool IsAhead(DateTime moment, TimeSpan by = Minute) { return GameClock::Since(moment) < -by; }

void CountAsNow(std::string& stamp) {
    if (IsAhead(DateTimeUtils::ReadTimestamp(stamp, DateTime::Min))) stamp = std::to_string(GameClock::Now().ToBinary());
}

void CountDayAsToday(std::string& day, int daysAllowed = 0) {
    const DateTime latest = GameClock::Now().Date().AddDays(daysAllowed);
    if (DateTime::Parse(day, Day).value_or(DateTime::Min) > latest.AddDays(1)) day = latest.ToText(Day);
}

void PutRecordRight(ServerDataConfig::ServerData& record) {
    Harvest& timers = *record.HarvestData;
    for (const auto start : StartsOfPeriods) CountAsNow(timers.*start);
    for (const auto start : {&Harvest::HarvestLostTimes, &Harvest::NoAdsOfferLostTimes, &Harvest::DynamicVozudOfferLostTimes,
                             &Harvest::DynamicVozudOfferCooldownLostTimes})
        CountAsNow(timers.*start);
    CountAsNow(record.SpinData->FreeSpinLostTimes);
    CountAsNow(record.DailyBonusData->LastLoginTime);
    const int64_t now = GameClock::UtcNow().ToUnixSeconds();
    ServerDataConfig::VozudChallengeV3Progress& challenge = *record.VozudChallengeV3Data;
    for (int64_t* stamp : {&challenge.LastAppForegroundUnix, &challenge.Step3LastTickUnix, &challenge.SessionStartUnix})
        *stamp = std::min(*stamp, now);
    if (const auto& lives = record.LivesData; lives && IsAhead(lives->LastTimeLivesDecreasedFromMaxTimeStamp))
        lives->LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now();

    ServerDataConfig::ConstantUpdatedData& player = *record.ConstantData;
    if (player.W2EAdCapping) CountAsNow(player.W2EAdCapping->CooldownStartTime);
    CountDayAsToday(player.LastIAPDate);
    CountDayAsToday(player.LapserV2LastRewardClaimDate);
    if (player.DaviDailyPuzzleProgress) CountDayAsToday(player.DaviDailyPuzzleProgress->StreakChanceDateLimit, DaysOfDogsStreak);
}

// ---- Live events that nobody can be in yet: only that clock told the time at a very first start, or in an older version ----

// As if the player had left the run long ago: each event then pays what it owes, and makes way for the one that really runs.
void LeaveLongAgo(IEventUserProgress& run) {
    const DateTime past = GameClock::UtcNow().AddDays(-30);
    run.EventStartTimeInUTCString = past.ToText(Constants::Time::Format::DATE_TIME);
    run.SetEndTime(past);
    if (run.JoinTime() != DateTime::Min) run.SetJoinTime(past);
    if (const auto race = dynamic_cast<TrainRaceEventUserProgress*>(&run))
        for (std::string* stamp : {&race->IdleAnchorUtcString, &race->LastLevelEventUtcString, &race->CooldownEndUtcString})
            if (!stamp->empty()) *stamp = past.ToRoundTrip();
}

// The pass goes on in this month, with all that was reached and bought.
void MoveToThisMonth(MonthlyPassEventUserProgress& pass) {
    const DateTime end = DateTimeUtils::LastTimestampOfCurrentMonth();
    pass.EventStartTimeInUTCString =
        DateTime(end.Year(), end.Month(), 1, 0, 0, 0, DateTime::Kind::Local).ToUtc().ToText(Constants::Time::Format::DATE_TIME);
    pass.SetEndTime(end);
}

void PutEventsRight(const EventSlots& player) {
    const TimeSpan day = TimeSpan::FromDays(1);  // an event that begins within hours may stay
    for (const EventKind& kind : EventKinds) {
        const Shared<IEventUserProgress> run = kind.Run(player);
        if (!run || run == player.MonthlyPass) continue;
        const auto begin =
            DateTime::Parse(run->EventStartTimeInUTCString, Constants::Time::Format::DATE_TIME, DateTime::Kind::Utc);
        if (begin && IsAhead(*begin, day)) LeaveLongAgo(*run);
    }
    const auto& pass = player.MonthlyPass;
    const DateTime end = pass ? pass->EndTime() : DateTime::Min;
    if (end != DateTime::Min && IsAhead(DateTime(end.Year(), end.Month(), 1, 0, 0, 0, DateTime::Kind::Local), day))
        MoveToThisMonth(*pass);
}

// ---- Among the preferences ----

// They keep when something was last done, or until when a popup rests. Some go by the device's clock, which may still be wrong.
void PutPreferencesRight() {
    const DateTime latest = std::max(GameClock::UtcNow(), Device::UtcNow());
    const auto forget = [latest](const char* key, DateTime moment, TimeSpan allowed = Minute) {
        if (moment.ToUtc() > latest + allowed) Preferences::Delete(key);
    };
    for (const char* key : {Leaderboard::PREVIOUS_FETCH_TIME, Leaderboard::PREVIOUS_EXPANSION_TIME})
        forget(key, DateTimeUtils::ReadTimestamp(Preferences::GetText(key), DateTime::Min));
    forget(VEZAV_OREREZ_LAST_FETCH_UTC,
           DateTime::Parse(Preferences::GetText(VEZAV_OREREZ_LAST_FETCH_UTC)).value_or(DateTime::Min));
    forget(LAST_STORE_FETCH_FAIL_TIME,
           DateTime::FromUnixMilliseconds(Extends::LongConversion(Preferences::GetText(LAST_STORE_FETCH_FAIL_TIME))));
    for (const char* key : {GLOBAL_LEADERBOARD_LAST_FETCH_UTC, LAST_AD_SEEN_TIMESTAMP})
        forget(key, DateTime::FromUnixSeconds(Preferences::GetInt(key)));
    for (const char* key : {MONTHLY_PASS_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME, SKY_DASH_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME,
                            JIGSAW_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME, ENDLESS_TREASURES_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME,
                            BONUS_BANK_COOLDOWN})
        forget(key, DateTime::FromUnixSeconds(static_cast<int64_t>(Preferences::GetFloat(key))), TimeSpan::FromDays(1));
}

ENLIST(TimeManager::OnServerTime, [] {
    try {
        PutPreferencesRight();
        const auto record = ServerConfig::Instance ? ServerConfig::Instance->ServerData : nullptr;
        if (!record) return;
        PutRecordRight(*record);
        if (const auto& events = record->ConstantData->UserEventProgressList) PutEventsRight(*events);
    } catch (...) {
        AnalyticsSDK::LogException("WrongClock");
    }
});

// ---- While only the device tells the time ----

// A period that was running when the game was left has stood still since then. It may have been paid for, and the device alone
// can't say that it is over.
void ResumePeriods(Harvest& timers) {
    const TimeSpan absence = TimeManager::TakeUnprovenAbsence();
    if (absence == TimeSpan()) return;
    for (const auto start : StartsOfPeriods) {
        const DateTime began = DateTimeUtils::ReadTimestamp(timers.*start, DateTime::Min);
        if (began == DateTime::Min) continue;
        const DateTime resumed = std::min(began.ToUtc() + absence, GameClock::UtcNow());
        timers.*start = std::to_string(resumed.ToLocal().ToBinary());
    }
    // Should the game be killed, the next start must not find the same absence again.
    ServerConfig::Instance->SaveLocalData();
    TimeManager::Instance->SetLastKnownTime();
}

ENLIST(ServerConfig::OnDataRestored, [] { ResumePeriods(*ServerConfig::Instance->ServerData->HarvestData); });

}
