/*
 * Lays out what one sees of the path: kennel and dog are placed first, then the stones are cloned
 * along the waypoints, then come the loose stones and the obstacles. Stones and obstacles are
 * copies of templates in the scene, placed from the level's layout. The dog idles from here on
 * until his walk starts.
 */
#include "game/specials/davi/DaviPath.h"

#include "engine/data/Random.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/specials/davi/DogWalker.h"
#include "game/specials/davi/PathWaypoints.h"

using PathWaypoints::ToVector2;

// A stone of the path; no two neighbours need look alike.
class PavedPathStone : public Component {
public:
    void Init() try { stoneImage->SetSprite(stoneAssets.Get()[Random::Range(0, stoneAssets->Count())]); } catch (...) {
        AnalyticsSDK::LogException("PavedPathStone.Init");
    }

private:
    Setting<List<std::string>> stoneAssets{"stoneAssets"};
    Ref<Image> stoneImage = InScene("stoneImage");
};
COMPONENT(PavedPathStone);

// Bushes, flowers and toys beside the path. A layout names them as the objects below "obstaclesList" are called.
class DaviPathObstacleLayer : public Component {
public:
    void LayObstacles(const List<PathObstacleDetails>& obstacles) try {
        for (const PathObstacleDetails& obstacle : obstacles) {
            // The list is held in a variable so that the search and the end it is compared with
            // belong to the same list.
            const auto patterns = obstaclesList->Children();
            const auto pattern = std::ranges::find(patterns, obstacle.name, &SceneObject::Name);
            // A name without a matching object is passed over, and the other obstacles are still
            // laid.
            if (pattern == patterns.end()) continue;
            const Ref<SceneObject> copy = SceneObject::Clone(**pattern, obstaclesParent);
            copy->SetPosition(ToVector2(obstacle.position));
            copy->SetScale(obstacle.scale);
        }
    } catch (...) {
        AnalyticsSDK::LogException("DaviPathObstacleLayer.LayObstacles");
    }

private:
    Ref<SceneObject> obstaclesList = InScene("obstaclesList"), obstaclesParent = InScene("obstaclesParent");
};
COMPONENT(DaviPathObstacleLayer);

COMPONENT(DaviPath);

void DaviPath::Build(const PavedPathDetails& path) {
    const MainPathJson& way = *path.mainPath;
    kennelRect->SetPosition(ToVector2(way.kennelPosition));
    kennelRect->SetActive(true);
    dogRect->SetPosition(ToVector2(way.dogPosition));
    dogRect->SetActive(true);
    dogRect->Get<DogWalker>()->StartIdleAnimation();

    // Keeps a second build from piling its stones on the first. The templates mustn't lie below
    // pathParent, or they would be gone before they are cloned.
    if (clearParentBeforeBuild) ClearChildren(*pathParent);
    const List<Vector2> places = PathWaypoints::Build(way, 0, 0);
    if (spawnStartStone) SpawnStone(*mainStoneTemplate, places.front());
    // There is one more place than there are directions, and direction i leads to place i + 1.
    // EAST, NORTH gives a plain stone at place 1 and a vertical one at place 2. Counting starts at
    // 1 even if the start stone is switched off, because place 0 is where the path begins.
    int stone = 1;
    for (const std::string& dir : PathWaypoints::BuildStepDirs(way, 0))
        SpawnStone(dir == "NORTH" || dir == "SOUTH" ? *mainVerticalStoneTemplate : *mainStoneTemplate, places[stone++]);
    for (const Vec2& place : path.dummyStones) SpawnStone(*mainStoneTemplate, ToVector2(place));
    daviPathObstacleLayer->LayObstacles(path.obstacles);
}

void DaviPath::SpawnStone(const PavedPathStone& stoneTemplate, Vector2 place) {
    const Ref<SceneObject> stone = SceneObject::Clone(stoneTemplate.Object(), pathParent);
    stone->Get<PavedPathStone>()->Init();
    stone->SetPosition(place);
}

// Works from the last child down and asks for the count again each time, so it needs Destroy to
// take the child off its parent at once.
void DaviPath::ClearChildren(SceneObject& parent) {
    while (parent.ChildCount() > 0) SceneObject::Destroy(parent.Child(parent.ChildCount() - 1));
}
