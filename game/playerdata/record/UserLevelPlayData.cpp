#include "game/playerdata/record/UserLevelPlayData.h"

#include "game/foundation/constants/Size.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/ServerDataConfig.h"

bool BoosterData::IsAnyBoosterActivated() const {
    return IsDiceBoosterActivated || IsWindmillBoosterActivated || IsSlicerBoosterActivated;
}

bool BoosterData::IsAnyTimedBoosterActivated() const {
    return IsTimedDiceBoosterActivated || IsTimedWindmillBoosterActivated || IsTimedSlicerBoosterActivated;
}

void UserLevelPlayData::UpdateDataForLevelDifficultyAnd2xPower() {
    MultiplyLevelDataForDifficulty(Ask::RewardMultiplierOfLevel(ServerDataConfig::CurrentLoadLevelIndex()));
}

void UserLevelPlayData::MultiplyLevelDataForDifficulty(int multiplier) {
    DifficultyMultiplier = multiplier;
    BoardData.NumberOfRedBalloonCardsPossible *= multiplier;
    int rewards = Is2xPowerActivated ? 2 * multiplier : multiplier;
    NumberOfPuzzlePieceReward *= rewards;
    NumberOfGemsReward *= rewards;
    NumberOfWheelsReward *= rewards;
}

int UserLevelPlayData::GetRedCardsCountWithMultiplier(int count) const {
    return count * DifficultyMultiplier * (Is2xPowerActivated ? 2 : 1);
}

void UserLevelPlayData::AddRedCardsAchievedFromBalloon(int count) {
    BoardData.NumberOfRedBalloonCardsAchieved += GetRedCardsCountWithMultiplier(count);
}

int UserLevelPlayData::NumberOfRedCardsPossibleInBoard() const {
    return std::min(Constants::Size::ZUZIRUZ_UZAZU_MAX_COUNT,
                    BoardData.NumberOfHeartCards + BoardData.NumberOfDiamondCards + BoardData.NumberOfRedBalloonCardsPossible);
}

int UserLevelPlayData::NumberOfRedCardsInAchieved() {
    int cards = BoardData.NumberOfHeartCards + BoardData.NumberOfDiamondCards + BoardData.NumberOfRedBalloonCardsAchieved;
    if (cards > Constants::Size::ZUZIRUZ_UZAZU_MAX_COUNT && RedCardDifferenceAfterSB == 0)
        RedCardDifferenceAfterSB = cards - Constants::Size::ZUZIRUZ_UZAZU_MAX_COUNT;
    return cards;
}

Shared<UserLevelPlayData> UserLevelPlayData::Clone() const {
    auto copy = MakeShared<UserLevelPlayData>(*this);
    copy->HasWonLevel = false;
    copy->HasGivenEnvelopeRewardOnLevelWin = false;
    copy->RedCardDifferenceAfterSB = 0;
    return copy;
}
