#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/motion/Animator.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/LiveActivityEvents.h"
#include "game/events/skydash/SkyDashEventController.h"
#include "game/events/skydash/SkyDashEventHelper.h"
#include "game/events/skydash/SkyDashPedalPlan.h"
#include "game/events/skydash/SkyDashRewardScreen.h"
#include "game/events/skydash/SkyDashRules.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/meta/gifts/SilentClaims.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/XLEventUserProgressCollection.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/StackManager.h"
#include "tests/game/Watching.h"
#include "tests/game/ads/WithAds.h"
#include "tests/game/events/WithEvents.h"
#include "tests/game/rewards/PaidOnce.h"

// A run lasts from Saturday to Friday at midnight; XL needs twelve hours of it. The pillars take 2, 2, 3, 3, 3, 3, 4, 4, 4 and 5
// wheels; the first pays 200 coins, the second an undo, the fifth 400 coins and an undo.

using enum MilestoneRewardStatus;
using WithAds::Player;

namespace {

SkyDashEventUserProgress& Ride() { return *EventManager::AllProgress().SkyDash; }
SkyDashXLEventUserProgress& CarryOver() { return *Player().XLUserEventProgressList->SkyDash; }
SkyDashEvent& Dash() { return *SkyDashEventHelper::RunningEvent(); }
int Coins() { return RewardKind::Of("coins").Balance(); }
bool& IsLevelLost() { return ServerDataConfig::Data()->CurrentData->ResetSkyDashCurrentMilestoneOnLevelLose; }

// 1 March 2027 is a Monday.
void SetClock(int day, int hour) { GameClock::SetTime(DateTime(2027, 3, day, hour, 0, 0, DateTime::Kind::Utc)); }

std::pair<int, int> Place() { return {Ride().CurrentMilestoneIndex, Ride().CurrentMilestoneRequirementAchieved}; }
void PutAt(int milestone, int wheels) {
    Ride().CurrentMilestoneIndex = milestone;
    Ride().CurrentMilestoneRequirementAchieved = wheels;
}

// "-" not reached, "A" achieved, "C" claimed
std::string Statuses() {
    std::string all;
    for (const MilestoneRewardStatus status : Ride().MilestoneRewardsStatus) all += "-AC"[int(status)];
    return all;
}
// There, and the player has watched the ride.
void SeenAt(int milestone, int wheels, std::string_view statuses) {
    PutAt(Ride().LastViewedMilestone = milestone, Ride().LastViewedMilestoneLevel = wheels);
    for (int place = 0; const char status : statuses)
        Ride().MilestoneRewardsStatus[place++] = MilestoneRewardStatus(std::string_view("-AC").find(status));
}

void NoteWin(int wheels, bool areDoubled = false) {
    const auto result = Player().LevelEndProgressData = MakeShared<ServerDataConfig::LevelEndProgressData>();
    result->ActiveEventIdsAtLevelEnd = {"006"};
    result->LevelPlayData = MakeShared<UserLevelPlayData>();
    result->LevelPlayData->NumberOfWheelsReward = wheels;
    result->LevelPlayData->Is2xPowerActivated = areDoubled;
}

List<int> LoggedValues(const char* kingdom) {
    List<int> values;
    for (const EventProperties& one : Told("event", kingdom)) values.Add(one.value.value());
    return values;
}

struct SkyDash : testing::Test {
    Game game{AtHome::Persistent};
    AtHome home{(SetClock(1, 12), game), 31};

    void SetUp() override {
        Player().HasSeenSkyDashFTUI = true;
        WithEvents(home, {"sky_dash"});
    }
    // Leaving takes a level's result in, so here it arrives with the screen.
    void Arrive(TriggerName trigger) {
        ProcessConfig::Instance->TriggerName = trigger;
        const auto result = std::exchange(Player().LevelEndProgressData, nullptr);
        const int listener = DashboardAutoOpen::OnConfiguring.Add([result] { Player().LevelEndProgressData = result; });
        home.Arrive();
        DashboardAutoOpen::OnConfiguring.Remove(listener);
    }
    void TapWhenThere(const char* name) {
        ASSERT_TRUE(Meets(game, name)) << name << game.Seen();
        ASSERT_TRUE(game.Until(InputController::IsInputEnabled));
        game.Pass(0.5);
        game.Tap(name);
    }
    void Open() {
        game.Tap("SkyDashIcon/Button");
        ASSERT_TRUE(Meets(game, "SkyDashEventPopup"));
    }
    float Bar() { return game.Find("SkyDashEventPopup/Bar")->Get<ProgressBar>()->Value(); }
};

}

// ---- The definition ----

TEST_F(SkyDash, EachListHasItsOwnFallbackForBeginners) {
    const std::string step = R"([{"MilestoneOrder": 1, "RewardByUserType": {"Default": {"RewardName": "undo"},
                                  "NoBuyInUserWithLives": {"RewardName": "wild"}}}])";
    const auto rewardsFrom = [&](int threshold) {
        auto dash = FromJson<SkyDashEvent>(fmt::format(R"({{"IsEnabled": true, "Id": "006", "EarlyLevelThreshold": {1},
            "Milestones": {0}, "XLMilestones": {0}, "OptionalMilestones": {0}, "OptionalXLMilestones": {0}}})",
                                                       step, threshold));
        dash.SetRewardsForUser(UserType::NO_BUY_IN_WITH_LIVES);
        return fmt::format("{} {} {} {}", dash.Milestones[0].MilestoneReward, dash.XLMilestones[0].MilestoneReward,
                           dash.OptionalMilestones[0].MilestoneReward, dash.OptionalXLMilestones[0].MilestoneReward);
    };
    EXPECT_EQ(rewardsFrom(31), "wild undo wild undo");
    EXPECT_EQ(rewardsFrom(30), "wild wild wild wild");
    EXPECT_EQ(rewardsFrom(-1), "wild wild wild wild");
}

TEST_F(SkyDash, ItsTimerEndsByUtcInEveryZone) {
    Device::SetTimeZone("UTC-9");
    SetClock(4, 23);
    EXPECT_FALSE(Ride().HasEventTimerEnded());
    SetClock(5, 1);
    EXPECT_TRUE(Ride().HasEventTimerEnded());
}

TEST(SkyDashPedalPlan, CoversTheDistanceWithWholeAndHalfTurns) {
    const struct {
        float distance, target;
        std::string pedals;  // "!" he brakes
        double seconds;
    } cases[] = {{34, 34, "F!", 2.4},  {20, 20, "H", 1.2},   {30, 30, "F!", 2.4}, {5, 5, "", 1.2},
                 {95, 95, "FFF", 3.6}, {80, 30, "FFH", 3.6}, {100, 0, "FFF", 3.6}};
    for (const auto& one : cases) {
        const auto plan = SkyDashPedalPlan::For(one.distance, one.target, 10);
        std::string pedals;
        for (const auto pedal : plan.Pedals) pedals += NameOf(pedal)[0];
        EXPECT_EQ(pedals + (plan.HasOvershoot ? "!" : ""), one.pedals) << one.distance;
        EXPECT_NEAR(plan.Seconds(), one.seconds, 1e-6) << one.distance;
    }
}

// ---- Wheels ----

TEST_F(SkyDash, AWinFillsOneMilestoneAfterTheOther) {
    NoteWin(6, true);
    Arrive(TriggerName::LEVEL_WIN);
    EXPECT_TRUE(Meets(game, "+3") && Meets(game, "+6"));
    ASSERT_TRUE(game.Until([] { return !Player().LevelEndProgressData; }));
    EXPECT_EQ(Place(), std::pair(3, 2));
    EXPECT_EQ(LoggedValues("milestone_complete"), (List<int>{1, 2}));
    EXPECT_EQ(AnalyticsSDK::Reported("doober_collected").at(0).Properties.value, 6);
    EXPECT_EQ(game.Find("SkyDashIcon/Badge/Count")->Get<Text>()->Content(), "2");
    EXPECT_FALSE(game.Sees("SkyDashIcon/DooberParent"));
    EXPECT_EQ(EventManager::Instance->DescribeForLiveActivity().SkyDash.MilestoneRequirement, 3);
}

TEST_F(SkyDash, WheelsCountOnceWheneverThePlayerLeaves) {
    for (const bool haveFlown : {false, true}) {
        PutAt(1, 0);
        NoteWin(3);
        if (haveFlown) {
            Arrive(TriggerName::LEVEL_WIN);
            ASSERT_TRUE(Meets(game, "+3"));
        }
        home.Arrive(AtHome::Quiet);
        EXPECT_EQ(Place(), std::pair(2, 1)) << haveFlown;
    }
}

TEST_F(SkyDash, APillarIsReachedWithTheLastWheelThatItTakes) {
    EXPECT_EQ(SkyDashRules::AddWheels(Dash(), 2), List<int>{1});
    EXPECT_EQ(Place(), std::pair(2, 0));
}

TEST_F(SkyDash, TheLastMilestoneDropsWhatIsTooMuchAndCannotBeLost) {
    PutAt(10, 3);
    EXPECT_EQ(SkyDashEventHelper::LostOnQuit()->count, "3/5");
    EXPECT_EQ(SkyDashRules::AddWheels(Dash(), 10), List<int>{10});
    EXPECT_FALSE(SkyDashEventHelper::LostOnQuit());
    IsLevelLost() = true;
    home.Arrive(AtHome::Quiet);
    game.Pass(1);
    EXPECT_EQ(Place(), std::pair(10, 5));
}

TEST_F(SkyDash, ALevelThatWasNotWonCostsTheWayToTheNextPillar) {
    SeenAt(4, 2, "CCA");
    ServerDataConfig::Data()->CurrentData->HasUserStartedLevel = IsLevelLost() = true;
    home.Arrive(AtHome::Quiet);
    game.Pass(1);
    EXPECT_EQ(Place(), std::pair(4, 0));
    EXPECT_EQ(Ride().LastViewedMilestoneLevel, 0);
    EXPECT_EQ(Statuses(), "CCA-------");
    EXPECT_EQ(LoggedValues("milestone_drop"), List<int>{4});
    EXPECT_FALSE(IsLevelLost());
}

TEST_F(SkyDash, ARideThatOpensRightAfterALossShowsIt) {
    SeenAt(4, 2, "CCA");
    IsLevelLost() = true;
    SkyDashEventController::Instance->SetEventUI();
    SkyDashEventController::Instance->OnSkyDashIconClick(true);
    ASSERT_TRUE(Meets(game, "SkyDashEventPopup"));
    game.Pass(1);
    EXPECT_EQ(Bar(), 3);
}

TEST_F(SkyDash, NothingIsAtStakeOnceTheRunHasEnded) {
    SeenAt(4, 2, "CCC");
    EXPECT_TRUE(SkyDashEventHelper::AreWheelsAtStake());
    SetClock(5, 12);
    home.Arrive(AtHome::Quiet);
    EXPECT_EQ(Place(), std::pair(4, 2));
    EXPECT_FALSE(SkyDashEventHelper::AreWheelsAtStake() || SkyDashEventHelper::LostOnQuit());
}

// ---- The ride ----

TEST_F(SkyDash, TheRunStartsWhenTheTutorialIsOver) {
    Player().HasSeenSkyDashFTUI = Ride().IsEventStarted = false;
    NoteWin(1);
    Arrive(TriggerName::LEVEL_WIN);
    ASSERT_TRUE(Meets(game, "Tutorial"));
    game.Back();
    EXPECT_FALSE(Ride().IsEventStarted);
    TapWhenThere("ContinueBtn");
    EXPECT_TRUE(Player().HasSeenSkyDashFTUI && Ride().IsEventStarted);
    EXPECT_EQ(Place(), std::pair(1, 0));
    EXPECT_FALSE(game.Sees("SkyDashEventPopup"));
}

TEST_F(SkyDash, ARunThatNobodyHasBegunMakesWayWhenItIsOver) {
    Player().HasSeenSkyDashFTUI = Ride().IsEventStarted = false;
    SetClock(8, 12);
    home.Arrive(AtHome::Quiet);
    EXPECT_EQ(Ride().EventEndTimeInUTCString, "2027-03-12 00:00:00");
    EXPECT_TRUE(game.Sees("SkyDashIcon"));
}

TEST_F(SkyDash, TheDogRidesOnWithoutTurningBackAndHoldsTheButtons) {
    SeenAt(2, 1, "C");
    PutAt(6, 2);
    Open();
    const Ref<SceneObject> dog = game.Find("SkyDashEventPopup")->Find("Track/AreaContent/Way/Rider");
    float furthest = 0;
    ASSERT_TRUE(game.Until(
        [&] {
            EXPECT_GE(dog->Position().x, std::exchange(furthest, dog->Position().x) - 0.01f);
            return Bar() > 5.1f;
        },
        20));
    game.Back();
    EXPECT_TRUE(game.Sees("SkyDashEventPopup"));
    ASSERT_TRUE(game.Until([] { return Ride().LastViewedMilestone == 6; }));
    game.Pass(0.5);
    EXPECT_FLOAT_EQ(Bar(), 5 + 2 / 3.0f);
    EXPECT_EQ(Statuses(), "CAAAA-----");
    EXPECT_TRUE(game.Sees("WheelCount") && game.Sees("15") && game.Sees("Pillar5/PillarClaimBtn"));
    game.Back();
    EXPECT_FALSE(game.Sees("SkyDashEventPopup"));
}

TEST_F(SkyDash, NoWrongNumberOfATowerStopsTheRide) {
    for (int place = 0; const int needed : {0, -1, 3}) Dash().Milestones[place++].MilestoneRequirement = needed;
    Dash().UpdateDataForEvent();
    PutAt(4, 1);
    Open();
    ASSERT_TRUE(game.Until([] { return Ride().LastViewedMilestone == 4; }, 20));
    EXPECT_EQ(Statuses(), "AAA-------");
    EXPECT_TRUE(game.Sees("WheelCount") && game.Sees("06"));

    game.Back();
    Ride().IsXLVersionRunning = true;
    Dash().XLMilestones.Add({});
    Dash().UpdateDataForEvent();
    Open();
    EXPECT_TRUE(game.Sees("42")) << "the last of ten towers";

    Dash().XLMilestones.resize(9);
    Dash().UpdateDataForEvent();
    PutAt(10, 4);
    EXPECT_FALSE(SkyDashRules::AreAllAchieved(Dash())) << "the second ride ends as the first";

    Dash().Milestones.clear();
    Dash().UpdateDataForEvent();
    EXPECT_FALSE(SkyDashEventHelper::LostOnQuit());
}

TEST_F(SkyDash, APillarThatWasPassedCanBeClaimedAndTellsOneThingAtATime) {
    SeenAt(2, 0, "-");
    Open();
    EXPECT_EQ(Statuses(), "A---------");
    game.Tap("Pillar1/InfoButton");
    game.Tap("Pillar2/InfoButton");
    game.Pass(0.4);
    EXPECT_TRUE(game.Sees("Pillar2/Bubble") && !game.Sees("Pillar1/Bubble"));

    const int before = Coins();
    game.Tap("Pillar1/PillarClaimBtn");
    TapWhenThere("ClaimBtn");
    game.Pass(4);
    EXPECT_EQ(Coins(), before + 200);
    EXPECT_EQ(Statuses(), "C---------");
    EXPECT_FALSE(game.Sees("Pillar2/Bubble") || game.Sees("Pillar1/PillarClaimBtn"));
    game.Tap("Pillar1/InfoButton");
    EXPECT_TRUE(Meets(game, "You have already claimed this reward"));

    game.Tap("SkyDashEventPopup/InfoBtn");
    EXPECT_EQ(AnalyticsSDK::Reported("ui_action").back().Properties, (EventProperties{.kingdom = "event_progress",
                                                                                      .phylum = "006_1",
                                                                                      .analyticsClass = "info",
                                                                                      .family = Ride().EventStartTimeInUTCString,
                                                                                      .value3 = "button_click"}));
}

TEST_F(SkyDash, TheNextClaimShowsOnlyItsOwnRewardsInTheSameCells) {
    SeenAt(2, 0, "A");
    PutAt(3, 0);
    Open();
    for (const auto [pillar, count] : {std::pair{"Pillar1/PillarClaimBtn", "200"}, {"Pillar2/PillarClaimBtn", "x1"}}) {
        TapWhenThere(pillar);
        ASSERT_TRUE(Meets(game, count)) << game.Seen();
        EXPECT_EQ(ObjectPoolManager::Instance->SpareCount("SkyDashRewards"), 4);
        TapWhenThere("ClaimBtn");
        game.Pass(0.1);
        ASSERT_TRUE(game.Until(InputController::IsInputEnabled));
        EXPECT_EQ(ObjectPoolManager::Instance->SpareCount("SkyDashRewards"), 5);
    }
    EXPECT_EQ(Statuses(), "CC--------");
}

TEST_F(SkyDash, AClaimThatCannotBeShownCanBeMadeAgain) {
    SeenAt(2, 0, "A");
    Open();
    const auto screen = SkyDashEventController::Instance->Object().GetBelow<SkyDashRewardScreen>();
    const Ref<SceneObject> panel = std::exchange(screen->ItemPanel, nullptr);
    Problems::Expect("SkyDashRewardScreen.ShowRewardScreen");
    game.Tap("Pillar1/PillarClaimBtn");
    EXPECT_EQ(Statuses(), "A---------");

    screen->ItemPanel = panel;
    game.Tap("Pillar1/PillarClaimBtn");
    TapWhenThere("ClaimBtn");
    game.Pass(0.1);
    EXPECT_EQ(Statuses(), "C---------");
}

TEST_F(SkyDash, ItOpensByItselfAfterALevelAndThenPauses) {
    SeenAt(2, 0, "A");
    EXPECT_FALSE(SkyDashEventController::Instance->ShouldShowEventProgressPopup()) << "one reward is too few";
    SeenAt(3, 0, "AA");
    EXPECT_TRUE(SkyDashEventController::Instance->ShouldShowEventProgressPopup());
    Arrive(TriggerName::LEVEL_WIN);
    home.Rest();
    const auto views = AnalyticsSDK::Reported("ui_viewed");
    EXPECT_EQ(std::ranges::count(views, "006_1", [](const auto& view) { return view.Properties.phylum; }), 1);
    EXPECT_FALSE(SkyDashEventController::Instance->ShouldShowEventProgressPopup());
    SetClock(1, 19);
    EXPECT_TRUE(SkyDashEventController::Instance->ShouldShowEventProgressPopup());
}

// ---- XL ----

TEST_F(SkyDash, TheLastPillarLeadsIntoXLWithItsOwnNumbers) {
    SeenAt(10, 4, "ACCCCCCCC");
    NoteWin(1);
    Arrive(TriggerName::LEVEL_WIN);
    ASSERT_TRUE(Meets(game, "Fireworks", 20));
    game.Pass(2);
    EXPECT_EQ(game.Find("Rider")->Get<Animator>()->Current(), "celebrate");
    game.Back();
    EXPECT_FALSE(game.Sees("SkyDashEventPopup/CloseBtn"));
    const int before = Coins();
    for (const char* button : {"Pillar10/PillarClaimBtn", "ClaimBtn"}) TapWhenThere(button);
    game.Pass(0.1);
    for (const char* button : {"SkyDashEventPopup/CloseBtn", "UnclaimedRewards/ClaimBtn", "ContinueButton"}) TapWhenThere(button);
    ASSERT_TRUE(Meets(game, "SkyDashEventPopup/XLBadge"));
    EXPECT_EQ(Coins(), before + 2200);
    EXPECT_TRUE(game.Sees("42"));
    EXPECT_EQ(Bar(), 0);
    EXPECT_EQ(Statuses(), "----------");
    EXPECT_EQ(Ride().RestartCount, 2);
    EXPECT_FALSE(Ride().ShouldShowXLFtue);
}

TEST_F(SkyDash, ThePlayerGetsOutWhenTheTimeForXLPassesBeforeTheLastClaim) {
    SeenAt(10, 5, "CCCCCCCCCA");
    home.Arrive(AtHome::Quiet);
    Open();
    SetClock(4, 13);
    for (const char* button : {"Pillar10/PillarClaimBtn", "ClaimBtn"}) TapWhenThere(button);
    game.Pass(5);
    game.Back();
    EXPECT_FALSE(game.Sees("SkyDashEventPopup") || ProcessConfig::Instance->InProcess(false));
    EXPECT_TRUE(game.Sees("Finished"));
}

TEST_F(SkyDash, RewardsStayClaimedWhenTheTimeForXLPassesUnderTheirPopup) {
    SeenAt(10, 5, "AACCCCCCCC");
    Arrive(TriggerName::APP_LAUNCH);
    ASSERT_TRUE(Meets(game, "UnclaimedRewards/ClaimBtn"));
    SetClock(4, 13);
    TapWhenThere("ClaimBtn");
    EXPECT_TRUE(game.Until([] { return !DashboardAutoOpen::IsCurrent(PopupName::SKY_DASH_ENDED); }));
    home.Arrive(AtHome::Quiet);
    EXPECT_EQ(Statuses(), "CCCCCCCCCC");
    EXPECT_FALSE(Ride().IsXLVersionRunning || game.Sees("SkyDashIcon"));
}

TEST_F(SkyDash, XLCarriesOverUntilTwoRunsWereLeftUnfinished) {
    SeenAt(10, 5, "CCCCCCCCCC");
    std::string runs;
    for (const int day : {1, 5, 6, 12, 13}) {
        SetClock(day, 12);
        home.Arrive(AtHome::Quiet);
        runs += !game.Sees("SkyDashIcon")   ? "- "
                : Ride().IsXLVersionRunning ? fmt::format("xl{} ", Ride().RestartCount)
                                            : "plain";
    }
    EXPECT_EQ(runs, "xl2 - xl1 - plain");
    EXPECT_EQ(CarryOver().XLLossStreak, 2);
}

TEST_F(SkyDash, AnXLRunIsFinishedOnlyAtItsLastPillar) {
    Ride().IsXLVersionRunning = true;
    SeenAt(10, 6, "CCCCCCCCCA");
    SetClock(5, 12);
    Arrive(TriggerName::APP_LAUNCH);
    TapWhenThere("UnclaimedRewards/ClaimBtn");
    game.Pass(0.1);
    EXPECT_EQ(Statuses(), "CCCCCCCCCC");
    EXPECT_EQ(CarryOver().XLLossStreak, 1);
    SkyDashRules::MarkClaimed(*SkyDashEventController::Instance->GetSkyDashEvent(), 10);
    EXPECT_EQ(CarryOver().XLLossStreak, 0);
}

TEST_F(SkyDash, WhoComesBackInTheNextWeekIsNotMovedIntoXLOfTheLast) {
    SeenAt(10, 5, "CCCCCCCCCC");
    SetClock(8, 12);
    home.Arrive(AtHome::Quiet);
    EXPECT_TRUE(Ride().IsEventCompleted);
    EXPECT_FALSE(Ride().IsXLVersionRunning || CarryOver().ShouldStartInXL);
}

// However few towers are served, and whether they are numbered or not
TEST_F(SkyDash, TheLastTowerLetsThePlayerOutAndIntoXL) {
    const auto towers =
        FromJson<List<Milestone>>(R"([{"MilestoneRequirement": 2, "RewardByUserType": {"Default": {"RewardName": "coins",
            "MilestoneRewardQuantity": 100}}}, {"MilestoneRequirement": 2, "RewardByUserType": {"Default": {"RewardName": "undo",
            "MilestoneRewardQuantity": 1}}}])");
    SkyDashEvent& dash = Dash();
    dash.Milestones.clear();
    for (int pair = 0; pair < 4; pair++) dash.Milestones.AddAll(towers);
    dash.XLMilestones = dash.Milestones;
    dash.SetRewardsForUser(UserType::None);
    EventManager::AllProgress().SkyDash = nullptr;
    home.Arrive(AtHome::Quiet);
    SeenAt(8, 1, "CCCCCCC");
    PutAt(8, 2);
    Open();
    ASSERT_TRUE(Meets(game, "Pillar8/PillarClaimBtn"));
    EXPECT_FALSE(game.Sees("SkyDashEventPopup/CloseBtn"));
    game.Picture("skydash-eight.png");
    for (const char* button : {"Pillar8/PillarClaimBtn", "ClaimBtn", "SkyDashEventPopup/CloseBtn"}) TapWhenThere(button);
    EXPECT_TRUE(game.Until([] { return Ride().IsXLVersionRunning; }));
}

// ---- The end ----

TEST_F(SkyDash, WhatIsLeftIsListedOnceAndWithoutPiecesThatNobodyTakes) {
    SeenAt(3, 0, "AC");
    PutAt(6, 2);
    Dash().Milestones[2].MilestoneReward = "jigsaw_puzzle_piece";
    Dash().UpdateDataForEvent();
    std::string list;
    for (const Milestone& reward : SkyDashEventController::Instance->GetListOfUnclaimedRewards())
        list += fmt::format("{} {}, ", reward.MilestoneRewardQuantity, reward.MilestoneReward);
    EXPECT_EQ(list, "600 coins, 1 lucky_dice, 1 undo, ");
    EXPECT_EQ(AnalyticsSDK::Reported("reward_skipped").size(), 1u);
}

TEST_F(SkyDash, AReturningPlayerIsPaidWithoutAShow) {
    PutAt(2, 1);
    SetClock(12, 12);
    Preferences::SetInt(Constants::PlayerPrefsKeys::IS_LAPSER_V2_SESSION, 1);
    const int before = Coins();
    Arrive(TriggerName::APP_LAUNCH);
    game.Pass(1);
    EXPECT_EQ(Coins(), before + 200);
    EXPECT_TRUE(Ride().IsEventCompleted);
    EXPECT_FALSE(game.Sees("UnclaimedRewards/ClaimBtn") || game.Sees("SkyDashIcon"));
}

// Too late for XL, the ride goes on from where the player was paid.
TEST_F(SkyDash, AReturningPlayerFindsTheDogWhereTheRunStands) {
    SeenAt(3, 2, "CC");
    PutAt(5, 0);
    SetClock(4, 22);
    EXPECT_TRUE(LapserGiftV2Helper::GrantSkyDashRewardsSilently());
    EXPECT_EQ(Statuses(), "CCCC------");
    Open();
    game.Pass(5);
    EXPECT_EQ(Bar(), 4);
}

TEST_F(SkyDash, AGiftThatWasMarkedInAnotherCopyOfTheRecordIsNotOfferedAgain) {
    SeenAt(3, 2, "AA");
    PutAt(5, 0);
    SetClock(12, 12);
    Player().LapserV2LevelsPlayed = 0;
    const auto bound = Dash().SkyDashProgress();
    EventManager::AllProgress().SkyDash = MakeShared<SkyDashEventUserProgress>(*bound);
    SeenAt(5, 0, "CCCC");
    Ride().HasCollectedUnclaimedRewards = true;
    SkyDashEventController::Instance->SetEventUI();
    EXPECT_EQ(bound->GetNumberOfPendingRewardsToBeClaimed(), 0);
    EXPECT_EQ(bound->LastViewedMilestoneLevel, 0);
    EXPECT_FALSE(SkyDashEventController::Instance->ShouldShowEventEndPopup());
}

// ---- On the whole game ----

// Open every day, so that no test minds which it is
static void BeginRide(Game& game) {
    Words::OnlyEvents(game.Backend(), "sky_dash");
    const int start = (int(Device::UtcNow().Weekday()) + 6) % 7;
    game.Backend().PatchPayload("sky_dash", Json::Parse(fmt::format(R"({{"Instances": [], "StartDay": {}}})", start)));
    WithAds::Arrive(game, AdNetworkType::AppLovin, 31);
    WithAds::GoHome(game);
    Await(game, Words::Home());
    ASSERT_TRUE(Ride().IsEventStarted);
}

TEST(LongPaidOnce, APillarOfTheSkyDash) {
    const auto take = [](Game& game) {
        Await(game, Words::Home());
        game.Tap("SkyDashIcon/Button");
        game.Pass(1);
        if (game.Sees("Pillar1/PillarClaimBtn")) game.Tap("Pillar1/PillarClaimBtn");
        Await(game, Words::Home());
    };
    ExpectPaidOnce({.Prepare = [](Game& game) { BeginRide(game), SeenAt(2, 0, "A"); }, .Take = take, .Pays = {{"coins", 200}}});
}

TEST(LongPaidOnce, WhatTheSkyDashHasLeftBeforeXL) {
    const auto take = [](Game& game) {
        Await(game, Words::Home());
        if (!Ride().IsXLVersionRunning) DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::SKY_DASH_ENDED);
        Await(game, Words::Home());
        EXPECT_TRUE(Ride().IsXLVersionRunning);
    };
    ExpectPaidOnce({.Prepare = [](Game& game) { BeginRide(game), SeenAt(10, 5, "AACCCCCCCC"); },
                    .Take = take,
                    .Pays = {{"coins", 200}, {"undo", 1}}});
}
