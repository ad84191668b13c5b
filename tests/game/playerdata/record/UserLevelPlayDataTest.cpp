/*
 * A played level counts what the player earned, and these tests check how multipliers, the cap on
 * red cards and copying affect those counts. Difficulty is multiplied into the stored numbers,
 * while doubling is applied when they are read.
 */
#include "game/playerdata/record/UserLevelPlayData.h"

#include <gtest/gtest.h>

TEST(UserLevelPlayData, DifficultyAndDoubleRewardsMultiplyWhatALevelPays) {
    UserLevelPlayData level;
    level.Is2xPowerActivated = true;
    level.NumberOfPuzzlePieceReward = 1;
    level.BoardData.NumberOfRedBalloonCardsPossible = 2;
    level.MultiplyLevelDataForDifficulty(3);
    EXPECT_EQ(level.GetNumberOfGemsCollected(), 6);
    EXPECT_EQ(level.GetNumberOfWheelsCollected(), 6);
    // One piece times difficulty 3 times 2 for the double power gives 6.
    EXPECT_EQ(level.GetNumberOfPuzzlePieceCollected(), 6);
    EXPECT_EQ(level.BoardData.NumberOfRedBalloonCardsPossible, 6);  // balloons are doubled when they are counted
    // The stored count is already 2 * 3 = 6, and the multiplier passed here makes it 12.
    EXPECT_EQ(level.GetRedCardsCountWithMultiplier(2), 12);
}

TEST(UserLevelPlayData, RedCardsBeyondTheCapAreFixedOnce) {
    UserLevelPlayData level;
    level.BoardData.NumberOfHeartCards = 100;
    level.BoardData.NumberOfDiamondCards = 50;
    EXPECT_EQ(level.NumberOfRedCardsInAchieved(), 150);
    // The board allows 144, so asking for the possible cards notes a surplus of 150 - 144 = 6. The
    // 10 cards from balloons come later and raise the achieved count, but the noted surplus stays
    // at 6.
    EXPECT_EQ(level.NumberOfRedCardsPossibleInBoard(), 144);
    level.AddRedCardsAchievedFromBalloon(10);
    EXPECT_EQ(level.NumberOfRedCardsInAchieved(), 160);
    EXPECT_EQ(level.RedCardDifferenceAfterSB, 6);
}

TEST(UserLevelPlayData, ACopyDoesNotKnowTheLevelsEnd) {
    UserLevelPlayData level;
    level.HasWonLevel = level.HasGivenEnvelopeRewardOnLevelWin = true;
    level.RedCardDifferenceAfterSB = 3;
    level.NumberOfPlus5Used = 2;
    auto copy = level.Clone();
    // What belongs to the end of the level starts anew in the copy, while counts from play, such
    // as the two used here, are taken over.
    EXPECT_FALSE(copy->HasWonLevel || copy->HasGivenEnvelopeRewardOnLevelWin);
    EXPECT_EQ(copy->RedCardDifferenceAfterSB, 0);
    EXPECT_EQ(copy->NumberOfPlus5Used, 2);
}
