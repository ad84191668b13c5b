#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/experiments/StorePack.h"
#include "game/playerdata/remoteconfig/AreaRewards.h"

namespace ServerDataConfig {

struct IapTransaction {
    std::string ProductId;
    double LocalPrice = 0;
    std::string CurrencyCode;
    int64_t TimestampUnix = 0;
    std::string Source;  // "vip", "lossOffer", "treasureTrail" or "store"

    FIELDS((ProductId, Style(EmptyAsNull)), LocalPrice, CurrencyCode, TimestampUnix, (Source, Style(EmptyAsNull)))
};

// An order of the purchase service that was paid, with what it gives the player.
struct PaidOrder {
    std::string TransactionId;
    int64_t TimestampUnix = 0;
    std::string ProductId;
    List<PackItemV2> Items;  // none where a feature hands the product over

    FIELDS(TransactionId, TimestampUnix, ProductId, Items)
};

// What the player has bought lately, and what was paid for but not handed over yet.
struct InAppPurchasingData {
    bool IsRemoveAdsPurchase = false;
    bool IsPurchaseCompletedButNotAdded = false;
    bool IsRewardDisplayedButNotAdded = false;
    List<FirebaseData::AreaRewards> SaveRewards;
    List<IapTransaction> RecentTransactions;  // the last five, oldest first
    int TotalLossOfferPackCount = 0;
    int TotalIapPackCount = 0;
    List<PaidOrder> PaidOrders;  // see playerdata/PaidOrders.h

    FIELDS(IsRemoveAdsPurchase, IsPurchaseCompletedButNotAdded, IsRewardDisplayedButNotAdded, (SaveRewards, Style(EmptyAsNull)),
           RecentTransactions, TotalLossOfferPackCount, TotalIapPackCount, PaidOrders)
};

}
