#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/board/LevelLayout.h"

// Decides how an attempt begins: fresh or where the player left it, with how many talon cards, and where each card lies.
class LevelData : public Component {
public:
    static inline Ref<LevelData> Instance;

    MAP map{"MAP", MakeShared<Data>()};  // shares its layout with the loader
    List<Vector2> Cards_Pos;             // by slot
    List<Vector3> Cards_Rot;

    // Before anything of the level starts: is there an interrupted one?
    void DecideResume();
    // Once the layout is loaded. It ends with the opening, which deals the cards.
    void SetUp();

    void SetCardPosAndRotationVectors(const List<std::string>& positions);

private:
    void OnCreate() override;

    void ResumeDaviPuzzle();
    void SetupTalonConfig(bool isRestore);
    void SetupPersonialisedLevel();
    void UpdateNMLForPersonalisedLevel();
    void LogLevelPrepForLives() const;
    void LogLevelPrepForNML(int nmlValue) const;
    void LogRetryOptimsationTriggered(int cardCountForOptimisation, int numberOfDeckCards, int retryTrigger) const;
};
