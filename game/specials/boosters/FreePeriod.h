#pragma once

#include "game/dashboard/autoopen/PopupName.h"
#include "game/specials/boosters/Booster.h"

namespace ServerDataConfig {
struct ConstantUpdatedData;
}

// The first timed period of the dice or the slicer: a gift, once, from a level that the remote config names.
struct FreePeriod {
    static const FreePeriod& Of(Boosters kind);

    Boosters Kind;
    int FirebaseData::Constants::* TimerIndex;  // -1: there is no gift
    int FirebaseData::Constants::* PowerTime;
    const char* SeenKey;
    bool ServerDataConfig::ConstantUpdatedData::* SeenFlag;
    const char* PlayedKey;
    PopupName Popup;

    int Seconds() const;
    void Claim() const;
    // Takes up the booster's period, and gives a gift again that was claimed but got lost before it was played.
    void Check() const;
};
