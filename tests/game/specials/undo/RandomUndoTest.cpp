#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <random>

#include "engine/data/Random.h"
#include "engine/ui/Image.h"
#include "game/hud/Wallet.h"
#include "game/match/AIManager.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/specials/undo/UndoManager.h"
#include "tests/Payloads.h"
#include "tests/game/mixed/RandomPlayer.h"
#include "tests/game/specials/Powers.h"

using namespace Powers;

namespace {

// Many slots lie on half a unit, where the least drift would round the other way.
long Rounded(float value) { return std::lround(value + 0.13f); }

// What an undo must give back. A card that is turned for the first time gets its value only then, so the values of hidden cards
// are left out; cards that a reward or a plus card takes back need not be those that it gave, so the talon is counted.
std::string Position(Table& table) {
    const BoardManager& board = table.Board();
    const GameManager& game = table.Rules();
    List<Ref<Card>> cards = board.Map_Cards;
    std::ranges::sort(cards, {}, [](const Ref<Card>& card) { return card->Card_Index; });
    std::string seen;
    for (const Ref<Card>& card : cards) {
        const SceneObject& object = card->Object();
        seen += fmt::format("{} {} at {} {} turn {} size {:.2f}{}{}\n",
                            card->Is_Folded ? std::to_string(card->Card_Index) : card->GetCardCode(), card->Card_Img->Sprite(),
                            Rounded(object.Position().x), Rounded(object.Position().y), (Rounded(object.Angles().z) + 720) % 360,
                            object.Scale().x, card->IsOnTable() ? "" : " astray", card->IsOutsideOfViewArea ? " outside" : "");
        if (!card->Is_Folded) seen += card->GetObstacleName().value_or("plain") + "\n";
        if (!card->Is_Folded && card->IsBombCard) seen += fmt::format("fuse {}\n", card->CurrentTextValue);
    }
    const StreakReward& reward = *StreakRewardManager::Instance->Current_Reward->Get<StreakReward>();
    return seen + fmt::format(
                      "talon {} with {} wild, {} lying there\nwaste {} of {}\nstreak {} of {}, {} full\nreward {} x{}\n"
                      "wallet {}\nscore {}\nwild cards {}",
                      board.Deck_Cards.Count(),
                      std::ranges::count_if(board.Deck_Cards, [](const Ref<Card>& card) { return card->Is_WildCard; }),
                      board.Deck_Parent->ChildCount(), table.Waste().GetCardCode(), board.Current_Cards.Count(), game.Streak,
                      PlayingScore::StreakCount(), game.Streak_Total, reward.ID.Get(), reward.Value.Get(),
                      Wallet::Instance->walletValue, game.Score, Wilds());
}

void Prepare(int seed) {
    Random::Seed(seed);
    UseNoBuyIn(seed % 2 == 0);
    Undos() = Wilds() = 500;
}

// At a win, an empty talon or a blast the game itself takes over.
bool IsNearTheEnd(const BoardManager& board) {
    const auto isAboutToBlow = [](const Ref<Card>& card) { return card->HasBombStarted && card->CurrentTextValue <= 3; };
    return board.GetMapCardCount() <= 6 || board.Deck_Cards.Count() <= 1 || std::ranges::any_of(board.Map_Cards, isAboutToBlow);
}

// Plays at random, and often takes moves back, several in a row. Answers how many it took back.
int PlayAndUndo(int level, int seed, int steps) {
    SCOPED_TRACE(fmt::format("level {}, seed {}", level, seed));
    Table table(level, [seed] { Prepare(seed); });
    Rest(table);
    std::mt19937 dice(seed);
    const List<Undo_Data>& moves = UndoManager::Instance->Undo_Data_Record;
    struct Before {
        std::string position;
        int records;
    };
    List<Before> history;
    int undone = 0;

    for (int step = 0; step < steps && !testing::Test::HasFailure(); step++) {
        const bool isNearTheEnd = IsNearTheEnd(table.Board());
        const unsigned whim = dice() % 100;
        if (!history.empty() && (whim < 35 || isNearTheEnd)) {
            const MoveType type = moves.back().Move_Type;
            Undo(table);
            if (moves.empty() && history.back().records > 0) {
                history.clear();  // the talon is too small for an earlier plus card
                continue;
            }
            EXPECT_EQ(Position(table), history.back().position) << "step " << step << ", " << NameOf(type);
            EXPECT_EQ(Undos(), 500 - ++undone);
            history.pop_back();
            continue;
        }
        if (isNearTheEnd) break;

        const Before before{Position(table), moves.Count()};
        List<Ref<Card>> playable = AIManager::Instance->Get_Hint_Card(table.Waste(), false);
        playable.AddAll(AIManager::Instance->Get_Matching_Balloon_Cards(table.Waste()));
        if (!playable.empty() && whim < 94)
            table.Tap(*playable[dice() % playable.Count()]);
        else if (whim % 2 == 0 && !table.Waste().Is_WildCard)
            table.Tap(*table.Board().Wild_Card_Parent->Child(0)->Get<Card>());
        else
            table.Draw();
        const Ref<Card> oldest = moves.empty() ? nullptr : moves[0].Card;
        Rest(table);
        if (moves.empty() || (oldest && moves[0].Card != oldest))
            history.clear();  // it can't be taken back
        else if (moves.Count() > before.records)
            history.Add(before);
    }
    return undone;
}

// Plain, and then with the specials that these levels introduce
const auto Levels = testing::Values(12, 6, 13, 21, 31, 41, 51, 61, 71, 81, 101, 131, 161, 201, 251, 301, 401, 601, 801, 1001);

struct RandomUndo : testing::TestWithParam<int> {};
struct LongRandomUndo : RandomUndo {};

}

TEST_P(RandomUndo, GivesBackTableTalonAndStreak) { EXPECT_GT(PlayAndUndo(GetParam(), GetParam() / 10, 60), 0); }

TEST_P(LongRandomUndo, GivesBackTableTalonAndStreak) {
    int undone = 0;
    for (int seed = 1; seed <= 40; seed++) undone += PlayAndUndo(GetParam(), seed, 80);
    EXPECT_GT(undone, 50);
    fmt::print("level {}: {} undos\n", GetParam(), undone);
}

TEST_P(LongRandomUndo, AHastyPlayerLeavesNoCardAstray) {
    for (int seed = 1; seed <= 30 && !HasFailure(); seed++) {
        Table table(GetParam(), [seed] { Prepare(seed); });
        RandomPlayer player(table.game, seed);
        player.Play(40);
        player.Rest();
        EXPECT_FALSE(HasFailure()) << "seed " << seed << "\n" << player.Story();
    }
}

INSTANTIATE_TEST_SUITE_P(, RandomUndo, Levels, testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(, LongRandomUndo, Levels, testing::PrintToStringParamName());
