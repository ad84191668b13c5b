#pragma once

#include "engine/scene/Component.h"

// Keeps its object where another one is, though the two stand in different places of the tree.
class PositionConstraint : public Component {
public:
    Ref<SceneObject> Source;

private:
    void OnLateFrame() override;
};
