#include "game/playerdata/PaidOrders.h"

#include <gtest/gtest.h>

#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"

using ServerDataConfig::PaidOrder, ServerDataConfig::ServerData;

namespace {

// The record of a device: an order's number is its id and its time. The packs that it gives count its coins.
struct Device {
    Shared<ServerData> record = SavedRecord::New();

    void Buy(int number) { PaidOrders::Add(*record, {std::to_string(number), number, "coins", {{"coins", number}}}); }
    // What of the other's purchases waits to be handed over here
    std::vector<int> TakeFrom(const Device& other) {
        List<Shared<StorePack>>& pending = record->ConstantData->PendingPurchasePack;
        pending.clear();
        PaidOrders::CarryOver(*other.record, *record);
        std::vector<int> coins;
        for (const auto& pack : pending) coins.push_back(pack->items[0].quantity);
        return coins;
    }
};
using Coins = std::vector<int>;

}

TEST(PaidOrders, EachIsCarriedOverOnceHoweverManyDevicesThereAre) {
    Device phone, tablet, laptop;
    phone.Buy(1);
    tablet.Buy(2);
    EXPECT_EQ(tablet.TakeFrom(phone), (Coins{1}));
    EXPECT_EQ(tablet.TakeFrom(phone), Coins());
    EXPECT_EQ(phone.TakeFrom(tablet), (Coins{2})) << "not what it has bought itself";
    phone.Buy(3);
    EXPECT_EQ(laptop.TakeFrom(tablet), (Coins{1, 2}));
    EXPECT_EQ(laptop.TakeFrom(phone), (Coins{3}));
    EXPECT_EQ(tablet.TakeFrom(laptop), (Coins{3}));
}

TEST(PaidOrders, WhatAFullListHasForgottenIsNotHandedOverAgain) {
    Device phone, tablet;
    for (int number = 1; number <= 200; ++number) {
        if (number <= 20) tablet.Buy(number);
        phone.Buy(number);
    }
    EXPECT_LE(phone.record->InAppPurchaseData->PaidOrders.Count(), 50);
    tablet.Buy(199);
    tablet.Buy(201);
    EXPECT_EQ(phone.TakeFrom(tablet), (Coins{201}));
}

// Its payment may have taken long, or the clock was wrong.
TEST(PaidOrders, AFullListAlsoRemembersANewOneThatIsOlderThanAll) {
    Device phone, tablet;
    for (int number = 101; number <= 200; ++number) {
        phone.Buy(number);
        tablet.Buy(number);
    }
    phone.Buy(7);
    EXPECT_TRUE(PaidOrders::Has(*phone.record, "7"));
    EXPECT_EQ(phone.TakeFrom(tablet), Coins()) << "of what it has forgotten";
    phone.Buy(201);
    EXPECT_EQ(phone.TakeFrom(tablet), Coins()) << "of what it has forgotten since";
}

// Each takes the place of the oldest that the list remembers, and the other list may still have that one behind them.
TEST(PaidOrders, AFullListTakesNewOnesInWhateverOrderTheyCome) {
    Device phone, tablet;
    for (int number = 101; number <= 150; ++number) phone.Buy(number);
    List<PaidOrder>& all = tablet.record->InAppPurchaseData->PaidOrders;
    tablet.Buy(201);
    tablet.Buy(202);
    for (const PaidOrder& order : phone.record->InAppPurchaseData->PaidOrders) all.Add(order);
    EXPECT_EQ(phone.TakeFrom(tablet), (Coins{201, 202}));
}

// Nobody can tell two of them apart.
TEST(PaidOrders, OneWithoutAnIdIsNeverTheSameNorCarriedOver) {
    Device phone, tablet;
    PaidOrders::Add(*phone.record, {"", 1, "coins", {{"coins", 1}}});
    EXPECT_FALSE(PaidOrders::Has(*phone.record, ""));
    EXPECT_EQ(tablet.TakeFrom(phone), Coins());
}

// Also from a record of an older version, which has no list
TEST(PaidOrders, WhatIsOwnedGoesOn) {
    Device phone, tablet;
    ServerDataConfig::ConstantUpdatedData &old = *phone.record->ConstantData, &kept = *tablet.record->ConstantData;
    old.hasPurchasedNoAdsPack = old.isAPaidUser = old.hasPurchasedDynastyPack = old.hasPurchasedStarterPack = true;
    old.LastIAPDate = "2026-03-09";
    kept.LastIAPDate = "2026-03-10";
    EXPECT_EQ(tablet.TakeFrom(phone), Coins());
    EXPECT_TRUE(kept.hasPurchasedNoAdsPack && kept.isAPaidUser && kept.hasPurchasedDynastyPack && kept.hasPurchasedStarterPack);
    EXPECT_EQ(kept.LastIAPDate, "2026-03-10");
}
