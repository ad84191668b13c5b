#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

struct LapserGiftV2Reward {
    std::string RewardName;
    int RewardQuantity = 0;

    FIELDS((RewardName, Key("rewardName")), (RewardQuantity, Key("rewardQuantity")))
};

// The second kind of welcome for a player who was away for `Rld` days. For some levels after it, other popups keep away.
struct LapserGiftV2VariableValue {
    bool IsEnabled = false;
    int Rld = 7;
    List<LapserGiftV2Reward> Rewards;
    int RatingDelay = 5;
    int SpinDelay = 5;
    int VozudOfferDelay = 5;
    int StarterPackDelay = 5;
    int EndlessTreasuresDelay = 5;
    int NoAdsDelay = 5;
    int MonthlyPassDelay = 5;
    int JigsawDelay = 5;
    int MovieNightDelay = 5;
    int MaxDelay = 5;

    FIELDS(IsEnabled, (Rld, Key("rld")), (Rewards, Key("rewards")), (RatingDelay, Key("ratingDelay")),
           (SpinDelay, Key("spinDelay")), (VozudOfferDelay, Key("vozudOfferDelay")), (StarterPackDelay, Key("starterPackDelay")),
           (EndlessTreasuresDelay, Key("endlessTreasuresDelay")), (NoAdsDelay, Key("noAdsDelay")),
           (MonthlyPassDelay, Key("monthlyPassDelay")), (JigsawDelay, Key("jigsawDelay")),
           (MovieNightDelay, Key("movieNightDelay")), (MaxDelay, Key("maxdelay")))
};
