#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

namespace FirebaseData {
struct DailyBonus;
}

// The days of the daily bonus. Without any, those of the remote config count.
struct DailyBonusV2VariableValue {
    List<Shared<FirebaseData::DailyBonus>> DailyBonusRewards;

    FIELDS(DailyBonusRewards)
};
