#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/playerdata/remoteconfig/AreaRewards.h"

namespace ServerDataConfig {

// The timers of the coin harvest, the timed boosters and the timed offers. `...LostTimes` is the binary date text of a timer's
// start, "None" when it doesn't run; the member named after it holds its length in seconds.
struct Harvest {
    std::string HarvestLostTimes = "None";
    std::string DiceLostTimes = "None";
    std::string SlicerLostTimes = "None";
    std::string WindmillLostTimes = "None";
    std::string TwoxRewardLostTimes = "None";
    std::string InfiniteLivesRewardLostTimes = "None";
    std::string NoAdsLostTimes = "None";
    std::string NoAdsOfferLostTimes = "None";
    std::string DynamicVozudOfferLostTimes = "None";
    std::string DynamicVozudOfferCooldownLostTimes = "None";
    int CustomDiceUsedCount = 0;
    bool HarvestCollectedButNotAdded = false;
    List<FirebaseData::AreaRewards> HarvestRewards;
    int SlicerInfinitePowerTime = 0;
    int DiceInfinitePowerTime = 0;
    int WindmillInfinitePowerTime = 0;
    int InfiniteLivesPowerTime = 0;
    int TwoXRewardsInfinitePowerTime = 0;
    int NoAdsInfinitePowerTime = 0;
    int NoAdsOfferInfinitePowerTime = 0;
    int DynamicVozudOfferInfinitePowerTime = 0;
    int DynamicVozudOfferCooldownTime = 0;

    FIELDS(HarvestLostTimes, DiceLostTimes, SlicerLostTimes, WindmillLostTimes, TwoxRewardLostTimes, InfiniteLivesRewardLostTimes,
           NoAdsLostTimes, NoAdsOfferLostTimes, DynamicVozudOfferLostTimes, DynamicVozudOfferCooldownLostTimes,
           CustomDiceUsedCount, HarvestCollectedButNotAdded, HarvestRewards, SlicerInfinitePowerTime, DiceInfinitePowerTime,
           WindmillInfinitePowerTime, InfiniteLivesPowerTime, TwoXRewardsInfinitePowerTime, NoAdsInfinitePowerTime,
           NoAdsOfferInfinitePowerTime, DynamicVozudOfferInfinitePowerTime, DynamicVozudOfferCooldownTime)
};

}
