/*
 * These tests drive the whole game with a device clock that has been turned by hours or years, and
 * check what becomes of the times noted meanwhile. The usual path is to begin the game, write
 * stamps into the player's record or the preferences, hear the server's time, and read the stamps
 * back. Many tests also put the game away in between and start it again offline. The last two
 * tests search the record and the preference constants for anything named like a time, so a newly
 * added stamp is covered without naming it here.
 */
#include <functional>
#include <map>
#include <regex>
#include <set>

#include "game/foundation/DateTimeUtils.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/rewards/TimedPeriod.h"
#include "game/social/UserProfileInfo.h"
#include "tests/game/playerdata/StartTest.h"

namespace {

// Both are counted in hours, because TurnClock and the event builder below pass them to AddHours.
// Three years are thus 3 * 8760 = 26280.
constexpr double Year = 365 * 24, Hour = 1;

// A device whose clock may be wrong by hours or years after it was started anew.
struct WrongClock : StartTest {
    // The accessors go through Player() or Constant() at each call, so they reach the record that
    // is current after a Kill and a Begin. A reference or pointer taken earlier should not be
    // carried across a restart.
    static ServerDataConfig::ServerData& Record() { return *Player().ServerData; }
    static ServerDataConfig::Harvest& Timers() { return *Record().HarvestData; }
    static FirebaseData::EventUserProgressCollection& Events() { return *Constant().UserEventProgressList; }

    // The turn is relative to what the device shows now, so a turn by 3 * Year is undone by one of
    // -3 * Year.
    static void TurnClock(double hours) { Device::SetClock(Device::UtcNow().AddHours(hours)); }
    // Saving comes before Kill, so that what a test has just written into the record is there for
    // the next Begin.
    static void PutAway() {
        Player().SaveLocalData();
        Stage::Pause(true);
        Kill();
    }
    // The clock is turned while the game is not running, between the device's restart and Begin.
    // The start is offline by default, or else the server would put the wrong time right at once.
    static void RestartDevice(double hoursAhead, bool isOnline = false) {
        PutAway();
        Device::Restart();
        TurnClock(hoursAhead);
        Begin(isOnline);
    }
    // The server is heard again: in the running game, or when it is started the next time.
    static void HearTheTime(bool inTheSameRun) {
        if (!inTheSameRun) {
            PutAway();
            return Begin();
        }
        // The connection comes back first, then the running game is handed the true time in the
        // server's text form. The device's own clock is not touched here.
        Device::SetInternet(true);
        TimeManager::Instance->SetGameClockFromServerTime(TrueTime().ToText("yyyy-MM-dd HH:mm:ss"), true);
    }
    static std::string Stamp(DateTime moment) { return std::to_string(moment.ToBinary()); }
    // A stamp of this moment gives about 0. One that stayed three years ahead would be 3 * 365 *
    // 24 * 60 = 1,576,800 minutes off, far beyond the one minute that the tests allow.
    static double MinutesAgo(const std::string& stamp) {
        return GameClock::Since(DateTimeUtils::ReadTimestamp(stamp, DateTime::Min)).TotalMinutes();
    }
    static std::string Text(DateTime moment) { return moment.ToText("yyyy-MM-dd HH:mm:ss"); }
};

}

TEST_F(WrongClock, WhatWasNotedWhileItRanAheadCountsAsNowOnceTheServerTellsTheTime) {
    Begin();
    for (const bool inTheSameRun : {true, false}) {
        SCOPED_TRACE(inTheSameRun);
        RestartDevice(3 * Year);
        // The pointers are taken after the restart and used before the next one. The checks below
        // ask the accessors again, since a new start loads the record anew.
        std::string* const stamps[] = {&Timers().InfiniteLivesRewardLostTimes, &Timers().NoAdsLostTimes,
                                       &Timers().HarvestLostTimes, &Record().SpinData->FreeSpinLostTimes,
                                       &Record().DailyBonusData->LastLoginTime};
        for (std::string* stamp : stamps) *stamp = Stamp(GameClock::Now());
        // This stamp is held as a DateTime and not as text, so it cannot join the loop above.
        ServerDataConfig::GetLivesData()->LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now();
        Preferences::SetText("LeaderboardPreviousFetchTime", Stamp(GameClock::UtcNow()));
        // The device is right again before the server is heard. This also gives the second pass of
        // the loop the same starting point as the first.
        TurnClock(-3 * Year);
        HearTheTime(inTheSameRun);

        for (const std::string& stamp :
             {Timers().InfiniteLivesRewardLostTimes, Timers().NoAdsLostTimes, Timers().HarvestLostTimes,
              Record().SpinData->FreeSpinLostTimes, Record().DailyBonusData->LastLoginTime})
            EXPECT_NEAR(MinutesAgo(stamp), 0, 1) << stamp;
        EXPECT_NEAR(GameClock::Since(ServerDataConfig::GetLivesData()->LastTimeLivesDecreasedFromMaxTimeStamp).TotalMinutes(), 0,
                    1);
        // A preference that was ahead is removed, whereas the stamps of the record are set to the
        // present moment.
        EXPECT_FALSE(Preferences::Has("LeaderboardPreviousFetchTime"));
    }
}

TEST_F(WrongClock, WhatLiesInThePastOrOnlySecondsAheadStaysAsItWas) {
    Begin();
    const std::string past = Timers().HarvestLostTimes = Stamp(GameClock::Now().AddDays(-3));
    // Fifty seconds ahead is within what is tolerated, so not even this small lead is cut off. The
    // text must stay the same to the last digit.
    const std::string soon = Timers().NoAdsLostTimes = Stamp(GameClock::Now().AddSeconds(50));
    HearTheTime(true);
    EXPECT_EQ(Timers().HarvestLostTimes, past);
    EXPECT_EQ(Timers().NoAdsLostTimes, soon);
    // A stamp that was never set holds the word "None", and correcting the others must not turn it
    // into a time.
    EXPECT_EQ(Timers().DiceLostTimes, "None");
}

TEST_F(WrongClock, APeriodStandsStillWhileOnlyTheDeviceTellsTheTime) {
    Begin();
    // The period lasts 7200 seconds and began 30 minutes ago, which leaves 7200 - 1800 = 5400. If
    // the year that the device claims were counted, nothing would be left.
    Timers().NoAdsInfinitePowerTime = 7200;
    Timers().NoAdsLostTimes = Stamp(GameClock::Now().AddMinutes(-30));
    RestartDevice(Year);
    EXPECT_NEAR(TimedPeriod::NoAds.SecondsLeft(), 5400, 60);
    // Ten minutes of play bring 5400 down to 4800, even though no server has been heard. The short
    // Pass lets the game run on after the step.
    Clock::Step(600);
    Pass(0.1);
    EXPECT_NEAR(TimedPeriod::NoAds.SecondsLeft(), 4800, 60) << "but it runs while the game is played";
    // The game ends here without the pause that PutAway makes. After the next offline start 5400
    // is expected again, the figure from before the ten minutes of play, and not a smaller one.
    Player().SaveLocalData();
    Kill();
    Begin(false);
    EXPECT_NEAR(TimedPeriod::NoAds.SecondsLeft(), 5400, 60) << "an absence counts once";

    // With the true time known, about 40 of the 120 minutes are used up, so the period still runs.
    TurnClock(-Year);
    HearTheTime(false);
    EXPECT_FALSE(TimedPeriod::NoAds.IsOver());
    // Where the server or the same run of the device tells it, time passes as ever.
    PutAway();
    // Three hours are 10800 seconds, more than the whole period of 7200. The start is offline, but
    // the device has not been restarted since the server was heard, so the absence counts in full.
    Clock::Step(3 * 3600);
    Begin(false);
    EXPECT_TRUE(TimedPeriod::NoAds.IsOver());
}

TEST_F(WrongClock, APassAndItsFrameEndOnlyWhenTheServerSaysSo) {
    Begin();
    Events().MonthlyPass = MakeShared<MonthlyPassEventUserProgress>();
    Events().MonthlyPass->Id = "003";
    Events().MonthlyPass->SetEndTime(DateTimeUtils::LastTimestampOfCurrentMonth());
    // The frame carries the same end time as the pass, so both must give the same answer at every
    // check below.
    const PremiumCollectionData frame{"frame", Events().MonthlyPass->EventEndTimeInUTCString};
    // Buyers and other players are treated alike. Each pass turns the clock back before hearing
    // the server, so that the year does not add up.
    for (const bool isVip : {true, false}) {
        Events().MonthlyPass->HasPurchasedPass = isVip;
        RestartDevice(Year);
        EXPECT_FALSE(Events().MonthlyPass->HasEventTimerEnded());
        EXPECT_FALSE(frame.IsExpired());
        TurnClock(-Year);
        HearTheTime(false);
        EXPECT_FALSE(Events().MonthlyPass->HasEventTimerEnded());
    }
    // The loop ended with a pass that was not bought, so the purchase is set again. Thirty days
    // lead beyond the end of the month, and this time the server confirms it.
    Events().MonthlyPass->HasPurchasedPass = true;
    Clock::Step(30 * 24 * 3600);
    HearTheTime(false);
    EXPECT_TRUE(Events().MonthlyPass->HasEventTimerEnded());
    EXPECT_TRUE(frame.IsExpired());
}

// 10 March is the right day.
TEST_F(WrongClock, EventsThatNobodyCanBeInMakeWayAndThePassGoesOnInItsMonth) {
    Begin();
    // Builds an event of 48 hours that starts, and was joined, the given number of hours after the
    // true time. A negative number means that it is already running.
    const auto run = [](double hoursAhead) {
        auto progress = MakeShared<SkyDashEventUserProgress>();
        progress->Id = "006";
        progress->SetJoinTime(TrueTime().AddHours(hoursAhead));
        progress->EventStartTimeInUTCString = Text(TrueTime().AddHours(hoursAhead));
        progress->SetEndTime(TrueTime().AddHours(hoursAhead + 48));
        return progress;
    };
    // A start 5 hours ago is ordinary and one 12 hours ahead is still accepted, but one a year
    // ahead is not possible and has to be ended.
    for (const auto& [hoursAhead, isOver] : {std::pair(-5 * Hour, false), {12 * Hour, false}, {Year, true}}) {
        SCOPED_TRACE(hoursAhead);
        const auto dash = Events().SkyDash = run(hoursAhead);
        const std::string end = dash->EventEndTimeInUTCString;
        HearTheTime(true);
        EXPECT_EQ(dash->IsEventTimeOver(), isOver);
        // The end time is rewritten exactly when the event is made to be over. In the other two
        // cases its text must not change.
        EXPECT_EQ(dash->EventEndTimeInUTCString == end, !isOver);
    }

    const auto pass = Events().MonthlyPass = MakeShared<MonthlyPassEventUserProgress>();
    pass->Id = "003";
    pass->HasPurchasedPass = true;
    // An end in this month stays, and one in May of the next year is drawn back to the end of this
    // month. One in February stays as well, so a pass that has run out is not revived.
    for (const auto& [end, endLater] : {std::pair("2026-03-31 23:59:59", "2026-03-31 23:59:59"),
                                        {"2027-05-31 23:59:59", "2026-03-31 23:59:59"},
                                        {"2026-02-28 23:59:59", "2026-02-28 23:59:59"}}) {
        pass->EventEndTimeInUTCString = end;
        HearTheTime(true);
        EXPECT_EQ(pass->EventEndTimeInUTCString, endLater);
    }
}

// A race goes on past the end of its event, by times of its own.
TEST_F(WrongClock, ARaceThatNobodyCanBeInMakesWayAsWell) {
    Begin();
    const auto race = Events().TrainRace = MakeShared<TrainRaceEventUserProgress>();
    race->EventStartTimeInUTCString = Text(TrueTime().AddHours(Year));
    // The race has three times of its own besides those of its event, and all of them must be
    // brought back. If one were left a year ahead, the race would still wait for it.
    std::string* const stamps[] = {&race->IdleAnchorUtcString, &race->LastLevelEventUtcString, &race->CooldownEndUtcString};
    for (std::string* stamp : stamps) *stamp = TrueTime().AddHours(Year).ToRoundTrip();
    HearTheTime(true);
    // Texts are compared here. That works because both have the same round-trip form with the year
    // first, so their order is the order of time.
    for (const std::string* stamp : stamps) EXPECT_LT(*stamp, TrueTime().ToRoundTrip());
}

// ---- A time stamp that is forgotten stops its feature until that date ----

namespace {

constexpr auto Advice = " belongs into WrongClock.cpp, or into mayBeAhead if nothing ever waits for it";

// Each is put years ahead in every form that stamps have, and must be put right in one of them.

// Those of the record, known by their names. Live events go by a clock of their own.
void EachStamp(Json& part, const std::function<void(const std::string& name, Json& value)>& act) {
    // Texts count when "Time" or "Date" stands anywhere in the name, numbers only when the name
    // ends in "Unix" or "At", as in LastLevelCompletedAt. Case matters. A stamp with another kind
    // of name is not found by these tests.
    static const std::regex texts("Time|Date"), numbers("(Unix|At)$");
    for (const JsonMember& member : part.Members()) {
        const std::string& name = member.Name;
        Json& value = *part.Find(name);
        // Only objects are entered, so stamps inside lists are not visited.
        if (value.IsObject() && name != "UserEventProgressList") EachStamp(value, act);
        // Null counts as text, because a text stamp that has not been set may be written that way.
        const bool isText = value.IsText() || value.IsNull();
        if ((isText && std::regex_search(name, texts)) || (value.IsNumber() && std::regex_search(name, numbers)))
            act(name, value);
    }
}

std::map<std::string, std::string> StampsOf(const ServerDataConfig::ServerData& record) {
    // The key is the bare name without its path. Stamps of the same name in two parts share one
    // entry, and the one visited last is kept.
    std::map<std::string, std::string> stamps;
    Json document = ToDocument(record);
    EachStamp(document, [&](const std::string& name, const Json& value) { stamps[name] = value.Text(); });
    return stamps;
}

std::set<std::string> StampsAmongPreferences() {
    std::set<std::string> keys;
    // The header is read as text while the test runs, so the working directory must be the root of
    // the sources.
    std::ifstream file("game/foundation/constants/PreferenceKeys.h");
    // The ending must stand directly before the equals sign, and the second group is the key
    // itself. A constant SOME_TIME = "abc" gives abc.
    const std::regex constant("(TIME|STAMP|COOLDOWN|_DATE|_UTC) = \"(.+)\"");
    std::smatch found;
    for (std::string line; std::getline(file, line);)
        if (std::regex_search(line, found, constant)) keys.insert(found[2]);
    return keys;
}

}

TEST_F(WrongClock, NoTimeStampOfTheRecordIsForgotten) {
    // Only compared with today, or never waited for
    const std::set<std::string> mayBeAhead{"LastLevelWonDate",      "LastRecoveryDateStr",           "LevelStartDate",
                                           "PreLevelPopupLastDate", "StarterPackLastPopupShownDate", "StarterPackLevelCountDate",
                                           "FirstDayLoginTime",     "LastLevelCompletedAt",          "StarterPackOfferStartTime"};
    Begin();
    ServerDataConfig::GetLivesData();  // the record has them from now on
    const DateTime ahead = GameClock::Now().AddHours(3 * Year);
    std::map<std::string, std::string> left = StampsOf(Record());
    // The forms are a tick count as text, a day as text, and Unix seconds as a number. A stamp
    // need only react to the one that its feature reads.
    for (const Json& form : {Json(Stamp(ahead)), Json(ahead.ToText("yyyy-MM-dd")), Json(ahead.ToUnixSeconds())}) {
        Json document = ToDocument(Record());
        EachStamp(document, [&](const std::string&, Json& value) { value = form; });
        FromJson(document, Record());
        // This is taken after reading back, so it shows what the record really holds. A form that
        // a field does not accept is then not mistaken for a correction by the clock.
        auto before = StampsOf(Record());
        HearTheTime(true);
        auto after = StampsOf(Record());
        // A stamp leaves the list as soon as it changed in one form. What is left after all three
        // has stayed ahead each time and must be among the exceptions.
        std::erase_if(left, [&](const auto& stamp) { return after[stamp.first] != before[stamp.first]; });
    }
    for (const auto& [name, stamp] : left) EXPECT_TRUE(mayBeAhead.contains(name)) << name << Advice;
}

TEST_F(WrongClock, NoTimeStampAmongThePreferencesIsForgotten) {
    // The clock's own, or never waited for
    const std::set<std::string> mayBeAhead{"lastKnownElapsedTime",
                                           "lastKnownTime",
                                           "DailyBonusCheatTime",
                                           "LastSessionDate",
                                           "SignupDate",
                                           "firstLaunchTimestamp",
                                           "globalleaderboard_profile_image_cache_timestamp"};
    Begin();
    const DateTime ahead = GameClock::UtcNow().AddHours(3 * Year);
    // Preferences hold text, whole numbers or floats, so there are five forms. In 2029 Unix
    // seconds are near 1.87 billion and still fit into an int. A float rounds them by a minute or
    // so, which does not matter against three years.
    const std::function<void(const std::string&)> forms[] = {
        [&](const std::string& key) { Preferences::SetText(key, Stamp(ahead)); },
        [&](const std::string& key) { Preferences::SetText(key, ahead.ToRoundTrip()); },
        [&](const std::string& key) { Preferences::SetText(key, std::to_string(ahead.ToUnixMilliseconds())); },
        [&](const std::string& key) { Preferences::SetInt(key, int(ahead.ToUnixSeconds())); },
        [&](const std::string& key) { Preferences::SetFloat(key, float(ahead.ToUnixSeconds())); }};
    std::set<std::string> left = StampsAmongPreferences();
    // If the header could not be opened the set would be empty, and the test would pass without
    // checking anything. One known key rules that out.
    ASSERT_TRUE(left.contains("LastAdSeenTimeStamp"));
    // The exceptions go before anything is written, so that the clock's own keys are not
    // overwritten by the forms.
    std::erase_if(left, [&](const std::string& key) { return mayBeAhead.contains(key); });
    for (const auto& note : forms) {
        std::ranges::for_each(left, note);
        HearTheTime(true);
        // For a preference, being put right means that the key is gone. Keys that are still there
        // are tried again in the next form.
        std::erase_if(left, [](const std::string& key) { return !Preferences::Has(key); });
    }
    for (const std::string& key : left) ADD_FAILURE() << key << Advice;
}
