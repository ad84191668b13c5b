#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <set>

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardSceneReferences.h"
#include "game/dashboard/DashboardScore.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/developer/Words.h"
#include "game/foundation/Settings.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/Animating.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/signin/LoginConfig.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/store/Shopping.h"

namespace {

using ServerDataConfig::Player;
ServerDataConfig::CurrentUpdatedData& Attempt() { return *ServerDataConfig::Data()->CurrentData; }
DashboardUI& View() { return *DashboardUI::Instance; }

bool isQueueStuck = false;
ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return isQueueStuck; });

}

TEST(HomeWallet, TellsTheTotalsAfterEachChange) {
    using Told = std::tuple<int, int, int, float>;
    AtHome home(5);
    DashboardScore& wallet = *DashboardScore::Instance;
    std::optional<Told> told;
    DashboardScore::OnScoreUpdate.Add(
        &wallet, [&](int coins, int stars, int trophies, float seconds) { told = {coins, stars, trophies, seconds}; });
    const std::pair<std::function<void()>, Told> cases[] = {
        {[&] { wallet.AddCoins(5, 2); }, {25, 3, 12, 2}},   {[&] { wallet.AddCoinsViaCheat(5); }, {25, 3, 12, 1.25f}},
        {[&] { wallet.DeductCoins(30); }, {-10, 3, 12, 1}}, {[&] { wallet.DecreaseCoins(30); }, {0, 3, 12, 1}},
        {[&] { wallet.AddStars(2); }, {20, 5, 12, 1}},      {[&] { wallet.DeductStar(4); }, {20, -1, 12, 1}},
        {[&] { wallet.AddTrophy(3); }, {20, 3, 15, 1}},     {[&] { wallet.SetTrophy(5); }, {20, 3, 5, 1}}};
    for (const auto& [change, expected] : cases) {
        Player().TotolCoins = 20, Player().TotolStars = 3, Player().TotalTrophies = 12;
        change();
        EXPECT_EQ(told, expected);
    }
    told.reset();
    wallet.AddCoinsSilently(100);
    EXPECT_FALSE(told);
    EXPECT_EQ(Player().TotolCoins, 120);
}

TEST(HomeScreen, TheLatestCountOfCoinsWins) {
    AtHome home(5, [] { Player().TotolCoins = 1000; });
    EXPECT_EQ(View().CoinText->Content(), "1,000");
    DashboardScore::Instance->AddCoins(9000, 3);
    home.game.Pass(1);
    EXPECT_TRUE(View().TotalCoins > 1000 && View().TotalCoins < 10000);
    DashboardScore::Instance->DeductCoins(500);
    home.game.Pass(3);
    EXPECT_EQ(View().CoinText->Content(), "9,500");
}

TEST(HomeScreen, TheCoinsMayStayWhileTheBarsFade) {
    AtHome home(5);
    home.game.Pass(0.5);
    const Vector3 place = View().CoinButton->Object().WorldPosition();
    for (const bool hasCoins : {false, true}) {
        View().FadeOut(hasCoins);
        home.game.Pass(0.5);
        EXPECT_EQ(home.game.Sees("CoinButton"), !hasCoins);
        EXPECT_FALSE(home.game.Sees("SettingsBtn") || home.game.Sees("LevelBtn"));
        View().FadeIn(hasCoins);
        home.game.Pass(0.5);
        EXPECT_TRUE(home.game.Sees("SettingsBtn") && home.game.Sees("LevelBtn"));
        EXPECT_EQ(View().Coins->Parent(), View().Headers);
        EXPECT_EQ(View().CoinButton->Object().WorldPosition(), place);
    }
    // The end of a fade that was cut short doesn't take them away.
    View().FadeIn(false);
    home.game.Pass(0.2);
    View().FadeOut(false);
    home.game.Pass(1);
    EXPECT_TRUE(home.game.Sees("CoinButton"));
}

TEST(HomeScreen, IconsLeaveNoGapAndFillTheOuterColumnFirst) {
    AtHome home(2);
    const Ref<SceneObject> side = View().Headers->Find("LeftIcons");
    std::vector<Ref<SceneObject>> icons;
    for (int i = 0; i < 7; ++i) icons.push_back(Templates::Make("kit/HomeIcon", side));
    icons[1]->SetActive(false);
    home.game.Pass(0.1);
    EXPECT_EQ(icons[0]->Position(), Vector3(0, 0, 0));
    EXPECT_EQ(icons[2]->Position(), Vector3(0, -190, 0));
    EXPECT_EQ(icons[5]->Position(), Vector3(0, -760, 0));
    EXPECT_EQ(icons[6]->Position(), Vector3(160, 0, 0));
}

TEST(HomeScreen, NothingOpensOverWhatStandsThereWithoutTheScreenStack) {
    using enum PopupName;
    for (const PopupName shown : {INFINITE_DICE_REWARD, TASK_TUTORIAL})
        Game::Live([=](Game& game) {
            AtHome home(game, 12);
            DashboardAutoOpen::Instance->AddNondelayableEvent(shown);
            game.Pass(1);
            DashboardAutoOpen::Instance->AddNondelayableEvent(RATING_POPUP);
            game.Pass(40);
            EXPECT_TRUE(DashboardAutoOpen::IsCurrent(shown)) << NameOf(shown) << game.Seen();
        });
}

TEST(HomeScreen, ALevelThatWasBegunAndNotWonIsLost) {
    for (const bool wasBegun : {false, true})
        Game::Live(
            [=](Game& game) {
                AtHome home(game, 12, [=] {
                    Attempt().HasUserStartedLevel = wasBegun;
                    Preferences::SetInt("game_state_save_success", 1);
                });
                EXPECT_EQ(ProcessConfig::Instance->UpdateScoreForWildRush, wasBegun ? WinOrLose::LOSE : WinOrLose::EMPTY);
                EXPECT_EQ(Attempt().ResetSkyDashCurrentMilestoneOnLevelLose, wasBegun);
                EXPECT_EQ(Preferences::GetInt("game_state_save_success"), 0);
            },
            AtHome::Persistent);
}

TEST(HomeScreen, AStreakIsLostAlsoWhenTheGameEndedBeforeThePlayerGotHome) {
    AtHome home(45, [] {
        Player().LevelWinStreak = 3;
        Attempt().HasUserStartedLevel = false;  // the castle has taken the level
        Attempt().ResetSkyDashCurrentMilestoneOnLevelLose = true;
    });
    home.game.Tap("LevelBtn");
    home.game.Pass(2);
    EXPECT_EQ(Player().LevelWinStreak, 0);
}

TEST(HomeScreen, SetsUpTheStoreWhichStillDeliversWhenItsListIsReadAnew) {
    AtHome home(5, [] { NetworkData::SetIsOnline(true); });
    const int coins = Player().TotolCoins;
    ASSERT_TRUE(home.game.Until(StoreConfig::IsInitialized));
    Shopping::TapWhenReady(home.game, "ShopBtn");
    Shopping::AwaitRest(home.game);
    UseBuiltInPayloads();
    Shopping::Ask(home.game, "dozarodev_coins_1");
    Shopping::PayAndCollect(home.game);
    EXPECT_GT(Player().TotolCoins, coins);
}

TEST(HomeScreen, OnlyDevelopersJumpAndOnlyToALevel) {
    AtHome home(12, [] { Attempt().AttemptNumber = 3; });
    const Ref<TextField> field = View().Footers->Find("LoadingLevelText")->Get<TextField>();
    const auto jump = [&](const char* typed) {
        field->SetValue(typed);
        View().UpdateCurrentLevel();
        return ServerDataConfig::CurrentLevelIndex();
    };
    EXPECT_FALSE(home.game.Sees("LoadingLevelText") || home.game.Sees("TestingControls"));
    EXPECT_EQ(jump("30"), 12);
    Settings::Set("internal_build", "yes");
    for (const char* none : {"", "x", "3x", "0", "-4", "99999"}) EXPECT_EQ(jump(none), 12) << none;
    EXPECT_EQ(jump("30"), 30);
    EXPECT_TRUE(home.game.Sees("Level 30"));
    EXPECT_EQ(Attempt().AttemptNumber, 0);
}

TEST(HomeScreen, TheBackKeyAsksWhetherToLeaveAndTakesItBack) {
    AtHome home(12);
    for (int times = 0; times < 2; ++times) {
        home.game.Back(), home.game.Pass(0.5);
        EXPECT_TRUE(home.game.Sees("LeaveBtn"));
        times ? home.game.Back() : home.game.Tap("StayBtn");
        home.game.Pass(0.5);
        EXPECT_FALSE(home.game.Sees("LeaveBtn"));
    }
}

TEST(HomeScreen, WhoIsInAHurryGoesOnWhileTheStarOfTheLastLevelFlies) {
    const auto afterWin = [] {
        RewardController::SetStarWaiting();
        ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_WIN;
    };
    AtHome home(47, afterWin, AtHome::WithPopups);
    home.game.Pass(0.3);
    ASSERT_TRUE(DashboardConfig::Instance->isLevelWinRewardAnimationInProcess);
    home.game.Tap("LevelBtn");
    home.game.Pass(1);
    EXPECT_TRUE(home.game.Sees("LevelStart"));
}

TEST(HomeScreen, ComingBackToTheGameAsksWhatIsDue) {
    AtHome home(12);
    Preferences::SetInt("hasUserSeenDiceBoosterPopup", 0);
    home.game.BeAway(0.1);
    EXPECT_EQ(ProcessConfig::Instance->GetCurrentTrigger(), TriggerName::FOREGROUND);
    home.Rest();
    EXPECT_EQ(Preferences::GetInt("hasUserSeenDiceBoosterPopup"), 1);
    EXPECT_FALSE(home.game.Sees("LevelStart"));
}

TEST(HomeScreen, ASignInFromTheProfileEndsThereInPlaceOfWhatIsDue) {
    const auto signIn = [] { LoginConfig::isSameUserAfterLogin = LoginConfig::isLoginTriedFromProfile = true; };
    AtHome home(42, signIn, AtHome::WithPopups);
    home.game.Pass(1);
    EXPECT_TRUE(home.game.Sees("FBSignInSuccess"));
    EXPECT_EQ(ServerDataConfig::GetCurrentUserProfileInfo()->AvatarID, "Avatar_FB_button");
    EXPECT_FALSE(LoginConfig::isSameUserAfterLogin || DashboardAutoOpen::Instance->CheckAnyEventPending());
    home.Rest();
}

TEST(HomeScreen, ASecondOneOfAKindRemovesItself) {
    AtHome home(5);
    const auto first = std::tuple(DashboardUI::Instance, DashboardScore::Instance, DashboardSceneReferences::Instance);
    const Ref<SceneObject> view = SceneObject::Create("View"), wallet = SceneObject::Create("Wallet"),
                           list = SceneObject::Create("List");
    view->Add<DashboardUI>(), wallet->Add<DashboardScore>(), list->Add<DashboardSceneReferences>();
    EXPECT_FALSE(view || wallet || list->Get<DashboardSceneReferences>());
    EXPECT_EQ(first, std::tuple(DashboardUI::Instance, DashboardScore::Instance, DashboardSceneReferences::Instance));
}

// Pressed in a hurry, the back key asks whether to leave just when the next popup is about to come.
TEST(HomeScreen, ThreePressesOfTheBackKeyBetweenTwoPopupsHideNoneOfThem) {
    AtHome home(47);
    Game& game = home.game;
    const auto sees = [&](const char* name) {
        return game.Until([&] { return game.Sees(name) && !ProcessConfig::IsBusy(); }, 3);
    };
    std::set<std::string> answered;
    for (int timing = 0; timing < 40; ++timing) {
        DashboardAutoOpen::Instance->AddNondelayableEvent(PopupName::RATING_POPUP);
        ASSERT_TRUE(sees("Rating")) << timing;
        DashboardAutoOpen::Instance->AddNondelayableEvent(PopupName::RATING_POPUP);
        game.Back();
        game.Pass(0.02 * timing);
        for (int presses = 0; presses < 3; ++presses) game.Back(), game.Pass(timing % 2 ? 0.1 : 0.25);
        game.Pass(1);
        const auto open = std::ranges::count_if(StackManager::Instance->Stacks, [](auto& one) { return one->IsActiveInScene(); });
        EXPECT_LE(open, 1) << timing << game.Seen();
        if (game.Sees("LeaveGame")) {
            const char* answer = std::array{"StayBtn", "CloseBtn", "the back key"}[answered.size() % 3];
            game.Sees(answer) ? game.Tap(answer) : game.Back();
            answered.insert(answer);
            EXPECT_TRUE(game.Until([&] { return !game.Sees("LeaveGame"); }, 1)) << answer;
        }
        home.Rest();
    }
    EXPECT_EQ(answered.size(), 3u);
}

TEST(HomeScreen, TheAnswerNoClosesTheQuestionItself) {
    AtHome home(12);
    StackManager::Instance->OpenLeavePanel();
    home.game.Pass(0.5);
    const Ref<SceneObject> above = SceneObject::Create("Above");
    StackManager::Instance->PushScreen(above);
    home.game.Tap("LeaveGame/StayBtn");
    home.game.Pass(0.5);
    EXPECT_FALSE(home.game.Sees("LeaveGame"));
    EXPECT_EQ(StackManager::Instance->PeekScreen(), above);
}

TEST(HomeScreen, WanderingFindsWhatHoldsThePlayer) {
    const std::function<void()> faults[] = {[] { InputController::Instance->DisableInput(); },
                                            [] {
                                                static std::optional<Animating> endless;
                                                endless.emplace();
                                            },
                                            [] {
                                                isQueueStuck = true;
                                                DashboardAutoOpen::Instance->AddNondelayableEvent(PopupName::RATING_POPUP);
                                            }};
    for (const auto& fault : faults)
        Game::Live(
            [&](Game& game) {
                AtHome home(game, 5);
                // Other features have ways of their own into a level.
                View().Headers->SetActive(false);
                for (SceneObject* one : View().Footers->Children()) one->SetActive(one == View().LevelButtonObject.Get());
                fault();
                std::string complaint;
                const Running walk = Start([](std::string& complaint) -> Task<> {
                    try {
                        co_await Words::Wander(1, 1000);
                    } catch (const std::runtime_error& stuck) {
                        complaint = stuck.what();
                    }
                }(complaint));
                game.Until([&] { return fault(), !walk; }, 600);  // so that no tap happens to mend it
                EXPECT_NE(complaint, "");
            },
            AtHome::Persistent);
}
