/*
 * Checks which running event LiveActivityManager picks for its card, and what progress the card
 * shows. A test fills in the events, which SetUp offers to the manager through RunningEvents, and
 * Chosen() asks for the pick; an empty id means that none qualifies. The tests go from the ranking
 * by progress, through the wait after being shown and the reasons for leaving an event out, to the
 * events with their own way of counting.
 */
#include "game/device/LiveActivityManager.h"

#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/LiveActivityConfig.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "tests/game/board/Table.h"

namespace {

template <class Record>
void Join(Shared<Record>& progress, const char* json) {
    // Makes a new record each time, so fields that the JSON leaves out don't keep the values of an
    // earlier call.
    progress = FromJson<Shared<Record>>(json);
}

struct LiveActivity : testing::Test {
    // Static, because the function given to RunningEvents and the helpers below use it without a
    // fixture.
    static inline LiveActivityEvents events;
    Table table{12};
    LiveActivityManager& manager = LiveActivityManager::Instance();
    std::optional<LiveActivityEventData> card;

    void SetUp() override {
        // Reads the events afresh at each call, so a test can change them after SetUp.
        LiveActivityManager::RunningEvents.Add([] { return events; });
    }
    // Returns the id and keeps the data in card, which is empty when there is no pick.
    std::string Chosen() {
        std::string id;
        card = manager.TryGetEligibleEventData(id);
        return id;
    }
    static void SkyDashAtHalf() {
        Join(events.SkyDash.Progress, R"({"CurrentMilestoneRequirementAchieved": 2})");
        events.SkyDash.MilestoneRequirement = 4;
    }
    static void TopBarAt(int tenths) {
        Join(events.ProgressBar.Progress, "{}");
        events.ProgressBar.Progress->MilestoneRequirementAchieved = tenths;
        events.ProgressBar.MilestoneRequirement = 10;
        events.ProgressBar.Id = "011";
    }
};

}

TEST_F(LiveActivity, TheEventNearestToItsGoalIsShownAndOfEqualOnesTheEarlier) {
    EXPECT_EQ(Chosen(), "");
    EXPECT_FALSE(card);
    SkyDashAtHalf();
    TopBarAt(5);
    // Both stand at one half, 2 of 4 and 5 of 10; 011 wins the tie, so it comes earlier in the
    // manager's order despite its higher number. With 4 of 10 it falls behind.
    EXPECT_EQ(Chosen(), "011");
    TopBarAt(4);
    // The larger version keeps the id 006 and the compact icon, but has its own title prefix, slug
    // and other two icons.
    events.SkyDash.Progress->IsXLVersionRunning = true;
    EXPECT_EQ(Chosen(), "006");
    EXPECT_EQ(
        ToJson(*card),
        R"({"EventName":"XL )" + LocalizationData::GetLocalizedString(Localize::SKY_DASH_TITLE) +
            R"(","CurrentProgress":2,"RequiredProgress":4,"RewardIconName":"reward_icon_sky_dash_xl",)"
            R"("EventIconName":"event_icon_sky_dash_xl","CompactEventIconName":"compact_icon_sky_dash","TitleColorHex":"#008aff"})");
    EXPECT_EQ(
        manager.GetEventAnalyticsSlug("006") + " " + manager.GetEventAnalyticsSlug("001") + manager.GetEventAnalyticsSlug("002"),
        "sky_dash_xl zuziruz_uzazu");
    EXPECT_EQ(manager.GetEventCompletionPercentage("006"), 0.5f);
    EXPECT_EQ(manager.GetEventCompletionPercentage("001"), 0);
}

TEST_F(LiveActivity, AnEventThatWasShownLatelyWaitsUnlessThereIsNoOther) {
    SkyDashAtHalf();
    TopBarAt(1);
    std::string shown;
    for (int i = 0; i < 3; ++i) {
        shown += Chosen() + " ";
        // Nothing is recorded between the two calls of Chosen(), so this marks the same event that
        // was just added to the text.
        LiveActivityConfig::RecordEventShown(Chosen());
    }
    // First comes 006 with 2 of 4 against 1 of 10, then 011 because 006 has to wait. In the third
    // round both are waiting, and the one that wasn't shown last gets its turn.
    EXPECT_EQ(shown, "006 011 006 ");
    EXPECT_FALSE(LiveActivityConfig::IsCooldownElapsedForEvent("011"));
    LiveActivityConfig::RecordEventShown("006");
    // Again both are waiting, and 011 wins though it is further from its goal: among waiting
    // events progress doesn't decide.
    EXPECT_EQ(Chosen(), "011");
}

TEST_F(LiveActivity, AnEventThatIsLockedOrHasNothingLeftToWinIsNotShown) {
    // Each case leaves a single event running, with one reason not to show it. The first unlocks
    // at level 13 while the table is at 12; the last rests until a date far ahead.
    const std::function<void()> cases[] = {
        [] { SkyDashAtHalf(), events.SkyDash.UnlockLevel = 13; },
        [] { Join(events.SkyDash.Progress, R"({"HasCollectedAllRewards": true})"); },
        [] { TopBarAt(1), events.ProgressBar.Progress->IsEventCompleted = true; },
        [] { Join(events.Jigsaw.Progress, R"({"HasCollectedAllPuzzels": true})"); },
        [] { Join(events.ZerirarCastle.Progress, R"({"HasUserWonEvent": true})"); },
        [] { Join(events.ZerirarCastle.Progress, R"({"CurrentEventCoolOffPeriodEndTimeInString": "2099-01-01 00:00:00"})"); },
    };
    for (const auto& prepare : cases) {
        // Otherwise an event from the case before could be picked or hide the result.
        events = {};
        prepare();
        EXPECT_EQ(Chosen(), "");
    }
    // The new record has no resting period any more, so the castle qualifies, at platform 3 of 7.
    Join(events.ZerirarCastle.Progress, R"({"CurrentPlatform": 3})");
    EXPECT_EQ(Chosen(), "004");
    EXPECT_FLOAT_EQ(manager.GetEventCompletionPercentage("004"), 3 / 7.0f);
}

TEST_F(LiveActivity, ThePassGoesOnWithItsBankUntilThatIsFull) {
    auto& pass = events.MonthlyPass;
    Join(
        pass.Progress,
        R"({"MilestoneRequirementAchieved": 1, "GemsRequirementAchievedForBonusBank": 6, "TotalCoinsCollectedInBonusBank": 500})");
    pass.MilestoneRequirement = 4;
    pass.BonusBankRequirement = 8;
    pass.BonusBankMaxLimit = 500;
    EXPECT_EQ(Chosen(), "003");
    // The milestones count first: 1 of 4.
    EXPECT_EQ(manager.GetEventCompletionPercentage("003"), 0.25f);
    pass.HasUserCompletedAllMilestones = true;
    // With the milestones done only the bank is left, and its 500 coins have reached the limit of
    // 500.
    EXPECT_EQ(Chosen(), "");
    pass.BonusBankMaxLimit = 501;
    EXPECT_EQ(Chosen(), "003");
    // One coin of room reopens the bank, and progress is now counted in gems: 6 of 8.
    EXPECT_EQ(manager.GetEventCompletionPercentage("003"), 0.75f);
}

TEST_F(LiveActivity, TheJigsawCountsTowardsTheFirstPieceThatCantBePaid) {
    Join(events.Jigsaw.Progress, R"({"CurrentPuzzleProgress": [[0, 1, 0], [0, 0], [0]]})");
    // Open pieces are paid from the cheapest up: 2, 3 and 5. The 1 is already placed, the -4 is no
    // valid price, and the last row is ignored. So 6 tokens pay for 2 and 3 and leave 1 of 5; 4
    // tokens leave 2 of 3; 10 pay for everything, shown as 1 of 1; and -3 counts as 0 of 2.
    events.Jigsaw.PieceRequirements = {{5, 1, 2}, {3, -4}, {1, 1}};  // the last row doesn't fit its progress
    for (const auto [tokens, current, required] : {std::array{6, 1, 5}, {10, 1, 1}, {-3, 0, 2}, {4, 2, 3}}) {
        events.Jigsaw.Progress->AvailablePuzzleTokens = tokens;
        ASSERT_EQ(Chosen(), "008");
        EXPECT_EQ(std::pair(card->CurrentProgress, card->RequiredProgress), std::pair(current, required)) << tokens;
    }
}

TEST_F(LiveActivity, APermissionIsReportedOnlyWhenItChanges) {
    for (const bool enabled : {true, true, false}) manager.TrackPermissionIfChanged(enabled);
    manager.TrackRequested("sky_dash", 0.5f);
    const auto reports = AnalyticsSDK::Reported("live_activity");
    // The second "true" changes nothing and is not reported: that leaves granted, denied and the
    // request.
    ASSERT_EQ(reports.size(), 3u);
    EXPECT_EQ(reports[1].Properties.value3, "denied");
    EXPECT_EQ(reports[2].Properties, (EventProperties{.kingdom = "requested", .value2 = 0.5f, .value3 = "sky_dash"}));
}

TEST(LiveActivityAtTheStart, ForgetsTheCardOfTheLastRun) {
    Game game("");
    Preferences::SetInt("LiveActivity_IsActive", 1);
    Preferences::SetText("LiveActivity_ActiveEventId", "006");
    // Makes sure that the manager doesn't exist yet, since it is its creation in the next line
    // that has to clear the stored card.
    EXPECT_FALSE(LiveActivityManager::HasInstance());
    LiveActivityManager::Instance();
    EXPECT_EQ(Preferences::GetInt("LiveActivity_IsActive"), 0);
    EXPECT_EQ(Preferences::GetText("LiveActivity_ActiveEventId"), "");
}
