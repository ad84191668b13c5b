#include <gtest/gtest.h>

#include "backend/Server.h"
#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/experiments/LivesVariableValue.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/Animating.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "tests/Heard.h"
#include "tests/Payloads.h"
#include "tests/game/Watching.h"
#include "tests/game/dashboard/AtHome.h"

namespace {

using ServerDataConfig::Player;

void OpenPopup(Game& game) {
    game.Tap("LevelBtn");
    game.Pass(0.4);
}

// Closes whatever the queue brings before it; tells whether it came.
bool ComesByItself(AtHome& home) {
    home.Rest();
    return std::ranges::any_of(Told("ui_viewed", "level_prep"), [](const auto& one) { return one.analyticsClass == "auto"; });
}

}

TEST(LevelStart, TheButtonsShowWhatKindOfLevelComes) {
    for (const auto& [level, look] : {std::pair(12, "go"), {25, "warn"}, {30, "magic"}, {33, "gold"}})
        Game::Live(
            [=](Game& game) {
                AtHome home(game, level);
                OpenPopup(game);
                for (const char* button : {"LevelBtn/Face", "LevelStart/PlayBtn/Face"})
                    EXPECT_EQ(game.Find(button)->Get<Image>()->Sprite(), std::string("kit/button_") + look) << button;
            },
            AtHome::Persistent);
}

TEST(LevelStart, PlayTakesTheFeeWhereThereIsOne) {
    struct Case {
        bool isFree;
        int level, coins, cost, coinsLater;
    };
    for (const Case& one :
         {Case{false, 12, 5000, 200, 4800}, Case{false, 12, 200, 200, 0}, Case{true, 12, 0, 0, 0}, Case{false, 33, 50, 0, 50}})
        Game::Live(
            [=](Game& game) {
                SCOPED_TRACE(std::to_string(one.coins) + " coins");
                AtHome home(game, one.level, [=] {
                    UseNoBuyIn(one.isFree);
                    Player().TotolCoins = one.coins;
                });
                OpenPopup(game);
                EXPECT_EQ(game.Seen().find("Entry fee : <sprite index=0> 200") != std::string::npos, one.cost == 200);
                game.Tap("PlayBtn");
                BeforeLevel::Instance->OnPlayButtonClick();  // a second tap in the same moment
                ASSERT_TRUE(game.Until(ProcessConfig::IsGameSceneActive));
                EXPECT_EQ(Player().TotolCoins, one.coinsLater);
                ASSERT_EQ(Told("level_buyin").size(), 1u);
                const EventProperties paid = Told("level_buyin")[0];
                EXPECT_EQ(paid.value, one.cost);
                EXPECT_EQ(paid.totalValue, one.coinsLater);
            },
            AtHome::Persistent);
}

TEST(LevelStart, TooFewCoinsStartNoLevel) {
    AtHome home(12, [] {
        UseNoBuyIn(false);
        Player().TotolCoins = 199;
    });
    OpenPopup(home.game);
    EXPECT_EQ(home.game.Find("PlayBtn/Label")->Get<Text>()->Content(), "Buy Coins <sprite index=0>");
    home.game.Tap("PlayBtn");
    home.game.Pass(2);
    EXPECT_FALSE(home.game.Sees("LevelStart") || ProcessConfig::IsGameSceneActive());
    EXPECT_EQ(Player().TotolCoins, 199);
}

TEST(LevelStart, TapsOnPlayAreCountedForTheDayEvenWhileBusy) {
    AtHome home(12);
    auto& dog = *Player().DaviDailyPuzzleProgress;
    dog.PreLevelPopupLastDate = "2001-01-01", dog.PreLevelPopupLevelsToday = 7;
    Preferences::SetInt("DaviPreLevelPopupLastShownLevel", 5);
    OpenPopup(home.game);
    ProcessConfig::Instance->IsDownloading = true;
    for (int taps : {1, 2}) {
        home.game.Tap("PlayBtn");
        EXPECT_EQ(dog.PreLevelPopupLevelsToday, taps);
    }
    EXPECT_EQ(Preferences::GetInt("DaviPreLevelPopupLastShownLevel"), 0);
    EXPECT_EQ(Told("ui_action", "level_prep").size(), 2u);
    EXPECT_FALSE(ProcessConfig::Instance->IsSceneUpdating);
}

TEST(LevelStart, ABusyGameOpensNothingAndTellsWhy) {
    AtHome home(12);
    const Animating busy;
    ProcessConfig::Instance->IsDownloading = true;
    OpenPopup(home.game);
    EXPECT_FALSE(home.game.Sees("LevelStart"));
    EXPECT_EQ(Told("dev_event", "start_level").at(0).family, "D,N");
    EXPECT_EQ(Told("ui_action", "home").back().value, 12);
}

TEST(LevelStart, ComesByItselfUnlessTheLastTryFailed) {
    struct Case {
        int level;
        TriggerName trigger;
        bool hasFailed, comes;
    };
    for (const Case& one : {Case{5, TriggerName::APP_LAUNCH, false, true}, Case{5, TriggerName::LEVEL_LOSE, true, false},
                            Case{5, TriggerName::FOREGROUND, false, false}, Case{3, TriggerName::APP_LAUNCH, false, false}})
        Game::Live(
            [=](Game& game) {
                const auto prepare = [=] {
                    ProcessConfig::Instance->TriggerName = one.trigger;
                    ServerDataConfig::DidLastPlayedLevelFail = one.hasFailed;
                    FirebaseData::ConstantData()->ShowAutoPopupAfterTaskFTUE = false;
                };
                AtHome home(game, one.level, prepare, AtHome::WithPopups);
                EXPECT_EQ(ComesByItself(home), one.comes) << one.level << " " << NameOf(one.trigger);
            },
            AtHome::Persistent);
}

// A turn that isn't given back fails the test.
TEST(LevelStart, TheQueueGoesOnWhenThePlayerIsJoiningTheLeague) {
    AtHome home(5);
    VezavOrerezEventController::Instance->isJoinFlowInFlight = true;
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP);
    home.game.Pass(1);
    EXPECT_FALSE(home.game.Sees("LevelStart") || DashboardAutoOpen::Instance->CheckAnyEventPending());
}

TEST(LevelStart, AnEventThatPushesInLeavesAnOpenExplanationAlone) {
    AtHome home(20);
    const auto force = [&](PopupName name) {
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(name);
        home.game.Pass(1);
    };
    force(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP);
    home.game.Tap("BoosterInfoButton"), home.game.Pass(0.5);
    force(PopupName::RATING_POPUP);
    EXPECT_TRUE(home.game.Sees("BoosterInfo"));
    home.game.Tap("BoosterInfo/OkayBtn"), home.game.Pass(0.5);
    home.game.Tap("LevelStart/CloseBtn"), home.game.Pass(1);
    EXPECT_TRUE(home.game.Sees("Rating"));
}

TEST(LevelStart, ALeagueRoundNeedsTheNetwork) {
    AtHome home(12);
    OpenPopup(home.game);
    EventManager::AllProgress().VezavOrerez = MakeShared<VezavOrerezEventUserProgress>();
    EventManager::AllProgress().VezavOrerez->HasUserJoined = true;
    NetworkData::SetIsOnline(false);
    for (const char* button : {"PlayBtn", "TryAgainButton"}) {
        home.game.Tap(button), home.game.Pass(0.6);
        EXPECT_TRUE(home.game.Sees("NoInternet"));
    }
    EventManager::AllProgress().VezavOrerez = nullptr;
    home.game.Tap("TryAgainButton");
    EXPECT_TRUE(home.game.Until(ProcessConfig::IsGameSceneActive));
}

TEST(LevelStart, AfterTheLastLevelMoreArePromised) {
    AtHome home(13501);
    EXPECT_TRUE(home.game.Sees("LevelComingSoonTextUI") && !home.game.Sees("LevelCountText"));
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP);
    home.Rest();
    OpenPopup(home.game);
    EXPECT_TRUE(home.game.Sees("MoreLevel") && !home.game.Sees("LevelStart"));
}

TEST(LevelStart, AMissingLevelIsDownloadedFirst) {
    AtHome home(701, [] {
        UseNoBuyIn(true);
        Device::SetInternet(false);
        UsePayload("no_buy_in_v2", R"({"levelVersion": 1001, "levelData": [
            {"startLevel": 701, "endLevel": 702, "data": "https://content.hollowmint.example/levels/test/701-702.zip"}]})");
    });
    Game& game = home.game;
    game.Backend().ServeFiles("build/test-downloads");
    OpenPopup(game);
    game.Tap("PrimaryBtn");
    ASSERT_TRUE(game.Until([&] { return game.Sees("Retry"); }, 20)) << game.Seen();
    Device::SetInternet(true);
    game.Tap("Retry");
    ASSERT_TRUE(game.Until([&] { return game.Sees("LevelStart"); }, 20)) << game.Seen();
    EXPECT_FALSE(game.Sees("NewContent"));
    EXPECT_TRUE(DashboardConfig::CheckIsLevelDownloaded());
    EXPECT_EQ(Told("ui_action", "new_content").size(), 2u);
}

TEST(LevelStart, ADownloadThatStartsByItselfCanBeTriedAgainWithoutANetwork) {
    AtHome home(12);
    Device::SetInternet(false);
    DashboardConfig::Instance->ShowExceptionRaisePopup(nullptr, true, true);
    home.game.Pass(1);
    EXPECT_TRUE(home.game.Sees("Retry")) << home.game.Seen();
}

TEST(LevelStart, WithoutALifeThePlayerIsOfferedSome) {
    AtHome home(12);
    (FirebaseConfig::Instance->FirebaseStaticData->LivesData = MakeShared<LivesVariableValue>())->IsEnabled = true;
    if (!LivesFeature::Instance) Templates::Make("Lives/Home");
    for (int lost = 0; lost < 9; ++lost) LivesFeature::DecrementLives();
    OpenPopup(home.game);
    home.game.Tap("PlayBtn"), home.game.Pass(1);
    EXPECT_TRUE(StackExtension::IsContain(StackManager::Instance->PeekScreen(), "MoreLives")) << home.game.Seen();
    home.Rest();
    TimedPeriod::Lives.Grant(600);
    OpenPopup(home.game);
    home.game.Tap("PlayBtn");
    EXPECT_TRUE(home.game.Until(ProcessConfig::IsGameSceneActive));
}

TEST(LevelStart, TheExplanationOfBoostersHidesPlayAndClosesOnce) {
    AtHome home(12);
    OpenPopup(home.game);
    home.game.Tap("BoosterInfoButton"), home.game.Pass(0.4);
    EXPECT_FALSE(home.game.Sees("PlayBtn"));
    home.game.Tap("OkayBtn"), home.game.Back(), home.game.Pass(0.5);
    EXPECT_TRUE(home.game.Sees("PlayBtn") && !home.game.Sees("BoosterInfo"));
    home.game.Back(), home.game.Pass(0.5);
    EXPECT_FALSE(home.game.Sees("LevelStart"));
}

TEST(LevelStart, TheBasketShowsBeforeTheFirstTryOnly) {
    AtHome home(71);
    for (int attempt : {0, 1}) {
        ServerDataConfig::Data()->CurrentData->AttemptNumber = attempt;
        OpenPopup(home.game);
        EXPECT_EQ(home.game.Sees("BalloonBasketPrelevelPopupObject"), attempt == 0);
        home.game.Back(), home.game.Pass(0.5);
    }
}

TEST(LevelStart, TheSlicerMustBeTakenOnItsLevelAndNoBoostersFirstLevelHoldsThePlayer) {
    for (const int level : {11, 16, 41})
        Game::Live(
            [=](Game& game) {
                SCOPED_TRACE(level);
                AtHome home(game, level);
                OpenPopup(game), game.Pass(0.6);
                EXPECT_EQ(game.Sees("TutorialUI"), level == 16);
                game.Back(), game.Pass(0.5);
                EXPECT_EQ(game.Sees("LevelStart"), level == 16);
                EXPECT_EQ(game.Sees("Overlays"), level == 16);
                level == 16 ? game.Tap("Crumpled/Background") : OpenPopup(game);
                game.Pass(0.6);
                game.Tap("PlayBtn");
                EXPECT_TRUE(game.Until(ProcessConfig::IsGameSceneActive));
                game.Pass(0.1);
            },
            AtHome::Persistent);
}

TEST(LevelStart, TheDiceComeAsAGiftOnce) {
    AtHome home(12, nullptr, AtHome::WithPopups);
    ASSERT_TRUE(home.game.Until([&] { return home.game.Sees("DiceUnlockRewardPopup"); }));
    home.game.Pass(0.6), home.game.Back(), home.game.Pass(0.5);
    EXPECT_FALSE(home.game.Sees("LeaveGame"));
    home.Rest();
    EXPECT_TRUE(Player().hasUserSeenDiceBoosterPopup);
    home.Arrive(), home.Rest();
    const auto gifts = Told("reward_granted", "level_win");
    ASSERT_EQ(gifts.size(), 1u);
    EXPECT_EQ(gifts[0].value, FirebaseData::ConstantData()->DiceInfinitePowerTime);
}

// ---- The win streak ----

TEST(StreakPanel, IsAnnouncedThenShownButNotBeforeABonusLevel) {
    AtHome home(5);
    for (const auto& [level, shown] : {std::pair(5, ""), {39, "ForeshadowObject"}, {53, ""}, {42, "StreakObject"}}) {
        Player().CurrentLevelIndex = level, Player().HasSeenWildRushFTUI = true;
        OpenPopup(home.game);
        for (const std::string part : {"ForeshadowObject", "StreakObject"})
            EXPECT_EQ(home.game.Sees(part), part == shown) << level;
        home.game.Back(), home.game.Pass(0.5);
    }
}

TEST(StreakPanel, ShowsOnceWhatTheLastLevelDid) {
    struct Case {
        WinOrLose result;
        int streak;
        bool wasFull;
        const char *before, *after, *pouch;
        int ticks;
    };
    AtHome home(42);
    Game& game = home.game;
    for (const Case& one :
         {Case{WinOrLose::WIN, 1, false, "0/6", "1/6", "Pouch1", 1}, Case{WinOrLose::WIN, 4, false, "3/6", "4/6", "Pouch4", 1},
          Case{WinOrLose::WIN, 6, true, "6/6", "6/6", "Pouch6", 0}, Case{WinOrLose::LOSE, 4, false, "4/6", "0/6", "Pouch1", 4},
          Case{WinOrLose::LOSE, 0, false, "0/6", "0/6", "Pouch1", 0}}) {
        SCOPED_TRACE(std::string(one.before) + " to " + one.after);
        Player().LevelWinStreak = one.streak;
        ProcessConfig::Instance->UpdateScoreForWildRush = one.result;
        ProcessConfig::Instance->IsPersistingOnLastWildRushReward = one.wasFull;
        const size_t changes = Told("wild_rush").size();
        for (const char* first : {one.before, one.after}) {
            game.Tap("LevelBtn");
            EXPECT_TRUE(game.Sees(first));
            game.Pass(1.2);
            EXPECT_TRUE(game.Sees(one.after) && game.Sees(one.pouch));
            EXPECT_EQ(Player().LevelWinStreak, one.after[0] - '0');
            game.Back(), game.Pass(0.5);
        }
        EXPECT_EQ(Told("wild_rush").size() - changes, one.ticks > 0);
        EXPECT_EQ(std::ranges::count_if(Heard(), [](const std::string& name) { return name.find("ush") != name.npos; }),
                  one.ticks);
    }
}

TEST(StreakPanel, ALostStreakIsGoneBeforeABonusLevelToo) {
    AtHome home(53, [] {
        Player().LevelWinStreak = 3;
        ServerDataConfig::Data()->CurrentData->HasUserStartedLevel = true;
    });
    OpenPopup(home.game);
    EXPECT_FALSE(home.game.Sees("WildRush"));
    EXPECT_EQ(Player().LevelWinStreak, 0);
}

TEST(StreakPanel, ExplainsItselfOnceHoweverThatEnds) {
    AtHome home(42);
    Game& game = home.game;
    const std::function<void()> ends[] = {[&] { game.Tap("TipShade"); }, [&] { game.Back(); },
                                          [&] { game.Tap("WildRushInfoButton"); }};
    for (const auto& end : ends) {
        Player().HasSeenWildRushFTUI = false;
        OpenPopup(game);
        EXPECT_TRUE(game.Sees("WildRushFTUIObject"));
        end();
        home.Rest();
        OpenPopup(game);
        EXPECT_FALSE(game.Sees("WildRushFTUIObject") || game.Sees("InfoObject"));
        home.Rest();
    }
    EXPECT_EQ(Told("ftue", "level_prep").size(), 3u);
}

TEST(StreakPanel, APouchTellsWhatItHoldsUntilTheNextTouch) {
    AtHome home(42);
    Game& game = home.game;
    OpenPopup(game);
    game.Tap("PouchBtn"), game.Pass(0.6);
    EXPECT_TRUE(Told("ui_action", "wild_rush_reward").empty()) << "there is no pouch without a streak";
    Player().LevelWinStreak = 2;
    game.Tap("PouchBtn"), game.Pass(0.6);
    EXPECT_TRUE(game.Sees("PouchTooltips/PouchTip"));
    game.Tap("PouchBtn"), game.Pass(0.6);
    EXPECT_FALSE(game.Sees("PouchTooltips/PouchTip"));
    ASSERT_EQ(Told("ui_action", "wild_rush_reward").size(), 1u);
    EXPECT_EQ(Told("ui_action", "wild_rush_reward")[0].value, 2);
}
