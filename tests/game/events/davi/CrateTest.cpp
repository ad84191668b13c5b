#include "engine/Journey.h"
#include "engine/input/Input.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/developer/Words.h"
#include "game/events/davi/Mappers.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/InputController.h"
#include "game/screens/Popups.h"
#include "tests/game/events/davi/WithDog.h"
#include "tests/game/rewards/PaidOnce.h"

using namespace Davi;

namespace {

float IconFill(Game& game) { return game.Find("CrateRing")->Get<CrateGauge>()->Value(); }

void AfterAWin() {
    WithoutPuzzle();
    Set(SHOULD_SHOW_USER_LEVEL_PROGRESS);
}

// As a visit leaves it that ends between the rewards and the dog.
void OpenedCrate() {
    WithoutPuzzle();
    Player().hasUserUnlockedCrate = true;
}

void TapWhenItCanBe(Game& game, const char* button) {
    const auto taps = [&] {
        return game.Sees(button) && game.Find(button)->Get<Button>()->CanBeTapped() && Journey::TapOn(button).empty();
    };
    ASSERT_TRUE(game.Until(taps, 15)) << button << ": " << game.Seen();
    game.Pass(0.3);
}

}

TEST(DogCrate, DropsLandsAndFillsItsIcon) {
    AtHome home(21, AfterAWin, AtHome::WithPopups);
    Game& game = home.game;
    ASSERT_TRUE(Meets(game, "CrateArrival"));
    EXPECT_FALSE(InputController::CanInput || Player().hasUserViewedKennelCrateDropAnimation);
    ASSERT_TRUE(Meets(game, "Win 5 more levels to unlock the crate"));
    EXPECT_TRUE(IsSet(CRATE_DROP_ANIMATION) && Player().hasUserViewedKennelCrateDropAnimation);

    TapWhenItCanBe(game, "CrateLanding/TapToContinueBtn");
    ASSERT_TRUE(game.Until([] { return !DashboardAutoOpen::IsCurrent(PopupName::CRATE_ARRIVAL); }, 4.5));
    EXPECT_FLOAT_EQ(IconFill(game), 21.f / 26);
    EXPECT_TRUE(game.Sees("20 / 25"));
    EXPECT_FALSE(IsSet(SHOULD_SHOW_USER_LEVEL_PROGRESS) || DashboardTutorial::Instance->IsTutorialEnable);
}

TEST(DogCrate, NeverComesAfterItsLevel) {
    AtHome home(21, [] { WithoutPuzzle(), Player().CurrentLevelIndex = 22; }, AtHome::WithPopups);
    home.Rest();
    EXPECT_FALSE(IsSet(CRATE_DROP_ANIMATION) || home.game.Sees("CrateIcon") || home.game.Sees("HarvestIcon"));
}

TEST(DogCrate, TakesOneStepAfterAWin) {
    AtHome home(22, AfterAWin);
    EXPECT_TRUE(home.game.Sees("20 / 25"));
    EXPECT_FLOAT_EQ(IconFill(home.game), 21.f / 26);
    home.Arrive();
    home.Rest();
    EXPECT_TRUE(home.game.Sees("21 / 25"));
    EXPECT_FLOAT_EQ(IconFill(home.game), 22.f / 26);

    home.game.Tap("CrateIcon");
    home.game.Pass(0.5);
    EXPECT_TRUE(home.game.Sees("Win 4 more levels to unlock the crate"));
    EXPECT_EQ(LastTold("ui_action", "home").value, 4);
    EXPECT_EQ(LastTold("game_action", "popup_load_perf").phylum, "davi_activity");
    home.game.Back();
    home.game.Pass(0.5);
    EXPECT_FALSE(home.game.Sees("CratePopup") || home.game.Sees("DaviBackGround"));
    EXPECT_TRUE(home.game.Sees("CrateIcon"));
}

// No win is waiting to be shown, so the crate's own entry in the queue opens it, and the tutorial runs in that turn.
TEST(DogCrate, PaysItsDefaultsAndLeadsToTheFirstMeal) {
    const auto prepare = [] {
        WithoutPuzzle();
        FirebaseConfig::Instance->FirebaseStaticData->CrateUnlockRewards.clear();
    };
    AtHome home(26, prepare, AtHome::WithPopups);
    Game& game = home.game;
    const int coins = ServerDataConfig::TotalCoins(), undos = RewardKind::Of("undo").Balance();
    ASSERT_TRUE(Meets(game, "CratePopup"));
    game.Pass(1);
    EXPECT_FALSE(Player().hasUserUnlockedCrate || IsSet(UNLOCKED_CRATE)) << "nothing is paid yet";
    TapWhenItCanBe(game, "CratePopup/TapToContinueBtn");
    EXPECT_EQ(ServerDataConfig::TotalCoins() - coins, 2000);
    EXPECT_EQ(RewardKind::Of("undo").Balance() - undos, 1);
    TapWhenItCanBe(game, "CratePopup/TapToContinueBtn");
    TapWhenItCanBe(game, "KennelPopup/TapToContinueBtn");
    EXPECT_TRUE(Player().hasUserUnlockedHarvest && Player().shouldShowDaviLostPopup);
    EXPECT_TRUE(game.Sees("HarvestEventTutorial"));

    TapWhenItCanBe(game, "HarvestIcon");
    EXPECT_TRUE(game.Sees("HarvestPopup") && Player().hasUserSeenFeedMeFTUE);
    game.Tap("HarvestPopup/CloseBtn");
    home.Rest();
}

TEST(DogCrate, AKennelThatWaitsIsRevealedOnTheNextVisit) {
    AtHome home(26, [] { OpenedCrate(), WithPuzzle(); }, AtHome::WithPopups);
    Game& game = home.game;
    ASSERT_TRUE(Meets(game, "KennelPopup"));
    EXPECT_FALSE(Meets(game, "PetRevealTapToContinue", 7));
    TapWhenItCanBe(game, "KennelPopup/TapToContinueBtn");
    EXPECT_FALSE(Player().shouldShowDaviLostPopup || game.Sees("HarvestIcon") || game.Sees("KennelIcon"));
    EXPECT_TRUE(game.Sees("DaviFTUE") && game.Sees("DailyPuzzleEventIcon"));
    game.Pass(8);  // the queue lets the guidance take its time
    game.Picture("dog-guidance.png");
}

TEST(DogCrate, ARevealByTapGivesTheQueueBack) {
    AtHome home(26, OpenedCrate);
    home.game.Picture("dog-kennel-icon.png");
    home.game.Tap("KennelIcon");
    TapWhenItCanBe(home.game, "KennelPopup/TapToContinueBtn");
    TapWhenItCanBe(home.game, "HarvestIcon");
    home.game.Back();
    home.game.Pass(1);
    EXPECT_FALSE(home.game.Sees("HarvestPopup") || DashboardAutoOpen::Instance->CheckAnyEventPending());
}

TEST(DogCrate, PaysNothingWhenItIsFullASecondTime) {
    AtHome home(24, OpenedCrate);
    Game& game = home.game;
    const int wilds = RewardKind::Of("wild").Balance();
    Player().CurrentLevelIndex = 28;
    Set(SHOULD_SHOW_USER_LEVEL_PROGRESS);
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::CRATE_PROGRESS);
    EXPECT_TRUE(Meets(game, "25 / 25"));
    ASSERT_TRUE(Meets(game, "A kennel! But whose?"));
    EXPECT_EQ(RewardKind::Of("wild").Balance(), wilds);
}

TEST(DogCrate, TheKennelOfADogWhoIsOutOnlyShowsItself) {
    AtHome home(30, WithoutPuzzle);
    CoinHarvestUI::Instance->onKennelIconClick();
    home.game.Pass(1);
    EXPECT_EQ(LastTold("ui_action", "home").phylum, "kennel");
    for (const auto kind : {InputEvent::Kind::Press, InputEvent::Kind::Release}) Input::Add({kind, {300, 300}});
    home.game.Pass(1);
    EXPECT_FALSE(home.game.Sees("KennelPopup") || home.game.Sees("DaviBackGround") || ProcessConfig::IsBusy());
}

TEST(DogCrate, TheKennelsPanelLeadsStraightToTheFirstMeal) {
    AtHome home(26, OpenedCrate);
    Extends::OpenPopup(CoinHarvestUI::Instance->Object().Find("KennelObject"));
    TapWhenItCanBe(home.game, "FeedMeButton");
    ASSERT_TRUE(Meets(home.game, "HarvestPopup", 1));
    EXPECT_TRUE(Player().hasUserUnlockedHarvest && home.game.Sees("Feed Me"));
    EXPECT_FALSE(home.game.Sees("KennelIcon"));
}

TEST(DogCrate, APopupThatCannotBeLoadedLeavesThePlayerFree) {
    Problems::Expect("CoinHarvestUI.InstantiateLazyPopup");
    Problems::Expect("CoinHarvestUI.LoadHarvestPopup");
    AtHome home(21, WithoutPuzzle);
    using enum PopupName;
    for (const auto [popup, level] :
         {std::pair{CRATE_ARRIVAL, 21}, {CRATE_REWARD_POPUP, 26}, {PET_UNLOCK, 26}, {DAVI_LOST_POPUP, 30}, {PET_ACTIVITY, 30}}) {
        SCOPED_TRACE(NameOf(popup));
        Player().CurrentLevelIndex = level;
        CoinHarvestUI::Instance->PopupFolder = "Nowhere/";
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(popup);
        EXPECT_TRUE(home.game.Until([] { return !DashboardAutoOpen::Instance->CurrentEvent; }, 3));
        EXPECT_FALSE(ProcessConfig::IsBusy() || DashboardTutorial::Instance->IsTutorialEnable ||
                     home.game.Sees("DaviBackGround"));
        home.game.Pass(2.1);
    }
    EXPECT_FALSE(Player().hasUserUnlockedCrate);
}

TEST(DogCrate, APopupWithoutItsParentLeavesTheDogAlive) {
    AtHome home(23, WithoutPuzzle);
    SceneObject::Destroy(
        PopupLazyLoader::MapperParentResolver(*PopupLazyLoader::GetOrLoadTemplate("Popups/DaviDayOut/CratePopup")));
    home.game.Tap("CrateIcon");
    home.game.Pass(0.5);
    EXPECT_TRUE(home.game.Find("CratePopup")->IsBelow(CoinHarvestUI::Instance->Object()));
    home.game.Tap("CratePopup/TapToContinueBtn");
    home.game.Pass(0.5);
    EXPECT_TRUE(CoinHarvestUI::Instance->IsOn() && !home.game.Sees("CratePopup"));
}

static void VisitHome(Game& game) {
    ProcessConfig::Instance->LoadScene("Dashboard", false);
    game.Pass(0.5);
    const Running walk = Start(Words::Home());
    ASSERT_TRUE(game.Until([&] { return !walk; }, 120)) << game.Seen();
}

TEST(LongPaidOnce, TheDogsCrate) {
    ExpectPaidOnce({.Prepare = [](Game&) { Words::BringPlayerTo(26); }, .Take = VisitHome, .Pays = {{"wild", 2}}});
}

TEST(LongPaidOnce, TheDogsMeal) {
    const auto start = [](Game& game) {
        Words::OnlyEvents(game.Backend(), "none");
        ASSERT_TRUE(game.Until(
            [] {
                return (ProcessConfig::IsGameSceneActive() || ProcessConfig::IsDashboardSceneActive()) &&
                       !ProcessConfig::Instance->IsSceneUpdating;
            },
            30));
    };
    const auto feed = [](Game& game) {
        VisitHome(game);
        TapWhenItCanBe(game, "HarvestIcon");
        TapWhenItCanBe(game, "Feed");
        if (!game.Sees("Sleeper")) TapWhenItCanBe(game, "CollectButton");
    };
    ExpectPaidOnce({.Start = start, .Prepare = [](Game&) { Words::BringPlayerTo(27); }, .Take = feed, .Pays = {{"coins", 100}}});
}
