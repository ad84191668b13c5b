#include "game/specials/freeze/FireCard.h"
#include "game/specials/freeze/Fires.h"
#include "game/specials/freeze/Ice.h"
#include "tests/Payloads.h"
#include "tests/game/specials/Blockers.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

static int Fires(BlockerTable& table) {
    return static_cast<int>(
        std::ranges::count_if(table.Board().Deck_Cards, [](const Ref<Card>& card) { return bool(card->Get<FireCard>()); }));
}

TEST(Freeze, EachCardThatFreezesBringsItsFire) {
    BlockerTable table({7, 7, 6, 12}, {1, 1, 1, 1, 5},
                       R"("FreezeCard":[0,1],"DependedOn":[{"index":0,"depend":[2]},{"index":1,"depend":[2]}])");
    EXPECT_EQ(Fires(table), 0);
    table.Tap(*table.At(2));
    table.game.Pass(2);
    EXPECT_FALSE(InputController::CanInput);
    table.Settle();
    EXPECT_EQ(Fires(table), 2);
    EXPECT_FALSE(table.Board().Deck_Cards.back()->Get<FireCard>());
    table.Play(0);
    EXPECT_TRUE(table.At(0)->IsOnTable()) << "it would match, but is frozen";

    while (table.At(0)->Get<Ice>()) table.Turn();
    EXPECT_TRUE(table.At(1)->Get<Ice>());
    EXPECT_FALSE(table.At(0)->Object().Find("Ice"));
    EXPECT_EQ(Fires(table), 1);
    EXPECT_FALSE(table.Waste().Get<FireCard>());
    EXPECT_EQ(Logged("game_action", "remove_obstacle", "frozen_card"), 1);
}

TEST(Freeze, ATalonOfOneCardGetsItsFireBelow) {
    BlockerTable table({7, 12}, {6, 1}, R"("FreezeCard":[0])");
    ASSERT_EQ(table.Talon(), 2);
    table.Turn();
    table.Turn();
    table.Play(0);
    EXPECT_FALSE(table.At(0)->IsOnTable());
}

TEST(Freeze, FireWithNothingToThawBurnsOut) {
    BlockerTable table({7, 2}, {1}, R"("FreezeCard":[0])");
    table.At(0)->Get<Ice>()->TakeOff();
    table.Turn();
    EXPECT_EQ(table.Waste().Card_Number(), 1);
    table.Play(1);
    EXPECT_FALSE(table.At(1)->IsOnTable());
}

// A lock takes the waste card, and the fire turns up by itself.
TEST(Freeze, FireAsTheLastCardLeavesThePlayerOutOfMoves) {
    for (const bool isNoBuyIn : {false, true}) {
        Table table(Spread({9, 2, 12}, R"("FreezeCard":[0],"LockedCards":[1],"NumberOfDeckCards":1,"DeckFirstCard":0)"),
                    [isNoBuyIn] {
                        UseNoBuyIn(isNoBuyIn);
                        Powers::Player().IsExtraCardsActivated = true;
                    });
        Powers::Rest(table);
        ASSERT_TRUE(Fires::Instance->isAllCardFire());
        table.Tap(*table.At(1));
        EXPECT_TRUE(table.game.Until([&] { return table.Waste().Is_BlankCard; }));
        EXPECT_FALSE(table.At(0)->Get<Ice>());
        EXPECT_TRUE(table.game.Until([&] { return table.game.Sees(isNoBuyIn ? "WantToContinueCanvas" : "+5_Btn"); }));
    }
}

TEST(Freeze, ACardThatLeavesBeforeItsFireComesGetsNoneAndHoldsNothingUp) {
    BlockerTable table({7, 7, 6, 12}, {1, 1, 5},
                       R"("FreezeCard":[0,1],"DependedOn":[{"index":0,"depend":[2]},{"index":1,"depend":[2]}])");
    table.Tap(*table.At(2));
    ASSERT_TRUE(table.game.Until([&] { return Fires::Instance->FlipFreezeCardList.Count() == 2; }));
    table.Board().TakeOffTable(table.At(1), table.Rules().DiscardedCardsParent);
    table.Settle();
    EXPECT_EQ(Fires(table), 1);
}

TEST(Freeze, ItsBubbleComesOnceAndIsInNobodysWay) {
    BlockerTable table({7, 7, 6, 12}, {1, 1, 5}, R"("FreezeCard":[0,1],"DependedOn":[{"index":1,"depend":[2]}])");
    ASSERT_TRUE(table.game.Sees("SpecialTip"));
    table.game.Find("SpecialTip")->SetWorldPosition(table.At(2)->Object().WorldPosition());
    table.Play(2);
    EXPECT_EQ(Fires(table), 2);
    EXPECT_FALSE(table.game.Sees("SpecialTip"));
}
