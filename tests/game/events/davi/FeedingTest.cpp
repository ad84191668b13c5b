#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/NotificationConsole.h"
#include "game/events/davi/AnimatorActionLooper.h"
#include "game/events/davi/DaviDownloadManager.h"
#include "game/foundation/StaticData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/remoteconfig/CoinHarvestData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "tests/game/events/davi/WithDog.h"

using namespace Davi;

namespace {

CoinHarvestTimeHandle& Timer() { return *CoinHarvestTimeHandle::Instance; }
int& HarvestTime() { return FirebaseConfig::Instance->FirebaseStaticData->CoinHarvestData->HarvestTime; }
std::string& Stamp() { return ServerDataConfig::Data()->HarvestData->HarvestLostTimes; }
const std::string& IconState() { return CoinHarvestUI::Instance->HarvestCoinDogIcon->Current(); }

void FedAgo(double seconds) {
    Stamp() = std::to_string(GameClock::Now().AddSeconds(-seconds).ToBinary());
    Timer().IsHarvestCompleted = false;
    Timer().RestoreData();
}

void SolvedToday(int streak) {
    WithPuzzle(streak);
    Player().DaviDailyPuzzleProgress->LastLevelWonDate = GameClock::Now().ToText("yyyy-MM-dd");
}

}

TEST(DogFeeding, AMealPaysAndPutsHimToSleep) {
    AtHome home(60, WithoutPuzzle);
    Game& game = home.game;
    const int coins = ServerDataConfig::TotalCoins();
    EXPECT_TRUE(game.Sees("Feed Me"));
    game.Tap("HarvestIcon");
    EXPECT_FALSE(game.Sees("Ball") || game.Sees("InfoBtn"));
    game.Tap("Feed");
    game.Back();
    EXPECT_FALSE(game.Sees("HarvestPopup/CloseBtn"));
    ASSERT_TRUE(Meets(game, "CoinBag"));
    EXPECT_FALSE(Meets(game, "CollectButton", 1.7));
    ASSERT_TRUE(Meets(game, "CollectButton", 0.3));
    EXPECT_TRUE(game.Sees("150"));
    EXPECT_EQ(ServerDataConfig::TotalCoins(), coins);

    game.Tap("CollectButton");
    CoinHarvestUI::Instance->CollectReward();
    EXPECT_EQ(ServerDataConfig::TotalCoins(), coins + 150);
    EXPECT_EQ(LastTold("feed_me", "collect").totalValue, coins + 150);
    EXPECT_EQ(IconState(), "Icon_sleeping");
    EXPECT_TRUE(std::ranges::any_of(NotificationConsole::Instance->GetPendingNotifications(), [](const auto& pending) {
        return std::abs((pending.DeliveryTime - DateTime::Now()).TotalSeconds() - HarvestTime()) < 2;
    }));
    EXPECT_TRUE(game.Until([] { return !ProcessConfig::IsBusy(); }, 3));

    game.Tap("HarvestIcon");
    EXPECT_EQ(LastTold("ui_action", "home").analyticsClass, "cooldown");
    EXPECT_FALSE(Meets(game, "Feed/Hand", 6));
    game.Tap("Feed");
    EXPECT_TRUE(Meets(game, "Come back later, Davi is sleeping!", 1));
}

TEST(DogFeeding, TheSleepIsCountedFromTheRecord) {
    AtHome home(30, WithoutPuzzle);
    struct Case {
        int harvestTime;
        double fedAgo;
        const char* label;
    };
    for (const Case it : {Case{3600, 1, "00:59:59"},
                          {3600, 3599, "00:00:01"},
                          {3600, 3600, "Feed Me"},
                          {3600, 2 * 86400, "Feed Me"},
                          {3600, -60, "01:01:00"},
                          {0, 0, "Feed Me"},
                          {-5, 10, "Feed Me"}}) {
        HarvestTime() = it.harvestTime;
        FedAgo(it.fedAgo);
        Timer().TimeHandle();
        EXPECT_TRUE(home.game.Sees(it.label)) << it.harvestTime << " " << it.fedAgo << ": " << home.game.Seen();
    }

    HarvestTime() = 3;
    Stamp() = "rubbish";
    Timer().IsHarvestCompleted = false;
    Timer().RestoreData();
    EXPECT_FALSE(CoinHarvestTimeHandle::IsPetAvailable());
    EXPECT_TRUE(home.game.Until(CoinHarvestTimeHandle::IsPetAvailable, 5));

    Timer().ResetHarvestCoins();
    Timer().ClearHarvestTimer();
    EXPECT_TRUE(CoinHarvestTimeHandle::IsPetAvailable());
    EXPECT_EQ(Stamp(), "None");
    EXPECT_EQ(Preferences::GetText("TotalHarvestLoseTimeStamp"), "");
}

TEST(DogFeeding, HeWakesWhileThePlayerWatches) {
    AtHome home(30, [] { WithoutPuzzle(), FedAgo(HarvestTime() - 8); });
    home.game.Tap("HarvestIcon");
    EXPECT_TRUE(home.game.Sees("Sleeper") && home.game.Sees("SleepTimer"));
    ASSERT_TRUE(Meets(home.game, "DogParent"));
    EXPECT_FALSE(home.game.Sees("Sleeper") || home.game.Sees("SleepTimer"));
    EXPECT_EQ(IconState(), "Icon_Transition_Sleeping_Hungry");
    home.game.Tap("Feed");
    EXPECT_TRUE(Meets(home.game, "CollectButton"));
    EXPECT_EQ(IconState(), "Icon_Hungry");
}

TEST(DogFeeding, TheStreakUnlocksHisToys) {
    AtHome home(30, [] { SolvedToday(3); });
    Game& game = home.game;
    EXPECT_TRUE(game.Sees("Pet Me"));
    game.Tap("HarvestIcon");
    EXPECT_EQ(game.Find("Ball/Thing")->Get<Image>()->Sprite(), "dog/ball");
    EXPECT_EQ(game.Find("Loop/Thing")->Get<Image>()->Sprite(), "dog/hoop_locked");

    // The hand goes round those that can be done.
    for (const char* hand : {"Feed/Hand", "Ball/Hand", "Feed/Hand"}) {
        EXPECT_FALSE(Meets(game, hand, 4.8));
        EXPECT_TRUE(Meets(game, hand, 0.4)) << hand;
        game.Pass(3.8);
        EXPECT_TRUE(game.Sees(hand));
        game.Pass(0.3);
    }

    game.Tap("Loop");
    game.Pass(0.3);
    EXPECT_TRUE(game.Sees("This activity will unlock soon!"));
    game.Picture("dog-toys.png");
    game.Tap("Rope");  // the map doesn't name it
    game.Pass(0.3);
    EXPECT_TRUE(game.Sees("Rope/Tooltip") && !game.Sees("Loop/Tooltip"));
    game.Tap("Rope");
    game.Pass(0.3);
    EXPECT_FALSE(game.Sees("Rope/Tooltip"));

    game.Tap("InfoBtn");
    game.Pass(2);
    game.Picture("dog-how-to-play.png");
    game.Back();
    game.Pass(0.1);
    EXPECT_TRUE(game.Sees("HarvestPopup") && !game.Sees("DaviHowToPlay"));
}

TEST(DogFeeding, WhoKnewHimBeforeThePuzzleHearsThatHeIsLost) {
    AtHome home(30, [] { WithPuzzle(), Player().shouldShowDaviLostPopup = true; }, AtHome::WithPopups);
    ASSERT_TRUE(Meets(home.game, "DaviLostPopup"));
    home.game.Pass(0.5);
    home.game.Picture("dog-lost.png");
    home.game.Tap("DaviLostPopup/OkButton");
    EXPECT_TRUE(Meets(home.game, "DaviFTUE", 1));
    EXPECT_FALSE(Player().shouldShowDaviLostPopup || home.game.Sees("HarvestIcon"));
}

TEST(DogFeeding, TheTutorialComesBackUnlessHeWasFedElsewhere) {
    const auto untaught = [] {
        WithoutPuzzle();
        Player().hasUserSeenFeedMeFTUE = false;
        Set(StaticData::HarvestIcon, false);
    };
    AtHome home(30, untaught, AtHome::WithPopups);
    EXPECT_TRUE(Meets(home.game, "HarvestEventTutorial", 3));
    EXPECT_EQ(LastTold("ftue", "home").phylum, "feed_me");

    FedAgo(10);
    home.Arrive();
    EXPECT_FALSE(Meets(home.game, "HarvestEventTutorial", 3));
    EXPECT_TRUE(IsSet(StaticData::HarvestIcon));
}

TEST(DogFeeding, ASolvedPuzzleLeadsIntoTheYard) {
    AtHome home(30, [] { SolvedToday(1); });
    ProcessConfig::Instance->TriggerName = TriggerName::DAVI_LEVEL_WIN;
    home.Arrive();
    ASSERT_TRUE(Meets(home.game, "HarvestPopup", 3));
    home.game.Pass(1);
    home.game.Tap("HarvestPopup/CloseBtn");
    EXPECT_TRUE(home.game.Until([] { return !DashboardAutoOpen::IsCurrent(PopupName::PET_ACTIVITY); }, 1));
}

TEST(DogFeeding, ThePuzzleOffersItselfEveryFewLevels) {
    AtHome home(30, [] { WithPuzzle(); });
    const auto offers = PopupCatalogue.Build(DashboardAutoOpen::GetPopupScore);
    const auto isDue = std::ranges::find(offers, PopupName::PRE_DAVI_LEVEL_AUTO_OPEN_POPUP, &AutoOpenPopupEvent::popupName)->rule;
    for (const auto [played, lastOffer, expected] : {std::tuple{2, 0, false}, {3, 0, true}, {7, 3, false}, {8, 3, true}}) {
        Player().DaviDailyPuzzleProgress->PreLevelPopupLevelsToday = played;
        Preferences::SetInt("DaviPreLevelPopupLastShownLevel", lastOffer);
        EXPECT_EQ(isDue(), expected) << played << " " << lastOffer;
    }
    Player().DaviDailyPuzzleProgress->LastLevelWonDate = GameClock::Now().ToText("yyyy-MM-dd");
    EXPECT_FALSE(isDue());
}

TEST(DogFeeding, AnIdleFigurePlaysBothOfItsStates) {
    Game game("Dog/Figure");
    const Ref<Animator> dog = game.Find("Whole")->GetAbove<Animator>();
    EXPECT_THROW(AnimatorActionLooper::StartActionTriggerLoop(dog, dog, "Looks", " ", 1), std::invalid_argument);
    const Running loop = AnimatorActionLooper::StartActionTriggerLoop(dog, dog, "Looks", "Waves", -1);
    for (const char* state : {"Looks", "Waves"}) EXPECT_TRUE(game.Until([&] { return dog->Current() == state; }, 2));
    AnimatorActionLooper::StopActionTriggerLoop(dog, loop);
    game.Pass(3);
    EXPECT_EQ(dog->Current(), "Sits");
}
