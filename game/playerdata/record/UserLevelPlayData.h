#pragma once

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"

// The red cards of one attempt's board. Difficulty and the double-reward power are counted in already.
struct BoardData {
    int NumberOfHeartCards = 0;
    int NumberOfDiamondCards = 0;
    int NumberOfRedBalloonCardsPossible = 0;
    int NumberOfRedBalloonCardsAchieved = 0;

    FIELDS(NumberOfHeartCards, NumberOfDiamondCards, NumberOfRedBalloonCardsPossible, NumberOfRedBalloonCardsAchieved)
};

// The pre-level boosters that took part in one attempt.
struct BoosterData {
    bool IsDiceBoosterActivated = false;
    bool IsTimedDiceBoosterActivated = false;
    bool IsWindmillBoosterActivated = false;
    bool IsTimedWindmillBoosterActivated = false;
    bool IsSlicerBoosterActivated = false;
    bool IsTimedSlicerBoosterActivated = false;

    bool IsAnyBoosterActivated() const;
    bool IsAnyTimedBoosterActivated() const;

    FIELDS(IsDiceBoosterActivated, IsTimedDiceBoosterActivated, IsWindmillBoosterActivated, IsTimedWindmillBoosterActivated,
           IsSlicerBoosterActivated, IsTimedSlicerBoosterActivated)
};

// What one attempt at a main level did that live events reward: red cards, event items, helps used, and whether it was won.
struct UserLevelPlayData {
    ::BoardData BoardData;
    ::BoosterData BoosterData;
    bool Is2xPowerActivated = false;
    bool HasUserAchievedBalloonBasketReward = false;
    int NumberOfGemsReward = 1;
    int NumberOfWheelsReward = 1;
    int NumberOfPuzzlePieceReward = 0;
    bool HasWonLevel = false;
    bool HasGivenEnvelopeRewardOnLevelWin = false;
    int NumberOfPlus5Used = 0;
    int NumberOfWildCardsUsed = 0;
    int NumberOfWatchAdsUsed = 0;
    int RedCardDifferenceAfterSB = 0;  // red cards beyond the cap, fixed the first time it is passed
    int DifficultyMultiplier = 1;

    // Once an attempt, before its cards are counted.
    void UpdateDataForLevelDifficultyAnd2xPower();
    void MultiplyLevelDataForDifficulty(int multiplier);

    int GetRedCardsCountWithMultiplier(int count) const;
    void AddRedCardsAchievedFromBalloon(int count);
    int NumberOfRedCardsPossibleInBoard() const;
    int NumberOfRedCardsInAchieved();

    int GetNumberOfGemsCollected() const { return NumberOfGemsReward; }
    int GetNumberOfWheelsCollected() const { return NumberOfWheelsReward; }
    int GetNumberOfPuzzlePieceCollected() const { return NumberOfPuzzlePieceReward; }

    // A copy for the player record. Whether the level was won, and what was given for it, starts anew there.
    Shared<UserLevelPlayData> Clone() const;

    FIELDS(BoardData, BoosterData, Is2xPowerActivated, HasUserAchievedBalloonBasketReward, NumberOfGemsReward,
           NumberOfWheelsReward, NumberOfPuzzlePieceReward, HasWonLevel, HasGivenEnvelopeRewardOnLevelWin, NumberOfPlus5Used,
           NumberOfWildCardsUsed, NumberOfWatchAdsUsed, RedCardDifferenceAfterSB, DifficultyMultiplier)
};
