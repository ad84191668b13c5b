#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"
#include "game/meta/SpinIndex.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

namespace ServerDataConfig {

struct SpinRewardDetails {
    FirebaseData::SpecialPowers Powers = FirebaseData::SpecialPowers::DiceCards;
    int Amounts = 0;

    FIELDS(Powers, Amounts)
};

// The spin wheel: which spin comes next, and a prize that was won but not handed over yet.
struct SpinData {
    bool IsFreeSpinRewardsTaken = false;
    bool IsFreeSpinWithRewardedAdTaken = false;
    bool IsFreeSpinWatchAds = false;
    bool IsFreeSpinWithRewardedAdEnable = false;
    ::SpinIndex SpinIndex = ::SpinIndex::Free;
    std::string FreeSpinLostTimes = "None";  // binary date text
    bool IsSpinPurchaseButNotAdded = false;
    Shared<SpinRewardDetails> SpinRewards = MakeShared<SpinRewardDetails>();

    FIELDS(IsFreeSpinRewardsTaken, IsFreeSpinWithRewardedAdTaken, IsFreeSpinWatchAds, IsFreeSpinWithRewardedAdEnable, SpinIndex,
           FreeSpinLostTimes, IsSpinPurchaseButNotAdded, SpinRewards)
};

}
