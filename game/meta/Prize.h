#pragma once

#include <string>

#include "game/foundation/constants/Rewards.h"
#include "game/rewards/RewardKind.h"

// What the wheel and the seven-day popup give: coins or boosters. Any other id in their tables is reported, but pays nothing.
struct Prize {
    FirebaseData::SpecialPowers Id;
    int Amount;

    bool IsCoins() const { return Id == FirebaseData::SpecialPowers::Coins; }
    bool IsPaid() const { return IsCoins() || RewardKind::Of(Id).Is == RewardKind::Stock; }

    // ---- For analytics ----
    std::string Currency() const { return IsCoins() ? Constants::Rewards::COINS : IsPaid() ? RewardKind::Of(Id).Name : ""; }
    int Coins() const { return IsCoins() ? Amount : 0; }
    int Balance() const { return IsPaid() ? RewardKind::Of(Id).Balance() : 0; }
};
