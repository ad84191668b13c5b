#include "game/specials/boosters/Booster.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/rewards/TimedPeriod.h"

namespace Rewards = Constants::Rewards;

const std::array<Booster, 3>& Booster::All() {
    using FirebaseData::SpecialPowers;
    using Config = FirebaseData::Constants;
    static const std::array<Booster, 3> all{{
        {Boosters::Dice, Rewards::LUCKY_DICE, SpecialPowers::DiceCards, ServerDataConfig::DiceData, TimedPeriod::Dice,
         StaticData::DiceSelect, "IsDiceBoosterInfinite", &Config::DiceUnlockedIndex, &Config::DiceCounts},
        {Boosters::Crumpled, Rewards::SLICER, SpecialPowers::CrumpledCards, ServerDataConfig::CrumpledData, TimedPeriod::Slicer,
         StaticData::CrumpledSelect, "IsCrumpledBoosterInfinite", &Config::CrumpedUnlockedIndex, &Config::CrumpledCounts},
        {Boosters::WindMill, Rewards::WINDMILL, SpecialPowers::WindMill, ServerDataConfig::WindMillCardData,
         TimedPeriod::Windmill, StaticData::WindMillSelect, Constants::PlayerPrefsKeys::IS_WINDMILL_BOOSTER_INFINITE,
         &Config::WindMillUnlockedIndex, &Config::WindMillCardCount},
    }};
    return all;
}

const Booster* Booster::Of(FirebaseData::SpecialPowers power) {
    const auto found = std::ranges::find(All(), power, &Booster::Power);
    return found == All().end() ? nullptr : &*found;
}

int Booster::UnlockLevel() const { return (*FirebaseData::ConstantData()).*UnlockedIndex; }
bool Booster::IsUnlockLevel() const { return ServerDataConfig::CurrentLevelIndex() == UnlockLevel(); }
bool Booster::IsUnlocked() const { return ServerDataConfig::CurrentLevelIndex() >= UnlockLevel(); }
bool Booster::IsAnyUnlocked() { return std::ranges::any_of(All(), &Booster::IsUnlocked); }
bool Booster::IsUsable() const { return Stock()->Counts > 0 || Period.IsOn(); }

bool Booster::IsSelected() const { return Preferences::GetInt(SelectKey) == 1; }
void Booster::Select(bool isSelected) const { Preferences::SetInt(SelectKey, isSelected); }

bool Booster::UseUp() const {
    Select(false);
    if (Preferences::GetInt(InfiniteKey) == 1) return false;
    int& count = Stock()->Counts;
    count = std::max(count - 1, 0);
    return true;
}
