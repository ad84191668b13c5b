#include "game/analytics/AppsFlyerManager.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/outside/Attribution.h"
#include "engine/outside/CrashReports.h"
#include "game/analytics/CrashlyticsManager.h"
#include "game/analytics/SessionManager.h"
#include "game/foundation/GameClock.h"
#include "tests/game/analytics/Reporting.h"
#include "tests/game/startup/FirstScreenTest.h"

namespace {

using AnalyticsSDK::Reported;

struct Attributing : FirstScreenTest {
    const DateTime firstLaunch{2026, 3, 10, 12, 0, 0, DateTime::Kind::Utc};
    AppsFlyerManager& attribution = *AppsFlyerManager::Instance;

    void SetUp() override {
        FirstScreenTest::SetUp();
        Device::SetTimeZone("UTC");
        Preferences::SetFloat("firstLaunchTimestamp", static_cast<float>(firstLaunch.ToUnixMilliseconds()));
    }

    // The names of what was sent since the last look.
    static std::string Sent() {
        std::string names;
        for (const auto& event : std::exchange(Attribution::TheDevice().Events, {})) names += event.Name + " ";
        return names;
    }
};

}

TEST_F(Attributing, EventsAndTheTokenWaitUntilTheServiceHasStarted) {
    attribution.onAppFirstOpen();
    attribution.OnPurchase(4.5f, "EUR", 1, "coins_1");
    attribution.SendBoosterPurchaseWithCoinsEvent();
    attribution.SetUninstallFCMToken("token");
    const Attribution::State& service = Attribution::TheDevice();
    EXPECT_TRUE(service.Events.empty() && service.UninstallTokens.empty());

    attribution.Setup();
    EXPECT_EQ(service.CustomerUserId, AnalyticsSDK::GetInstallationId());
    EXPECT_EQ(service.Events.at(1).Parameters,
              (Attribution::Values{
                  {"af_revenue", "4.50"}, {"af_currency", "EUR"}, {"af_quantity", "1"}, {"af_content_id", "coins_1"}}));
    for (int twice = 0; twice < 2; ++twice) attribution.SendBoosterPurchaseWithCoinsEvent();
    EXPECT_EQ(Sent(), "first_open af_purchase booster_coin_purchase ");
    for (const char* token : {"token", "", "other"}) attribution.SetUninstallFCMToken(token);
    EXPECT_EQ(service.UninstallTokens, (std::vector<std::string>{"token", "other"}));
}

TEST_F(Attributing, EachSpanOfRetentionIsToldOnce) {
    attribution.Setup();
    EXPECT_EQ(Sent(), "") << "the clock isn't set";
    GameClock::SetTime(firstLaunch.AddDays(2));
    SessionManager::Instance->StartNewSession();
    EXPECT_EQ(Sent(), "d2_d3_retained ");

    const std::pair<int, const char*> days[] = {
        {3, ""}, {14, "d14_retained d8_d14_retained "}, {14, ""}, {29, "d22_d30_retained "}, {31, ""}};
    for (const auto& [day, sent] : days) {
        GameClock::SetTime(firstLaunch.AddDays(day));
        attribution.Setup();
        EXPECT_EQ(Sent(), sent) << day;
    }
}

TEST_F(Attributing, AMilestoneCountsOnlyForANewPlayerWhoIsQuick) {
    Problems::Expect("AppsFlyerManager.OnLevelsCompleted");
    attribution.Setup();
    const struct {
        int level, hours;
        const char *signUp, *sent;
    } cases[] = {{25, 23, "2026-03-10T14:00:00+02:00", "twentyfive_levels_complete "},
                 {25, 25, "2026-03-11T12:00:00+00:00", ""},
                 {40, 25, "2026-03-10T12:00:00+00:00", "forty_levels_complete "},
                 {40, 25, "2026-01-01T12:00:00+00:00", ""},
                 {41, 1, "2026-03-10T12:00:00+00:00", ""},
                 {60, 1, "", ""}};
    for (const auto& [level, hours, signUp, sent] : cases) {
        GameClock::SetTime(firstLaunch.AddHours(hours));
        Preferences::SetText("SignupDate", signUp);
        attribution.OnLevelCompleted(level);
        EXPECT_EQ(Sent(), std::string("af_level_achieved ") + sent) << level << " " << signUp;
    }
    EXPECT_EQ(Reported("dev_exception_event").at(0).Properties.kingdom, "AppsFlyerManager.OnLevelsCompleted");
}

TEST_F(Attributing, TheCampaignOfTheFirstLaunchIsKeptAndOnlyTheFirstFailureTold) {
    const auto start = [&] {
        attribution.Setup();
        game.Pass(0.1);
    };
    Attribution::TheDevice().Campaign = "sea";
    Device::SetInternet(false);
    start();
    start();
    EXPECT_EQ(Reported("conversion_fail").size(), 1u);

    Device::SetInternet(true);
    start();
    EXPECT_EQ(Preferences::GetText("campaign_name"), "sea");
    start();
    ASSERT_EQ(Reported("segments").size(), 1u);
    EXPECT_EQ(Reported("segments")[0].Properties, (EventProperties{.kingdom = "campaign", .phylum = "obtain", .value3 = "sea"}));
}

TEST(CrashlyticsManager, ErrorsWaitUntilTheServiceIsThere) {
    Game game("");
    const Ref<CrashlyticsManager> reports = SceneObject::Create("Crashes")->Add<CrashlyticsManager>();
    reports->HandleLog("early", "stack", Log::Level::Error);
    reports->HandleLog("harmless", "", Log::Level::Warn);
    EXPECT_TRUE(CrashReports::TheDevice.Exceptions.empty());
    Await(game, reports->Initialize());
    reports->HandleLog("late", "stack", Log::Level::Error);
    EXPECT_EQ(CrashReports::TheDevice.Exceptions, (std::vector<std::string>{"early\nstack", "late\nstack"}));
}
