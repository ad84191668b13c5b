#include <fmt/format.h>
#include <fmt/ranges.h>

#include <filesystem>

#include "engine/Engine.h"
#include "engine/content/Content.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "game/attempt/GameStateManager.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/match/StreakReward.h"
#include "game/specials/freeze/FireCard.h"
#include "tests/Payloads.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

// A level may be closed between any two frames. So what would be saved changes from one whole state to the next, however long a
// special takes for it: a lock is open and its waste card gone, or neither.

using namespace Powers;

namespace {

std::string Saved() {
    GameStateManager::SaveData();
    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 0);  // the level goes on
    const GameStateData& saved = *GameStateManager::GetData();
    List<std::string> table;
    for (const BoardCard& card : saved.BoardCards)
        table.Add(fmt::format("{}:{}.{}", card.CardIndex, card.ObstacleType, card.CardNumber));
    return fmt::format(
        "station {}, table {}, waste {}, talon {}, move {}, streak {}, owned {} coins {} undos {} wild cards {} fives",
        saved.TrainLevelSegmentIndex, fmt::join(table, " "), saved.HeadCards.Count(), saved.TalonCards.Count(), saved.MoveNumber,
        saved.Streak.ItemCount, Coins(), Undos(), Wilds(), Fives());
}

struct Case {
    const char* what;
    std::string layout;
    void (*act)(Table&);
    int states;  // from before it to its end
    void (*prepare)(Table&) = [](Table&) {};
};

void TapFirst(Table& table) { table.Tap(*table.At(0)); }
void DrawOne(Table& table) { table.Draw(); }

void FillMeter(Table& table) { FillMeterFor(table, StreakReward::ExtraCards, 3); }

const Case cases[] = {
    {"a match", OnAnAce({2, 9}, ""), TapFirst, 2},
    {"a plus card under the match",
     OnAnAce({2, 9, 9}, R"("DependedOn":[{"index":1,"depend":[0]}],"PlusCards":[{"index":1,"Value":3}])"), TapFirst, 3},
    {"a pair on a rope", OnAnAce({2, 9, 5}, R"("RoapCards":[{"FirstIndex":1,"SecondIndex":0}])"), TapFirst, 2},
    {"a lock", OnAnAce({2, 9}, R"("LockedCards":[0])"), TapFirst, 2},
    {"a cloth", OnAnAce({9, 2, 9}, R"("ColorCards":[{"index":0,"Value":2}],"CSM":[{"Index":1,"Suit":2}])"), TapFirst, 2,
     [](Table& table) { Play(table, 1); }},
    {"a bomb", OnAnAce({2, 9}, R"("BC":[{"index":0,"maxMoves":5}])"), TapFirst, 2},
    {"an arrow card beside the match", OnAnAce({2, 9}, R"("IncrementalCards":[{"index":1,"Value":1}])"), TapFirst, 2},
    {"the last gem of a shield",
     OnAnAce({4, 2, 3, 9, 9},
             R"("GBC":[{"index":3,"Value":1}],"GC":[{"index":0,"Value":3},{"index":1,"Value":3},{"index":2,"Value":3}])"),
     TapFirst, 3, [](Table& table) { Play(table, 1), Play(table, 2); }},
    {"a key that finds its door",
     OnAnAce({2, 7, 7, 9},
             R"("DependedOn":[{"index":1,"depend":[0]}],"FishCards":[{"index":1,"Value":1},{"index":2,"Value":2}])"),
     TapFirst, 3},
    {"the reward of a full meter", OnAnAce({6, 2, 3, 4, 5, 9}, ""), TapFirst, 2, FillMeter},
    {"an undo of that", OnAnAce({6, 2, 3, 4, 5, 9}, ""), [](Table& table) { table.game.Tap("UndoBtn"); }, 2,
     [](Table& table) {
         FillMeter(table);
         Play(table, 0);
         Undos() = 1;
     }},
    {"an undo of a match", OnAnAce({2, 9}, ""), [](Table& table) { table.game.Tap("UndoBtn"); }, 2,
     [](Table& table) {
         Play(table, 0);
         Undos() = 1;
     }},
    {"an undo of a plus card",
     OnAnAce({2, 9, 9}, R"("DependedOn":[{"index":1,"depend":[0]}],"PlusCards":[{"index":1,"Value":3}])"),
     [](Table& table) { table.game.Tap("UndoBtn"); }, 2,
     [](Table& table) {
         Play(table, 0);
         Undos() = 1;
     }},
    {"a wild card", OnAnAce({9, 9}, ""), [](Table& table) { table.Tap(*table.Board().Wild_Card_Parent->GetBelow<Card>()); }, 2},
    {"fire", OnAnAce({9, 9}, R"("FreezeCard":[0])"), DrawOne, 3,
     [](Table& table) {
         while (!table.Board().Deck_Cards.back()->Get<FireCard>()) Draw(table);
     }},
    {"a key and a door that end a train's table",
     OnAnAce({2, 7, 7}, R"("DependedOn":[{"index":1,"depend":[0]}],"FishCards":[{"index":1,"Value":1},{"index":2,"Value":2}])") +
         R"(,"ExtraSegments":[{)" + Spread({9, 9}) + "}]",
     TapFirst, 4},
    {"a draw", OnAnAce({9, 9}, ""), DrawOne, 2},
    {"a windmill", OnAnAce({9, 9, 8}, R"("DependedOn":[{"index":2,"depend":[0]}])"), DrawOne, 3,
     [](Table& table) { table.Board().Deck_Cards.back()->SetWindMill(); }},
    {"a leaf of a blocker lock", OnAnAce({9, 9, 8}, R"("BlockerLockedCards":[0])"), DrawOne, 2},
    {"an undo of a pair on a rope", OnAnAce({2, 9, 5}, R"("RoapCards":[{"FirstIndex":1,"SecondIndex":0}])"),
     [](Table& table) { table.game.Tap("UndoBtn"); }, 2,
     [](Table& table) {
         Play(table, 0);
         Undos() = 1;
     }},
    {"five more cards for coins", Spread({9, 9}, R"("NumberOfDeckCards":1,"DeckFirstCard":0)"),
     [](Table& table) { table.game.Tap("Plus5Button"); }, 2,
     [](Table& table) {
         Fives() = Wilds() = 0;
         Coins() = 100'000;
         EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("WantToContinueCanvas"); }));
         table.game.Pass(1);
     }},
};

struct WholeSteps : testing::TestWithParam<Case> {};

}

TEST_P(WholeSteps, AreAllThatIsEverSaved) {
    const Case& one = GetParam();
    Table table(one.layout, [] { UseNoBuyIn(true); });
    Rest(table);
    one.prepare(table);
    Rest(table);
    List<std::string> states{Saved()};
    one.act(table);
    for (int frame = 0; frame < 900; frame++) {
        if (const std::string now = Saved(); now != states.back()) states.Add(now);
        table.game.Pass(1 / 60.0);
    }
    EXPECT_EQ(states.Count(), one.states) << one.what << "\n" << fmt::format("{}", fmt::join(states, "\n"));
}

INSTANTIATE_TEST_SUITE_P(, WholeSteps, testing::ValuesIn(cases));

// Those of the match that filled the meter arrive while its reward still flies.
TEST(MixedFaults, ALevelThatIsLeftKeepsTheCoinsOnTheirWay) {
    Table table(OnAnAce({6, 2, 3, 4, 5, 9}, ""), [] { UseNoBuyIn(true); });
    FillMeterFor(table, StreakReward::Coins, 50);
    const auto saved = [] { return Saved(), GameStateManager::GetData()->WalletCoinCount; };
    int most = saved();
    const int before = most;
    TapFirst(table);
    for (int frame = 0; frame < 300; frame++) {
        const int now = saved();
        ASSERT_GE(now, most) << frame;
        most = now;
        table.game.Pass(1 / 60.0);
    }
    EXPECT_GT(most, before + 50);
}

// What follows by itself from a move follows also when the level was closed in between.
TEST(MixedFaults, KitesLeaveATableWithoutOpenCardsAlsoAfterAResume) {
    const std::string layout =
        OnAnAce({2, 7}, R"("kb":[{"ct":"_2x2","cp":[-130,0],"kbc":[1],"kbk":[{"pos":[0,0],"tp":"rank","val":"12"}]}])");
    for (const bool isBack : {false, true})
        Game::Live(
            [=](Game& game) {
                Table table(game, 12, [&] {
                    UseNoBuyIn(true);
                    std::filesystem::create_directories(Files::Folder() + "/own/levels");
                    Files::Write("own/levels/Level_12.json", R"({"en":"MAP","data":{)" + layout + "}}");
                    Content::AddRoot(Files::Folder() + "/own");
                });
                if (!isBack) PlaySlot(table, 0, 0.2);
                if (!isBack) return Engine::Pause(true);
                EXPECT_FALSE(table.At(0)->IsOnTable());
                EXPECT_TRUE(game.Until([&] { return !table.At(1)->IsCardUnderCloud; }));
            },
            Table::Persistent);
}
