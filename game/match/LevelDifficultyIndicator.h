#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/match/LevelDifficulty.h"

// Shows a level as hard, super hard or a bonus, and knows how many times more it pays.
class LevelDifficultyIndicator : public Component {
public:
    static inline Ref<LevelDifficultyIndicator> Instance;

    // Of the level being played, or of any other.
    static LevelDifficulty GetLevelDifficulty();
    static LevelDifficulty GetCurrentLevelDifficulty() { return GetLevelDifficulty(); }
    static LevelDifficulty GetLevelDifficulty(int levelNumber);

    void UpdatePlayingAreaDifficultyIndicator() { NotBuiltYet(); }
    void SetWinContinuationHandler() { NotBuiltYet(); }
    void UpdateGameOverDifficulyIndicator() { NotBuiltYet(); }

    static int GetLevelDifficultyMultyRewardMultiplier(LevelDifficulty levelDifficulty);
    static int GetLevelDifficultyMultyRewardMultiplier(int currentLevel);

private:
    void OnCreate() override;
};
