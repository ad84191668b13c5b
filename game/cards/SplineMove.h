#pragma once

#include "engine/scene/Component.h"

// A coin that leaps out and flies to where coins are counted.
class SplineMove : public Component {
public:
    Setting<float> Move_Speed{"Move_Speed", 1.4f};
    Ref<SceneObject> EndPoint = Maybe("EndPoint");

private:
    void OnEnable() override;
    Task<> Fly();
};
