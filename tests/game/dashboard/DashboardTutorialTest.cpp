#include "game/dashboard/DashboardTutorial.h"

#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/input/Input.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/TaskController.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/StaticData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/CoinHarvestData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Payloads.h"
#include "tests/game/dashboard/AtHome.h"

namespace {

AtHome::Prepare Newcomer(int stars, bool pointsAtButton = true) {
    return [=] {
        Preferences::SetInt(StaticData::TaskButton, 0);
        ServerDataConfig::Data()->ConstantData->TotolStars = stars;
        FirebaseData::ConstantData()->ShouldShowTaskFTUE = pointsAtButton;
        ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_WIN;
    };
}

void PastTaskTutorial() { Preferences::SetInt(StaticData::TaskButton, 1); }

bool Comes(Game& game, const char* name) {
    const bool hasCome = game.Until([&] { return game.Sees(name) && !ProcessConfig::Instance->InProcess(false); });
    game.Pass(0.1);
    return hasCome;
}

bool IsOver() {
    return !DashboardTutorial::Instance->IsTutorialEnable && !DashboardTutorial::Instance->IsFirstTaskBuild &&
           !DashboardAutoOpen::Instance->CheckAnyEventPending() && !ProcessConfig::Instance->InProcess(false);
}

}

TEST(TaskTutorial, LeadsThroughEveryTaskThatTheStarsPayFor) {
    AtHome home(2, Newcomer(3), AtHome::WithPopups);
    Game& game = home.game;
    ASSERT_TRUE(Comes(game, "TaskButtonTutorial"));
    game.Back();
    game.Pass(8);
    EXPECT_FALSE(game.Sees("LeaveGame") || game.Sees("PlayTipFTUEHand"));
    game.Tap("TaskBtn");
    for (const char* row : {"Task0/DoItBtn", "Task1/DoItBtn", "Task2/DoItBtn"}) {
        ASSERT_TRUE(Comes(game, "TaskTutorial")) << row;
        game.Tap(row);
        game.Pass(0.1);
    }
    EXPECT_TRUE(game.Until(IsOver));
    EXPECT_EQ(TaskController::TotalPlacedObjects(), 3);
    EXPECT_EQ(Preferences::GetInt(StaticData::TaskButton), 1);
    EXPECT_EQ(Preferences::GetInt(StaticData::DashboardComplete), 1);
}

TEST(TaskTutorial, MayOpenTheWindowItselfAndLetsAPlayerWithoutStarsGo) {
    AtHome home(2, Newcomer(0, false), AtHome::WithPopups);
    ASSERT_TRUE(Comes(home.game, "TaskTutorial"));
    home.game.Tap("Task0/DoItBtn");
    ASSERT_TRUE(Comes(home.game, "EarnStars"));
    home.game.Back();
    EXPECT_TRUE(home.game.Until(IsOver, 2));
}

TEST(TaskTutorial, EndsWhenItIsDueBeforeTheWindowMayOpen) {
    AtHome home(
        1,
        [] {
            Newcomer(0)();
            FirebaseData::ConstantData()->TaskBuildFTUELevelIndex = 1;
        },
        AtHome::WithPopups);
    ASSERT_TRUE(Comes(home.game, "TaskButtonTutorial"));
    home.game.Tap("TaskBtn");
    EXPECT_TRUE(home.game.Until(IsOver, 2));
}

TEST(IdleHand, ComesOnceOnEachPlayButtonAfterSixQuietSeconds) {
    AtHome home(30, PastTaskTutorial);
    Game& game = home.game;
    const auto comesAfterSixSeconds = [&](const char* hand) {
        Input::Tap({-900, -500});
        game.Pass(5.8);
        const bool isEarly = game.Sees(hand);
        game.Pass(0.4);
        return !isEarly && game.Sees(hand);
    };
    game.Pass(4);
    EXPECT_TRUE(comesAfterSixSeconds("PlayTipFTUEHand"));
    EXPECT_FALSE(comesAfterSixSeconds("PlayTipFTUEHand"));
    EXPECT_FALSE(DashboardTutorial::Instance->IsTutorialEnable);

    game.Tap("LevelBtn");
    game.Pass(1);
    EXPECT_TRUE(comesAfterSixSeconds("LevelStartPlayButtonHandTutorial"));
    const auto hints = AnalyticsSDK::Reported("ftue");
    ASSERT_EQ(hints.size(), 2u);
    EXPECT_EQ(hints[0].Properties.kingdom, "home");
    EXPECT_EQ(hints[1].Properties.kingdom, "level_prep");
}

TEST(IdleHand, GivesWayToTheBackKey) {
    AtHome home(30, PastTaskTutorial);
    ASSERT_TRUE(home.game.Until([&] { return home.game.Sees("PlayTipFTUEHand"); }, 13));
    home.game.Back();
    home.game.Pass(0.5);
    EXPECT_TRUE(home.game.Sees("LeaveGame"));
    EXPECT_FALSE(home.game.Sees("PlayTipFTUEHand"));
}

TEST(IdleHand, LeavesAnOldHandAlone) {
    AtHome home(31, PastTaskTutorial);
    home.game.Pass(10);
    EXPECT_FALSE(home.game.Sees("PlayTipFTUEHand"));
}

TEST(CreditTutorial, ShowsTheCoinsAndThenTheEntryFee) {
    AtHome home(4, [] { PastTaskTutorial(), UseNoBuyIn(false); });
    Game& game = home.game;
    DashboardTutorial::Instance->OnShowCreditTutorial();
    for (const char* step : {"CreditTutorial", "CreditCostTutorial"}) {
        ASSERT_TRUE(Comes(game, step));
        game.Picture(std::string("tutorial-") + step + ".png");
        game.Tap(std::string(step) + "/TapToContinueBtn");
    }
    EXPECT_TRUE(game.Sees("HandTutorial") && game.Sees("LevelStart"));
    EXPECT_EQ(Preferences::GetInt("IsCreditTutorialCompleted"), 1);
    Input::Tap({-900, -500});
    game.Pass(0.5);
    EXPECT_FALSE(game.Sees("LevelStart"));
    EXPECT_TRUE(IsOver());
}

TEST(CreditTutorial, ShowsOnlyTheCoinsWhereThereIsNoFee) {
    AtHome home(4, [] { PastTaskTutorial(), UseNoBuyIn(true); });
    DashboardTutorial::Instance->OnShowCreditTutorial();
    EXPECT_TRUE(home.game.Sees("Your coins are kept here!"));  // what they are for was said just before
    home.game.Tap("CreditTutorial/TapToContinueBtn");
    EXPECT_TRUE(Comes(home.game, "HandTutorial"));
    EXPECT_FALSE(DashboardTutorial::Instance->IsTutorialEnable);
}

TEST(HarvestTutorial, TellsTheMinutesUnlessTheDailyPuzzleIntroducesTheDog) {
    AtHome home(31, PastTaskTutorial);
    DashboardTutorial& tutorial = *DashboardTutorial::Instance;
    FirebaseConfig::Instance->FirebaseStaticData->CoinHarvestData->HarvestTime = 7200;
    for (const bool hasPuzzle : {true, false}) {
        UsePayload("davi_daily_puzzle", hasPuzzle ? R"({"IsEnabled": true})" : R"({"IsEnabled": false})");
        ASSERT_EQ(ExperimentHelper::IsDaviDailyPuzzleEnabled(), hasPuzzle);
        tutorial.ShowHarvestTutorial();
        home.game.Pass(0.6);
        EXPECT_EQ(tutorial.IsTutorialEnable, !hasPuzzle);
        EXPECT_EQ(home.game.Sees("Feed Davi and he digs up coins!\nCome back in 120 mins"), !hasPuzzle);
    }
    home.game.Picture("tutorial-harvest.png");
    tutorial.OnHarvestEventTutorialClose();
    home.game.Pass(0.5);
    EXPECT_FALSE(home.game.Sees("HarvestEventTutorial"));
    EXPECT_TRUE(ServerDataConfig::Data()->ConstantData->hasUserSeenFeedMeFTUE);
}
