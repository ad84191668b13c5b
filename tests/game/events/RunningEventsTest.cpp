#include <fmt/format.h>

#include <set>

#include "engine/device/Device.h"
#include "engine/outside/LocalNotifications.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/LiveActivityEvents.h"
#include "game/events/EventAnalytics.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/royalchallenge/VozudChallengeEvent.h"
#include "game/events/royalchallenge/VozudChallengeEventUserProgress.h"
#include "game/events/skydash/SkyDashEvent.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "tests/Payloads.h"
#include "tests/game/events/EventsTest.h"

namespace {

// A run that the player has joined, from Monday at ten to Friday at ten
template <class Progress>
Shared<Progress> Begin(IEvent& event) {
    const auto run = MakeShared<Progress>();
    run->Id = event.Id;
    run->IsEventStarted = true;
    run->SetJoinTime(EventsTest::March(9, 11));
    run->EventStartTimeInUTCString = "2026-03-09 10:00:00";
    run->EventEndTimeInUTCString = "2026-03-13 10:00:00";
    EventManager::AllProgress().SetDetailsForEvent(event.Id, run);
    event.SetExistingUserProgress();
    return run;
}

}

TEST_F(EventsTest, AWeeklyWindowOpensOnTheMinuteAndClosesOnIt) {
    const struct {
        const char* members;
        int day, hour, minute;
        bool runs;
    } cases[] = {{"{}", 9, 9, 59, false},
                 {"{}", 9, 10, 0, true},
                 {"{}", 11, 9, 59, true},
                 {"{}", 11, 10, 0, false},
                 {"{}", 16, 10, 0, true},
                 {R"({"DurationInMins": 90})", 9, 11, 29, true},
                 {R"({"DurationInMins": 90})", 9, 11, 30, false},
                 {R"({"Duration": 168})", 9, 9, 59, true},
                 {R"({"StartDay": "Saturday"})", 9, 9, 0, true},
                 {R"({"StartTz": "Local"})", 9, 8, 0, true},
                 {R"({"StartTz": "Local"})", 11, 8, 0, false},
                 {R"({"IsEnabled": false})", 9, 12, 0, false},
                 {R"({"LevelStart": 2})", 9, 12, 0, false}};
    Device::SetTimeZone("UTC-2");
    for (const auto& [members, day, hour, minute, runs] : cases) {
        catalogue.Reset();
        Define<SkyDashEvent>("006", members);
        SetClock(day, hour, minute);
        EXPECT_EQ(RunningNow(), runs ? "006" : "") << members << " on " << day << " at " << hour << ":" << minute;
    }
}

TEST_F(EventsTest, AnUnreadableStartStopsOnlyThatEvent) {
    Problems::Expect("EventManager.CalculateHoursSinceLastOccurrence");
    Define<SkyDashEvent>("006", R"({"StartTime": "ten"})");
    Define<EventBase>("007");
    EXPECT_EQ(RunningNow(), "007");
}

TEST_F(EventsTest, AnUnreadableDateCostsThatWeekOrSeasonAlone) {
    Problems::Expect("ExperimentHelper.DropUnreadable");
    constexpr auto twoRuns = R"({{"ThemeDetails": [], "Instances": [
        {{"StartDate": "9 March", "StartTime": "08:00", "Duration": {0}}},
        {{"StartDate": "2026-03-09", "StartTime": "08:00", "Duration": {0}}}]}})";
    UsePayload("jigsaw_puzzle_instance", fmt::format(twoRuns, 168));
    UsePayload("stamp_collection_instance", fmt::format(twoRuns, 20));
    Define<JigsawPuzzleEvent>("008", R"({"PuzzleDetails": [{"PieceRequirements": [[1]]}]})");
    Define<StampCollectionEvent>("010");
    EXPECT_EQ(RunningNow(), "008 010");
}

TEST_F(EventsTest, TimeToPlayCountsFromJoiningWhenItIsShorterThanTheWindow) {
    const auto dash = Define<SkyDashEvent>("006");
    Begin<SkyDashEventUserProgress>(*dash);
    EXPECT_EQ(dash->RemainingPlayableEventTime().TotalHours(), 46);
    dash->PlayableDuration = 3;
    EXPECT_EQ(dash->RemainingPlayableEventTime().TotalHours(), 2);
    SetClock(10, 0);
    EXPECT_EQ(dash->RemainingPlayableEventTime().TotalHours(), 0);
}

TEST_F(EventsTest, ARunOutlastsItsWindowUntilItIsOverOrHasPaid) {
    const auto dash = Define<SkyDashEvent>("006");
    const auto challenge = Define<VozudChallengeEvent>("005");
    const auto run = Begin<SkyDashEventUserProgress>(*dash);
    Begin<VozudChallengeEventUserProgress>(*challenge)->IsEventStarted = false;
    SetClock(12, 0);
    EXPECT_EQ(RunningNow(), "006");
    SetClock(14, 0);
    EXPECT_EQ(RunningNow(), "006") << "its rewards are still to be collected";
    run->HasCollectedUnclaimedRewards = true;
    EXPECT_EQ(RunningNow(), "");
    dash->IsEventReward = true;
    EXPECT_EQ(RunningNow(), "006");
    run->IsEventCompleted = true;
    EXPECT_EQ(RunningNow(), "");
}

TEST_F(EventsTest, TheTopBarHearsWhenItsEventComesAndGoes) {
    std::string heard;
    EventManager::OnTopBarEnabled.Add([&] { heard += "+"; });
    EventManager::OnTopBarDisabled.Add([&] {
        heard += "-";
        if (heard.size() < 3) catalogue.VerifyRunningEvents();
    });
    Define<ZuziruzUzazuEvent>("011", R"({"IconSide": "Top"})");
    Define<SkyDashEvent>("006");
    EXPECT_EQ(RunningNow(), "011 006");
    SetClock(12, 0);
    EXPECT_EQ(RunningNow(), "");
    SetClock(16, 12);
    EXPECT_EQ(RunningNow(), "011 006");
    TimeManager::OnHideEvents();
    EXPECT_TRUE(catalogue.CurrentRunningEvents.empty());
    EXPECT_EQ(heard, "+-+-");
}

TEST_F(EventsTest, JigsawAndStampsCountAsRunningOnlyOnceThePlayerHasMetThem) {
    const auto puzzle = Begin<JigsawPuzzleEventUserProgress>(*Define<JigsawPuzzleEvent>("008"));
    const auto album = Begin<StampCollectionEventUserProgress>(*Define<StampCollectionEvent>("010"));
    SetClock(12, 0);
    ASSERT_EQ(RunningNow(), "008 010");
    EXPECT_FALSE(catalogue.IsEventRunning("008"));
    EXPECT_FALSE(catalogue.DescribeForLiveActivity().Jigsaw.Progress);
    album->HasSeenEventStartPopup = true;
    EXPECT_FALSE(catalogue.IsEventRunning("010"));
    puzzle->IsPuzzleDownloaded = Player().hasSeenStampFTUI = true;
    EXPECT_TRUE(catalogue.IsEventRunning("008") && catalogue.IsEventRunning("010"));
    EXPECT_EQ(catalogue.DescribeForLiveActivity().Jigsaw.Progress, puzzle);
    puzzle->HasCollectedAllPuzzels = true;
    EXPECT_FALSE(catalogue.IsEventRunning("008"));

    const auto other = MakeShared<BaseEventUserProgress>();
    other->EventStartTimeInUTCString = "2026-03-07 10:00:00";
    other->EventEndTimeInUTCString = "2026-03-09 10:00:00";
    EXPECT_FALSE(EventManager::ShouldGrantJigsawPieces(other)) << "they only touch";
    other->EventEndTimeInUTCString = "2026-03-09 10:00:01";
    EXPECT_TRUE(EventManager::ShouldGrantJigsawPieces(other));
}

TEST_F(EventsTest, OfTwoChallengesTheBegunOneCounts) {
    struct Challenge : VozudChallengeEvent {
        void SetUserProgress() override { SetExistingUserProgress(); }
    };
    Define<Challenge>("002");
    const auto newer = Define<Challenge>("005");
    RunningNow();
    EXPECT_EQ(catalogue.GetVozudChallengeEvent()->Id, "002");
    Begin<VozudChallengeEventUserProgress>(*newer);
    EXPECT_EQ(catalogue.GetVozudChallengeEvent()->Id, "005");
}

TEST_F(EventsTest, TheQuitScreenAndThe2xPowerNameWhatTheLevelCountsFor) {
    Define<ZuziruzUzazuEvent>("011", R"({"LevelQuitMessagePriorityScore": 1})");
    Begin<SkyDashEventUserProgress>(*Define<SkyDashEvent>("006", R"({"LevelQuitMessagePriorityScore": 9})"));
    Begin<VozudChallengeEventUserProgress>(*Define<VozudChallengeEvent>("005", R"({"LevelQuitMessagePriorityScore": 2})"));
    Begin<JigsawPuzzleEventUserProgress>(*Define<JigsawPuzzleEvent>("008", R"({"LevelQuitMessagePriorityScore": 2})"));
    const auto climb =
        Begin<ZerirarCastleEventUserProgress>(*Define<ZerirarCastleEvent>("004", R"({"LevelQuitMessagePriorityScore": 5})"));
    RunningNow();
    EXPECT_EQ(IdsOf(catalogue.GetQuitScreenEvents()), "004 008 011");
    EXPECT_EQ(IdsOf(catalogue.Get2xApplicableEvents()), "005 008 011");
    climb->CurrentPlatform = 7;
    EXPECT_EQ(IdsOf(catalogue.GetQuitScreenEvents()), "008 011");
}

TEST_F(EventsTest, AnXLRunNeedsContentAndMoreTimeThanTheCutoff) {
    UsePayload("xl_events_config",
               R"({"XLEventsConfig": [{"Id": "006", "IsXLEnabled": true, "TimeLeftCutoff": 90, "TimeLeftCutoff_XL": 10}]})");
    const auto dash = Define<SkyDashEvent>("006");
    const auto run = Begin<SkyDashEventUserProgress>(*dash);
    EXPECT_FALSE(EventManager::ShouldStartXLEvent(*dash));
    dash->XLMilestones.Add({});
    SetClock(11, 8, 29);
    EXPECT_TRUE(EventManager::ShouldStartXLEvent(*dash));
    SetClock(11, 8, 30);
    EXPECT_FALSE(EventManager::ShouldStartXLEvent(*dash));
    run->IsXLVersionRunning = true;
    EXPECT_TRUE(EventManager::ShouldStartXLEvent(*dash));
}

TEST_F(EventsTest, AReminderComesOnceAndAtTheRightHourInAnyTimeZone) {
    Device::SetTimeZone("UTC-9");
    Device::SetClock(March(9, 10, 20));
    SetClock(9, 10, 20);
    const auto challenge = Define<VozudChallengeEvent>("005");
    const auto dash = Define<SkyDashEvent>("006");
    const auto planned = [&] {
        for (const auto& event : catalogue.AllEvents) EventManager::ScheduleEventNotification(*event);
        std::vector<DateTime> times;
        for (const auto& notice : LocalNotifications::Scheduled())
            if (notice.IntentData.find("SKY_DASH") != std::string::npos || notice.IntentData.find("VOZUD") != std::string::npos)
                times.push_back(notice.FireTime.ToUtc());
        return times;
    };
    EXPECT_EQ(planned(), std::vector{March(9, 11)});
    EXPECT_EQ(planned(), std::vector{March(9, 11)});
    SetClock(11, 10, 1);
    EXPECT_EQ(planned(), (std::vector{March(9, 11), March(16, 10), March(16, 11)}));
}

TEST_F(EventsTest, AnalyticsKnowAnEventByItsRun) {
    const auto dash = Define<SkyDashEvent>("006");
    const auto run = Begin<SkyDashEventUserProgress>(*dash);
    run->EventInstanceId = 7;
    run->IsXLVersionRunning = true;
    run->RestartCount = 2;
    EventAnalytics::LogEventStart(*dash);
    EventAnalytics::LogMilestoneCompletedEvent(*dash, 3);
    EventAnalytics::LogRewardClaimedEconomy(*dash, {"undo", 2, EventRewardCollectionType::Chest, 5}, 3);
    const auto words = [](const char* name) {
        const EventProperties sent = AnalyticsSDK::Reported(name).back().Properties;
        std::string all;
        for (const auto& word : {sent.kingdom, sent.phylum, sent.analyticsClass, sent.order, sent.family, sent.value3})
            all += word.value_or("-") + "|";
        return all + (sent.value ? std::to_string(*sent.value) : "-");
    };
    EXPECT_EQ(words("event_start"), "player|006_7|Auto|xl_2|2026-03-09 10:00:00|-|-");
    EXPECT_EQ(words("event"), "milestone_complete|006|-|xl_2|2026-03-09 10:00:00|-|3");
    EXPECT_EQ(words("reward_granted"), "event|006_7|2026-03-09 10:00:00|xl_2|3|Chest|2");
}

TEST_F(EventsTest, EachAvatarIsHandedOutOnce) {
    EXPECT_TRUE(catalogue.RemoveAvtarNumber(5));
    std::set<int> drawn;
    for (int number; (number = catalogue.GetRandomAvatarNumber()) != -1;) EXPECT_TRUE(drawn.insert(number).second);
    EXPECT_EQ(drawn.size(), 151u);
    EXPECT_FALSE(drawn.contains(5));
}
