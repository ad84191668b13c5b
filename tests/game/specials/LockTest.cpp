#include "game/developer/HintPlayer.h"
#include "game/specials/lock/BlockerLock.h"
#include "game/specials/lock/TrapLock.h"
#include "tests/game/specials/Blockers.h"

static Ref<TrapLock> LockOn(BlockerTable& table, int slot) { return table.At(slot)->Get<TrapLock>(); }

TEST(Lock, TakesTheWasteCardAndLeavesAPlainCard) {
    BlockerTable table({6, 7, 12}, {1, 1, 5}, R"("LockedCards":[1])");
    EXPECT_TRUE(LockOn(table, 1)->Lock->IsActive());
    table.Play(1);
    EXPECT_TRUE(LockOn(table, 1)) << "a 5 doesn't open a 7";

    table.Play(0);
    table.Play(1);
    EXPECT_FALSE(LockOn(table, 1));
    EXPECT_EQ(table.At(1)->ColorCardParent->ChildCount(), 0);
    EXPECT_TRUE(table.At(1)->IsOnTable());
    EXPECT_EQ(table.Waste().Card_Number(), 5);
    EXPECT_EQ(table.Talon(), 2);
    EXPECT_EQ(Logged("game_move", "remove_obstacle", "trap_card"), 1);
}

TEST(Lock, ShowsWhenItsCardTurnsUp) {
    BlockerTable table({7, 6, 12}, {1, 5}, R"("LockedCards":[0],"DependedOn":[{"index":0,"depend":[1]}])");
    EXPECT_FALSE(LockOn(table, 0)->Lock);
    table.Play(1);
    EXPECT_TRUE(LockOn(table, 0)->Lock->IsActive());
    EXPECT_EQ(LockOn(table, 0)->LockImage->Alpha(), 1);
}

TEST(Lock, TheTalonReplacesTheOnlyWasteCard) {
    BlockerTable table({6, 12}, {1, 7, 5}, R"("LockedCards":[0])");
    table.Play(0);
    EXPECT_EQ(table.Waste().Card_Number(), 7);
    EXPECT_EQ(table.Talon(), 1);
    table.Play(0);
    EXPECT_FALSE(table.At(0)->IsOnTable());
}

TEST(Lock, WaitsForAWasteCardThatIsStillFlying) {
    BlockerTable table({6, 7, 12}, {1, 5}, R"("LockedCards":[1])");
    table.Tap(*table.At(0));
    table.game.Pass(0.1);
    table.Play(1);
    EXPECT_FALSE(LockOn(table, 1));
    EXPECT_EQ(table.Waste().Card_Number(), 5);
}

TEST(Lock, TheVeryLastWasteCardLeavesThePlayerOutOfMoves) {
    BlockerTable table({6, 2, 13, 4}, {5}, R"("LockedCards":[0])");
    table.Tap(*table.At(0));
    table.game.Pass(1.6);
    EXPECT_TRUE(table.Waste().Is_BlankCard);
    EXPECT_TRUE(HintPlayer::IsStuck());
    for (int slot = 0; slot < 4; slot++) table.Rules().Check_Card(table.At(slot), false);
    table.game.Pass(0.2);
    EXPECT_EQ(table.Board().GetMapCardCount(), 4);
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("End_Game_Btn") || table.game.Sees("WantToContinueCanvas"); }));
}

TEST(BlockerLock, OpensAlsoWhenItsLastLeafLandsWithTheTap) {
    BlockerTable table({6, 12}, {1, 5}, R"("BlockerLockedCards":[0])");
    table.At(0)->Card_Click();
    table.At(0)->Get<BlockerLock>()->ConertBlockCardIntoLockCard();
    table.Settle();
    EXPECT_FALSE(LockOn(table, 0));
    EXPECT_TRUE(table.At(0)->IsOnTable());
}

TEST(BlockerLock, MayBeTheOnlyWayOn) {
    BlockerTable table({6, 12}, {5}, R"("BlockerLockedCards":[0])");
    EXPECT_FALSE(HintPlayer::IsStuck());
    EXPECT_EQ(HintPlayer::NextCard(), table.At(0));
}

TEST(BlockerLock, ThrowsALeafWithEachMoveAndEndsAsAPlainLock) {
    BlockerTable table({12, 9, 9, 9, 9, 9}, {1, 1, 1, 1, 5}, R"("BlockerLockedCards":[0])");
    const auto locked = [&] {
        return std::ranges::count_if(table.Board().Map_Cards, [](auto card) { return bool(card->template Get<TrapLock>()); });
    };
    for (int leaves : {1, 2}) {
        table.Turn();
        EXPECT_EQ(locked(), leaves);
    }
    table.Turn();
    EXPECT_EQ(locked(), 4);
    EXPECT_FALSE(table.At(0)->Get<BlockerLock>());
    EXPECT_TRUE(LockOn(table, 0)->Lock->IsActive());
}

TEST(BlockerLock, WithNothingToLockItBecomesAPlainLockAtOnce) {
    BlockerTable table({12, 9}, {1, 1, 5}, R"("BlockerLockedCards":[0],"LockedCards":[1])");
    table.Turn();
    EXPECT_TRUE(LockOn(table, 0));
    EXPECT_FALSE(table.At(0)->Get<BlockerLock>());
}

// The second card of a pair would open its lock instead of following the first, and the pair's move would never end.
TEST(BlockerLock, SparesTiedCards) {
    BlockerTable table({12, 9, 4}, {1, 1, 1, 5}, R"("BlockerLockedCards":[0],"RoapCards":[{"FirstIndex":1,"SecondIndex":2}])");
    table.Turn();
    EXPECT_FALSE(LockOn(table, 1) || LockOn(table, 2));
    EXPECT_TRUE(LockOn(table, 0)) << "with nothing to lock it becomes a plain lock";
}
