#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <random>
#include <ranges>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateData.h"
#include "game/attempt/GameStateManager.h"
#include "game/cards/Special.h"
#include "game/cards/ThemeManager.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/Wallet.h"
#include "game/match/AIManager.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/freeze/FireCard.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/undo/UndoManager.h"
#include "tests/Payloads.h"
#include "tests/game/mixed/MixedLayout.h"
#include "tests/game/mixed/RandomPlayer.h"
#include "tests/game/specials/Powers.h"

using namespace Powers;

namespace {

// Many slots lie on half a unit, where the least drift would round the other way.
long Rounded(float value) { return std::lround(value + 0.13f); }

// The dots of the streak meter that show a suit.
std::string Dots() {
    std::string seen;
    for (const Ref<Image>& dot : StreakMeter::Instance->StreakDots)
        seen += dot->Object().IsActiveInScene() && dot->Object().Scale().x > 0.5f ? dot->Sprite() + " " : "- ";
    return seen;
}

// A shield looks the same under other cards.
bool IsHidden(const Card& card) { return card.Is_Folded || card.Get<Shield>(); }

// What a player who is interrupted now would find again.
std::string Noted(const BoardManager& board) {
    if (!GameStateManager::IsSaveStateApplicable()) return "";
    GameStateManager::SaveData();
    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 0);  // the next game is a new one
    GameStateData saved = *GameStateManager::GetData();
    const auto ids = [](const auto& cards, auto id) {
        return fmt::format("{}", fmt::join(cards | std::views::transform(id), " "));
    };
    EXPECT_EQ(ids(saved.TalonCards, &TalonCard::Id),
              ids(board.Deck_Cards, [](const Ref<Card>& card) { return card->Object().Id(); }));

    std::string seen = "\nnoted: table";
    std::ranges::sort(saved.BoardCards, {}, &BoardCard::CardIndex);
    for (const BoardCard& card : saved.BoardCards) {
        seen += fmt::format(" {}", card.CardIndex);
        // Ropes are tied anew from the layout.
        if (const Card& lying = *board.Initial_Map_Cards[card.CardIndex]; IsHidden(lying) || lying.IsRope) continue;
        seen += fmt::format("={}/{}({} {} {})", card.CardNumber, card.CardSuitType, card.ObstacleType, card.ObstacleValue,
                            card.ObstacleState);
    }
    seen += "\nnoted: waste";
    for (const HeadCard& card : saved.HeadCards) seen += fmt::format(" {}/{}", card.CardNumber, card.CardSuitType);
    seen += "\nnoted: run";
    for (int i = 0; i < saved.Streak.ItemCount; i++) seen += fmt::format(" {}", saved.Streak.GetItem(i));
    return seen + fmt::format("\nnoted: reward {} x{}, wallet {}", saved.Streak.RewardType, saved.Streak.RewardQuantity,
                              saved.WalletCoinCount);
}

// Each card from the bottom: which one it is, and the value that it has kept since it was drawn. Fire comes and goes with the ice
// on the table.
std::string Talon(const List<Ref<Card>>& cards) {
    std::string seen;
    for (const Ref<Card>& card : cards)
        if (!card->Get<FireCard>())
            seen += fmt::format("#{} {}\n", card->Object().Id(), card->Is_Revealed ? card->GetCardCode() : "");
    return seen;
}

bool IsPlain(const Card& card) { return !card.IsAnyWildCard() && !card.Is(Tool); }

// The talon once the moves above `records` are taken back. A drawn card returns to its top. The cards that leave it need not be
// those that came: a plus card takes the topmost, a reward the lowest, and both take plain cards only.
List<Ref<Card>> TalonAfterUndo(List<Ref<Card>> talon, int records) {
    const UndoManager& undo = *UndoManager::Instance;
    const auto takeFirst = [&talon](int count) {
        for (int i = 0; i < count; i++) talon.Remove(talon.Find([](const Ref<Card>& card) { return IsPlain(*card); }));
    };
    int rewards = undo.Reward_Undo_Data_Record.Count();
    for (const Undo_Data& move : undo.Undo_Data_Record | std::views::drop(records) | std::views::reverse) {
        if (move.Move_Type == MoveType::TalonDraw) {
            talon.Add(move.Card);
        } else if (move.Move_Type == MoveType::PlusCard) {
            std::ranges::reverse(talon);
            takeFirst(move.Card->Get<Plus>()->Plus_Card_Value);
            std::ranges::reverse(talon);
        } else if (move.IsMatch() && move.Streak == 4 && rewards > 0) {
            const Reward_Undo_Data& reward = undo.Reward_Undo_Data_Record[--rewards];
            takeFirst(reward.PlusCards.Count());
            if (reward.WildCard) talon.Remove(reward.WildCard);
        }
    }
    return talon;
}

// In a fan, and plain cards face down.
void ExpectTalonInOrder(const BoardManager& board) {
    const int count = board.Deck_Cards.Count();
    ASSERT_EQ(board.Deck_Parent->ChildCount(), count);
    for (int i = 0; i < count; i++) {
        const Card& card = *board.Deck_Cards[i];
        EXPECT_EQ(card.Object().Place(), i);
        EXPECT_NEAR(card.Object().Position().x, BoardManager::TalonPlace(i, count), 1) << i << " of " << count;
        if (IsPlain(card)) EXPECT_EQ(card.Card_Img->Sprite(), ThemeManager::Instance->Get_Card_Back()) << i;
    }
}

// What an undo must give back. A card that is turned for the first time gets its value only then, so the values of hidden cards
// are left out. Of the talon only the size is as before; TalonAfterUndo tells which cards it holds.
std::string Position(Table& table) {
    const BoardManager& board = table.Board();
    const GameManager& game = table.Rules();
    List<Ref<Card>> cards = board.Map_Cards;
    std::ranges::sort(cards, {}, [](const Ref<Card>& card) { return card->Card_Index; });
    std::string seen;
    for (const Ref<Card>& card : cards) {
        const SceneObject& object = card->Object();
        seen += fmt::format("{} {} at {} {} turn {} size {:.2f}{}{}\n",
                            IsHidden(*card) ? std::to_string(card->Card_Index) : card->GetCardCode(), card->Card_Img->Sprite(),
                            Rounded(object.Position().x), Rounded(object.Position().y), (Rounded(object.Angles().z) + 720) % 360,
                            object.Scale().x, card->IsOnTable() ? "" : " astray", card->IsOutsideOfViewArea ? " outside" : "");
        if (!IsHidden(*card)) seen += card->GetObstacleName().value_or("plain") + "\n";
        if (!card->Is_Folded && card->Get<Bomb>()) seen += fmt::format("fuse {}\n", card->Get<Bomb>()->CurrentTextValue);
    }
    const StreakReward& reward = *StreakRewardManager::Instance->Current_Reward->Get<StreakReward>();
    const PlayingScore& score = *PlayingScore::Instance;
    seen += fmt::format("talon {}\nwaste {} of {}\n", board.Deck_Cards.Count(), table.Waste().GetCardCode(),
                        board.Current_Cards.Count());
    seen += fmt::format("streak {} of {}, {} full\ndots {}\nreward {} x{}\n", StreakMeter::Instance->Streak,
                        PlayingScore::StreakCount(), StreakMeter::Instance->Streak_Total, Dots(), reward.ID.Get(),
                        reward.Value.Get());
    seen += fmt::format("wallet {}, {} for cards\nscore {}\nmistakes {}\nwild cards {}", Wallet::Instance->walletValue,
                        score.CardBonus, game.Score, score.CurrentLevelMistakeCounts, Wilds());
    return seen + Noted(board);
}

void Prepare(int seed) {
    Random::Seed(seed);
    UseNoBuyIn(seed % 2 == 0);
    Undos() = Wilds() = 500;
}

// At a win, an empty talon or a blast the game itself takes over.
bool IsNearTheEnd(const BoardManager& board) {
    const auto isAboutToBlow = [](const Ref<Card>& card) {
        const Ref<Bomb> bomb = card->Get<Bomb>();
        return bomb && bomb->HasBombStarted && bomb->CurrentTextValue <= 3;
    };
    return board.GetMapCardCount() <= 6 || board.Deck_Cards.Count() <= 1 || std::ranges::any_of(board.Map_Cards, isAboutToBlow);
}

// Plays at random, and often takes moves back, several in a row. Answers how many it took back.
int PlayAndUndo(Table& table, int seed, int steps) {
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
            const std::string talon = Talon(TalonAfterUndo(table.Board().Deck_Cards, history.back().records));
            Undo(table);
            if (moves.empty() && history.back().records > 0) {
                history.clear();  // the talon is too small for an earlier plus card
                continue;
            }
            EXPECT_EQ(Position(table), history.back().position) << "step " << step << ", " << NameOf(type);
            EXPECT_EQ(Talon(table.Board().Deck_Cards), talon) << "step " << step << ", " << NameOf(type);
            ExpectTalonInOrder(table.Board());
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

int PlayAndUndo(int level, int seed, int steps) {
    SCOPED_TRACE(fmt::format("level {}, seed {}", level, seed));
    Table table(level, [seed] { Prepare(seed); });
    return PlayAndUndo(table, seed, steps);
}

// A layout that mixes several specials
int PlayAndUndoMixed(int seed, int steps) {
    const MixedLayout mix(seed);
    const auto has = [&mix](const char* kind) { return mix.Kinds.Contains(kind); };
    // Leaves and thefts aren't taken back, nor the kite that a gem card has cut.
    if (has("blocker lock") || has("pirate") || (has("gems") && has("kites"))) return 0;
    SCOPED_TRACE(fmt::format("seed {} with {}", seed, fmt::join(mix.Kinds, ", ")));
    const std::string layout = ToDocument(mix.Layout).Text();
    Table table(layout.substr(1, layout.size() - 2), [seed] { Prepare(seed); });
    return PlayAndUndo(table, seed, steps);
}

// Plain, and then with the specials that these levels introduce
const auto Levels = testing::Values(12, 6, 13, 21, 31, 41, 51, 61, 71, 81, 101, 131, 161, 201, 251, 301, 401, 601, 801, 1001);

struct RandomUndo : testing::TestWithParam<int> {};
struct LongRandomUndo : RandomUndo {};
struct LongMixedUndo : RandomUndo {};

}

TEST_P(RandomUndo, GivesBackTableTalonAndStreak) { EXPECT_GT(PlayAndUndo(GetParam(), GetParam() / 10, 60), 0); }

TEST_P(LongRandomUndo, GivesBackTableTalonAndStreak) {
    int undone = 0;
    for (int seed = 1; seed <= 40; seed++) undone += PlayAndUndo(GetParam(), seed, 80);
    EXPECT_GT(undone, 50);
    fmt::print("level {}: {} undos\n", GetParam(), undone);
}

// FIRST_DEAL=50000 tries other layouts than the usual.
TEST_P(LongMixedUndo, GivesBackTableTalonAndStreak) {
    const char* offset = std::getenv("FIRST_DEAL");
    const int first = (offset ? std::atoi(offset) : 0) + 50 * GetParam();
    int undone = 0;
    for (int seed = first; seed < first + 50; seed++) undone += PlayAndUndoMixed(seed, 80);
    EXPECT_GT(undone, 50);
    fmt::print("{} undos\n", undone);
}

TEST_P(LongRandomUndo, AHastyPlayerLeavesNoCardAstray) {
    for (int seed = 1; seed <= 30 && !HasFailure(); seed++) {
        Table table(GetParam(), [seed] { Prepare(seed); });
        RandomPlayer player(table.game, seed);
        player.Play(40);
        if (player.Rest()) ExpectTalonInOrder(table.Board());
        EXPECT_FALSE(HasFailure()) << "seed " << seed << "\n" << player.Story();
    }
}

INSTANTIATE_TEST_SUITE_P(, RandomUndo, Levels, testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(, LongRandomUndo, Levels, testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(, LongMixedUndo, testing::Range(0, 24));
