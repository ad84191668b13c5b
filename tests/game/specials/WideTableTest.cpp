#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/lock/BlockerLock.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/scroll/ViewArea.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

// Cards from the Two upwards at these places, over an Ace.
static std::string Wide(const List<int>& places, const std::string& more) {
    List<std::string> texts;
    List<int> values;
    for (int x : places) {
        texts.Add(fmt::format("\"({},0)\"", x));
        values.Add(values.Count() + 1);
    }
    return fmt::format(R"("NumOfCards":{},"CardPosition":[{}],"CardRotation":[{}],"MapSequence":[{}],"IsScrollableLevel":1,)"
                       R"("NumberOfDeckCards":6,"DeckFirstCard":0,{})",
                       places.Count(), fmt::join(texts, ","), fmt::join(List<int>(places.size(), 0), ","), fmt::join(values, ","),
                       more);
}

TEST(WideTable, ACloudStaysOverItsCardsWhenOneScrollOvertakesAnother) {
    Table table(Wide({-560, -300, -100, 200, 1500},
                     R"("kb":[{"ct":"_2x2","cp":[200,0],"kbc":[3],"kbk":[{"pos":[0,0],"tp":"rank","val":"11"}]}])"));
    table.game.Pass(2);
    PlaySlot(table, 0, 0.15);
    PlaySlot(table, 1, 0.65);
    ASSERT_FALSE(table.At(1)->IsOnTable());
    EXPECT_TRUE(ViewArea::IsLevelScrolling);
    table.game.Pass(1);
    EXPECT_NEAR(KiteBlockerManager::Instance->KiteBlockersInGame[0]->Object().WorldPosition().x,
                table.At(3)->Object().WorldPosition().x, 1);
}

// Without this nothing would be left in view, and nothing would ever move the table again.
TEST(WideTable, MovesOnWhenItsLastCardInViewLeavesDuringAScroll) {
    Table table(
        Wide({-560, -430, -300, -170, 0, 1500},
             R"("GBC":[{"index":4,"Value":1}],"GC":[{"index":0,"Value":4},{"index":1,"Value":4},{"index":2,"Value":4}])"));
    for (int slot : {0, 1}) Powers::Play(table, slot);
    PlaySlot(table, 2, 2.2);
    table.Tap(*table.At(3));
    ASSERT_TRUE(table.game.Until([&] { return !table.At(4)->IsOnTable(); }));
    ASSERT_TRUE(ViewArea::IsLevelScrolling);
    EXPECT_TRUE(table.game.Until([&] { return !table.At(5)->IsOutsideOfViewArea; }));
}

// A key and its door leave by themselves, and only then the cloud comes into view.
TEST(WideTable, KitesThatComeIntoViewOverTheLastCardsLeave) {
    Table table(Wide({-560, -430, 1500},
                     R"("FishCards":[{"index":0,"Value":1},{"index":1,"Value":2}],)"
                     R"("kb":[{"ct":"_2x2","cp":[1500,0],"kbc":[2],"kbk":[{"pos":[0,0],"tp":"rank","val":"11"}]}])"));
    EXPECT_TRUE(table.game.Until([&] { return !table.At(2)->Is_Folded; }));
}

TEST(WideTable, ACardWhoseLockOpensScrollsWithTheOthers) {
    for (const char* lock : {"LockedCards", "BlockerLockedCards"}) {
        Table table(Wide({-560, -300, 300, 100, 900}, fmt::format("\"{}\":[2]", lock)));
        table.game.Pass(2);
        PlaySlot(table, 0, 0.25);
        PlaySlot(table, 1, 0.35);
        ASSERT_TRUE(ViewArea::IsLevelScrolling);
        ASSERT_FALSE(ViewArea::IsThereAnyCardOutside_ViewArea()) << "or a further scroll would take it along";
        PlaySlot(table, 2, 3);
        EXPECT_FALSE(table.At(2)->Get<BlockerLock>() || table.At(2)->Get<TrapLock>());
        EXPECT_NEAR(table.At(2)->Object().Position().x - table.At(3)->Object().Position().x, 200, 1) << lock;
    }
}

TEST(WideTable, APairIsHeldAgainWhenAnUndoTakesOneOfItOutOfView) {
    Table table(Wide({-560, 0, 800}, R"("RoapCards":[{"FirstIndex":2,"SecondIndex":1}])"));
    Powers::Undos() = 5;
    table.game.Pass(1);
    const RopeManager& rope = *table.At(1)->ropeManager;
    Powers::Play(table, 0);
    EXPECT_TRUE(rope.IsCardMove);
    Powers::Undo(table);
    EXPECT_TRUE(table.At(2)->IsOutsideOfViewArea);
    EXPECT_FALSE(rope.IsCardMove);
}
