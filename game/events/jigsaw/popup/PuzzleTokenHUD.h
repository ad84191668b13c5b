#pragma once

#include "engine/scene/Component.h"

class Image;
class Particles;
class Text;

// The counter of tokens in the puzzle room.
class PuzzleTokenHUD : public Component {
public:
    // A token swings out, comes down on the counter and is hidden there. The number follows when its payment lands.
    Task<> PuzzleToHUDBezierAnimation(Ref<SceneObject> piece);

private:
    void OnCreate() override;
    void OnEnable() override;

    Ref<Image> icon = InScene("Icon");
    Ref<Text> count = InScene("Count");
    Ref<Particles> effect = InScene("Sparks");
};
