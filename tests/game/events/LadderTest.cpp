#include "game/events/shared/MilestoneRewards.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "tests/Payloads.h"
#include "tests/game/events/EventsTest.h"

namespace {

constexpr auto Ladder = R"({"IconSide": "Top",
  "MilestonesV2": [
    {"MilestoneOrder": 1, "MilestoneRequirement": 100, "MilestoneRequirementCurrency": "red_cards", "RewardByUserType": {
      "Default": {"RewardName": "coin1", "MilestoneRewardQuantity": 500},
      "NoBuyInUserWithLives": {"RewardName": "infinite_life", "MilestoneRewardQuantity": 900},
      "EarlyLevelsWithLives": {"RewardName": "wild", "MilestoneRewardQuantity": 1, "MilestoneRequirement": 20}}},
    {"MilestoneOrder": 2, "MilestoneRequirement": 50, "RewardByUserType": {
      "Default": {"RewardName": "undo", "MilestoneRewardQuantity": 2},
      "NoBuyInUserWithLives": {"RewardName": "slicer", "MilestoneRewardQuantity": 1}}}],
  "OptionalMilestones": [{"MilestoneOrder": 1, "MilestoneRequirementInPercentage": 30, "Condition": {"EventId": "007"},
    "RewardByUserType": {"Default": {"RewardName": "green_envelope", "MilestoneRewardQuantity": 1}}}]})";

std::string StepsOf(const Zadivavor::Event& event) {
    std::string text;
    for (const auto* steps : {&event.GetOptionalMilestones(), &event.GetMilestones()})
        for (const auto& step : *steps) text += step->MilestoneReward + ":" + std::to_string(step->MilestoneRequirement) + " ";
    return text;
}

}

TEST_F(EventsTest, TheLadderPaysByTheKindOfPlayerAndBeginnersByWhereTheyJoined) {
    UsePayload("zuziruz_uzazu_early_level", R"({"IsEnabled": true, "LC": 20})");
    const auto event = Define<ZuziruzUzazuEvent>("011", Ladder);
    const auto stepsFor = [&](UserType type) {
        event->SetRewardsForUser(type);
        event->UpdateDataForEvent();
        return StepsOf(*event);
    };
    EXPECT_EQ(stepsFor(UserType::NO_BUY_IN_WITH_LIVES), "wild:20 slicer:50 ");
    EXPECT_EQ(event->MilestonesV2[0].MilestoneRequirement, 100)
        << "the device keeps it, maybe for a time when they are no beginner";
    EXPECT_EQ(stepsFor(UserType::BUY_IN), "coin1:100 undo:50 ");
    event->JoinEvent();
    event->ZuziruzUzazuProgresss()->JoinLevel = 21;
    EXPECT_EQ(stepsFor(UserType::NO_BUY_IN_WITH_LIVES), "infinite_life:100 slicer:50 ");

    Problems::Expect("assignMilestoneRewardForUser");
    event->MilestonesV2[0].RewardByUserType->Default.reset();
    EXPECT_EQ(stepsFor(UserType::BUY_IN), "undo:100 undo:50 ");
}

TEST_F(EventsTest, AnOptionalStepTakesItsShareOnceAndComesFirst) {
    Define<EventBase>("007");
    const auto event = Define<ZuziruzUzazuEvent>("011", Ladder);
    event->SetRewardsForUser(UserType::BUY_IN);
    RunningNow();
    event->UpdateDataForEvent();
    ASSERT_EQ(StepsOf(*event), "green_envelope:30 coin1:70 undo:50 ");

    const struct {
        int achieved;
        bool staysOnFull;
        const char* reward;
        int inside;
        bool isOptionalDone, movesOn;
    } cases[] = {{29, false, "green_envelope", 29, false, false},
                 {30, true, "green_envelope", 30, true, false},
                 {30, false, "coin1", 0, true, false},
                 {99, true, "coin1", 69, true, false},
                 {100, false, "coin1", 70, true, true}};
    for (const auto& one : cases) {
        event->ZuziruzUzazuProgresss()->MilestoneRequirementAchieved = one.achieved;
        EXPECT_EQ(event->GetCurrentMilestone(one.staysOnFull)->MilestoneReward, one.reward) << one.achieved;
        EXPECT_EQ(event->GetCurrentMilestoneRequirementAchieved(one.staysOnFull), one.inside);
        EXPECT_EQ(event->IsMilestoneCompleted(event->GetOptionalMilestones()[0]), one.isOptionalDone);
        EXPECT_EQ(event->ShouldIncrementCurrentMilestoneOrder(), one.movesOn);
        EXPECT_FALSE(event->IsMilestoneCompleted(event->GetMilestones()[1]));
    }
}

TEST_F(EventsTest, AnOptionalStepThatAppearsBehindThePlayerIsNotPartOfTheLadder) {
    const struct {
        int order, achieved;
        bool wasThereBefore;
        const char* ladder;
    } cases[] = {{1, 29, false, "green_envelope:30 coin1:70 undo:50 "},
                 {1, 30, false, "coin1:100 undo:50 "},
                 {2, 0, false, "coin1:100 undo:50 "},
                 {1, 30, true, "green_envelope:30 coin1:70 undo:50 "},
                 {2, 0, true, "green_envelope:30 coin1:70 undo:50 "}};
    for (const auto& one : cases) {
        catalogue.Reset();
        EventManager::AllProgress().ZuziruzUzazu = nullptr;
        const auto event = Define<ZuziruzUzazuEvent>("011", Ladder);
        event->SetRewardsForUser(UserType::BUY_IN);
        event->JoinEvent();
        const auto other = Define<EventBase>("007");
        if (one.wasThereBefore) RunningNow();
        event->UpdateDataForEvent();
        event->ZuziruzUzazuProgresss()->CurrentMilestoneOrder = one.order;
        event->ZuziruzUzazuProgresss()->MilestoneRequirementAchieved = one.achieved;
        RunningNow();
        event->UpdateDataForEvent();
        EXPECT_EQ(StepsOf(*event), one.ladder) << one.order << " " << one.achieved;
    }
}

TEST_F(EventsTest, AnEventAdoptsTheInstanceThatRunsOrComesNextButAPlayerStaysInHis) {
    const auto event = Define<ZuziruzUzazuEvent>("011", R"({"Instances": [
        {"EventInstanceId": 1, "StartDay": "Saturday", "StartTime": "08:00", "Duration": 40},
        {"EventInstanceId": 2, "StartDay": "Thursday", "StartTime": "08:00", "Duration": 24},
        {"EventInstanceId": 3, "StartDay": "Tuesday", "StartTime": "08:00", "Duration": 24}]})");
    for (const auto [day, hour, instance] : {std::array{8, 20, 1}, {9, 12, 3}, {11, 8, 3}, {11, 9, 2}, {13, 12, 1}}) {
        SetClock(day, hour);
        event->SetInstanceDetails();
        EXPECT_EQ(event->EventInstanceId, instance) << day << " " << hour;
    }
    SetClock(10, 12);
    event->SetInstanceDetails();
    event->JoinEvent();
    EXPECT_EQ(event->UserProgress->EventEndTimeInUTCString, "2026-03-11 08:00:00");
    event->UserProgress->EventInstanceId = 3;
    SetClock(12, 12);
    event->SetInstanceDetails();
    EXPECT_EQ(event->StartDay, StartDay::Tuesday);
}

TEST_F(EventsTest, OptionalRewardsAreMergedIntoACopyOfTheLadder) {
    Define<EventBase>("007");
    RunningNow();
    const auto ladder =
        FromJson<List<Milestone>>(R"([{"MilestoneOrder": 1, "MilestoneReward": "coins", "MilestoneRewardQuantity": 500},
        {"MilestoneOrder": 2, "MilestoneReward": "chest1", "MilestoneRewardType": "Chest", "NestedRewards": ["wild"], "NestedRewardsQuantity": [1]},
        {"MilestoneOrder": 3, "MilestoneReward": "wild", "MilestoneRewardQuantity": 1}])");
    const auto optionals = FromJson<List<OptionalMilestone>>(R"([
        {"MilestoneOrder": 1, "MilestoneReward": "undo", "MilestoneRewardQuantity": 2, "Condition": {"EventId": "007"}, "Behaviour": "Replace"},
        {"MilestoneOrder": 2, "MilestoneReward": "undo", "MilestoneRewardQuantity": 3, "Condition": {"EventId": "007"}},
        {"MilestoneOrder": 3, "MilestoneReward": "undo", "MilestoneRewardQuantity": 4, "Condition": {"EventId": "008"}}])");
    const auto merged = [&](MilestoneRewards::Merge merge) {
        std::string text;
        for (const Milestone& step : MilestoneRewards::WithOptional(ladder, optionals, merge)) {
            text += step.MilestoneReward + "(";
            for (int index = 0; index < step.NestedRewards.Count(); ++index)
                text += step.NestedRewards[index] + " " + step.GetNestedRewardDisplayCount(index) + ",";
            text += ")";
        }
        return text;
    };
    EXPECT_EQ(merged(MilestoneRewards::Join), "bundle(coins 500,undo x2,)chest1(wild x1,undo x3,)wild()");
    EXPECT_EQ(merged(MilestoneRewards::AsItsBehaviour), "undo()chest1(wild x1,undo x3,)wild()");
}
