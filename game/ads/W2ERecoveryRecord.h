#pragma once

#include <cstdint>
#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/events/movienight/MovieNightPack.h"

ENUM(W2ERecoveryRewardType, Coins, Lives, Spin, PlusThreeCards, MovieNight)

struct W2ERecoveryRewardItem {
    W2ERecoveryRewardType Type = W2ERecoveryRewardType::Coins;
    int Amount = 0;
    int SlotIndex = 0;   // of the spin wheel
    std::string SlotId;  // the name of a FirebaseData::SpecialPowers
    Shared<::MovieNightPack> MovieNightPack;

    FIELDS(Type, Amount, SlotIndex, SlotId, MovieNightPack)
};

// A reward that an ad was watched for while the system ended the app: it is given at the next start.
struct W2ERecoveryRecord {
    std::string PlacementName;
    List<W2ERecoveryRewardItem> Rewards;
    int64_t CreatedAtMs = 0;  // in ticks of 100 ns, whatever its name says
    bool IsActive = false;

    bool Holds(W2ERecoveryRewardType type) const {
        return Rewards.Find([type](const W2ERecoveryRewardItem& reward) { return reward.Type == type; });
    }

    FIELDS(PlacementName, Rewards, CreatedAtMs, IsActive)
};
