#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/match/LevelDifficulty.h"

class GiveUpItemCollection;

// Shows a level as hard, super hard or a bonus, and knows how many times more it pays. One stands on the home screen and one in
// each level.
class LevelDifficultyIndicator : public Component {
public:
    static inline Ref<LevelDifficultyIndicator> Instance;

    // Of the level being played, or of any other.
    static LevelDifficulty GetLevelDifficulty();
    static LevelDifficulty GetCurrentLevelDifficulty() { return GetLevelDifficulty(); }
    static LevelDifficulty GetLevelDifficulty(int levelNumber);

    static int GetLevelDifficultyMultyRewardMultiplier(LevelDifficulty levelDifficulty);
    static int GetLevelDifficultyMultyRewardMultiplier(int currentLevel);

    // ---- The screens take the look of the level: LevelDifficultyIndicator.Looks.cpp ----

    void UpdateDashboardDifficultyIndicator();
    void UpdatePlayingAreaDifficultyIndicator();
    void UpdateGameOverDifficulyIndicator();
    // The boosters stand in the order in which they unlock.
    static void SortBoostersInPreLevelPopup();

    LevelDifficulty Shown = LevelDifficulty::MEDIUM;
    Event<> ShownChanged;

    // ---- What a player loses by giving up: LevelDifficultyIndicator.GiveUp.cpp ----

    static void PrepareGiveUpItemsLost(GiveUpItemCollection& collection);

private:
    void OnCreate() override;
    void Show();
};
