#pragma once

#include <random>
#include <string>

#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Taps.h"

// Taps wherever a restless finger lands, but for what leaves the game or skips an advert. Tells on what, or nothing.
inline std::string TapAnywhere(std::mt19937& dice) {
    const float x = float(dice() % 1900) - 950, y = float(dice() % 1060) - 530;
    const Ref<SceneObject> there = Taps::At({x, y});
    if (!there || there->Name() == "LeaveBtn" || there->Name() == "SkipAdBtn") return "";
    Input::Tap({x, y});
    return there->Name();
}
