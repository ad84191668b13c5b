#include "engine/ui/Text.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/screens/InputController.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/basket/BalloonView.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

struct Basket : testing::Test {
    Table table{OnAnAce({2, 9, 9, 9}, R"("IBBL":true,"BBCC":2,"RoapCards":[{"FirstIndex":1,"SecondIndex":0}])")};
    BalloonBasketGameLevelUI& basket = *BalloonBasketGameLevelUI::Instance;

    Basket() { table.game.Pass(1); }

    void Tap(int balloon, int rank) {
        basket.Balloons[balloon]->Card1->SetCard_Number(rank);
        basket.Balloons[balloon]->CopyCard();
        table.Tap(*basket.Balloons[balloon]->Card1);
    }
    int RedCards() { return table.Board().LevelPlayData->NumberOfRedCardsInAchieved(); }
    bool IsAchieved() { return table.Board().LevelPlayData->HasUserAchievedBalloonBasketReward; }
};

TEST_F(Basket, IsEarnedWithItsLastBalloon) {
    EXPECT_EQ(basket.GetActiveBalloonCards().Count(), 2);
    Tap(0, 7);
    EXPECT_EQ(table.Rules().invalidMoveCount, 1);

    Tap(0, 2);
    table.game.Pass(1);
    EXPECT_EQ(&table.Waste(), basket.Balloons[0]->Card2.Get());
    EXPECT_EQ(basket.GetActiveBalloonCards().Count(), 1);
    EXPECT_FALSE(IsAchieved());

    Tap(1, 3);
    table.game.Pass(1);
    EXPECT_FALSE(InputController::IsInputEnabled());
    table.game.Pass(2);
    EXPECT_TRUE(IsAchieved());
    EXPECT_TRUE(InputController::IsInputEnabled());
    EXPECT_TRUE(table.game.Sees("BalloonBasketHUDIcon"));
    EXPECT_EQ(table.Board().GetMapCardCount(), 4);
    EXPECT_EQ(Logged("game_move", "valid").Count(), 2);
    EXPECT_EQ(Logged("ui_viewed", "gift_basket_unlock").Count(), 1);
}

TEST_F(Basket, ABalloonBurstsOnlyWhenItsCardIsAccepted) {
    PlaySlot(table, 0, 0.2);  // a pair on a rope is on its way
    Tap(0, 3);
    table.game.Pass(2);
    EXPECT_EQ(basket.GetActiveBalloonCards().Count(), 2);
    EXPECT_TRUE(Logged("game_move", "valid").empty());
    Tap(0, 10);
    table.game.Pass(1);
    EXPECT_EQ(basket.GetActiveBalloonCards().Count(), 1);
}

TEST_F(Basket, TellsWhatItHoldsForThreeSecondsOrUntilATouch) {
    table.game.Tap("BalloonBasketButton");
    table.game.Pass(3);
    EXPECT_TRUE(table.game.Sees("x3"));
    table.game.Pass(0.8);
    EXPECT_FALSE(table.game.Sees("BalloonBasketTooltip"));

    table.game.Tap("BalloonBasketButton");
    table.game.Pass(0.6);
    table.Tap(*table.At(3));
    table.game.Pass(0.4);
    EXPECT_FALSE(table.game.Sees("BalloonBasketTooltip"));
}

TEST_F(Basket, AnUndoBlowsABalloonUpAgain) {
    Powers::Undos() = 5;
    basket.Balloons[0]->Card1->Card_Type = 1;
    const int redCards = RedCards();
    for (int time = 0; time < 2; time++) {
        Tap(0, 2);
        Powers::Rest(table);
        EXPECT_EQ(&table.Waste(), basket.Balloons[0]->Card2.Get());
        EXPECT_EQ(RedCards(), redCards + 1);
        Powers::Undo(table);
        EXPECT_EQ(basket.GetActiveBalloonCards().Count(), 2);
        EXPECT_EQ(RedCards(), redCards) << "which the top bar's event counts";
        EXPECT_EQ(table.Waste().Card_Number(), 1);
    }
}
