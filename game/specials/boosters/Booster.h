#pragma once

#include <array>

#include "engine/data/Enum.h"
#include "engine/data/Shared.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

class TimedPeriod;
namespace FirebaseData {
struct Constants;
}
namespace ServerDataConfig {
struct PowersData;
}

ENUM(Boosters, Dice, Crumpled, WindMill)  // Crumpled is the slicer

// One of the three helps that a player takes into a level: its stock, its free period, and whether it is chosen.
struct Booster {
    static const std::array<Booster, 3>& All();
    static const Booster& Of(Boosters kind) { return All()[static_cast<int>(kind)]; }
    static const Booster* Of(FirebaseData::SpecialPowers power);  // none for what is no booster
    static bool IsAnyUnlocked();

    Boosters Kind;
    const char* Name;  // as rewards, analytics and the remote config know it
    FirebaseData::SpecialPowers Power;
    Shared<ServerDataConfig::PowersData> (*Stock)();
    const TimedPeriod& Period;
    const char* SelectKey;
    const char* InfiniteKey;
    int FirebaseData::Constants::* UnlockedIndex;
    int FirebaseData::Constants::* FirstCount;

    int UnlockLevel() const;
    bool IsUnlockLevel() const;
    bool IsUnlocked() const;
    bool IsUsable() const;  // owned, or free

    // For the next level. The choice lasts until that level has used it.
    bool IsSelected() const;
    void Select(bool isSelected) const;
    // The level has used it. Tells whether that cost one of the stock.
    bool UseUp() const;
};
