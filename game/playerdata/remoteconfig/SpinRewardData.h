#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

namespace FirebaseData {

// One prize on the wheel as configured.
struct SpinSlots {
    std::string Name;
    std::string ID;     // a reward name
    int MinQty = 0;     // -1: always MaxQty
    int MaxQty = 0;     // drawn below this
    int Amount = 0;     // what was drawn for the wheel on screen
    float Chances = 0;  // percent

    int Quantity() const;

    FIELDS(Name, ID, MinQty, MaxQty, Amount, Chances)
};

struct SpinSlotData {
    std::string Type;  // "Free", "FreeWithAds" or "Premium", in any letter case
    List<SpinSlots> Rewards;

    FIELDS(Type, Rewards)
};

// The prizes of the spin wheel, and the seconds between two free spins.
struct SpinRewardData {
    List<SpinSlotData> SpinTypes;
    int FreeSpinWaitTime = 0;

    FIELDS(SpinTypes, FreeSpinWaitTime)
};

// One prize on the wheel as it turns.
struct Slots {
    std::string IndexName;
    SpecialPowers ID = SpecialPowers::DiceCards;
    int Amount = 0;
    int Chances = 0;
};

}
