#pragma once

#include "engine/scene/Component.h"

class Canvas;
class DaviPathObstacleLayer;
class PavedPathStone;
struct PavedPathDetails;

// What a dog's puzzle has behind its cards: stones, the kennel, the dog, and what grows beside the way. The board tells it what
// to show; the rules are in BoardManager.Davi.cpp.
class DaviPath : public Component {
public:
    static inline Ref<DaviPath> Instance;

    Ref<SceneObject> dogRect = InScene("dogRect"), kennelRect = InScene("kennelRect");
    Ref<Canvas> dogAnim = InScene("dogAnim");

    void Build(const PavedPathDetails& path);

private:
    void OnCreate() override { Instance = this; }

    void SpawnStone(const PavedPathStone& stoneTemplate, Vector2 place);
    static void ClearChildren(SceneObject& parent);

    Ref<SceneObject> pathParent = InScene("pathParent");
    Ref<PavedPathStone> mainStoneTemplate = InScene("mainStoneTemplate");
    Ref<PavedPathStone> mainVerticalStoneTemplate = InScene("mainVerticalStoneTemplate");
    Ref<DaviPathObstacleLayer> daviPathObstacleLayer = InScene("daviPathObstacleLayer");
    Setting<bool> clearParentBeforeBuild{"clearParentBeforeBuild", true}, spawnStartStone{"spawnStartStone", true};
};
