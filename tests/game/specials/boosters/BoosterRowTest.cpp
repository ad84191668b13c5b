#include <filesystem>
#include <fstream>

#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/attempt/GivingUp.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/experiments/LivesVariableValue.h"
#include "game/foundation/GameClock.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "tests/Payloads.h"
#include "tests/game/specials/boosters/Boosted.h"
#include "tests/game/store/Shopping.h"

namespace {

bool IsSelected(Boosters kind) { return Booster::Of(kind).IsSelected(); }

// As after the start of a real game: countdowns run.
void StartTheClock() {
    FirebaseConfig::Instance->IsGameActivated = true;
    GameClock::SetTime(GameClock::UtcNow());
}

void Lose(Table& table) {
    GivingUp::Instance->OnExitButtonClick(false, false);
    ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("BoostersGroup"); }));
    table.game.Pass(0.5);
}

struct BoosterRowIn : testing::TestWithParam<bool> {};  // whether levels are free

// What the home screen holds of the boosters.
struct BoostersAtHome : testing::Test {
    Game game{"Startup/Persistent"};
    std::string content = Files::Folder() + "/own";

    BoostersAtHome() {
        FirebaseConfig::Instance->OnSplashSceneLoaded();
        StartTheClock();
        std::filesystem::create_directories(content + "/templates");
        std::ofstream(content + "/templates/Home.xml") << R"(<object anchor="fill"> <ZovoraziBoosters/>
            <use template="Boosters/Row" name="BoostersGroup"/> <use template="Boosters/Row" name="DaviBoostersGroup" at="0 300"/>
            <use template="Boosters/PlayButtonTimer" at="0 -350"/> </object>)";
        Content::AddRoot(content);
        const Ref<SceneObject> home = Templates::MakeScene("Home");
        DashboardConfig::Instance = home->Add<DashboardConfig>();
        DashboardTutorial::Instance = home->Add<DashboardTutorial>();
        DashboardUI::Instance = home->Add<DashboardUI>();
        BeforeLevel::Instance = home->Add<BeforeLevel>();
        BeforeLevel::Instance->LevelStart = home;
        // They only say where the boosters are.
        DashboardConfig::Instance->SetEnabled(false);
        DashboardUI::Instance->SetEnabled(false);
        DashboardTutorial::Instance->SetEnabled(false);
        DashboardTutorial::Instance->LevelStartPlayButtonHandTutorial = SceneObject::Create("Hand", home);
        game.Pass(0.1);
    }
    ~BoostersAtHome() override { Content::RemoveRoot(content); }

    void OpenLevelStart(int level) {
        Player().CurrentLevelIndex = level;
        DashboardConfig::OnLevelDataOpen();
        game.Pass(0.6);
    }
    std::string OnPlayButton() {
        const Ref<SceneObject> time = game.Find("InfiniteBoosterTimerUI/Time");
        return time ? time->Get<Text>()->Content() : "";
    }
};

}

TEST_P(BoosterRowIn, ShowsEachBoosterAsItStandsAndKeepsTheChoiceForTheNextTry) {
    Table table(20, [] {
        UseNoBuyIn(GetParam());
        Player().TotolCoins = 20000;
        StockOf(Boosters::Crumpled) = 0;
    });
    Game& game = table.game;
    Lose(table);
    if (!GetParam()) game.Picture("boosters-with-fee.png");
    EXPECT_TRUE(game.Sees("Dice/NonUI"));
    EXPECT_TRUE(game.Sees("Crumpled/BuyUI"));
    EXPECT_TRUE(game.Sees("WindMill/Locked"));

    for (const char* slot : {"Dice", "WindMill", "Crumpled"}) game.Tap(slot), game.Pass(0.6);
    game.Tap("LocalStore/CloseBtn"), game.Pass(0.6);  // the slicer would have to be bought
    EXPECT_TRUE(game.Sees("Dice/SelectedUI"));
    EXPECT_FALSE(IsSelected(Boosters::Crumpled) || IsSelected(Boosters::WindMill));
    game.Tap("Dice"), game.Pass(0.4);
    EXPECT_FALSE(IsSelected(Boosters::Dice));
    game.Tap("Dice"), game.Pass(0.4);

    game.Tap("LevelFailPlayButton");
    EXPECT_TRUE(game.Until([] { return StockOf(Boosters::Dice) == 2; }, 20));
}
INSTANTIATE_TEST_SUITE_P(BothEconomies, BoosterRowIn, testing::Bool());

TEST(BoosterRow, AFreeBoosterStaysChosenUntilItsTimeIsOver) {
    for (const int owned : {0, 3}) {
        Table table(20, [=] {
            StartTheClock();
            StockOf(Boosters::Dice) = owned;
        });
        Game& game = table.game;
        TimedPeriod::Dice.Grant(6);
        Lose(table);
        game.Tap("Dice"), game.Pass(0.4);
        EXPECT_TRUE(IsSelected(Boosters::Dice));
        EXPECT_TRUE(game.Sees("Dice/TimeUI"));
        EXPECT_FALSE(game.Sees("Dice/SelectedUI"));

        EXPECT_TRUE(game.Until([&] { return game.Sees(owned ? "Dice/NonUI" : "Dice/BuyUI"); }, 8)) << owned << " owned";
        EXPECT_FALSE(IsSelected(Boosters::Dice)) << owned << " owned";
    }
}

TEST(BoosterRow, OneThatBecameFreeInTheStoreIsChosenForTheNextTry) {
    Table table(30, [] {
        UseNoBuyIn(false);
        Player().TotolCoins = 100;
    });
    Lose(table);
    table.game.Tap("LevelFailPlayButton");  // for coins
    TimedPeriod::Dice.Grant(600);
    Shopping::LeaveStore(table.game);
    EXPECT_TRUE(IsSelected(Boosters::Dice));
}

TEST(TimedPeriods, TheFirstLevelOfASessionReportsWhatIsLeftOfAPeriod) {
    Game game;
    ASSERT_TRUE(game.Until([&] { return game.Sees("Board"); }, 30));
    TimedPeriod::Windmill.Grant(600);
    game.Pass(3);
    std::vector<AnalyticsSDK::ReportedEvent> balances = AnalyticsSDK::Reported("session_start");
    std::erase_if(balances, [](const auto& event) { return event.Currency != "infinite_windmill"; });
    ASSERT_EQ(balances.size(), 1);
    EXPECT_NEAR(*balances[0].Properties.totalValue, 600, 2);
}

TEST(BoosterRow, TheRecommendationPointsAtItsBoosterInAnyOrder) {
    for (const int slicerLevel : {5, 16}) {
        Table table(20, [=] {
            FirebaseData::ConstantData()->CrumpedUnlockedIndex = slicerLevel;
            Preferences::SetInt("DiceUnlocked", 1);
        });
        Lose(table);
        ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("LeftBoosterTip"); }, 5));
        EXPECT_EQ(table.game.Find("LeftBoosterTip/Tail")->WorldPosition().x, table.game.Find("Dice")->WorldPosition().x);
        table.game.Picture(fmt::format("boosters-recommended-{}.png", slicerLevel));
    }
}

TEST(BoosterRow, TheInfoStandsInTheOrderOfUnlocking) {
    Table table(20, [] { FirebaseData::ConstantData()->CrumpedUnlockedIndex = 5; });
    Game& game = table.game;
    Lose(table);
    game.Tap("BoosterInfoButton"), game.Pass(0.5);
    const auto x = [&](const char* column) { return game.Find(column)->WorldPosition().x; };
    EXPECT_LT(x("SlicerInfo"), x("DiceInfo"));
    EXPECT_LT(x("DiceInfo"), x("WindmillInfo"));
    EXPECT_TRUE(game.Sees("More boosts await you at higher levels!"));
    game.Tap("OkayBtn"), game.Pass(0.5);
    game.Tap("LevelFailPlayButton");
}

TEST(BoosterRow, WhileAllAreLockedNobodyIsAskedToChooseAfterALostLevel) {
    Table table(5);
    Lose(table);
    EXPECT_TRUE(table.game.Sees("More boosts await you at higher levels!"));
    EXPECT_FALSE(table.game.Sees("Select Booster"));
}

TEST(BoosterRow, WhoPutsTheUntriedSlicerBackIsToldWhatItDoes) {
    Table table(16);
    Game& game = table.game;
    Lose(table);
    for (int taps = 0; taps < 2; taps++) game.Tap("Crumpled"), game.Pass(0.6);
    EXPECT_TRUE(game.Sees("TutorialUI"));
    game.Picture("boosters-slicer-hint.png");
    game.Tap("Crumpled/Background"), game.Pass(0.4);
    game.Tap("LevelFailPlayButton");
    EXPECT_TRUE(game.Until([] { return Preferences::GetInt("Remove3CardsUnlocked") == 1; }, 20));
}

TEST_F(BoostersAtHome, TheSlicerIsTaughtOnItsLevel) {
    OpenLevelStart(16);
    EXPECT_TRUE(game.Sees("TutorialUI"));
    EXPECT_TRUE(DashboardTutorial::Instance->IsTutorialEnable);
    EXPECT_EQ(Reported("ftue", "home").at(0).analyticsClass, "remove_3");
    game.Tap("DaviBoostersGroup/Crumpled/Background"), game.Pass(0.4);
    EXPECT_FALSE(game.Sees("TutorialUI") || DashboardTutorial::Instance->IsTutorialEnable);
    EXPECT_TRUE(game.Sees("BoostersGroup/Crumpled/SelectedUI")) << "both rows show the same";
}

TEST_F(BoostersAtHome, AListedLevelSuggestsAnOwnedBoosterWhileNoneIsChosen) {
    FirebaseConfig::Instance->FirebaseStaticData->LevelBoosterMap = {{"windmill", {50}}, {"slicer", {50}}};
    StockOf(Boosters::Crumpled) = 0;
    OpenLevelStart(50);
    EXPECT_TRUE(game.Sees("WindMill/Tip"));
    for (const char* booster : {"WindMill", "Crumpled"}) {  // now the first, then the second
        game.Find("BoostersGroup/" + std::string(booster))->SetFirst();
        Ui::Arrange();
        game.Pass(0.1);
        EXPECT_EQ(game.Find("BoostersGroup/WindMill/Tip")->WorldPosition().x, game.Find("BoostersGroup")->WorldPosition().x);
        EXPECT_EQ(game.Find("BoostersGroup/WindMill/Tip/Tail")->WorldPosition().x,
                  game.Find("BoostersGroup/WindMill")->WorldPosition().x);
    }
    EXPECT_FALSE(game.Sees("Crumpled/Tip") || game.Sees("Dice/Tip"));
    game.Tap("BoostersGroup/Dice"), game.Pass(0.4);
    OpenLevelStart(50);
    EXPECT_FALSE(game.Sees("WindMill/Tip"));
}

TEST_F(BoostersAtHome, ThePlayButtonCountsDownDoubleRewardsElseTheLongestBooster) {
    ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = 45;
    TimedPeriod::Dice.Grant(20);
    TimedPeriod::Windmill.Grant(40);
    EXPECT_EQ(OnPlayButton(), "40s");
    TimedPeriod::DoubleRewards.Grant(3);
    EXPECT_EQ(OnPlayButton(), "3s");
    EXPECT_TRUE(game.Sees("TwoXRewardsIndicator"));
    game.Picture("boosters-at-home.png");
    game.Pass(5);
    EXPECT_FALSE(game.Sees("TwoXRewardsIndicator"));
    EXPECT_TRUE(OnPlayButton().starts_with("3") && OnPlayButton().size() == 3) << OnPlayButton();
    GameClock::SetTime(GameClock::UtcNow().AddSeconds(40));
    game.Pass(2);
    EXPECT_EQ(OnPlayButton(), "");
}

TEST_F(BoostersAtHome, EndlessLivesCountDownInPlaceOfTheLives) {
    FirebaseConfig::Instance->FirebaseStaticData->LivesData = MakeShared<LivesVariableValue>();
    FirebaseConfig::Instance->FirebaseStaticData->LivesData->IsEnabled = true;
    LivesFeature& lives = *Templates::Make("Lives/Home")->Get<LivesFeature>();
    const Ref<SceneObject> counter = lives.LivesHUD;

    TimedPeriod::Lives.Grant(5);
    EXPECT_EQ(lives.LivesHUDTimerText->Content(), "5s");
    EXPECT_TRUE(lives.LivesHUDInfiniteIconObject->IsActive());
    EXPECT_TRUE(ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated);
    EXPECT_FALSE(lives.LivesHUDLivesText->Object().IsActive() || lives.AddLivesIconObject->IsActive());
    EXPECT_FALSE(counter->Get<Button>()->IsInteractable());
    EXPECT_EQ(OnPlayButton(), "");
    EXPECT_TRUE(game.Until([&] { return lives.LivesHUDTimerText->Content() == "2s"; }, 4));
    game.Pass(3);
    EXPECT_FALSE(TimedPeriod::Lives.IsOn() || ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated);
    EXPECT_TRUE(counter->Get<Button>()->IsInteractable());
    for (const char* event : {"infinite_life_start", "infinite_life_end"}) EXPECT_EQ(AnalyticsSDK::Reported(event).size(), 1);
}

TEST_F(BoostersAtHome, TheGiftIsInTheRecordWithTheFirstTap) {
    TimedPeriod::Dice.Grant(100);
    ZovoraziBoosters::Instance->OpenDiceUnlockRewardPopup();
    game.Pass(0.6);
    game.Picture("boosters-gift.png");
    for (int taps = 0; taps < 2; taps++) game.Tap("DiceUnlockRewardPopup");
    EXPECT_EQ(TimedPeriod::Dice.Duration(), 700);
    EXPECT_TRUE(Player().hasUserSeenDiceBoosterPopup);
    game.Pass(1);
    EXPECT_FALSE(game.Sees("DiceUnlockRewardPopup"));
    EXPECT_EQ(Reported("booster_start", "lucky_dice").at(0).value, 700);
}
