#include <algorithm>

#include "engine/Engine.h"
#include "game/attempt/GivingUp.h"
#include "game/win/LevelWin.h"
#include "tests/Payloads.h"
#include "tests/game/specials/boosters/Boosted.h"

namespace {

auto WithStreak(int streak, int unlockLevel = 5) {
    return [=] {
        UsePayload("wild_rush", fmt::format(R"({{"LevelStart": {}}})", unlockLevel));
        Player().LevelWinStreak = streak;
    };
}

const std::string Layout = SideBySide({4, 10}, {1, 1, 1, 1, 7});

struct Pouch : testing::TestWithParam<std::tuple<int, int, int>> {};  // wins, cards, wild ones among them

}

TEST_P(Pouch, PutsTheCardsOfItsTierIntoTheTalon) {
    const auto [streak, cards, wild] = GetParam();
    Table table(Layout, WithStreak(streak));
    table.game.Pass(1);
    const List<Ref<Card>>& talon = table.Board().Deck_Cards;
    ASSERT_EQ(talon.Count(), 4 + cards);
    EXPECT_EQ(std::ranges::count_if(talon, [](const Ref<Card>& card) { return card->Is_WildCard; }), wild);
    EXPECT_EQ(std::ranges::count_if(talon, [](const Ref<Card>& card) { return !card->HasLayoutValue; }), cards);
    for (int i = 0; i < talon.Count(); i++) {
        EXPECT_EQ(talon[i]->Object().Place(), i);
        EXPECT_NEAR(talon[i]->Object().Position().x, BoardManager::TalonPlace(i, talon.Count()), 0.1);
    }
    EXPECT_EQ(Reported("wild_rush", "reward_spawn").size(), cards > 0);
    table.Draw();
    EXPECT_EQ(talon.Count(), 3 + cards);
}
INSTANTIATE_TEST_SUITE_P(Streaks, Pouch,
                         testing::Values(std::tuple{0, 0, 0}, std::tuple{1, 1, 0}, std::tuple{3, 3, 0}, std::tuple{4, 3, 1},
                                         std::tuple{6, 3, 3}));

TEST(WinStreak, GrowsUpToTheFullestPouch) {
    for (const int streak : {4, 5, 6}) {
        Table table(Layout, WithStreak(streak));
        LevelWin::Instance->OnLevelComplete();
        EXPECT_EQ(Player().LevelWinStreak, std::min(streak + 1, 6));
    }
}

TEST(WinStreak, AResumedLevelGetsNoSecondPouch) {
    for (const bool isFirst : {true, false})
        Game::Live(
            [isFirst](Game& game) {
                Table table(game, 45, [] {
                    UseNoBuyIn(true);
                    WithStreak(5)();
                });
                EXPECT_EQ(Reported("wild_rush", "reward_spawn").size(), isFirst);
                EXPECT_EQ(
                    std::ranges::count_if(table.Board().Deck_Cards, [](const Ref<Card>& card) { return card->Is_WildCard; }), 2);
                Engine::Pause(true);
            },
            Table::Persistent);
}

TEST(WinStreak, RunsOutOnTheLevelFailedPopup) {
    Table table(Layout, WithStreak(4));
    Game& game = table.game;
    GivingUp::Instance->OnExitButtonClick(false, false);
    EXPECT_TRUE(game.Until([&] { return game.Sees("4/6"); }));
    EXPECT_TRUE(game.Until([&] { return game.Sees("0/6"); }, 2));
    EXPECT_EQ(Reported("wild_rush", "rank_dec").at(0).value2, 4);

    game.Tap("WildRushInfoButton"), game.Pass(0.6);
    EXPECT_TRUE(game.Sees("Win levels on the 1st try to start levels with additional cards"));
    game.Tap("OkayBtn"), game.Pass(0.6);
    game.Tap("LevelFailPlayButton"), game.Pass(0.5);
    EXPECT_EQ(Player().LevelWinStreak, 0);
}

TEST(WinStreak, IsOnlyAnnouncedBeforeItsLevel) {
    Table table(Layout, WithStreak(1, 40));
    UsePayload("event_foreshadow", R"({"IsEnabled": true})");
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 4);
    GivingUp::Instance->OnExitButtonClick(false, false);
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("Unlocks at level 40!"); }));
    EXPECT_FALSE(table.game.Sees("1/6"));
}
