#include "game/analytics/AnalyticsSDK.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/data/DateTime.h"
#include "engine/data/Problem.h"
#include "game/analytics/NavigationManager.h"
#include "game/foundation/ScreenDetails.h"
#include "game/foundation/constants/Server.h"

TEST(AnalyticsSDKTest, ReportsACaughtFailureWithItsTagButNoNetworkNoise) {
    Problems::Expect("BoardManager.Deal");
    for (const char* message : {"No such card", "Network Error: 7", "a Request timeout", "network error"}) {
        try {
            throw std::runtime_error(message);
        } catch (...) {
            AnalyticsSDK::LogException("BoardManager.Deal", "c2");
        }
    }
    AnalyticsSDK::LogException("NothingIsBeingHandled");

    const auto events = AnalyticsSDK::Reported("dev_exception_event");
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0].Properties,
              (EventProperties{.kingdom = "No such card", .phylum = "BoardManager.Deal", .analyticsClass = "c2"}));
    EXPECT_EQ(events[1].Properties.kingdom, "network error");
}

TEST(AnalyticsSDKTest, RequestsAreReportedByTheirPathAndDuration) {
    const std::string server = Constants::API::BASE_URL();
    AnalyticsSDK::LogAPIEvent("Login", server + "/auth/v2/login", "success", "", DateTime::UtcNow().ToUnixMilliseconds() - 250);

    const EventProperties says = AnalyticsSDK::Reported("dev_api_event").at(0).Properties;
    EXPECT_EQ(says.analyticsClass, "/auth/v2/login");
    EXPECT_EQ(says.order, "");
    EXPECT_NEAR(*says.value2, 250, 100);
}

TEST(AnalyticsSDKTest, AnOpenedScreenTellsWhereThePlayerCameFrom) {
    AnalyticsSDK::LogUIViewedEvent("home");
    const Ref<SceneObject> popup = SceneObject::Create("Popup");
    popup->Add<ScreenDetails>()->SetScreenName("settings");
    const Ref<SceneObject> button = SceneObject::Create("Button", popup);
    AnalyticsSDK::LogUIViewedEvent(*button, {.phylum = "auto"});
    AnalyticsSDK::LogUIClosedEvent(*popup);

    const auto viewed = AnalyticsSDK::Reported("ui_viewed");
    EXPECT_EQ(viewed.at(0).Properties, (EventProperties{.kingdom = "home"}));
    EXPECT_EQ(viewed.at(1).Properties.kingdom, "settings");
    EXPECT_EQ(viewed.at(1).Properties.value3, "home");
    EXPECT_EQ(AnalyticsSDK::Reported("ui_closed").at(0).Properties.kingdom, "settings");
    EXPECT_EQ(NavigationManager::PeekScreen(), "home");
}
