#include "game/rewards/TimedPeriod.h"

#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/LivesVariableValue.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/specials/boosters/FreePeriod.h"
#include "tests/game/events/Visitor.h"

namespace {

struct TimedPeriodTest : testing::Test {
    Game game{"Startup/Persistent"};

    TimedPeriodTest() {
        FirebaseConfig::Instance->OnSplashSceneLoaded();
        ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = 45;  // every booster is open
    }

    static void Wait(int seconds) { GameClock::SetTime(GameClock::UtcNow().AddSeconds(seconds)); }
    static ServerDataConfig::Harvest& Record() { return *ServerDataConfig::Data()->HarvestData; }
    static size_t Count(const char* event) { return AnalyticsSDK::Reported(event).size(); }
};

}

TEST_F(TimedPeriodTest, ASecondGrantMakesTheRunningOneLonger) {
    TimedPeriod::Dice.Grant(3600);
    const std::string start = Record().DiceLostTimes;
    EXPECT_EQ(start[0], '-') << "a local time";
    EXPECT_EQ(Preferences::GetText("DiceLoseTimeStamp"), start);
    EXPECT_TRUE(ServerDataConfig::DiceData()->IsInfinite);

    Wait(600);
    TimedPeriod::Dice.Grant(3600);
    EXPECT_EQ(Record().DiceLostTimes, start);
    EXPECT_EQ(Record().DiceInfinitePowerTime, 7200);
    EXPECT_EQ(TimedPeriod::Dice.SecondsLeft(), 6600);
    EXPECT_FALSE(TimedPeriod::Slicer.IsOn());
}

TEST_F(TimedPeriodTest, EachEndsWithItsLastSecond) {
    FirebaseConfig::Instance->FirebaseStaticData->LivesData = MakeShared<LivesVariableValue>();
    FirebaseConfig::Instance->FirebaseStaticData->LivesData->IsEnabled = true;
    for (const TimedPeriod* period : TimedPeriod::All()) {
        period->Grant(60);
        Wait(59);
        period->Resume();
        EXPECT_TRUE(period->IsOn());
        EXPECT_EQ(ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated, *period == TimedPeriod::Lives);
        Wait(1);
        period->Resume();
        EXPECT_FALSE(period->IsOn());
        EXPECT_EQ(period->Duration(), 0);
    }
    EXPECT_FALSE(ServerDataConfig::WindMillCardData()->IsInfinite);
    for (const char* event : {"infinite_life_start", "infinite_life_end", "no_ads"}) EXPECT_EQ(Count(event), 1) << event;
}

TEST_F(TimedPeriodTest, SecondsGivenAfterItsTimeAreNotLost) {
    TimedPeriod::DoubleRewards.Grant(60);
    Wait(1000);
    TimedPeriod::DoubleRewards.Grant(300);
    EXPECT_EQ(TimedPeriod::DoubleRewards.SecondsLeft(), 300);
    Record().DiceLostTimes = Record().TwoxRewardLostTimes;  // the start of one that has ended
    Wait(1000);
    TimedPeriod::Dice.Grant(300);
    EXPECT_EQ(TimedPeriod::Dice.SecondsLeft(), 300);
}

TEST_F(TimedPeriodTest, SecondsWithoutAStartBeginNowAndAClockTurnedBackShowsMore) {
    Record().WindmillInfinitePowerTime = 100;
    TimedPeriod::Windmill.Resume();
    EXPECT_EQ(TimedPeriod::Windmill.SecondsLeft(), 100);
    Wait(-50);
    EXPECT_EQ(TimedPeriod::Windmill.SecondsLeft(), 150);
}

TEST_F(TimedPeriodTest, TheEndIsReportedOnceForTheDiceAlwaysForTheSlicerAndNeverForTheWindmill) {
    for (const auto& [period, reports] :
         {std::pair{&TimedPeriod::Dice, 1}, {&TimedPeriod::Slicer, 2}, {&TimedPeriod::Windmill, 0}}) {
        const size_t before = Count("booster_end");
        for (int i = 0; i < 2; i++) {
            period->Grant(10);
            Wait(10);
            period->EndIfOver();
        }
        EXPECT_EQ(Count("booster_end") - before, reports);
    }
}

TEST_F(TimedPeriodTest, TheGiftIsGivenOnceWhereverItEnds) {
    for (Boosters kind : {Boosters::Dice, Boosters::Crumpled}) {
        const FreePeriod& gift = FreePeriod::Of(kind);
        const TimedPeriod& period = Booster::Of(kind).Period;
        gift.Check();
        EXPECT_FALSE(period.IsOn()) << "not before it is claimed";
        gift.Claim();
        EXPECT_EQ(period.SecondsLeft(), gift.Seconds());
        Wait(gift.Seconds());
        gift.Check();
        gift.Check();
        EXPECT_FALSE(period.IsOn());
    }
}

TEST(EarlyPeriods, WaitAcrossAStartOfTheGame) {
    const auto arrive = [](Game& game) {
        const auto isThere = [] { return ProcessConfig::IsDashboardSceneActive() && !ProcessConfig::Instance->IsSceneUpdating; };
        EXPECT_TRUE(game.Until(isThere, 60)) << game.Seen();
    };
    Game::Live([&](Game& game) {
        const Visitor me{game};
        me.Await(Words::BecomePlayer(7));
        me.ComeHome();
        for (const TimedPeriod* period : {&TimedPeriod::DoubleRewards, &TimedPeriod::NoAds}) period->Grant(3600);
        ServerConfig::Instance->SaveGlobalData();
        game.Pass(1);
    });
    Game::Live([&](Game& game) {
        arrive(game);
        EXPECT_FALSE(TimedPeriod::DoubleRewards.IsOn() || TimedPeriod::NoAds.IsOn());
        EXPECT_EQ(TimedPeriod::DoubleRewards.Duration(), 3600);
    });
}
