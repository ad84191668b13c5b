/*
 * Settles what a daily reward is for one player and turns it into a count and a text. The user
 * type picks a variant first, then the level picks a range within it, and both steps overwrite the
 * same four members. The order matters: choosing by user type afterwards would put the variant's
 * own values over those of the range.
 */
#include "game/playerdata/remoteconfig/DailyBonus.h"

#include <fmt/format.h>

#include "engine/data/Log.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/Rewards.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"

namespace Rewards = Constants::Rewards;

namespace FirebaseData {

namespace {

// Takes variants and level ranges alike, since both have these four members.
void Take(DailyBonusReward& reward, const auto& from) {
    reward.rewardName = from.rewardName;
    reward.rewardQuantity = from.rewardQuantity;
    reward.rewardTime = from.rewardTime;
    reward.rewardMultiple = from.rewardMultiple;
}

}

void DailyBonusReward::SetRewardByUserType(UserType userType) {
    const auto& variant = VariantFor(userType, BuyInUserReward, NoBuyInUserReward, NoBuyInUserWithLivesReward, DefaultReward);
    if (!variant) return;
    // Remembered because the level step searches the ranges of this variant.
    currentVariant = variant;
    Take(*this, *variant);
}

void DailyBonusReward::SetRewardByLevel(int level) {
    // A chosen variant hides the base ranges even if it has none of its own. The first range that
    // holds the level wins, and without a match the values stay as they were.
    const List<LevelRange>& ranges = currentVariant ? currentVariant->levelRanges : levelRanges;
    if (const LevelRange* range = ranges.Find([&](const LevelRange& one) { return one.Holds(level); }))
        Take(*this, *range);
    else if (currentVariant && !ranges.empty())
        Log::Warn("No level range found for level {} in user type reward", level);
}

bool DailyBonusReward::IsRewardTypeCoin() const {
    return rewardName == Rewards::COIN_1 || rewardName == Rewards::COIN_2 || rewardName == Rewards::COIN_3;
}
bool DailyBonusReward::IsRewardTypeInfiniteLife() const { return rewardName == Rewards::INFINITE_LIFE; }
bool DailyBonusReward::IsTimedReward() const {
    return rewardName == Rewards::INFINITE_DICE || rewardName == Rewards::INFINITE_SLICER ||
           rewardName == Rewards::INFINITE_WINDMILL || rewardName == Rewards::X2 || rewardName == Rewards::INFINITE_LIFE;
}

int DailyBonusReward::GetRewardCount() const {
    // Whole minutes, rounded down: 900 seconds give 15, and 59 give 0.
    if (IsTimedReward()) return rewardTime / 60;
    // The current level's entry cost sets the amount: a multiple of 0.5 at a cost of 1500 gives
    // 750 coins. A multiple of 0 falls back to the fixed quantity.
    if (IsRewardTypeCoin() && rewardMultiple > 0)
        return static_cast<int>(rewardMultiple * GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex()).LevelCost);
    return rewardQuantity;
}

std::string DailyBonusReward::GetDisplayCount() const {
    if (IsTimedReward()) return std::to_string(GetRewardCount()) + LocalizationData::GetLocalizedString(Localize::TIME_MINUTE);
    if (IsRewardTypeCoin()) return Money::ToMoney(GetRewardCount(), true);
    return fmt::format("x{}", rewardQuantity);
}

void DailyBonus::SetupRewardsByUserType(UserType userType) {
    for (DailyBonusReward& reward : rewards) reward.SetRewardByUserType(userType);
}
void DailyBonus::SetRewardByLevel(int level) {
    for (DailyBonusReward& reward : rewards) reward.SetRewardByLevel(level);
}

}
