/*
 * The JSON files shipped with the game are checked here as data: prices, level lists, chances and
 * packs. The fixture reads the remote config anew for each test and expects no faults, and each
 * test then checks one rule that the game's content has to keep. The store is a separate file with
 * its own test, so it does not use the fixture.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/data/Json.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/FileHandler.h"
#include "game/meta/SpinIndex.h"
#include "game/playerdata/remoteconfig/AllSections.h"

using namespace FirebaseData;

// The remote config that comes with the game, for players who have never been online.
class ShippedConfig : public testing::Test {
protected:
    static constexpr int LastLevel = 13501;
    StaticRemoteData config;

    ShippedConfig() {
        // FromJson returns the faults it met, so this compares with an empty list. A misspelled
        // type in the file fails every test of the fixture.
        EXPECT_EQ(FromJson(FileHandler::ReadFileFromResources("ABTestDefaults/remote_config"), config),
                  std::vector<std::string>());
    }
};

TEST_F(ShippedConfig, EveryLevelHasItsPricesAndALevelWonGivesBackItsEntry) {
    for (const Shared<Economy>& economy : {config.EconomyData, config.BonunsLevelEconomyData}) {
        // The next range must begin right after the last one ended. This rules out gaps and
        // overlaps, and the check after the loop makes the ranges end exactly at the last level.
        int next = 1;
        for (const LevelCostData& row : economy->Levels) {
            EXPECT_EQ(row.LevelRange[0], next);
            next = row.LevelRange[1] + 1;
            const int leftCards = 4;
            // The entry cost comes back through the level reward, the streak and 4 cards left
            // over. The bonus per card grows by one step each time, and 0 + 1 + 2 + 3 = 6 steps.
            // At least nine tenths of the cost must return.
            float won = row.xLevelReward * row.LevelCost + economy->xStreak * row.LevelCost +
                        leftCards * row.GetxRemainingCardRewardsStartValue() + 6 * row.GetxRemainingCardRewardsIncrementValue();
            EXPECT_GE(won, 0.9 * row.LevelCost) << "levels from " << row.LevelRange[0];
            // If the smallest of these prices is above zero, they all are.
            EXPECT_GT(std::min({row.WildCardsCost, row.FirstPlusFiveCardCost, row.FirstUndoCost, row.UndoCost.back(),
                                row.PlusCards.back()}),
                      0);
        }
        EXPECT_EQ(next, LastLevel + 1);
    }
}

TEST_F(ShippedConfig, NoLevelIsOfTwoKinds) {
    const LevelDifficulty& kinds = *config.LevelManipulationData->LevelDifficulty;
    std::set<int> all;
    size_t count = 0;
    for (const List<int>& levels : {kinds.HardLevels, kinds.SuperHardLevels, kinds.BonusLevels}) {
        EXPECT_GT(levels.front(), 10);  // newcomers are left in peace
        // The last entry must lie above 13481, so the lists reach close to the last level and do
        // not stop halfway.
        EXPECT_GT(levels.back(), LastLevel - 20);
        all.insert(levels.begin(), levels.end());
        count += levels.size();
    }
    // A set drops repeated values, so the sizes agree only if no level occurs twice, whether in
    // one list or across two.
    EXPECT_EQ(all.size(), count);
}

TEST_F(ShippedConfig, ALevelThatIntroducesSomethingIsNoBonusLevel) {
    for (const int level : {6, 13, 21, 31, 41, 51, 61, 71, 81, 101, 131, 161, 201, 251, 301, 401, 501, 601, 801, 1001})
        EXPECT_FALSE(config.LevelManipulationData->LevelDifficulty->BonusLevels.Contains(level)) << level;
}

TEST_F(ShippedConfig, BasketsBeginWithTheirIntroduction) {
    const PrizeBasketLevels& baskets = config.LevelManipulationData->PrizeBasketLevels;
    // Both sides are conditions: levels 1 to 70 must have the type "D", and level 71 must have
    // another.
    for (int level = 1; level <= 71; level++) EXPECT_EQ(baskets.GetLevelType(level) != "D", level == 71) << level;
}

TEST_F(ShippedConfig, EaseBandsAreFilledToTheirEnd) {
    for (const EasesV3& band : *config.LevelManipulationData->EasesV3) {
        int filled = 0;
        for (const List<int>& row : band.Eases) filled += row.Count();
        // Both ends of a band belong to it, so levels 11 to 20 need 20 - 11 + 1 = 10 eases. How
        // they are divided into rows does not matter.
        EXPECT_EQ(filled, band.endLevel - band.startLevel + 1);
    }
}

TEST_F(ShippedConfig, TheWheelsChancesAreWhole) {
    for (SpinIndex kind : ValuesOf<SpinIndex>()) {
        const SpinSlotData* spin =
            config.SpinRewardData->SpinTypes.Find([&](const SpinSlotData& one) { return one.Type == NameOf(kind); });
        // The search gives null for a kind without a wheel, and the test has to stop here before
        // the pointer is used.
        ASSERT_TRUE(spin) << NameOf(kind);
        EXPECT_EQ(spin->Rewards.Count(), 8);
        float sum = 0;
        for (const SpinSlots& slot : spin->Rewards) sum += slot.Chances;
        // The comparison is exact although the sum is a float. Whole numbers add up exactly, but
        // chances with fractions could miss 100 by rounding.
        EXPECT_EQ(sum, 100);
    }
}

TEST_F(ShippedConfig, PopupsAndTriggersAreNamedOnce) {
    // Popups and triggers share one set, so a trigger may not bear the name of a popup either.
    std::set<std::string> names;
    for (const Popup& popup : config.PopupPriorityData->Popups) EXPECT_TRUE(names.insert(popup.Name).second) << popup.Name;
    for (const Trigger& trigger : config.PopupPriorityData->Triggers)
        EXPECT_TRUE(names.insert(trigger.Name).second) << trigger.Name;
}

TEST_F(ShippedConfig, TheDailyBonusFillsTwoWeeks) {
    ASSERT_EQ(config.DailyBonus.Count(), 14);
    EXPECT_EQ(config.DailyBonusData->DailyRewards->DailyRewards.Count(), 7);
}

TEST(ShippedStore, EveryPackHasAPriceAndSomethingInside) {
    Json store = Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/game_store_control"));
    List<StorePack> packs;
    EXPECT_TRUE(FromJson(store["StorePacks"], packs).empty());
    std::set<std::string> ids;
    for (const StorePack& pack : packs) {
        // The insertion reports false for an id that was there already, which makes a repeated
        // pack fail with its name.
        EXPECT_TRUE(ids.insert(pack.id).second) << pack.id;
        EXPECT_FALSE(pack.price.empty() || pack.items.empty()) << pack.id;
        // The pointer is checked before the name is read, so an item that was not resolved fails
        // the test and does not crash it.
        for (const PackItem& item : pack.items) EXPECT_TRUE(item.DefaultItem && !item.DefaultItem->name.empty()) << pack.id;
    }
    // With an empty list the loop above would check nothing and pass, so a minimum number of packs
    // is required.
    EXPECT_GE(packs.Count(), 10);
}
