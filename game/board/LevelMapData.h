#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "game/board/LevelLayout.h"

struct GameStateData;

// Finds the layout of a level and prepares it for play: from the game, from a downloaded level pack or from a dog puzzle. A
// layout that can't be played gives way to one that always can. When the player comes back to an interrupted level, only what is
// left of it is kept.
class LevelMapData : public Component {
public:
    static inline Ref<LevelMapData> Instance;

    int LastLevelNum = 0;
    MAP map{"MAP", MakeShared<Data>()};

    // Loads the level that is played next. Segments of a train level count from 1; -1 is the first one as well.
    void LoadMapData(int level, int segment = -1);
    void LoadDaviMapData(int level, const std::string& text);
    std::string GetLevelData(int level);

    // Keeps of the layout what an interrupted level still has, and finishes its special cards.
    void LoadCommonMapData(const Shared<GameStateData>& saved);

private:
    static const std::string_view defaultLevel;

    void OnCreate() override;
    void OnStart() override;

    // The level that starts is the one that was interrupted.
    static bool IsResumed(const Shared<GameStateData>& saved);
    MAP Read(std::string_view text, int segment = -1);
    void ClearMapListData();
    void ApplyLevelsExperimentOverrides(int level);
    void Prepare(const Shared<GameStateData>& saved);
    void CompareWithBoard(const Shared<GameStateData>& saved);
};
