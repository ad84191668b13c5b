/*
 * Checks how a level number is turned into a kind and a reward multiplier, and how the ease table
 * is read from CSV text.
 */
#include "game/match/LevelDifficultyData.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "tests/game/playerdata/PlayerDataTest.h"

struct LevelDifficultyIndicatorTest : PlayerDataTest {};

TEST_F(LevelDifficultyIndicatorTest, TellsTheKindOfALevelAndWhatItPays) {
    FirebaseData::LevelDifficulty& levels = *Config().LevelManipulationData->LevelDifficulty;
    // The lists overlap on purpose: 7 is also super hard and 8 also a bonus level, yet both come
    // out as HARD with a multiplier of 2.
    levels = {.HardLevels = {5, 7, 8}, .SuperHardLevels = {7, 9}, .BonusLevels = {8, 10}};
    levels.SuperHardLevelRewardMultiplier = 4;
    std::string kinds;
    for (int level = 5; level <= 11; ++level) {
        int pays = LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(level);
        kinds += NameOf(LevelDifficultyIndicator::GetLevelDifficulty(level)) + std::to_string(pays) + " ";
    }
    EXPECT_EQ(kinds, "HARD2 MEDIUM1 HARD2 HARD2 SUPER_HARD4 BONUS3 MEDIUM1 ");
}

TEST(LevelDifficultyData, ReadsTheTable) {
    LevelEase ease;
    EXPECT_TRUE(LevelDifficultyData::TryGetEase(5001, ease));  // the one that comes with the game
    EXPECT_TRUE(LevelDifficultyData::TryGetEase(9000, ease));
    LevelDifficultyData::ParseCsv("level,ease\n 6200 , 4 \r\n6201,7\n6202,0\nx,1\n9001,1\n6203\n");
    EXPECT_TRUE(LevelDifficultyData::TryGetEase(6200, ease));
    EXPECT_EQ(ease, LevelEase::MediumHard);
    // The row for 9001 is well formed but not taken, and the failed lookup resets ease from
    // MediumHard to None.
    EXPECT_FALSE(LevelDifficultyData::TryGetEase(9001, ease));
    EXPECT_EQ(ease, LevelEase::None);
}
