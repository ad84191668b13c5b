#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/content/Content.h"
#include "engine/content/Strings.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/outside/LocalNotifications.h"
#include "engine/outside/NotificationPermission.h"
#include "engine/outside/PushMessages.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/NotificationConsole.h"
#include "game/device/NotificationManager.h"
#include "game/device/SocialData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/NotificationSlotContentItem.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Game.h"

using LocalNotifications::Scheduled;
using enum NotificationName;
using Reports = std::vector<EventProperties>;
using namespace std::string_literals;

namespace {

constexpr auto Persistent = "Startup/Persistent";

FirebaseData::StaticRemoteData& Config() { return *FirebaseConfig::Instance->FirebaseStaticData; }

// It is 11:00 for the player, on a device that shows notifications.
void Begin(Game& game) {
    Device::SetTimeZone("UTC-2");
    NotificationPermission::Set(true);
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    game.Pass(0.1);
}

void Send(NotificationName name, double seconds, const std::string& key = "", const std::string& channel = "DEFAULT") {
    NotificationConsole::Instance->SendNotificationV2(
        "Title", "Body", DateTime::Now().AddSeconds(seconds), {}, false, channel, "", "app_icon_dog",
        ToJson(NotificationIntentData{.notificationName = name, .titleLocalizeKey = key}), true);
}

// Since the last time
Reports Reported() {
    static size_t seen = 0;
    Reports all;
    for (const auto& event : AnalyticsSDK::Reported("notif")) all.push_back(event.Properties);
    const size_t known = std::exchange(seen, all.size());
    return {all.begin() + ptrdiff_t(known), all.end()};
}

EventProperties Local(const char* kingdom, const char* category, int id, const char* text, std::optional<float> value2 = {}) {
    return EventProperties{.kingdom = kingdom,
                           .phylum = "local",
                           .analyticsClass = category,
                           .order = std::to_string(id),
                           .value2 = value2,
                           .value3 = text};
}

struct Notifications : testing::Test {
    Game game{Persistent};
    NotificationConsole& console = *NotificationConsole::Instance;

    void SetUp() override { Begin(game); }
    static void Plan(const char* slots) {
        Config().NotificationSlotContent = FromJson<decltype(Config().NotificationSlotContent)>(slots);
    }
};

}

TEST_F(Notifications, OneIsScheduledOnlyAMinuteAheadAndInVersionTwo) {
    Send(MAX_LIVES, 59);
    Config().ConstantData->NotificationVersion = 1;
    Send(MAX_LIVES, 3600);
    EXPECT_TRUE(Scheduled().empty());

    Config().ConstantData->NotificationVersion = 2;
    Send(MAX_LIVES, 61, "KEY");
    ASSERT_EQ(Scheduled().size(), 1u);
    EXPECT_EQ(Scheduled()[0].SmallIcon, "app_icon_small");
    EXPECT_EQ(Scheduled()[0].IntentData, R"({"notificationName":16,"notificationType":"Local","titleLocalizeKey":"KEY"})");
    EXPECT_EQ(Reported(), Reports{Local("time_based_scheduled", "time_based", 1, "Title;Body;DEFAULT;1101")});
}

TEST_F(Notifications, AChannelIsNamedExactlyOrByItsNumber) {
    const std::pair<const char*, const char*> channels[] = {
        {"DEFAULT", "DEFAULT"}, {"0", "DEFAULT"}, {"1", "PRIORITY"}, {"", "PRIORITY"}, {"default", "PRIORITY"}};
    for (const auto& [given, used] : channels) {
        Send(Other, 100, "", given);
        EXPECT_EQ(Scheduled().back().Channel, used) << given;
    }
}

TEST_F(Notifications, OneThatComesWhileThePlayerPlaysIsReportedButNotShown) {
    Send(MAX_LIVES, 600);
    Send(DAVI_DAILY_PUZZLE_MORNING, 1200);
    Send(SLOT_NOTIFICATION, 1800);
    Reported();
    Device::PassBy(TimeSpan::FromHours(1));
    game.Pass(0.1);
    EXPECT_EQ(Reported(), (Reports{Local("received", "time_based", 1, "Title;Body;null;1110"),
                                   Local("received", "DAVI_DAILY_PUZZLE_MORNING", 2, "Title;Body;null;1120"),
                                   Local("received", "slot_based", 3, "Title;Body;null;1130")}));
    EXPECT_TRUE(LocalNotifications::Tray().empty());
    EXPECT_TRUE(console.GetPendingNotifications().empty());
}

TEST_F(Notifications, ATappedOneIsReportedOnceAndComingBackEmptiesTheTray) {
    Send(SLOT_NOTIFICATION, 600);
    Send(SLOT_NOTIFICATION, 1200);
    Engine::Pause(true);
    Device::PassBy(TimeSpan::FromHours(1));
    ASSERT_TRUE(LocalNotifications::Tap(2));
    EXPECT_EQ(LocalNotifications::Tray().size(), 1u);
    Engine::Pause(false);
    game.BeAway(1);
    EXPECT_EQ(Reported(), (Reports{Local("received", "slot_based", 2, "Title;Body;null;1120"),
                                   Local("clicked", "slot_based", 2, "Title;Body;null;1120")}));
    EXPECT_TRUE(LocalNotifications::Tray().empty());
    EXPECT_EQ(LocalNotifications::Badge(), 0);
}

TEST_F(Notifications, WithoutPermissionNoneIsShown) {
    Send(SLOT_NOTIFICATION, 600);
    NotificationPermission::Set(false);
    Engine::Pause(true);
    Device::PassBy(TimeSpan::FromHours(1));
    EXPECT_FALSE(LocalNotifications::Tap(1));
}

TEST(NotificationsAcrossRestarts, StayScheduledAndCanBeCancelledOrTapped) {
    Game::Live(
        [](Game& game) {
            Begin(game);
            Send(MIN_LIVES, 600);
            Send(MAX_LIVES, 7200);
            Send(MONTHLY_PASS, 9000);
            game.Pass(0.1);
            Device::PassBy(TimeSpan::FromHours(1));
        },
        Persistent);
    Game::Live(
        [](Game& game) {
            ASSERT_TRUE(LocalNotifications::Tap(1));
            ASSERT_TRUE(Templates::MakeScene(Persistent));
            Begin(game);
            NotificationConsole::Instance->CancelNotificationsByName(MAX_LIVES);
            EXPECT_EQ(
                Reported(),
                (Reports{Local("received", "time_based", 1, "Title;Body;null;"),
                         Local("clicked", "time_based", 1, "Title;Body;null;"),
                         Local("cleared", "time_based", 2, "Title;Body;null;1300", float(DateTime::UtcNow().ToUnixSeconds()))}));
            ASSERT_EQ(Scheduled().size(), 1u);
            EXPECT_EQ(Scheduled()[0].Id, 3);
            NotificationConsole::Instance->Initilize();
            EXPECT_EQ(NotificationConsole::Instance->GetPendingNotifications().size(), 1u) << "what was cancelled stays so";
            NotificationConsole::Instance->CancelAllNotifications();
            NotificationConsole::Instance->Initilize();
            EXPECT_TRUE(Scheduled().empty() && NotificationConsole::Instance->GetPendingNotifications().empty());
        },
        "");
}

// ---- The file ----

TEST(PendingNotificationsFile, HasItsLayoutAndReadsTheOlderOne) {
    using namespace PendingNotificationsFile;
    const std::string body(200, 'b'), ticks = "\x08\x07\x06\x05\x04\x03\x02\x01";
    const std::string bytes = "\1\1\0\0\0"s + "\1\7\0\0\0"s + "\1T" + "\xc8\1" + body + "\2{}" + "\3\0\0\0"s + ticks;
    EXPECT_EQ(Serialize({{{7, "T", body, "{}", 3}, DateTime(0x0102030405060708)}}), bytes);
    EXPECT_EQ(Serialize(Deserialize(bytes)), bytes);

    const auto older = Deserialize("\0\1\0\0\0"s + "\0\1T\1B"s + "\0\0\0\0"s + ticks);
    ASSERT_EQ(older.size(), 1u);
    EXPECT_FALSE(older[0].Notification.Id);
    EXPECT_EQ(older[0].Notification.Body, "B");

    for (size_t length = 0; length < bytes.size(); ++length) EXPECT_TRUE(Deserialize(bytes.substr(0, length)).empty()) << length;
}

TEST_F(Notifications, ADamagedFileCountsAsEmpty) {
    for (const std::string& bytes : {"\1\xff\xff\xff\x7f"s, "\1\1\0\0\0\0\xff\xff\xff\xff\xff\xff"s,
                                     "\1\1\0\0\0\0\0\0\0\0\0\0\0"s + std::string(8, '\x7f')}) {
        Files::Write("notificationsV3.bin", bytes);
        console.Initilize();
        EXPECT_TRUE(console.GetPendingNotifications().empty());
    }
}

// ---- Another language ----

TEST_F(Notifications, ANewLanguageChangesOnlyTheTextsAndOnlyThoseThatAreWhole) {
    Send(SLOT_NOTIFICATION, 80, "D0_SLOT_0_TITLE");  // too near by then to be sent again
    Send(SLOT_NOTIFICATION, 1000, "D0_SLOT_1_TITLE");
    Send(MONTHLY_PASS, 2000, "MONTHLY_PASS_3_DAYS_BEFORE_END_NOTIFICATION_TITLE");
    Send(MAX_LIVES, 3000);
    Send(MAX_LIVES, 4000, "NO_SUCH_TITLE");
    const auto before = Scheduled();
    Device::PassBy(TimeSpan::FromSeconds(30));
    console.Initilize();  // as after a restart
    Problems::Expect("LocalizedTexts is null");
    NotificationConsole::UpdateAllNotificationsWithLocalization();

    auto expected = before;
    expected[1].Id = 6;
    expected[1].Title = Strings::Find("notifications/d0_slot_1_title");
    expected[1].Text = Strings::Find("notifications/d0_slot_1_message");
    EXPECT_EQ(ToJson(Scheduled()), ToJson(expected));
    console.Initilize();
    EXPECT_EQ(console.GetPendingNotifications().size(), 5u);
    EXPECT_EQ(Problems::All().size(), 1u);
}

// ---- The game's own plans ----

TEST_F(Notifications, TheSlotsOfTheComingDaysReplaceTheEarlierPlan) {
    Plan(R"([{"Day": 0, "Slots": [{"Time": "0900"}, {"Time": "2100", "Channel": "DEFAULT", "Icon": "app_icon"}]},
             {"Day": 2, "Slots": [{"Time": "0805"}, {"Time": "2100"}]}])");
    const auto planned =
        EventProperties{.kingdom = "slots_scheduled", .phylum = "local", .analyticsClass = "future", .value = 3, .value2 = 2.0f};
    NotificationManager::ScheduleLocalNotifications();
    NotificationManager::ScheduleLocalNotifications();
    EXPECT_EQ(Reported(),
              (Reports{planned,
                       EventProperties{
                           .kingdom = "slots_cleared", .phylum = "local", .analyticsClass = "future", .value = 3, .value2 = 2.0f},
                       planned}));
    ASSERT_EQ(Scheduled().size(), 3u);
    EXPECT_EQ(Scheduled()[0].Title, Strings::Find("notifications/d0_slot_1_title"));
    EXPECT_EQ(Scheduled()[0].Channel + " " + Scheduled()[0].LargeIcon, "DEFAULT app_icon");
    EXPECT_EQ(Scheduled()[1].FireTime.ToLocal(), DateTime(2026, 3, 12, 8, 5));
}

TEST_F(Notifications, WhoComesBackEachDayIsNotMissed) {
    Plan(R"([{"Day": 6, "Slots": [{"Time": "1200"}]}])");
    NotificationManager::ScheduleLocalNotifications();
    const DateTime first = Scheduled()[0].FireTime;
    for (const int day : {1, 2}) {
        Device::PassBy(TimeSpan::FromDays(1));
        Engine::Pause(true);
        Engine::Pause(false);
        EXPECT_EQ(Scheduled()[0].FireTime, first.AddDays(day));
    }
}

TEST_F(Notifications, WhoHasBuiltTheWholeCastleIsNotCalledToBuild) {
    Plan(R"([{"Day": 4, "Slots": [{"Time": "1200"}, {"Time": "1930"}]}])");
    NotificationManager::ScheduleLocalNotifications();
    EXPECT_EQ(Scheduled().size(), 2u);

    ServerDataConfig::Areas& castle = *ServerDataConfig::Data()->Area;
    castle.CurrentAreaUnlockedIndex = FirebaseConfig::Instance->AssetBundleData->Areas.Count();
    castle.IsAreaCompleted = castle.IsAreaCompleteRewardsCollected = true;
    Engine::Pause(true);
    Engine::Pause(false);
    ASSERT_EQ(Scheduled().size(), 1u);
    EXPECT_EQ(Scheduled()[0].Title, Strings::Find("notifications/d4_slot_1_title"));
}

TEST_F(Notifications, ASlotWithoutTimeOrTextsIsLeftOut) {
    Plan(
        R"([{"Day": 1, "Slots": [{"Time": "9"}, {"Time": "2500"}, {"Time": "1200"}, {"Time": "1300"}]}, {"Day": 3, "Slots": [{"Time": "1200"}]}])");
    Problems::Expect("NotificationManager.ScheduleSlot");
    Problems::Expect("GetNotificationParsedValue");
    NotificationManager::ScheduleLocalNotifications();
    EXPECT_EQ(Scheduled().size(), 2u);
    EXPECT_EQ(Problems::All().size(), 3u);
    EXPECT_EQ(Reported().back().value, 2);
}

TEST(NotificationsInTheGame, ANewPlayerHasRemindersForTheFirstHourAndTwoWeeks) {
    Game game;
    ASSERT_TRUE(game.Until(ProcessConfig::IsGameSceneActive, 30));
    ASSERT_EQ(Scheduled().size(), 2u + 22u);
    EXPECT_NEAR((Scheduled()[0].FireTime - DateTime::UtcNow()).TotalSeconds(), 300, 30);
    EXPECT_NEAR((Scheduled()[1].FireTime - DateTime::UtcNow()).TotalSeconds(), 1800, 30);
    for (const auto& one : Scheduled()) {
        EXPECT_EQ((one.Title + one.Text).find('_'), std::string::npos) << one.Title;  // a key in place of its text
        for (const std::string& icon : {one.SmallIcon, one.LargeIcon})
            EXPECT_TRUE(Content::Exists("sprites/reminders/" + icon + ".svg")) << icon;
    }
    NotificationManager::ClearFirstOpenNotif();
    EXPECT_EQ(Scheduled().size(), 22u);
}

TEST(NotificationsInTheGame, APushThatOpensTheGameIsReportedOnce) {
    Game game;
    ASSERT_TRUE(game.Until(ProcessConfig::IsGameSceneActive, 30));
    Reported();
    game.BeAway(0);
    EXPECT_EQ(Reported(), Reports{});
    for (const std::string id : {"a", "b"}) {
        Engine::Pause(true);
        PushMessages::Deliver({{{"data", R"({"title": "T", "body": "B", "id": ")" + id + "\"}"}}});
        Engine::Pause(false);
        const auto now = float(DateTime::UtcNow().ToUnixSeconds());
        game.Pass(0.1);
        game.BeAway(0);
        EXPECT_EQ(
            Reported(),
            (Reports{EventProperties{.kingdom = "received", .phylum = "push", .order = id, .value2 = now, .value3 = "T;B;;"},
                     EventProperties{.kingdom = "clicked", .phylum = "push", .order = id, .value2 = now, .value3 = "T;B;;"}}));
        EXPECT_EQ(NotificationManager::LastProcessedPushId, "");
    }
}

TEST(SocialData, NamesAPageForEachPlatform) {
    const SocialData social = SocialData::Load();
    EXPECT_FALSE(social.GameURL.empty() || social.SharingPlateforms.Count() == 0);
    for (const SocialMediation& platform : social.SharingPlateforms)
        EXPECT_TRUE(platform.URL.starts_with("https://")) << platform.Plateform;
}
