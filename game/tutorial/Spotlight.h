#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/scene/Ref.h"

class Line;

// Holds things in front of the shade that a tutorial lays over the table, and puts each back as it was. What is gone by then is
// left out.
class Spotlight {
public:
    void Lift(Ref<SceneObject> object, int order);
    void LiftToLayer(Ref<SceneObject> object, const char* newLayer, int order);
    // With the parts below it that are drawn in an order of their own: they come right in front of it, but for scenery.
    void LiftWithParts(Ref<SceneObject> object, int order);
    void LiftLine(Ref<Line> line, int order);
    void Enlarge(Ref<SceneObject> object, float by);

    void Shrink();  // what was enlarged
    void PutBack();

private:
    std::vector<std::function<void()>> waysBack_;
    std::vector<std::pair<Ref<SceneObject>, Vector3>> enlarged_;
};
