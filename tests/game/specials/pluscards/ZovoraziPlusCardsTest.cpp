#include "game/hud/TalonTray.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"

#include <gtest/gtest.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/GivingUp.h"
#include "game/cards/CardsManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/Popups.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/pluscards/AddedCards.h"
#include "tests/Payloads.h"
#include "tests/game/match/Cards.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/store/Shopping.h"

using namespace Powers;

static void SpendTalon(Table& table) {
    while (!table.Board().Deck_Cards.empty() && !testing::Test::HasFailure()) Draw(table);
}

TEST(PlusFive, ComesFromStockThenAtARisingPrice) {
    Table table(Row(7, 1));
    UseNoBuyIn(false);
    const int first = FirebaseData::GetLevelCostData(12).FirstPlusFiveCardCost;
    const int second = first + int(first * FirebaseData::StaticRemoteData::GetEconomyData()->xNextPlusCards);
    Fives() = 1;
    Coins() = first + second;
    EXPECT_FALSE(table.game.Sees("+5_Btn"));

    for (const int coinsLeft : {first + second, second, 0}) {
        SpendTalon(table);
        table.game.Picture("plus-five-" + std::to_string(coinsLeft) + ".png");
        table.game.Tap("+5_Btn");
        Rest(table);
        EXPECT_EQ(table.Board().Deck_Cards.Count(), 5);
        EXPECT_EQ(std::pair(Fives(), Coins()), std::pair(0, coinsLeft));
        EXPECT_FALSE(table.game.Sees("+5_Btn"));
    }

    // Who can't pay can still end the level.
    SpendTalon(table);
    table.game.Tap("+5_Btn");
    Shopping::LeaveStore(table.game);
    Rest(table);
    EXPECT_TRUE(table.Board().Deck_Cards.empty());
    EXPECT_EQ(AnalyticsSDK::Reported("game_move").back().Properties.analyticsClass, "coin_purchase_fail");
    table.game.Tap("End_Game_Btn");
}

TEST(PlusFive, IsOfferedAgainToWhoStaysInALevelWithoutATalon) {
    Table table(Row(7, 1));
    UseNoBuyIn(false);
    SpendTalon(table);
    ZovoraziPlusCards::Instance->OnHide();
    Extends::OpenPopup(GivingUp::Instance->LeaveGame);
    table.game.Pass(1.2);
    table.game.Tap("StayBtn");
    table.game.Pass(0.6);
    EXPECT_TRUE(!table.game.Sees("StayBtn") && table.game.Sees("+5_Btn")) << table.game.Seen();
}

TEST(PlusFive, WithoutBuyInOnlyABonusLevelShowsItAndThereItIsFree) {
    for (const bool isBonus : {false, true}) {
        Table table(Row(7, 2));
        UseNoBuyIn(true);
        table.Rules().IsBonusLevel = isBonus;
        ZovoraziPlusCards& offer = *ZovoraziPlusCards::Instance;
        offer.LevelStart();
        offer.OnShow(false);
        Rest(table);
        ASSERT_EQ(offer.PlusCards->IsActiveInScene(), isBonus);
        if (!isBonus) continue;

        const std::pair before(Fives(), Coins());
        SpendTalon(table);
        table.game.Tap("BonusLevelPlusCards");
        Rest(table);
        EXPECT_EQ(table.Board().Deck_Cards.Count(), 5);
        EXPECT_EQ(std::pair(Fives(), Coins()), before);
    }
}

TEST(PlusFive, DuringABlastNothingIsPaidAndNothingIsHeld) {
    Table table(Row(7, 1));
    const int owned = Fives();
    Bombs::Instance->IsBombAnimationRunning = true;
    ZovoraziPlusCards::Instance->OnPlusCardButtonClick();
    EXPECT_EQ(Fives(), owned);

    // As the ad's three cards are asked for
    TalonTray::Instance->IsPlusFiveCardsAdding = true;
    AddedCards::Instance->AddCards(3);
    Bombs::Instance->IsBombAnimationRunning = false;
    Rest(table);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 1);
}

// They are announced before they arrive, as the cards that lie ready. Another card may take one of those.
TEST(PlusFive, AreInTheInterruptedLevelOnce) {
    Table table(Row(7, 1), [] { UseNoBuyIn(true); });
    TalonTray::Instance->IsPlusFiveCardsAdding = true;
    AddedCards::Instance->AddCards(5);
    CardsManager::Instance->GetReusableCard(table.Board().Animation_Parent);
    Rest(table);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 6);
    GameStateManager::SaveData();
    EXPECT_EQ(GameStateManager::GetData()->TalonCards.Count(), 6);
}

TEST(PlusCards, OneThatNothingCoversGivesItsCardsWhenTheLevelBegins) {
    Table table(Row(3, 2, R"("PlusCards":[{"index":1,"Value":3}])"));
    EXPECT_TRUE(table.game.Until([&] { return table.Board().Deck_Cards.Count() == 5; }, 3));
    Rest(table);
    EXPECT_TRUE(table.At(0)->IsOnTable());
    EXPECT_FALSE(table.At(1)->IsOnTable());
    Become(*table.At(2), "3S");
    EXPECT_TRUE(table.PlayToTheEnd());
}
