/*
 * Plays the castle on the home screen as a player would: tasks are bought with stars, popups
 * followed, areas changed, the gallery visited and the camera moved. A test builds an AtHome with
 * a Castle preparation that sets the stars already spent and those in hand, then taps named
 * buttons, lets game time pass and looks at the scene, the records and the reported analytics
 * events. The state sits in singletons and in Data(), so some tests change a record directly and
 * then call Arrive to enter the home screen again. A tap does not wait for its effect; that takes
 * Until or Pass.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/AnimatorEventsReferences.h"
#include "game/areas/Area.h"
#include "game/areas/AreaManager.h"
#include "game/areas/AreaObjectDetails.h"
#include "game/areas/AreaProgress.h"
#include "game/areas/CameraHandler.h"
#include "game/areas/CastleButton.h"
#include "game/areas/TaskController.h"
#include "game/areas/TaskWindow.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/Words.h"
#include "game/foundation/Launch.h"
#include "game/foundation/StaticData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/rewards/PaidOnce.h"

using namespace ServerDataConfig;

namespace {

// The first area's tasks cost 1, 1, 1, 1, 2 and 2; the second ends with 26 stars, the third with 53.
constexpr int BeforeLastTaskOfFirstArea = 6, FirstArea = 8, BeforeLastTaskOfThirdArea = 48, WholeCastle = 5000;

// TotolStars is set twice: the first value is what SpendStars turns into built tasks, the second
// is what the player holds when the test begins. Castle(4, 1) means four one-star tasks built and
// one star in hand. The numbers are captured by value because the function runs later, when AtHome
// calls it. To apply it at once, call the result, as in Castle(26, 4)().
AtHome::Prepare Castle(int spent, int stars) {
    return [=] {
        Launch::Current.isExperimentFetched = true;
        Data()->ConstantData->TotolStars = spent;
        Words::SpendStars();
        Data()->ConstantData->TotolStars = stars;
    };
}

// The castle is prepared first and the trigger set last, so that the home screen starts as it does
// after a won level, when the task window may open by itself.
AtHome::Prepare AfterWin(AtHome::Prepare castle) {
    return [castle] {
        castle();
        ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_WIN;
    };
}

bool IsIdle() { return !ProcessConfig::Instance->InProcess(false); }
bool IsWindowOpen() { return TaskWindow::Instance->TaskPopup->IsActiveInScene(); }
// Tasks count from 0 within the area on show, which during a gallery view is not the one being
// built. The task must exist in that area.
bool Stands(int task) { return AreaManager::Instance->ActiveAreaDetails->AnimationsTasks[task]->Object().IsActiveInScene(); }
int Placed() { return TaskController::TotalPlacedObjects(); }

// Waits up to 20 seconds for the button and for popups to settle, then 0.4 more before the tap. A
// failing ASSERT_TRUE leaves only this helper, and the calling test goes on. Where a tap must fall
// at an exact moment, use game.Tap directly.
void TapWhenReady(Game& game, const std::string& name) {
    ASSERT_TRUE(game.Until([&] { return game.Sees(name) && !ProcessConfig::Instance->IsPopupProcessing; }, 20))
        << name << " never came:\n"
        << game.Seen();
    game.Pass(0.4);
    game.Tap(name);
}

// Works whether or not the window is already open. It returns right after the tap, before the
// building is finished, so callers wait for what they need next. Some of them use this gap to
// change a record while the purchase is still running.
void Buy(Game& game, int task) {
    if (!IsWindowOpen()) TapWhenReady(game, "TaskBtn");
    game.Until(IsIdle);
    TapWhenReady(game, "Task" + std::to_string(task) + "/DoItBtn");
}

// The buttons stand in the order in which they come, and each is waited for before it is tapped. A
// changed sequence therefore fails here with the name of the button that did not appear.
void HurryToNextArea(Game& game) {
    for (const char* button : {"Tap to collect", "SkipBtn", "AreaPopupTapButton", "ContinueBtn"}) {
        ASSERT_TRUE(game.Until([&] { return game.Sees(button); }, 20)) << button << game.Seen();
        game.Pass(0.4);
        Input::Tap(game.Find(button)->ToWorld({}));
        game.Pass(0.1);
    }
}

// The screen belongs to the player when no process runs, no popup is on the stack, no automatic
// popup is pending and no change of area is under way. The half second afterwards gives a late
// popup the chance to cover the level button, which the last check would notice.
void ExpectScreenIsThePlayers(Game& game) {
    EXPECT_TRUE(game.Until([] {
        return IsIdle() && StackExtension::IsNullable() && !DashboardAutoOpen::Instance->CheckAnyEventPending() &&
               !AreaProgress::Instance->IsUnderWay();
    })) << game.Seen();
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("LevelBtn"));
}

void OpenGallery(Game& game) {
    TapWhenReady(game, "TaskBtn");
    TapWhenReady(game, "GalleryBtn");
}

}

// ---- Tasks ----

TEST(CastleTasks, ABoughtTaskReplacesItsRuinAndTheWindowReturnsWhileStarsLast) {
    // Two stars pay for exactly the first pair, tasks 0 and 1, at one star each.
    AtHome home(5, Castle(0, 2));
    Game& game = home.game;
    const auto& ruins = AreaManager::Instance->ActiveAreaDetails->DisableTaskObject;
    // Ruins number their tasks from 1 while Stands counts from 0, so the ruins of task 1 are those
    // marked 2.
    const auto ruinsOf = [&](int task) {
        return std::ranges::count_if(ruins, [&](auto& one) { return one->task == task && one->IsOn(); });
    };
    ASSERT_GT(ruinsOf(2), 0);
    EXPECT_FALSE(Stands(1));

    Buy(game, 1);
    const auto spent = AnalyticsSDK::Reported("upgrade_list");
    ASSERT_EQ(spent.size(), 1u);
    EXPECT_EQ(spent[0].Properties, (EventProperties{.kingdom = "1",
                                                    .phylum = "2",
                                                    .analyticsClass = "upgrade_complete",
                                                    .order = "6",
                                                    .value = 1,
                                                    .value2 = 0.0f,
                                                    .totalValue = 1}));
    // One star is left, so the window closes for the building and then comes back. Waiting for it
    // to close comes first, because otherwise the second wait could be met by the window that has
    // not left yet.
    ASSERT_TRUE(game.Until([] { return !IsWindowOpen(); }));
    ASSERT_TRUE(game.Until(IsWindowOpen));
    EXPECT_TRUE(Stands(1));
    EXPECT_EQ(ruinsOf(2), 0);
    EXPECT_GT(ruinsOf(1), 0);

    ASSERT_TRUE(game.Until(IsIdle));
    EXPECT_EQ(TaskController::Instance->taskContainer->ChildCount(), 1) << "the next pair waits for this one";
    Buy(game, 0);
    // The second purchase took the last star, so this time the window stays away.
    ExpectScreenIsThePlayers(game);
    EXPECT_TRUE(game.Sees("2 / 6"));
    EXPECT_EQ(TotalStars(), 0);

    // Arrives once more to check that both purchases were kept and that the window now offers the
    // next pair, tasks 2 and 3.
    home.Arrive(AtHome::Quiet);
    EXPECT_TRUE(Stands(0) && Stands(1) && !Stands(2));
    TapWhenReady(game, "TaskBtn");
    EXPECT_TRUE(game.Until([&] { return game.Sees("Task2") && game.Sees("Task3") && !game.Sees("Task0"); }));
}

TEST(CastleTasks, TheWholePriceIsSavedWithTheTaskWhileTheCounterRunsDown) {
    // Two lives of the game follow each other. The first ends 0.07 seconds after the purchase,
    // when the counter has only come down from 7 to 6. The second starts from what was saved and
    // must find 7 - 5 = 2 stars, since the last task of the third area costs 53 - 48 = 5.
    Game::Live(
        [](Game& game) {
            AtHome home(game, 5, Castle(48, 7));
            Problems::Expect("TaskStarAnimation");
            Buy(game, 8);
            game.Pass(0.07);
            EXPECT_EQ(DashboardUI::Instance->StarText->Content(), "6");
        },
        AtHome::Persistent);
    Game::Live([](Game& game) {
        ASSERT_TRUE(game.Until([] { return bool(DashboardUI::Instance) || !Launch::Current.IsUnderWay; }, 30));
        EXPECT_EQ(TotalStars(), 2);
        // The second life may already have moved on to the fourth area when it is looked at, so
        // either state proves that the task was saved.
        EXPECT_TRUE(GetAreaData()->IsAreaCompleted || CurrentAreaUnlockedIndex() == 4);
    });
}

TEST(CastleTasks, ARowThatLeavesDuringTheNextPurchaseDoesNotEndItsBuilding) {
    AtHome home(5, Castle(0, 0));
    // The three pauses spread the tap over the time in which the finished row leaves the window.
    // TapWhenReady would add its own 0.4 seconds and miss that moment, so the button of task 5 is
    // tapped directly.
    for (const double hesitation : {0.24, 0.3, 0.36}) {
        Castle(36, 4)();  // in the third area, with one of a pair bought and not yet ticked off
        TaskController::Progress().TaskData.back().IsTaskShownCompleted = false;
        TaskController::Progress().TaskData.Add({.TaskNo = 5, .IsTaskLoaded = true});
        // Castle has moved the record to another area than the one on show, so that area's content
        // is loaded before the home screen is entered again.
        DownloadConfig::Instance->DownloadCurrentArea();
        ASSERT_TRUE(home.game.Until(DownloadConfig::IsCurrentAreaLoaded));
        home.Arrive(AtHome::Quiet);
        TapWhenReady(home.game, "TaskBtn");
        home.game.Pass(hesitation);
        home.game.Tap("Task5/DoItBtn");
        ASSERT_TRUE(home.game.Until(IsIdle));
        EXPECT_TRUE(Stands(5)) << hesitation;
    }
}

TEST(CastleTasks, OneStarTooFewBuysNothingAndLeadsToTheNextLevel) {
    // The four spent stars bought tasks 0 to 3. Task 4 costs 2, so the one star in hand is one
    // short, and neither it nor the number of placed objects may change.
    AtHome home(5, Castle(4, 1));
    Buy(home.game, 4);
    ASSERT_TRUE(home.game.Until([&] { return home.game.Sees("Not Enough Stars!"); }));
    EXPECT_EQ(TotalStars(), 1);
    EXPECT_EQ(Placed(), 4);
    TapWhenReady(home.game, "EarnStarContinueButton");
    EXPECT_TRUE(home.game.Until([&] { return home.game.Sees("LevelStart"); }));
}

TEST(CastleTasks, ARenamedAreaKeepsWhatWasBuilt) {
    AtHome home(5, [] {
        Castle(2, 0)();
        // A name that no longer fits and a total of 5 instead of 6 stand for a record saved under
        // another definition of the area. Opening the window corrects the total and keeps the two
        // placed objects.
        TaskController::Progress().Name = "Old name";
        TaskController::Progress().TotalObjects = 5;
    });
    TapWhenReady(home.game, "TaskBtn");
    EXPECT_EQ(TaskController::Progress().TotalObjects, 6);
    EXPECT_EQ(Placed(), 2);
}

TEST(CastleTasks, TheStarChecksLookAtTheTasksOnOffer) {
    AtHome home(3, Castle(3, 0));  // the next two cost 1 and 2
    // The badge counts the tasks that the stars could pay for one at a time, whereas "all" needs
    // the sum. With 2 stars both the task for 1 and the task for 2 are within reach, so the badge
    // says 2, yet buying both takes 1 + 2 = 3.
    const struct {
        int stars, badge;
        bool all;
    } cases[] = {{0, 0, false}, {1, 1, false}, {2, 2, false}, {3, 2, true}};
    for (const auto& one : cases) {
        CastleButton::Instance->CheckYouHaveEnoughStars(one.stars);
        EXPECT_EQ(CastleButton::Instance->TaskCompleteHintUI->IsActive(), one.badge > 0);
        if (one.badge) EXPECT_EQ(CastleButton::Instance->TaskCompleteCountText->Content(), std::to_string(one.badge));
        EXPECT_EQ(CastleButton::HasStarToCompleteAtleastOneTask(one.stars), one.badge > 0);
        EXPECT_EQ(CastleButton::HasStarToCompleteAllTask(one.stars), one.all);
    }
    // Through the four cases the badge goes 0, 1, 2, 2. That makes two changes and therefore two
    // events.
    const auto isJewel = [](const auto& event) { return event.Properties.phylum == "jewel_notification"; };
    EXPECT_EQ(std::ranges::count_if(AnalyticsSDK::Reported("ui_action"), isJewel), 2) << "only when its number changes";

    // At this low level index the hint stays off, even with stars enough for both tasks.
    Data()->ConstantData->CurrentLevelIndex = 2;
    CastleButton::Instance->CheckYouHaveEnoughStars(3);
    EXPECT_FALSE(CastleButton::Instance->TaskCompleteHintUI->IsActive());
}

TEST(CastleTasks, TheAreasNumberKeepsItsSizeWhenItGetsASecondDigit) {
    AtHome home(5, Castle(0, 0));
    Text& number = *CastleButton::Instance->AreaCountText;
    const auto widthOf = [&](const char* digits) {
        number.SetText(digits);
        Ui::Arrange();
        return number.TextSize().x;
    };
    const float oneDigit = widthOf("8");
    // Text that shrank to fit its box would come out narrower than two full digits. The tolerance
    // is a fifth of one digit.
    EXPECT_NEAR(widthOf("88"), 2 * oneDigit, 0.2f * oneDigit);
}

TEST(CastleTasks, TheChestShowsTheSameRewardsEachTime) {
    AtHome home(5, Castle(0, 0));
    TapWhenReady(home.game, "TaskBtn");
    // The second opening shows whether the rewards of the first were cleared away. If they stayed,
    // at least two more children would join them and exceed the upper bound of 3.
    for (int time = 0; time < 2; ++time) {
        TapWhenReady(home.game, "TreasureBoxBtn");
        EXPECT_GE(TaskWindow::Instance->CurrentAreaRewardParent->ChildCount(), 2);
        EXPECT_LE(TaskWindow::Instance->CurrentAreaRewardParent->ChildCount(), 3);
        EXPECT_TRUE(home.game.Sees("500"));
        TapWhenReady(home.game, "AreaCompleteRewardToolTipCloseButton");
        EXPECT_FALSE(home.game.Sees("500"));
    }
}

TEST(CastleTasks, TheDogSitsBesideTheWindowOnceHeIsFed) {
    AtHome home(5, Castle(0, 0));
    for (const bool isFed : {false, true}) {
        // The flag is stored as 0 or 1. Each round ends by going back, so that the window is
        // opened afresh under the next value.
        Preferences::SetInt("unlockedHarvest", isFed);
        TapWhenReady(home.game, "TaskBtn");
        home.game.Pass(1);
        EXPECT_EQ(home.game.Sees("TaskPopUpDog/Head"), isFed);
        if (isFed) home.game.Picture("castle-dog.png");
        home.game.Back();
    }
}

// ---- The window that comes by itself ----

TEST(CastleAutoPopup, ComesAfterALevelAndThenLeavesThePlayerInPeaceForThreeMore) {
    AtHome home(5, AfterWin(Castle(0, 2)), AtHome::WithPopups);
    TapWhenReady(home.game, "TaskPopup/CloseBtn");
    home.Rest();
    // 8 is the 5 this home was set up with plus three levels of peace.
    EXPECT_EQ(GetAreaCooldownLevel(), 8);
    // The cooldown is now set by hand on both sides of the limit: at 5 the popup stays away, at 4
    // it comes.
    for (const auto& [level, comes] : {std::pair{5, false}, {4, true}}) {
        SetAreaCooldownLevel(level);
        ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_WIN;
        home.Arrive();
        const auto isTurn = [] { return DashboardAutoOpen::IsCurrent(PopupName::AUTO_TASK_POPUP); };
        const Running walk = Start(Words::Home());
        // The wait ends at the popup's turn or when the walk is over, so the round without a popup
        // does not have to run into the time limit. Afterwards the walk gets time to finish before
        // the next round starts another.
        home.game.Until([&] { return isTurn() || !walk; }, 60);
        EXPECT_EQ(isTurn(), comes) << level;
        home.game.Until([&] { return !walk; }, 60);
    }
}

TEST(CastleAutoPopup, GivesItsTurnBackAfterBuildingAndAfterTheWordOfMissingStars) {
    AtHome home(5, AfterWin(Castle(2, 3)), AtHome::WithPopups);
    ASSERT_TRUE(home.game.Until(IsWindowOpen));
    Buy(home.game, 2);
    ASSERT_TRUE(home.game.Until([] { return !IsWindowOpen(); }));
    ASSERT_TRUE(home.game.Until(IsWindowOpen));
    // Two stars remain after the purchase, which is why the window came back. Taking them away
    // while it is open makes the next tap lead to the popup about missing stars.
    Data()->ConstantData->TotolStars = 0;
    ASSERT_TRUE(home.game.Until(IsIdle));
    home.game.Tap("Task3/DoItBtn");
    TapWhenReady(home.game, "EarnStars/CloseBtn");
    // Closing that popup must let the automatic sequence go on to the level start, here within 2
    // seconds.
    EXPECT_TRUE(home.game.Until([&] { return home.game.Sees("LevelStart"); }, 2));
}

TEST(CastleAutoPopup, ClosesItselfWithoutStarsButNeverAnotherScreen) {
    AtHome home(5, Castle(0, 0));
    TaskWindow::Instance->TaskButtonClickAction(true, false);
    // With no star to spend, a window opened this way closes by itself between 2 and 2.6 seconds
    // later.
    home.game.Pass(2);
    EXPECT_TRUE(IsWindowOpen());
    home.game.Pass(0.6);
    EXPECT_FALSE(IsWindowOpen());

    TaskWindow::Instance->TaskButtonClickAction(true, false);
    TapWhenReady(home.game, "GalleryBtn");
    // Three seconds is longer than that delay, so a timer that was still running would show here
    // by closing the gallery, or further down by closing the window.
    home.game.Pass(3);
    EXPECT_TRUE(home.game.Sees("AreaScreen"));
    home.game.Back();
    home.game.Pass(3);
    EXPECT_TRUE(IsWindowOpen()) << "who comes back from the gallery has time";
}

// ---- From one area to the next ----

TEST(CastleAreas, TheLastTaskLeadsThroughChestBannerAndReplayToTheNextArea) {
    // Six spent stars leave only task 5 to buy, and it costs exactly the 2 in hand.
    AtHome home(5, Castle(BeforeLastTaskOfFirstArea, 2));
    Game& game = home.game;
    const int coins = TotalCoins();
    Buy(game, 5);
    TapWhenReady(game, "Prompt/TapOpenButton");
    game.Until([&] { return game.Sees("Tap to collect"); });
    Input::Tap({0, 0});
    ASSERT_TRUE(game.Until([&] { return game.Sees("AreaComplete"); }));
    ASSERT_TRUE(game.Until([&] { return game.Sees("ViewAreaScreen"); }, 5));
    // The finished area is replayed from its ruins: task 0 is gone at first, and 3 seconds later
    // task 2 stands while task 3 is still to come.
    EXPECT_FALSE(Stands(0));
    game.Pass(3);
    EXPECT_TRUE(Stands(2) && !Stands(3));
    TapWhenReady(game, "ContinueBtn");
    ExpectScreenIsThePlayers(game);

    EXPECT_EQ(AreaManager::Instance->ActiveArea->AreaID, 2);
    EXPECT_TRUE(game.Sees("0 / 8"));
    EXPECT_FALSE(GetAreaData()->IsAreaCompleted);
    EXPECT_EQ(TotalCoins(), coins + 500);
    EXPECT_EQ(AnalyticsSDK::Reported("area_complete").size(), 2u) << "its last task, and continue";
}

TEST(CastleAreas, TheNextOneIsFetchedFromTheFirstPurchaseOn) {
    AtHome home(5, Castle(0, 0));
    // The home is built in the first area and only then moved on, 26 being the stars that finish
    // the second. So the third area has to be loaded and entered before anything is bought.
    Castle(26, 4)();  // the third area, the last that comes with the game
    DownloadConfig::Instance->DownloadCurrentArea();
    ASSERT_TRUE(home.game.Until(DownloadConfig::IsCurrentAreaLoaded));
    home.Arrive(AtHome::Quiet);
    EXPECT_FALSE(DownloadConfig::IsCachedNextArea());
    Buy(home.game, 0);
    ASSERT_TRUE(home.game.Until([] { return IsIdle() && !DownloadConfig::Instance->IsAreaCaching; }));
    EXPECT_TRUE(DownloadConfig::IsCachedNextArea());
}

TEST(CastleAreas, TheChestIsPaidOnceWhereverTheGameEnds) {
    const auto take = [](Game& game) {
        // The chest may already be behind the player when this runs, so it does nothing once the
        // area is completed or another one is unlocked.
        if (CurrentAreaUnlockedIndex() != 1 || GetAreaData()->IsAreaCompleted) return;
        Problems::Expect("TaskStarAnimation");
        // Runs the walk home to its end, so that its popups do not get in the way of the purchase.
        for (Running walk = Start(Words::Home()); walk;) game.Pass(0.5);
        Buy(game, 5);
        HurryToNextArea(game);
        game.Until([] { return !AreaProgress::Instance->IsUnderWay(); });
    };
    const auto start = [](Game& game) {
        game.Until([] { return !Launch::Current.IsUnderWay && !ProcessConfig::Instance->IsSceneUpdating; }, 30);
    };
    const auto prepare = [](Game& game) { AtHome home(game, 5, Castle(BeforeLastTaskOfFirstArea, 2)); };
    ExpectPaidOnce({.Start = start, .Prepare = prepare, .Take = take, .Pays = {{"coins", 500}, {"undo", 2}}});
}

TEST(CastleAreas, AFinishedAreaWhoseChestWasPaidMovesOnWithoutASecondOne) {
    AtHome home(5, Castle(BeforeLastTaskOfFirstArea, 2));
    const int coins = TotalCoins();
    Buy(home.game, 5);
    // Buy returns before the chest has come, so the flag changes while the area is still
    // finishing. The game must then move on to area 2 and leave the coins as they were.
    GetAreaData()->IsAreaCompleteRewardsCollected = true;
    EXPECT_TRUE(home.game.Until([] { return CurrentAreaUnlockedIndex() == 2; }));
    ExpectScreenIsThePlayers(home.game);
    EXPECT_EQ(TotalCoins(), coins);
}

TEST(CastleAreas, AChestThatWasLeftUnpaidIsPaidOnArrivalThoughTheNextAreaIsNotOnTheDevice) {
    AtHome home(5, Castle(BeforeLastTaskOfThirdArea, 0));
    const int coins = TotalCoins();
    // The connection is cut first, so that the fourth area cannot be fetched on arrival. The third
    // is then marked as completed while its reward is still open.
    Device::SetInternet(false);
    ASSERT_FALSE(DownloadConfig::IsCachedNextArea());
    GetAreaData()->IsAreaCompleted = true;
    home.Arrive(AtHome::Quiet);
    EXPECT_TRUE(home.game.Sees("New Area!"));
    EXPECT_TRUE(GetAreaData()->IsAreaCompleteRewardsCollected);
    EXPECT_GT(TotalCoins(), coins);
}

TEST(CastleAreas, ATapOnTheTaskButtonWhileTheAreasChangeDoesNotFinishTheNewOne) {
    AtHome home(5, Castle(BeforeLastTaskOfFirstArea, 2));
    Buy(home.game, 5);
    GetAreaData()->IsAreaCompleteRewardsCollected = true;
    ASSERT_TRUE(home.game.Until([] { return CurrentAreaUnlockedIndex() == 2; }));
    // The click comes as soon as the index reads 2, when the scene may still be changing. The
    // empty name below shows that the new area's record has not been filled in.
    TaskWindow::Instance->OnTaskButtonClick();
    home.game.Pass(1);
    EXPECT_FALSE(GetAreaData()->IsAreaCompleteRewardsCollected);
    EXPECT_TRUE(TaskController::Progress().Name.empty());
}

TEST(CastleAreas, AnAreaThatCannotBeDownloadedWaitsOnTheTaskButton) {
    AtHome home(5, Castle(BeforeLastTaskOfThirdArea, 5));
    Game& game = home.game;
    // Without a connection the fourth area cannot be fetched, so the index stays at 3 although the
    // last task has been built.
    Device::SetInternet(false);
    Buy(game, 8);
    HurryToNextArea(game);
    TapWhenReady(game, "NewContent/CloseBtn");
    ExpectScreenIsThePlayers(game);
    EXPECT_EQ(CurrentAreaUnlockedIndex(), 3);

    Device::SetInternet(true);
    // Once online, a tap on the button is enough to fetch the area and change to it. It opens with
    // none of its 11 tasks done.
    TapWhenReady(game, "New Area!");
    EXPECT_TRUE(game.Until([&] { return game.Sees("0 / 11"); })) << game.Seen();
    ExpectScreenIsThePlayers(game);
    EXPECT_TRUE(AreaManager::Instance->ActiveAreaDetails);
}

TEST(CastleAreas, APlayerPastTheLastAreaSeesItFinished) {
    AtHome home(5, [] {
        // The stars are spent first and the area record is replaced afterwards, so that the index
        // of 40 is what the home screen finds.
        Castle(WholeCastle, 9)();
        *Data()->Area = {.CurrentAreaUnlockedIndex = 40, .AreaId = 40};
    });
    EXPECT_TRUE(home.game.Sees("Coming Soon..."));
    EXPECT_TRUE(Stands(0) && Stands(AreaManager::Instance->ActiveAreaDetails->AnimationsTasks.Count() - 1));
    TaskWindow::Instance->OnTaskButtonClick();
    EXPECT_TRUE(home.game.Until([&] { return home.game.Sees("MoreLevel"); }));
}

// ---- The gallery ----

TEST(CastleGallery, AViewLeadsBackToTheGalleryAndThatToTheWindow) {
    // Nine stars finish the first area and buy task 0 of the second, hence the 1 / 8 further down.
    AtHome home(5, Castle(FirstArea + 1, 0));
    Game& game = home.game;
    OpenGallery(game);
    for (int time = 0; time < 2; ++time) {
        TapWhenReady(game, "Area1/ViewButton");
        ASSERT_TRUE(game.Until([&] { return game.Sees("ViewAreaScreen"); }));
        EXPECT_EQ(AreaManager::Instance->ActiveArea->AreaID, 1);
        // The first view is left early in its replay, the second after 9 seconds. Neither may
        // bring up the task window.
        game.Pass(time == 0 ? 1 : 9);
        EXPECT_FALSE(IsWindowOpen());
        game.Back();
        ASSERT_TRUE(game.Until([&] { return game.Sees("AreaScreen") && IsIdle(); }));
        // A view that stayed on the stack after going back would raise this count above the
        // gallery's own entry.
        EXPECT_EQ(StackManager::Instance->Stacks.size(), 1u);
    }
    EXPECT_TRUE(game.Sees("1 / 8"));
    game.Back();
    ASSERT_TRUE(game.Until(IsWindowOpen));
    EXPECT_EQ(AreaManager::Instance->ActiveArea->AreaID, 2);
    EXPECT_TRUE(Stands(0) && !Stands(1));
    TapWhenReady(game, "TaskPopup/CloseBtn");
    ExpectScreenIsThePlayers(game);
}

TEST(CastleGallery, AnAreaThatIsNotOnTheDeviceIsOfferedAgainWhenItsDownloadFails) {
    AtHome home(5, Castle(100, 0));  // in the fifth
    Game& game = home.game;
    OpenGallery(game);
    Device::SetInternet(false);
    TapWhenReady(game, "Area4/ViewButton");
    ASSERT_TRUE(game.Until([&] { return game.Sees("NoInternet") && IsIdle(); })) << game.Seen();
    EXPECT_FALSE(IsWindowOpen());

    Device::SetInternet(true);
    TapWhenReady(game, "Try Again");
    // Trying again leads back to the gallery, so the view is asked for with a second tap.
    TapWhenReady(game, "Area4/ViewButton");
    ASSERT_TRUE(game.Until([&] { return game.Sees("ViewAreaScreen"); }));
    EXPECT_EQ(AreaManager::Instance->ActiveArea->AreaID, 4);
}

// ---- Camera and sound ----

TEST(CastleCamera, TwoFingersZoomOnePansAndTheViewSpringsBackWhenTheyLeave) {
    AtHome home(40, Castle(0, 0));
    Game& game = home.game;
    const CameraHandler& camera = *CameraHandler::Instance;
    const float widest = camera.FieldOfView();
    // Time passes after each placement so that the camera sees every position. The comma chains
    // below run from left to right, so the fingers land and move in the written order.
    const auto put = [&](int finger, float x) {
        Fingers::Put({finger, {x, 0}});
        game.Pass(0.1);
    };
    // The distance between the fingers grows from 200 to 240, and these 40 units narrow the view
    // by 4, a tenth each.
    put(1, -100), put(2, 100), put(2, 140);
    EXPECT_FLOAT_EQ(camera.FieldOfView(), widest - 4);
    put(3, 0), put(2, 300);
    EXPECT_FLOAT_EQ(camera.FieldOfView(), widest - 4) << "three fingers do nothing";
    Fingers::Lift(3);
    // With two fingers the zoom works again. At the same rate 600 more units would ask for 60
    // less, but the view stops at 12.
    put(2, 300), put(2, 900);
    EXPECT_EQ(camera.FieldOfView(), 12);

    Fingers::Lift(1);
    game.Pass(1);
    EXPECT_EQ(camera.FieldOfView(), 12);
    EXPECT_EQ(camera.Position(), Vector2()) << "no jump to the finger that stays";
    // The remaining finger moves 300 to the left, which takes the camera to the right.
    put(2, 600);
    EXPECT_GT(camera.Position().x, 1);

    Fingers::Lift(2);
    // The view returns gradually: after half a second it is still on its way, after 1.75 seconds
    // it is exactly at its widest.
    game.Pass(0.5);
    EXPECT_TRUE(camera.FieldOfView() > 12 && camera.FieldOfView() < widest);
    game.Pass(1.25);
    EXPECT_EQ(camera.FieldOfView(), widest);

    TapWhenReady(game, "TaskBtn");
    put(1, -100), put(2, 100), put(2, 200);
    EXPECT_EQ(camera.FieldOfView(), widest) << "not behind a popup";
    Fingers::Lift(1), Fingers::Lift(2);
}

TEST(CastleCamera, ZoomsByTheWheelAndNeverShowsAnEdge) {
    AtHome home(40, Castle(0, 0));
    Game& game = home.game;
    const CameraHandler& camera = *CameraHandler::Instance;
    const float widest = camera.FieldOfView();
    const auto wheel = [&](float notches) {
        Input::Add({InputEvent::Kind::Scroll, {0, 0}, {0, notches}});
        game.Pass(0.1);
    };
    // Moves from (-500, -200) in 40 steps by 2400 to the right and 1200 up, more than the camera
    // can follow, so that it ends at its limit.
    const auto drag = [&] {
        Input::Add({InputEvent::Kind::Press, {-500, -200}});
        for (int step = 1; step <= 40; ++step) {
            Input::Add({InputEvent::Kind::Move, {-500 + 60.0f * step, -200 + 30.0f * step}});
            game.Pass(0.02);
        }
        Input::Add({InputEvent::Kind::Release, Taps::Place()});
        game.Pass(0.1);
    };
    // At the widest view this drag leaves the camera in the middle. Zoomed in to 12, the same drag
    // takes it to its limit at the lower left.
    drag();
    EXPECT_EQ(camera.Position(), Vector2());
    wheel(50);
    EXPECT_EQ(camera.FieldOfView(), 12);
    drag();
    EXPECT_EQ(camera.Position(), Vector2(-10.5f, -4.5f));

    for (const auto& [width, height] : {std::pair{1024, 768}, {2520, 1080}, {3840, 1080}}) {
        Screen::Resize(width, height);
        // Zero notches test the new screen size before the wheel turns. Then the view goes a
        // little out, all the way out and all the way in.
        for (const float notches : {0.0f, -3.0f, -50.0f, 50.0f}) {
            wheel(notches);
            const SceneObject& grounds = *AreaManager::Instance->ActiveAreaDetails->Object().Parent();
            const Rect seen = Screen::GetView().area;
            const Vector2 corner = grounds.ToWorld(grounds.Size() * 0.5f), opposite = grounds.ToWorld(grounds.Size() * -0.5f);
            // The view is taken as centred on the world's origin, so on each axis the nearer edge
            // of the grounds must lie at least half the view away, less a tolerance of 0.5. A view
            // 20 wide needs both side edges at 9.5 or beyond.
            EXPECT_TRUE(std::min(corner.x, -opposite.x) >= seen.width / 2 - 0.5f &&
                        std::min(corner.y, -opposite.y) >= seen.height / 2 - 0.5f)
                << width << " " << notches;
        }
    }
    wheel(-50);
    EXPECT_EQ(camera.FieldOfView(), widest);
}

TEST(CastleSounds, AMutedGameBuildsInSilence) {
    AtHome home(5, Castle(0, 2));
    const auto heard = [](const char* name) { return std::ranges::count(Sound::AllPlayed(), name, &Sound::Played::name); };
    EXPECT_EQ(heard("AmbienceGarden"), 1);
    for (const int task : {0, 1}) {
        Buy(home.game, task);
        ASSERT_TRUE(home.game.Until([&] { return Stands(task); }));
        home.game.Pass(2.3);
        // The counts are totals over both rounds. Task 0 is built with sound and brings each to 1,
        // so finding 1 again after task 1 means that it added nothing.
        EXPECT_EQ(heard("ObjectBuild_Clip"), 1);
        EXPECT_EQ(heard("StarSparkleAudio"), 1);
        Preferences::SetInt(StaticData::IsSoundOn, 1);  // which means off
    }
}
