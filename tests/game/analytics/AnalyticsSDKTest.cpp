#include "game/analytics/AnalyticsSDK.h"

#include <gtest/gtest.h>

#include <stdexcept>

TEST(AnalyticsSDKTest, ReportsACaughtFailureWithItsTagButNoNetworkNoise) {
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
    EXPECT_EQ(events[0].Properties, AnalyticsSDK::GetProperties("No such card", "BoardManager.Deal", "c2"));
    EXPECT_EQ(events[1].Properties.kingdom, "network error");
}
