#include "game/experiments/loading/ExperimentAnalyticsTracker.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "game/abtest/VariableDetails.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/FileSystemManager.h"
#include "tests/game/experiments/Configured.h"

static std::string Tell(ABTestSDK::VariableDetails latest, const char* cachedStatus = "ASSIGNED") {
    const size_t before = AnalyticsSDK::Reported("experiment").size();
    ExperimentHelper::SendAnalyticsEvents("experiment", ExperimentVariableDetails{.Status = cachedStatus, .VariantName = "old"},
                                          latest, false);
    const auto events = AnalyticsSDK::Reported("experiment");
    if (events.size() == before) return "";
    const EventProperties& last = events.back().Properties;
    return fmt::format("{} {} {} {} {} {} {} {}", *last.kingdom, *last.phylum, last.analyticsClass.value_or("-"), *last.order,
                       last.family.value_or("-"), last.value.value_or(-1), last.value2.value_or(-1), last.value3.value_or("-"));
}

TEST(ExperimentAnalyticsTracker, TellsHowAnAssignmentStandsToTheLastOne) {
    Game game("");
    EXPECT_EQ(Tell({.Status = "ASSIGNED", .Version = 3, .VariantId = 12, .Id = 5, .IsLocalVersion = true}),
              "assigned 5 - 3 - 12 1 -");
    EXPECT_EQ(Tell({.Status = "ASSIGNED", .Version = 3, .VariantId = 12, .Id = 5, .SegmentId = 0}),
              "no_new_version 5 - 3 - 12 -1 -");
    EXPECT_EQ(Tell({.Status = "ASSIGNED", .Version = 4, .VariantId = 12, .Id = 5, .SegmentId = 7}),
              "new_version 5 - 4 3 12 -1 7:");
    EXPECT_EQ(Tell({.Status = "ASSIGNED", .Version = 5, .VariantId = 14, .Id = 5, .SegmentId = 7, .SegmentVersion = 2}),
              "reassigned 5 old 5 4 14 12 7:2");

    EXPECT_EQ(Tell({.Status = "UNASSIGNED", .Version = 3, .Id = 6}), "not_assigned 6 - 3 - -1 0 -");
    EXPECT_EQ(Tell({.Status = "UNASSIGNED", .Version = 3, .Id = 6}, "UNASSIGNED"), "");
    EXPECT_EQ(Tell({.Status = "ASSIGNED", .Version = 3, .VariantId = 12, .Id = 6}), "no_new_version 6 - 3 - 12 -1 -");
    EXPECT_EQ(Tell({.Status = "PAUSED", .Version = 1, .Id = 7}), "");
}

TEST(ExperimentAnalyticsTracker, StartsEmptyWhenItsFileIsDamaged) {
    Game game("");
    const std::string path = ExperimentAnalyticsTracker::GetFilePath();
    FileSystemManager::EncryptStringToFile(path, "{\"Exper");
    Await(game, ExperimentAnalyticsTracker::Load());
    ExperimentAnalyticsTracker::Instance().MarkAsSent(5, 3, 12);
    EXPECT_TRUE(Configured::Reported("dev_event", "ExperimentAnalyticsTracker.Load", "Fail"));
    Await(game, ExperimentAnalyticsTracker::Instance().Save());
    EXPECT_EQ(Configured::Copy("experiment_analytics_tracker").Text(),
              R"({"Experiments":{"5":{"LastAssignedVersion":3,"LastAssignedVariantId":12}}})");
}
