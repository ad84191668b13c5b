#pragma once

#include "engine/scene/Component.h"

class Text;

// Shows the one of its children HARD, SUPER_HARD, BONUS and MEDIUM that belongs to the level, if there is one, and in a text
// called Multiplier how many times more the level pays.
class DifficultyLook : public Component {
public:
    Ref<Text> Multiplier = Maybe("Multiplier");

private:
    void OnCreate() override;
    void OnEnable() override { Update(); }
    void Update();
};
