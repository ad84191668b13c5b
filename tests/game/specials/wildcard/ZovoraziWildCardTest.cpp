#include "game/specials/wildcard/ZovoraziWildCard.h"

#include <gtest/gtest.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/specials/PowerBadge.h"
#include "tests/Payloads.h"
#include "tests/game/specials/Powers.h"

using namespace Powers;

TEST(WildCard, ComesFromStockThenForCoinsAndNotWithoutThem) {
    for (const bool isNoBuyIn : {true, false}) {
        Table table(Row(7, 5));
        UseNoBuyIn(isNoBuyIn);
        const PowerBadge& badge = *ZovoraziWildCard::Instance->Badge;
        const int price = ZovoraziWildCard::CurrentCost();
        Wilds() = 1;
        Coins() = price;
        Rest(table);
        EXPECT_TRUE(badge.Count->IsActiveInScene() && !badge.Cost->IsActive());

        PlayWild(table);
        EXPECT_TRUE(table.Waste().Is_WildCard);
        EXPECT_EQ(std::pair(Wilds(), Coins()), std::pair(0, price));
        EXPECT_TRUE(badge.Cost->IsActiveInScene() && !badge.Count->IsActive());

        Play(table, 4);
        PlayWild(table);
        EXPECT_TRUE(table.Waste().Is_WildCard);
        EXPECT_EQ(Coins(), 0);
        EXPECT_EQ(table.Rules().WildCardCount, 1);
        EXPECT_EQ(ZovoraziWildCard::CurrentCost(), price);

        Play(table, 2);
        PlayWild(table);
        EXPECT_FALSE(table.Waste().Is_WildCard);
        EXPECT_EQ(AnalyticsSDK::Reported("game_move").back().Properties.analyticsClass, "coin_purchase_fail");
    }
}

TEST(WildCard, IsNotBoughtBeforeItsPriceIsOnIt) {
    Table table(Row(7, 5), [] { Wilds() = 1; });
    Rest(table);
    const int coins = Coins();
    const auto tapWild = [&] { table.Tap(*table.Board().Wild_Card_Parent->Child(0)->Get<Card>()); };
    tapWild();
    table.game.Pass(0.4);
    table.Tap(*table.At(4));
    table.game.Pass(0.4);
    tapWild();
    Rest(table);
    EXPECT_EQ(std::pair(Wilds(), Coins()), std::pair(0, coins));
    PlayWild(table);
    EXPECT_EQ(Coins(), coins - ZovoraziWildCard::CurrentCost());
}

TEST(WildCard, LiesInItsSlotFromLevelFiveOn) {
    for (const auto [level, isThere] : {std::pair{2, false}, {4, false}, {5, true}}) {
        Table table(level);
        Rest(table);
        const Ref<SceneObject> card = table.Board().Wild_Card_Parent->Child(0);
        EXPECT_EQ(card && card->IsActiveInScene(), isThere) << level;
        EXPECT_EQ(ZovoraziWildCard::Instance->Badge->Count->IsActiveInScene(), isThere) << level;
    }
}
