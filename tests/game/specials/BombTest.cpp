#include "engine/ui/Text.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/updown/UpDown.h"
#include "tests/game/specials/Blockers.h"

static Ref<Bomb> BombOn(BlockerTable& table, int slot) { return table.At(slot)->Get<Bomb>(); }
static std::string Shown(BlockerTable& table, int slot) { return BombOn(table, slot)->TurnBasedBombCardCountdownText->Content(); }

TEST(Bomb, CountsEveryMoveOnceItLiesOpen) {
    BlockerTable table({12, 12, 6}, {1, 1, 1, 5},
                       R"("BC":[{"index":0,"maxMoves":5},{"index":1,"maxMoves":5}],"DependedOn":[{"index":1,"depend":[2]}])");
    table.Play(2);
    EXPECT_EQ(Shown(table, 0), "4");
    EXPECT_EQ(Shown(table, 1), "5");
    table.Turn();
    EXPECT_TRUE(BombOn(table, 0)->TurnBasedBombRedGlowObject->IsActive());
    EXPECT_FALSE(BombOn(table, 1)->TurnBasedBombRedGlowObject->IsActive());
    EXPECT_EQ(Logged("game_action", "value_change", "counter_bomb_card"), 3);
}

TEST(Bomb, IsDefusedByTheVeryLastMove) {
    BlockerTable table({6, 7, 12}, {1, 5}, R"("BC":[{"index":0,"maxMoves":1}])");
    table.Play(0);
    table.game.Pass(2);
    EXPECT_FALSE(Bombs::Instance->isEligibleForRevive);
    EXPECT_EQ(&table.Waste(), table.At(0).Get());
    table.Play(1);
    EXPECT_EQ(table.Board().GetMapCardCount(), 1);
}

TEST(Bomb, OnTheWastePileItsCardIsAPlainOne) {
    BlockerTable table({6, 12}, {1, 5}, R"("BC":[{"index":0,"maxMoves":3}],"IncrementalCards":[{"index":0,"Value":1}])");
    EXPECT_TRUE(table.At(0)->Get<UpDown>()->ArrowBorder->Object().IsActive());
    table.Play(0);
    EXPECT_EQ(&table.Waste(), table.At(0).Get());
    EXPECT_FALSE(table.At(0)->Get<UpDown>()->ArrowBorder->Object().IsActive());
}

TEST(Bomb, AsTheLastCardWinsTheLevelOnce) {
    BlockerTable table({6}, {1, 5}, R"("BC":[{"index":0,"maxMoves":3}])");
    table.Tap(*table.At(0));
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("Win"); }, 20));
    EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 13);
}

TEST(Bomb, AtZeroNoCardIsPlayedWhateverTheOthersShow) {
    BlockerTable table({12, 12, 12, 6, 7}, {1, 5},
                       R"("BC":[{"index":0,"maxMoves":1},{"index":1,"maxMoves":1},{"index":2,"maxMoves":9}])");
    table.Tap(*table.At(3));
    for (int i = 0; i < 12; i++) {
        table.game.Pass(0.1);
        table.At(4)->Card_Click();
    }
    EXPECT_TRUE(table.At(4)->IsOnTable());
    EXPECT_EQ(Logged("game_action", "explode", "counter_bomb_card"), 1);
}

TEST(Bomb, OffersToGoOnOnlyOnceAFullShieldHasBrokenAndTheCardUnderItIsFrozen) {
    BlockerTable table(
        {2, 3, 4, 9, 9, 12}, {9, 9, 1},
        R"("GBC":[{"index":3,"Value":1}],"GC":[{"index":0,"Value":3},{"index":1,"Value":3},{"index":2,"Value":3}],)"
        R"("FreezeCard":[4],"DependedOn":[{"index":4,"depend":[3]}],"BC":[{"index":5,"maxMoves":3}])");
    for (int slot : {0, 1}) table.Play(slot);
    table.Tap(*table.At(2));
    ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("BombRevive"); }, 20));
    EXPECT_FALSE(table.At(4)->Is_Folded);
    EXPECT_FALSE(table.game.Until([] { return !InputController::CanInput; }, 5)) << "its buttons are dead";
}

TEST(Bomb, InTheTalonItSwellsAndIsGone) {
    BlockerTable table({12}, {1, 1, 5}, "");
    const Ref<SceneObject> card = table.Board().Deck_Cards.back()->Object();
    Bombs::Instance->Run(Bombs::Instance->DeckCardBombAnim(card));
    table.game.Pass(1);
    EXPECT_TRUE(card->IsActive());
    EXPECT_FLOAT_EQ(card->Scale().x, 1.4f);
    table.game.Pass(0.4);
    EXPECT_FALSE(card->IsActive());
    EXPECT_EQ(card->Parent(), table.Board().Deck_Parent->Parent());
}
