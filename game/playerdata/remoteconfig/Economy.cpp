/*
 * Answers what a level costs and pays by looking up its row and then following one of two price
 * systems. Without buy-in, prices come straight from the row's lists by purchase number; with it,
 * they are worked out from first prices and multipliers. Purchase counts start at 0 for the first
 * one.
 */
#include "game/playerdata/remoteconfig/Economy.h"

#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/FirebaseData.h"

namespace FirebaseData {

namespace {

// A missing entry reads as 0, so short or empty lists are fine here.
int At(const List<int>& list, int index) { return list.Has(index) ? list[index] : 0; }

// A price list by purchase: the last price stays.
int PriceOf(const List<int>& prices, int purchase) { return purchase < prices.Count() ? prices[purchase] : prices.back(); }

}

bool LevelCostData::IsRequireLevelFound(int level) const {
    // Both ends belong to the range: 10 and 20 cover level 20 too.
    return LevelRange.Count() >= 2 && LevelRange[0] <= level && level <= LevelRange[1];
}
int LevelCostData::GetxRemainingCardRewardsStartValue() const { return At(xRemainingCardRewards, 0); }
int LevelCostData::GetxRemainingCardRewardsIncrementValue() const { return At(xRemainingCardRewards, 1); }
int LevelCostData::GetValidMoveStart() const { return At(ValidMove, 0); }
int LevelCostData::GetValidMoveIncr() const { return At(ValidMove, 1); }

PrizeBasketRewardsPerLevel PrizeBasketRewardsPerLevel::DefaultRewardDetails() {
    PrizeBasketRewardsPerLevel reward;
    // The leading :: is needed because FirebaseData has a Constants struct of its own.
    reward.Reward = {::Constants::Rewards::UNDO};
    reward.Quantity = {3};
    return reward;
}

int Economy::GetValues(int level, float multiple) const {
    const LevelCostData& row = GetLevelCostData(level);
    // The multiple only matters with buy-in; otherwise the row's reward is taken unchanged.
    return ExperimentHelper::IsNoBuyInEconomyAssigned() ? row.StreakReward : static_cast<int>(row.LevelCost * multiple);
}

bool Economy::HasEnoughCoinForStartLevel(int level, int coins) const {
    return ExperimentHelper::IsNoBuyInEconomyAssigned() || coins >= GetLevelCostData(level).LevelCost;
}

int Economy::UndoValues(int level, int purchase) const try {
    const LevelCostData& row = GetLevelCostData(level);
    if (ExperimentHelper::IsNoBuyInEconomyAssigned()) return PriceOf(row.UndoCost, purchase);
    if (purchase == 0) return row.FirstUndoCost;
    // With a first cost of 100 and multipliers 1.5 and 2, the second undo costs 150 and every
    // later one 200.
    return static_cast<int>(row.FirstUndoCost * row.ConsecutiveUndoCostMultiplier[purchase == 1 ? 0 : 1]);
} catch (...) {
    // The price whenever the lookup or calculation throws, so callers get a number instead of an
    // exception.
    return 300;
}

int Economy::PlusFiveCards(int level, int purchases, int adsWatched) const {
    const LevelCostData& row = GetLevelCostData(level);
    // Cards gained by watching ads do not move the price along the list.
    if (ExperimentHelper::IsNoBuyInEconomyAssigned()) return PriceOf(row.PlusCards, purchases - adsWatched);
    if (purchases < 1) return row.FirstPlusFiveCardCost;
    // The step is cut to whole coins before it is multiplied. At a first cost of 1000 and a factor
    // of 1.5, the prices run 1000, 2500, 4000.
    return row.FirstPlusFiveCardCost + purchases * static_cast<int>(xNextPlusCards * row.FirstPlusFiveCardCost);
}

}
