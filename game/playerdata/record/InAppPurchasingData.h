#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/playerdata/remoteconfig/AreaRewards.h"

namespace ServerDataConfig {

struct IapTransaction {
    std::string ProductId;
    double LocalPrice = 0;
    std::string CurrencyCode;
    int64_t TimestampUnix = 0;
    std::string Source;         // "vip", "lossOffer", "treasureTrail" or "store"
    std::string TransactionId;  // the service's: an order that is delivered again isn't granted again

    FIELDS((ProductId, Style(EmptyAsNull)), LocalPrice, CurrencyCode, TimestampUnix, (Source, Style(EmptyAsNull)),
           (TransactionId, Style(EmptyAsNull)))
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

    FIELDS(IsRemoveAdsPurchase, IsPurchaseCompletedButNotAdded, IsRewardDisplayedButNotAdded, (SaveRewards, Style(EmptyAsNull)),
           RecentTransactions, TotalLossOfferPackCount, TotalIapPackCount)
};

}
