#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/input/Input.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/developer/HintPlayer.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/tutorial/SeenTutorials.h"
#include "tests/Game.h"
#include "tests/Payloads.h"
#include "tests/game/attempt/Seen.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/specials/Powers.h"

namespace {

bool IsReady() {
    return PassHome() && GameManager::Instance->Current_Game_State == Game_States::PLAY &&
           !BoardManager::Instance->Is_Card_Draw && !ProcessConfig::Instance->IsSceneUpdating;
}

// The app has started: a new player is taken to this level, one who was here before goes on by themselves.
void Begin(Game& game, int level = 0) {
    UseNoBuyIn(true);
    ASSERT_TRUE(game.Until(IsReady, 60)) << game.Seen();
    if (!level) return;
    ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = level;
    ServerConfig::Instance->ServerData->CurrentData->AttemptNumber = 0;
    ProcessConfig::Instance->LoadScene("ZovOrazi", false);
    ASSERT_TRUE(game.Until(IsReady, 60)) << game.Seen();
}

void Play(Game& game, int moves) {
    for (double seconds = 0; moves > 0 && seconds < 60; seconds += 0.1) {
        if (const Ref<Card> card = HintPlayer::NextCard()) {
            Input::Tap(Vector2(card->Object().WorldPosition()));
            moves--;
        }
        if (HintPlayer::IsWon() || HintPlayer::IsStuck()) break;
        game.Pass(0.1);
    }
}

// The home button. The system may end the app at any time after it.
void PutAway() { Engine::Pause(true); }

}

static void ExpectToGoOnWhereItWas(int level, int moves) {
    SCOPED_TRACE(level);
    Game::Live([=](Game& game) {
        Random::Seed(level);
        Begin(game, level);
        Play(game, moves);
        game.Pass(4);
        Files::Write("seen", Seen());
        PutAway();
    });
    Game::Live([=](Game& game) {
        Begin(game);
        game.Pass(3);
        EXPECT_EQ(Seen(), Files::Read("seen").value()) << level;
    });
}

TEST(ResumeTest, ALevelGoesOnWhereItWas) {
    for (int level = 12; level <= 60; level += 7) ExpectToGoOnWhereItWas(level, 3 + level % 7);
}

TEST(ResumeTest, BlockersAreAsTheyWere) {
    const std::pair<int, int> movesInLevel[] = {{61, 14}, {81, 3}, {101, 8}, {161, 6}, {251, 2}, {251, 22}, {301, 6}, {401, 3}};
    for (const auto& [level, moves] : movesInLevel) ExpectToGoOnWhereItWas(level, moves);
}

TEST(ResumeTest, WhatWasBoughtStaysPaidAndThePricesGoOnRising) {
    const auto account = [] {
        return fmt::format("\n{} coins, {} wild; next undo {}, next cards {}", Powers::Coins(), Powers::Wilds(),
                           ZovoraziUndo::CurrentCost(), ZovoraziPlusCards::CurrentCost());
    };
    Game::Live([=](Game& game) {
        Begin(game, 12);
        SeenTutorials::AddAll();
        Powers::Undos() = Powers::Wilds() = Powers::Fives() = 0;
        Powers::Coins() = 9000;
        const std::pair first(ZovoraziUndo::CurrentCost(), ZovoraziPlusCards::CurrentCost());
        for (const char* power : {"Wild_Card_Parent/Visual", "UndoBtn"}) {
            game.Pass(2);
            game.Tap(power);
        }
        game.Pass(2);
        ZovoraziPlusCards::Instance->OnPlusCardButtonClick();
        game.Pass(5);
        EXPECT_EQ(Powers::Coins(), 9000 - ZovoraziWildCard::CurrentCost() - first.first - first.second);
        EXPECT_GT(ZovoraziUndo::CurrentCost(), first.first);
        EXPECT_GT(ZovoraziPlusCards::CurrentCost(), first.second);
        Files::Write("seen", Seen() + account());
        PutAway();
    });
    Game::Live([=](Game& game) {
        Begin(game);
        game.Pass(3);
        EXPECT_EQ(Seen() + account(), Files::Read("seen").value());
        EXPECT_FALSE(game.Sees("UndoBtn"));

        // A purchase changes what is drawn, for the rest of the level.
        LevelManipulator::Instance->DeckCardManipulation(BoardManager::Instance->Deck_Cards.back());
        EXPECT_TRUE(std::ranges::any_of(AnalyticsSDK::Reported("game_action"), [](const AnalyticsSDK::ReportedEvent& event) {
            return event.Properties.kingdom == "extra_talon_modifier" && event.Properties.analyticsClass == "five_cards";
        }));
    });
}

class ResumeWithSpecials : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Level, ResumeWithSpecials, testing::Values(31, 71, 131, 201, 601, 1001),
                         testing::PrintToStringParamName());

TEST_P(ResumeWithSpecials, TheyAreAsTheyWereLeft) {
    const int level = GetParam();
    for (const int moves : {8, 20}) {
        SCOPED_TRACE(moves);
        Game::Live([=](Game& game) {
            Random::Seed(moves);
            Begin(game, level);
            Play(game, moves);
            game.Pass(12);
            Files::Write("seen", Seen() + SpecialsSeen());
            PutAway();
        });
        Game::Live([=](Game& game) {
            Begin(game);
            game.Pass(3);
            EXPECT_EQ(Seen() + SpecialsSeen(), Files::Read("seen").value());
        });
    }
}

struct LongResumeWithSpecials : testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Level, LongResumeWithSpecials, testing::Values(6, 31, 131, 201, 601, 1001),
                         testing::PrintToStringParamName());

// A key, a gem or a kite may be in the air. Whenever nothing fits, the waste card is made to.
TEST_P(LongResumeWithSpecials, ALevelLeftInTheMiddleOfAMoveCanBeWon) {
    const int level = GetParam();
    for (int seed = 0; seed < 36; seed++) {
        SCOPED_TRACE(seed);
        Game::Live([=](Game& game) {
            Random::Seed(seed);
            Begin(game, level);
            Play(game, 1 + seed % 12);
            game.Pass(Random::Between(0, 1.5));
            PutAway();
        });
        Game::Live([](Game& game) {
            Begin(game);
            for (int step = 0; step < 1000 && !HintPlayer::IsWon(); step++) {
                if (const Ref<Card> card = HintPlayer::NextCard(); card && card->IsOnTable())
                    Input::Tap(Vector2(card->Object().WorldPosition()));
                else if (const Ref<Card> waste = GameManager::Instance->Head_Card; card && waste)
                    waste->SetCard_Number(waste->Card_Number() % 13 + 1);
                game.Pass(0.1);
            }
            EXPECT_TRUE(HintPlayer::IsWon()) << Seen() << SpecialsSeen();
        });
    }
}

TEST(ResumeTest, ABasketKeepsItsBalloonsAndIsEarnedOnce) {
    for (const auto& [balloons, seconds] : {std::pair{1, 3.0}, {3, 0.1}, {3, 0.8}, {3, 5.0}}) {
        SCOPED_TRACE(seconds);
        Game::Live([=](Game& game) {
            Begin(game, 71);
            for (int i = 0; i < balloons; i++) {
                game.Pass(2);
                const Ref<Card> card = BalloonBasketGameLevelUI::Instance->GetActiveBalloonCards()[0];
                GameManager::Instance->Head_Card->SetCard_Number(card->Card_Number() % 13 + 1);
                Input::Tap(Vector2(card->Object().WorldPosition()));
            }
            game.Pass(seconds);
            PutAway();
        });
        Game::Live([=](Game& game) {
            Begin(game);
            game.Pass(5);
            const Ref<BalloonBasketGameLevelUI> basket = BalloonBasketGameLevelUI::Instance;
            EXPECT_EQ(basket ? basket->GetActiveBalloonCards().Count() : 0, 3 - balloons);
            EXPECT_EQ(BoardManager::Instance->LevelPlayData->HasUserAchievedBalloonBasketReward, balloons == 3);
            EXPECT_EQ(game.Sees("BalloonBasketHUDIcon"), balloons == 3);
        });
    }
}

// From the last card of a table to the first move on the next.
TEST(ResumeTest, ATrainRidesOnWheneverItWasLeft) {
    for (const double seconds : {0.1, 2.5, 5.5}) {
        SCOPED_TRACE(seconds);
        Game::Live([=](Game& game) {
            Random::Seed(1);
            Begin(game, 601);
            for (int move = 0; move < 30 && BoardManager::Instance->GetMapCardCount() > 0; move++) Play(game, 1);
            ASSERT_EQ(BoardManager::Instance->GetMapCardCount(), 0);
            game.Pass(seconds);
            PutAway();
        });
        Game::Live([=](Game& game) {
            Begin(game);
            game.Pass(12);
            EXPECT_EQ(TrainLevel::Instance->CurrentTrainSegment, 2);
            EXPECT_EQ(BoardManager::Instance->GetMapCardCount(), 9);
            EXPECT_TRUE(HintPlayer::NextCard());
        });
    }
}

// Whatever moves when the app is put away: the last move counts whole or not at all.
TEST(ResumeTest, AtAnyMomentNoCardIsLost) {
    const auto count = [] {
        return std::to_string(BoardManager::Instance->GetMapCardCount()) + " on the table, " +
               std::to_string(BoardManager::Instance->Deck_Cards.Count()) + " in the talon";
    };
    for (int level = 12; level <= 60; level += 8) {
        SCOPED_TRACE(level);
        Game::Live([=](Game& game) {
            Random::Seed(level);
            Begin(game, level);
            Play(game, 2 + level % 9);
            game.Pass(6);
            Files::Write("before", count());
            Play(game, 1);
            game.Pass(Random::Between(0, 1.5));
            PutAway();
            const std::string snapshot = Files::Read("GameState.bin").value();
            Engine::Pause(false);
            game.Pass(8);
            Files::Write("after", count());
            Files::Write("GameState.bin", snapshot);
            Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 1);
        });
        Game::Live([=](Game& game) {
            Begin(game);
            const std::string before = Files::Read("before").value(), after = Files::Read("after").value();
            EXPECT_TRUE(count() == before || count() == after) << level << ": " << count() << "\n" << before << "\n" << after;
        });
    }
}

// Lives that go on with level 12 after some moves. `between` happens while the app is closed.
static void ComeBackTo12(const std::function<void()>& between, const std::function<void()>& expect) {
    Game::Live([=](Game& game) {
        Begin(game, 12);
        Play(game, 5);
        game.Pass(4);
        Files::Write("seen", Seen());
        PutAway();
        between();
    });
    Game::Live([=](Game& game) {
        Begin(game);
        expect();
        EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 12);
    });
}

static bool IsAsItWas() { return Seen() == Files::Read("seen"); }
static bool IsAfresh() { return GameManager::Instance->moveNumber == 1 && BoardManager::Instance->Current_Cards.Count() == 1; }

TEST(ResumeTest, ADamagedLevelStartsAfresh) {
    const auto damage = [] {
        std::string bytes = Files::Read("GameState.bin").value();
        bytes[bytes.size() / 2] ^= 1;
        Files::Write("GameState.bin", bytes);
    };
    ComeBackTo12(damage, [] {
        EXPECT_TRUE(IsAfresh()) << Seen();
        ASSERT_EQ(AnalyticsSDK::Reported("save_state").size(), 1u);
        EXPECT_EQ(AnalyticsSDK::Reported("save_state")[0].Properties.value3, "Invalid hash");
    });
}

TEST(ResumeTest, ALevelThatWentOnIsGoneWithTheApp) {
    // The player came back to the app, which then crashed.
    ComeBackTo12([] { Engine::Pause(false); }, [] { EXPECT_TRUE(IsAfresh()) << Seen(); });
}

TEST(ResumeTest, ALevelComesBackTwice) {
    ComeBackTo12([] {},
                 [] {
                     EXPECT_TRUE(IsAsItWas());
                     PutAway();
                 });
    Game::Live([](Game& game) {
        Begin(game);
        EXPECT_TRUE(IsAsItWas());
        PutAway();
    });
    Game::Live([](Game& game) {
        Begin(game);
        EXPECT_TRUE(IsAfresh()) << Seen();
    });
}

TEST(ResumeTest, APauseWhileItComesBackLosesNothing) {
    ComeBackTo12([] {}, [] { PutAway(); });
    Game::Live([](Game& game) {
        UseNoBuyIn(true);
        ASSERT_TRUE(game.Until(
            [] { return GameManager::Instance && GameManager::Instance->Current_Game_State == Game_States::RESTORE; }, 60));
        EXPECT_FALSE(BoardManager::Instance->isLevelLoaded);
        PutAway();
    });
    Game::Live([](Game& game) {
        Begin(game);
        EXPECT_TRUE(IsAsItWas()) << Seen();
    });
}

TEST(ResumeTest, AWonLevelIsPaidThoughTheAppEnded) {
    constexpr auto reward = Constants::PlayerPrefsKeys::LEVEL_REWARD_COINS;
    Game::Live([=](Game& game) {
        Begin(game, 2);
        Play(game, 1000);
        ASSERT_TRUE(game.Until([&] { return game.Sees("NextBtn"); }, 40)) << game.Seen();
        ASSERT_GT(Preferences::GetInt(reward), 0);
        Files::Write("coins", std::to_string(ServerDataConfig::TotalCoins() + Preferences::GetInt(reward)));
    });
    for (int start = 0; start < 2; start++)
        Game::Live([=](Game& game) {
            Begin(game);
            EXPECT_EQ(std::to_string(ServerDataConfig::TotalCoins()), Files::Read("coins").value());
            EXPECT_EQ(Preferences::GetInt(reward), 0);
            EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 3);
        });
}
