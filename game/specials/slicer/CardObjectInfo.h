#pragma once

#include "engine/scene/SceneObject.h"

// How a card lay before the scissors took it.
struct CardObjectInfo {
    explicit CardObjectInfo(const SceneObject& card)
        : Position(card.LocalPosition()), Scale(card.Scale()), Rotation(card.WorldAngles()) {}

    Vector3 Position, Scale, Rotation;
};
