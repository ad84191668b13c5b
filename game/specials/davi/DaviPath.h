#pragma once

#include <map>

#include "engine/scene/Component.h"

class Canvas;
class DaviPathObstacleLayer;
class PavedPathStone;
struct GameStateData;
struct PavedPathDetails;

// The path of a dog's puzzle, which is solved when the cards on it have left the table, whatever else lies there. Behind the
// cards one sees its stones, the kennel, the dog, and what grows beside the way.
class DaviPath : public Component {
public:
    static inline Ref<DaviPath> Instance;

    // ---- Its cards: DaviPath.Cards.cpp ----

    std::map<int, bool> pathCardsDependencyStatus;   // by slot: it has left the table
    void BuildDaviPath(const GameStateData& saved);  // with the deal, if the level has one
    void CheckPavedPathDependencies(int playedCardIndex);
    void UndoPavedPathDependencies(int playedCardIndex);
    bool IsSolved() const;

    // ---- He runs home ----

    Ref<SceneObject> dogRect = InScene("dogRect"), kennelRect = InScene("kennelRect");
    Ref<Canvas> dogAnim = InScene("dogAnim");
    bool IsDogWalking = false;
    void OnDogWalkStart();
    void OnDogWalkSkipClick();

private:
    void OnCreate() override { Instance = this; }

    void Build(const PavedPathDetails& path);
    void SpawnStone(const PavedPathStone& stoneTemplate, Vector2 place);
    static void ClearChildren(SceneObject& parent);

    Ref<SceneObject> pathParent = InScene("pathParent");
    Ref<PavedPathStone> mainStoneTemplate = InScene("mainStoneTemplate");
    Ref<PavedPathStone> mainVerticalStoneTemplate = InScene("mainVerticalStoneTemplate");
    Ref<DaviPathObstacleLayer> daviPathObstacleLayer = InScene("daviPathObstacleLayer");
    Setting<bool> clearParentBeforeBuild{"clearParentBeforeBuild", true}, spawnStartStone{"spawnStartStone", true};
};
