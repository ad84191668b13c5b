#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

namespace FirebaseData {

struct DailyBonusRewards {
    SpecialPowers Index = SpecialPowers::DiceCards;
    int Amount = 0;

    FIELDS(Index, Amount)
};

struct DayRewards {
    int Day = 0;
    List<DailyBonusRewards> Rewards;

    FIELDS(Day, Rewards)
};

struct Rewards {
    List<DayRewards> DailyRewards;

    FIELDS(DailyRewards)
};

// From which level on there is a daily bonus, and which one: 1 pays by the day table here, 2 by the streak (DailyBonus).
struct DailyBonusData {
    int DailyBonusStartIndex = 0;
    int Version = 1;
    Shared<Rewards> DailyRewards;

    FIELDS(DailyBonusStartIndex, Version, DailyRewards)
};

}
