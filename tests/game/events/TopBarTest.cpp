#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/Words.h"
#include "game/events/EventManager.h"
#include "game/events/shared/MilestoneTooltip.h"
#include "game/events/topbar/MilestoneBar.h"
#include "game/events/topbar/TopBarEvent.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/events/WithEvents.h"
#include "tests/game/rewards/PaidOnce.h"

// The ladder begins: 10 cards for 200 coins, 20 for an undo, 20 for coins or lives, 25 for a dice, 30 for a chest.

namespace {

FirebaseData::EventUserProgress& Ladder() { return *EventManager::AllProgress().ZuziruzUzazu; }
Zadivavor::Event& Definition() { return *EventManager::Instance->GetProgressBarEvent().As<Zadivavor::Event>(); }
int Has(const char* reward) { return EventManager::GetRewardCurrentCount(reward); }

void Win(int redCards, bool isDoubled = false) {
    const auto result = MakeShared<ServerDataConfig::LevelEndProgressData>();
    result->ActiveEventIdsAtLevelEnd = {"011"};
    result->TopBarEventEndTimeAtLevelEnd = Ladder().EventEndTimeInUTCString;
    result->LevelPlayData = MakeShared<UserLevelPlayData>(
        UserLevelPlayData{.BoardData = {.NumberOfHeartCards = redCards}, .Is2xPowerActivated = isDoubled});
    ServerDataConfig::Data()->ConstantData->LevelEndProgressData = result;
}

struct TopBar : testing::Test {
    AtHome home{24};
    Game& game = home.game;

    void SetUp() override {
        CurrentUserType = UserType::NO_BUY_IN_WITH_LIVES;
        WithEvents(home, {"zuziruz_uzazu", "zuziruz_uzazu_v2", "zuziruz_uzazu_v3"});
    }
    void StandAt(int order, int achieved) {
        Ladder().CurrentMilestoneOrder = order, Ladder().MilestoneRequirementAchieved = achieved;
    }
    void ComeHomeWith(int redCards, bool isDoubled = false) {
        Win(redCards, isDoubled);
        ArriveAgain();
    }
    // What a player who leaves has not been shown is taken in at once; here the level's result arrives with the screen.
    void ArriveAgain() {
        const auto result = std::exchange(ServerDataConfig::Data()->ConstantData->LevelEndProgressData, nullptr);
        const int listener = DashboardAutoOpen::OnConfiguring.Add(
            [result] { ServerDataConfig::Data()->ConstantData->LevelEndProgressData = result; });
        home.Arrive();
        DashboardAutoOpen::OnConfiguring.Remove(listener);
    }
    void Collect(const std::string& picture) {
        ASSERT_TRUE(game.Until([&] { return game.Sees("Tap to collect") && game.Sees("TapOpenButton"); }, 20)) << game.Seen();
        game.Pass(0.4);
        game.Picture("topbar-" + picture + ".png");
        game.Tap("TapOpenButton");
        game.Pass(0.5);
    }
};

}

TEST_F(TopBar, APlayerIsJoinedOnceAndTheCardsOfAWinFlyIn) {
    ComeHomeWith(6, true);
    EXPECT_EQ(DashboardAutoOpen::Instance->GetEventStatus(), EventStatus::SKIPPABLE);
    ASSERT_TRUE(game.Until([&] { return game.Sees("Tag"); }));
    game.Pass(0.25);
    EXPECT_TRUE(game.Sees("3") && game.Sees("0/10"));
    game.Picture("topbar-cards.png");
    home.Rest();
    EXPECT_TRUE(game.Sees("6/10"));
    EXPECT_EQ(AnalyticsSDK::Reported("event_start").size(), 1u);
    EXPECT_EQ(AnalyticsSDK::Reported("doober_collected").at(0).Properties.value, 6);
}

TEST_F(TopBar, WhoIsInAHurryGoesOnWhileTheCardsFly) {
    ComeHomeWith(4);
    ASSERT_TRUE(game.Until([&] { return game.Sees("Shine"); }));
    game.Tap("LevelBtn");
    game.Pass(1);
    EXPECT_TRUE(game.Sees("LevelStart"));
    home.Arrive(AtHome::Quiet);
    EXPECT_EQ(Ladder().MilestoneRequirementAchieved, 4);
}

TEST_F(TopBar, OneMilestoneIsHandedOverAndTheNextRewardTakesItsPlace) {
    const int coins = Has("coins");
    ComeHomeWith(13);
    EXPECT_EQ(DashboardAutoOpen::Instance->GetEventStatus(), EventStatus::RUNNING);
    Collect("single");
    game.Pass(2.4);
    game.Picture("topbar-next.png");
    home.Rest();
    EXPECT_EQ(Has("coins"), coins + 200);
    EXPECT_TRUE(game.Sees("3/20") && game.Sees("x1"));
}

TEST_F(TopBar, WhoeverIsAskedWhetherToLeaveAnswersBeforeTheRewardComes) {
    ComeHomeWith(13);
    ASSERT_TRUE(game.Until([&] { return game.Sees("Shine"); }));
    game.Back();
    game.Pass(6);
    const auto isRewardThere = [&] { return game.Sees("Zuziruz Uzazu Rewards"); };
    EXPECT_TRUE(game.Sees("LeaveBtn") && !isRewardThere());
    // What somebody has hidden and left on the stack holds nobody.
    const Ref<SceneObject> forgotten = SceneObject::Create("Forgotten");
    forgotten->SetActive(false);
    StackManager::Instance->PushScreen(forgotten);
    game.Tap("StayBtn");
    game.Pass(0.2);  // a yes ends the game by then
    EXPECT_FALSE(isRewardThere());
    Collect("after-question");
    SceneObject::Destroy(forgotten);
    home.Rest();
}

TEST_F(TopBar, ManyMilestonesPayAllTheirRewardsAndTheirChest) {
    const int coins = Has("coins"), undos = Has("undo"), dice = Has("lucky_dice");
    ComeHomeWith(105);
    Collect("several");
    Collect("chest");
    home.Rest();
    EXPECT_EQ(Has("coins"), coins + 600);
    EXPECT_EQ(Has("undo"), undos + 2);
    EXPECT_EQ(Has("lucky_dice"), dice + 1);
    EXPECT_GT(Has("infinite_life"), 800);
    EXPECT_TRUE(game.Sees("0/25"));
    EXPECT_EQ(std::ranges::count(AnalyticsSDK::Reported("event"), "milestone_complete",
                                 [](auto& event) { return event.Properties.kingdom; }),
              5);
}

TEST_F(TopBar, WhateverALadderNamesIsPaidHoweverManyRewardsThatMakes) {
    FromJson(R"({"MilestonesV2": [
        {"MilestoneReward": "coins", "MilestoneRewardQuantity": 1}, {"MilestoneReward": "coin5", "MilestoneRewardQuantity": 10},
        {"MilestoneReward": "no_ads", "MilestoneRewardQuantity": 600},
        {"MilestoneReward": "infinite_windmill", "MilestoneRewardQuantity": 600},
        {"MilestoneReward": "bundle", "MilestoneRewardType": "Bundle",
         "NestedRewards": ["undo", "wild", "five_cards", "five_cards"], "NestedRewardsQuantity": [1, 1, 1, 2]},
        {"MilestoneReward": "chestbox2", "MilestoneRewardType": "Chest", "NestedRewards": ["coin1", "coin2", "infinite_life"],
         "NestedRewardsQuantity": [100, 1000, 600]},
        {"MilestoneReward": "undo", "MilestoneRewardQuantity": 1}]})",
             Definition());
    for (int order = 1; Milestone & step : Definition().MilestonesV2)
        step.MilestoneOrder = order++, step.MilestoneRequirement = 1, step.MilestoneRequirementCurrency = "red_cards";
    Definition().UpdateDataForEvent();

    const int coins = Has("coins"), extraCards = Has("five_cards");
    ComeHomeWith(6);
    Collect("seven");
    Collect("two-coins");
    home.Rest();
    EXPECT_EQ(Has("coins"), coins + 1111);
    EXPECT_EQ(Has("five_cards"), extraCards + 3);
    EXPECT_GT(Has("no_ads"), 500);
    EXPECT_GT(Has("infinite_windmill"), 500);
    EXPECT_GT(Has("infinite_life"), 500);
    EXPECT_TRUE(ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated);
}

TEST_F(TopBar, AnOptionalStepStandsInTheLadderAndPaysBeforeItsMilestone) {
    OptionalMilestone& bonus = Definition().OptionalMilestones.front();  // 12 of the 30 cards of the fifth step
    bonus.Condition->EventId = "011";
    bonus.MilestoneReward = "wild";
    Definition().UpdateDataForEvent();
    StandAt(5, 10);
    const int wilds = Has("wild");
    ComeHomeWith(5);
    Collect("bonus");
    home.Rest();
    EXPECT_EQ(Has("wild"), wilds + 1);
    EXPECT_TRUE(game.Sees("3/18"));

    for (const char* button : {"BarButton", "KnowMoreButton"}) game.Tap(button), game.Pass(1.2);
    EXPECT_TRUE(game.Sees("Medal/bonus"));
    game.Picture("topbar-bonus-ladder.png");
}

TEST_F(TopBar, EveryStepOfTheLadderHasItsPicturesAndWords) {
    const Ref<SceneObject> button = game.Find("RewardButton");
    game.Tap("RewardButton");
    game.Pass(0.3);
    const Ref<MilestoneTooltip> tooltip = game.Find("RewardTooltip")->Get<MilestoneTooltip>();
    List<Milestone> steps = Definition().MilestonesV2;
    for (const Milestone& optional : Definition().OptionalMilestones) steps.Add(optional);
    for (const Milestone& step : steps) {  // what is missing is reported, which fails the test
        game.Find("Bar")->Get<MilestoneBar>()->Show(step, 0);
        tooltip->Show(step, *button);
        game.Pass(0.05);
    }
    tooltip->Show(steps[5], *button);
    game.Pass(0.3);
    EXPECT_TRUE(game.Sees("x2"));
    game.Picture("topbar-x2.png");
}

TEST_F(TopBar, TheLastMilestoneEndsItUntilNextWeek) {
    StandAt(25, 95);
    ComeHomeWith(40);
    Collect("last");
    home.Rest();
    EXPECT_FALSE(game.Sees("BarButton"));
    EXPECT_EQ(AnalyticsSDK::Reported("event_end").at(0).Properties.analyticsClass, "all_milestone_complete");
    home.Arrive(AtHome::Quiet);
    EXPECT_FALSE(game.Sees("BarButton"));
    GameClock::SetTime(GameClock::UtcNow().AddDays(7));
    home.Arrive(AtHome::Quiet);
    EXPECT_TRUE(game.Until([&] { return game.Sees("0/10"); }));
}

TEST_F(TopBar, WhenItsTimeIsOverItSaysSoAndGoesAndLateCardsCountForNothing) {
    StandAt(3, 4);
    Win(50);
    FirebaseConfig::Instance->IsGameActivated = true;
    GameClock::SetTime(Ladder().EndTime().As(DateTime::Kind::Utc).AddSeconds(-2));
    ASSERT_TRUE(game.Until([&] { return game.Sees("Finished"); }));
    game.Pass(1.1);
    EXPECT_FALSE(game.Sees("BarButton"));
    EXPECT_EQ(AnalyticsSDK::Reported("event_end").at(0).Properties.value, 2);
    ArriveAgain();
    home.Rest();
    EXPECT_TRUE(game.Sees("0/10"));
}

TEST_F(TopBar, LeavingCountsTheCardsOnceWhetherTheyWereShownOrNot) {
    EXPECT_FALSE(EventManager::ShouldShowEventProgressOnGame());
    Win(4);
    EXPECT_TRUE(EventManager::ShouldShowEventProgressOnGame());
    home.Arrive(AtHome::Quiet);
    EXPECT_EQ(Ladder().MilestoneRequirementAchieved, 4);
    ComeHomeWith(4);
    ASSERT_TRUE(game.Until([&] { return game.Sees("Shine"); }));
    home.Arrive(AtHome::Quiet);
    EXPECT_EQ(Ladder().MilestoneRequirementAchieved, 8);
}

TEST_F(TopBar, TheIntroductionComesFirstThenTheLadderAtTheCurrentStep) {
    StandAt(9, 3);
    game.Tap("BarButton");
    game.Pass(1);
    game.Tap("KnowMoreButton");
    game.Pass(1.5);
    const Ref<SceneObject> rows = game.Find("LadderContent");
    ASSERT_EQ(rows->ChildCount(), 25);
    EXPECT_NEAR(rows->Child(8)->WorldPosition().x, 0, 1);
    for (const auto& [row, name] : {std::pair(7, "Taken"), {9, "Chest"}}) rows->Child(row)->SetName(name);
    game.Tap("Taken/Tile");
    game.Pass(0.3);
    EXPECT_FALSE(game.Sees("StepTooltip"));
    game.Tap("Chest/Tile");
    game.Pass(0.4);
    EXPECT_TRUE(game.Sees("StepTooltip"));
    game.Picture("topbar-ladder.png");

    game.Back();
    game.Pass(0.5);
    game.Tap("BarButton");
    game.Pass(1);
    game.Tap("InfoButton");
    game.Pass(1);
    game.Tap("PlayButton");
    EXPECT_TRUE(game.Until([&] { return game.Sees("LevelStart"); }));
}

TEST(TopBarRewards, ArePaidOnceWheneverTheGameEnds) {
    const auto prepare = [](Game& game) {
        Words::BringPlayerTo(14);
        ProcessConfig::Instance->LoadScene("Dashboard", false);
        ASSERT_TRUE(game.Until([&] { return game.Sees("BarButton") && !ProcessConfig::Instance->IsSceneUpdating; }));
        Ladder().CurrentMilestoneOrder = 4;
        Win(60);
    };
    const auto take = [](Game& game) {
        DashboardAutoOpen::Instance->AddNondelayableEvent(PopupName::CHECK_EVENT_PROGRESS);
        const Running walk = Start(Words::Home());
        EXPECT_TRUE(game.Until([&] { return !walk; }, 120));
    };
    ExpectPaidOnce({.Prepare = prepare, .Take = take, .Pays = {{"lucky_dice", 1}, {"undo", 1}, {"coins", 400}}});
}
