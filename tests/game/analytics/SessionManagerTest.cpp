/*
 * Checks which events come out of launches, exits and sessions, and what they carry. The launch
 * tests run whole lives: LiveUntil ends one in a chosen way, and a later Game reads what it left
 * on the device. Delivered looks at events that reached the backend, Reported at those the SDK was
 * given, and StoreAnalytics at their mirrored copies. The Sessions tests stay within one game and
 * reset singletons by hand, as these keep their values between steps.
 */
#include "game/analytics/SessionManager.h"

#include <fmt/format.h>

#include <csignal>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/Engine.h"
#include "engine/Life.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/ExitRecords.h"
#include "engine/outside/StoreAnalytics.h"
#include "engine/scene/Stage.h"
#include "game/analytics/ApplicationExitInfo.h"
#include "game/board/BoardManager.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/Launch.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/analytics/Reporting.h"
#include "tests/game/startup/FirstScreenTest.h"

namespace {

using AnalyticsSDK::Reported;

// Fixes the clock at noon UTC, on which the expected dates rest, and marks Firebase as ready,
// without which events aren't mirrored to StoreAnalytics.
struct Sessions : FirstScreenTest {
    void SetUp() override {
        FirstScreenTest::SetUp();
        FirebaseConfig::Instance->OnSplashSceneLoaded();
        FirebaseConfig::Instance->IsFirebaseInitialized = true;
        GameClock::SetTime(DateTime(2026, 3, 10, 12, 0, 0, DateTime::Kind::Utc));
    }
};

// A failed assertion leaves only this function, so the test goes on after a launch that takes more
// than 30 seconds, with the failure recorded.
void Start(Game& game) {
    ASSERT_TRUE(game.Until([] { return !Launch::Current.IsUnderWay; }, 30)) << game.Seen();
}

// The forced send needs time to arrive, hence the second that passes before the backend is asked.
// Asking takes nothing away: the same events can be read again.
std::vector<Json> Delivered(Game& game, const char* name) {
    AnalyticsSDK::SendEventsToServer(true);
    game.Pass(1);
    return game.Backend().Events(name);
}

// A run that ends in its own way, which no test survives.
void LiveUntil(const std::function<void()>& end) {
    Game::Live([](Game&) {}, "");  // makes the folder that all lives share
    Life::Live([&] {
        Game game;
        game.Pass(0.5);
        Life::LeaveClocks();
        end();
        // Reached only when `end` returns, as after a pause. An uncaught exception or a raised
        // signal stops the process earlier.
        Life::End(0);
        return 0;
    });
    // Moves the clock that lives hand on, so that the next one starts later than this one ended.
    Life::Left().now = Life::Left().now.AddMinutes(1);
}

}

TEST(SessionLaunches, AFirstLaunchReachesTheServiceByItself) {
    Game game;
    Start(game);
    // No send is asked for yet, so these events must go out on their own, and once each.
    game.Pass(2.1);
    Server& service = game.Backend();
    for (const char* name : {"app_open", "first_open", "internet", "appsflyer_id", "INSTALL_ATTRIBUTION_EVENT"})
        EXPECT_EQ(service.Events(name).size(), 1u) << name;
    EXPECT_EQ(service.Events("internet").at(0)["properties"]["kingdom"], "wifi");
    EXPECT_EQ(service.Events("first_open").at(0)["level"], 0) << "the record hadn't come yet";
    EXPECT_EQ(service.Events("first_open").at(0)["iid"], AnalyticsSDK::GetInstallationId());

    // The card counts compared below are read from the board, so it has to be loaded first.
    ASSERT_TRUE(game.Until([] { return BoardManager::Instance && BoardManager::Instance->isLevelLoaded; }));
    game.Pass(1.1);
    const std::vector<Json> balances = Delivered(game, "session_start");
    ASSERT_EQ(balances.size(), 13u);
    EXPECT_EQ(balances[0]["properties"]["totalValue"], ServerDataConfig::TotalCoins());

    game.BeAway(0.1);
    const Json away = Delivered(game, "bg_priority").at(0);
    // By now the record is there, so the level is 1, where first_open still had 0.
    EXPECT_EQ(away["level"], 1);
    // The class joins the cards on the map, those in the deck and a 0: with 28 and 24 cards it
    // would be "28_24_0".
    EXPECT_EQ(away["properties"]["class"],
              fmt::format("{}_{}_0", BoardManager::Instance->GetMapCardCount(), BoardManager::Instance->Deck_Cards.Count()));
}

TEST(SessionLaunches, NoTokenOrKeyIsLoggedReportedOrLeftForOthersToRead) {
    // Static, so that the listener can use them without a capture. The lock is there because lines
    // may be logged from several threads.
    static std::mutex guard;
    static std::string told;
    Log::Listen([](Log::Level, std::string_view line) {
        std::lock_guard lock(guard);
        told += line;
    });
    Game game;
    // Refusing both requests brings their failures into the log too, where a token or key could
    // slip into a message.
    for (const char* path : {Reporting::Upload, "/experiments/user-experiment/v4/all"})
        game.Backend().Misbehave({.Path = path, .Status = 401});
    Start(game);
    game.Pass(2.1);
    const std::vector<Json> events = Delivered(game, "");
    ASSERT_FALSE(events.empty());
    // The listener goes before the events are added to `told`, as that happens without the lock.
    Log::Listen({});
    for (const Json& event : events) told += event.Text();

    // Finding an empty text gives 0 and not npos, so a token that reads as empty fails here rather
    // than passing unnoticed.
    for (const char* token : {"TOKEN", "EXPERIMENT_TOKEN", "token"})
        EXPECT_EQ(told.find(Preferences::GetText(token)), told.npos) << token;
    for (const char* key : {"ab_test_app_id", "ab_test_client_id", "ab_test_payload_key", "event_file_key", "appsflyer_dev_key"})
        EXPECT_EQ(told.find(Settings::Text(key)), told.npos) << key;
    using std::filesystem::perms;
    // Compared for equality, mode 600: one more bit for the group or for others fails the test.
    EXPECT_EQ(std::filesystem::status(Files::FullPath("../preferences")).permissions(), perms::owner_read | perms::owner_write);
}

TEST(SessionLaunches, AQuitIsWrittenBeforeTheEnd) {
    LiveUntil([] {
        Engine::Quit();
        Engine::Run();
    });
    Game game;
    Start(game);
    // Looked for in the life after the quit, so the event has to outlast the process, and must not
    // be sent twice.
    EXPECT_EQ(Delivered(game, "app_exit").size(), 1u);
    EXPECT_EQ(ApplicationExitInfo::Instance->GetLastExitReason(), int(ExitReason::ExitSelf));
}

TEST(SessionLaunches, AnExceptionThatNothingCatchesIsReportedByTheNextLaunch) {
    // An exception that leaves a thread's function calls std::terminate; no handler around the
    // join could catch it.
    LiveUntil([] { std::thread([] { throw std::length_error("too many cards"); }).join(); });
    Game game;
    Start(game);
    const Json crash = Delivered(game, "app_crash").at(0)["properties"];
    // The message becomes the kingdom and the type's name the class. The phylum only has to be
    // filled.
    EXPECT_EQ(crash["kingdom"], "too many cards");
    EXPECT_EQ(crash["class"], "std::length_error");
    EXPECT_NE(crash["phylum"].AsText(), "");
    EXPECT_EQ(ApplicationExitInfo::Instance->GetLastExitReason(), int(ExitReason::Crash));
}

TEST(SessionLaunches, ASuddenEndIsReportedWithItsReason) {
    // Each text is only a beginning and stops before the RSS figure, which differs from run to
    // run. An end while paused counts as signal 9 to a cached app; SIGILL, signal 4, counts as a
    // native crash in the foreground.
    const std::pair<void (*)(), const char*> ends[] = {
        {[] { Engine::Pause(true); }, "ExitReason: Signaled, Status: 9, Description: , Importance: Cached, PSS: 0KB, RSS: "},
        {[] { raise(SIGILL); }, "ExitReason: CrashNative, Status: 4, Description: , Importance: Foreground"}};
    for (const auto& [end, told] : ends) {
        LiveUntil(end);
        Game::Live([&](Game& game) {
            game.Pass(0.1);
            ApplicationExitInfo::Instance->PullAndReportOnce();
            auto reports = Reported("dev_event");
            // Other things are reported as dev_event too, so only the exit records are kept for
            // the count.
            std::erase_if(reports, [](const auto& event) { return event.Properties.kingdom != "APP_EXIT_INFO"; });
            ASSERT_EQ(reports.size(), 1u);
            EXPECT_TRUE(reports[0].Properties.value3->starts_with(told)) << *reports[0].Properties.value3;
            // The record is in milliseconds, the event in seconds.
            EXPECT_EQ(reports[0].Properties.value, ApplicationExitInfo::Instance->GetLastExitTimestampMs() / 1000);
        });
    }
    Game game;
    // Without kept records the reason reads -1, whatever ends the lives above came to.
    ExitRecords::SetAreKept(false);
    game.Pass(0.1);
    EXPECT_EQ(ApplicationExitInfo::Instance->GetLastExitReason(), -1);
}

TEST_F(Sessions, TheyKnowHowLongThePlayerWasAway) {
    // In this notation the sign is turned round: the zone is 13 hours ahead of UTC, so noon on the
    // 10th is 01:00 on the 11th.
    Device::SetTimeZone("UTC-13");  // where it is the 11th already
    // The days are today less the last date: 11 - 9 = 2, and 11 - 14 = -2 for a date still ahead.
    // Only an earlier date, or one that can't be read, makes the session the first of the day; the
    // unreadable one counts 0 days.
    const struct {
        const char* last;
        bool isFirst;
        int days;
    } cases[] = {{"", true, 0}, {"soon", true, 0}, {"2026-03-09", true, 2}, {"2026-03-11", false, 0}, {"2026-03-14", false, -2}};
    std::pair<bool, int> heard;
    SessionManager::OnSessionStarted.Add([&](bool isFirst, int days) { heard = {isFirst, days}; });
    for (const auto& [last, isFirst, days] : cases) {
        Preferences::SetText("LastSessionDate", last);
        ServerDataConfig::Data()->ConstantData->IsFirstAttemptOfTheDay = false;
        // Cleared for each case, since a session that has started isn't started again.
        SessionManager::Instance->HasSessionStarted = false;
        // The second call must change nothing. Today's date is stored by then, so a real second
        // start would turn the {true, 2} heard for the 9th into {false, 0}.
        for (int twice = 0; twice < 2; ++twice) SessionManager::Instance->StartNewSession();
        EXPECT_EQ(heard, std::pair(isFirst, days)) << last;
        EXPECT_EQ(SessionManager::DaysFromPreviousSession(), days) << last;
        EXPECT_EQ(ServerDataConfig::Data()->ConstantData->IsFirstAttemptOfTheDay, isFirst) << last;
        // Today is stored in each case, even over a later date.
        EXPECT_EQ(Preferences::GetText("LastSessionDate"), "2026-03-11");
    }
}

TEST_F(Sessions, AReturnWakesTheProbeAndTheHomeScreen) {
    SessionManager::Instance->StartNewSession();
    AnalyticsSDK::LogUIViewedEvent("home");
    AnalyticsSDK::LogUIViewedEvent("settings");
    game.BeAway(0.5);
    game.Pass(0.1);
    // The screen in view comes first, then the one before it.
    EXPECT_EQ(Reported("bg_priority").at(0).Properties.value3, "settings_home");
    EXPECT_EQ(Reported("app_background").at(0).Properties.kingdom, "settings");
    EXPECT_EQ(Reported("app_foreground").at(0).Properties.kingdom, "settings");
    EXPECT_TRUE(NetworkData::IsOnline());
    EXPECT_NE(ProcessConfig::Instance->TriggerName, TriggerName::FOREGROUND);
    EXPECT_TRUE(StoreAnalytics::Logged("session_start").empty());

    std::string names;
    const StoreAnalytics::Parameters mirrored = StoreAnalytics::Logged("bg_priority").at(0);
    for (const auto& parameter : mirrored) names += parameter.Name + " ";
    // Joined into one text, so that the order and number of the parameters are checked along with
    // their names.
    EXPECT_EQ(names,
              "genus family int_value float_value str_value client_order session_number device_ts device_tz app_version "
              "device_id iid ");

    // From here the return finds a Dashboard in the scene. After two more absences the trigger is
    // FOREGROUND and session_start is mirrored, neither of which held above.
    Stage::Scene().Child(0)->SetName("Dashboard");
    game.BeAway(0.6);
    game.BeAway(0);
    EXPECT_EQ(ProcessConfig::Instance->TriggerName, TriggerName::FOREGROUND);
    EXPECT_FALSE(StoreAnalytics::Logged("session_start").empty());

    FirebaseConfig::Instance->IsFirebaseInitialized = false;
    game.BeAway(0);
    // The game has been away four times, but the last came with Firebase off and wasn't mirrored,
    // so the count stays at 3.
    EXPECT_EQ(StoreAnalytics::Logged("app_background").size(), 3u);
}

TEST_F(Sessions, BalancesAreNeverNegative) {
    ServerDataConfig::Data()->ConstantData->TotolCoins = 70;
    ServerDataConfig::Data()->HarvestData->WindmillInfinitePowerTime = 600;
    // The amounts are taken off the timed items' balances: 600 - 100 leaves 500 for the windmill,
    // while 0 - 5 for the others is held at 0.
    SessionManager::Instance->SendItemsCurrentBalanceAnalytics({5, 100, 5, 5, 5});
    const auto events = Reported("session_start");
    std::string timed;
    for (const auto& event : events)
        if (event.Properties.analyticsClass == "timed")
            timed += fmt::format("{}={} ", event.Currency, *event.Properties.totalValue);
    EXPECT_EQ(timed, "infinite_dice=0 infinite_windmill=500 infinite_slicer=0 x2=0 infinite_life=0 ");
    // Items with nothing left are sent as well, so the number of events doesn't depend on the
    // balances.
    ASSERT_EQ(events.size(), 13u);
    EXPECT_EQ(events[0].Transaction, "balance");
    EXPECT_EQ(events[0].Properties,
              (EventProperties{.kingdom = "wallet", .phylum = "coins", .analyticsClass = "inventory", .totalValue = 70}));
}

TEST_F(Sessions, EventsCarryTheLevelOnceItIsKnownAndTheMarkOfTheDailyPuzzle) {
    Reporting sdk(game);
    Reporting::Log("step");
    AnalyticsSDK::LogEconomyEvent("step", "coins", "earn", {});
    Launch::Current.isUserDataFetched = true;
    // Must come before the index is raised: it keeps level 1, which events carry once the current
    // level is switched off.
    ServerDataConfig::SetLastLevelWonDetails();
    ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = 2;
    Reporting::Log("step");
    AnalyticsSDK::SetShouldUseCurrentLevel(false);
    Reporting::Log("step");
    std::string levels;
    for (const Json& event : Delivered(game, "step")) levels += event["level"].Text();
    // In the order logged: 0 for an activity before the user's data is fetched, 1 for the economy
    // event, which doesn't wait for that, 2 for the current level, and 1 for the level kept from
    // before.
    EXPECT_EQ(levels, "0121");

    Ask::IsDaviPuzzleLevel.Add([] { return true; });
    Reporting::Log("step");
    AnalyticsSDK::LogEconomyEvent("step", "coins", "earn", {});
    // Joined at once, so that its event is logged before the delivery below.
    std::jthread([] {
        Ask::IsDaviPuzzleLevel.Add([] { return false; });  // which only the main thread may ask
        Reporting::Log("step");
    }).join();
    // Activity and economy events both get the mark. The third comes from the other thread and has
    // it too, so the false answer added there didn't count.
    EXPECT_EQ(Delivered(game, "step_dp").size(), 3u);
    // This name stays unmarked even on a daily puzzle level.
    EXPECT_EQ(AnalyticsSDK::GetDailyPuzzleEventName("dev_exception_event"), "dev_exception_event");
}
