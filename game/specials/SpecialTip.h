#pragma once

#include <string>

#include "engine/scene/Component.h"

class Card;
class Text;

// A speech bubble beside a special card that the tutorials don't introduce. It holds nothing up, and goes by itself.
class SpecialTip : public Component {
public:
    // Unless the preference of that name says that the player has seen it.
    static void ShowOnce(const char* preference, const std::string& textKey, Ref<Card> card);

    Ref<Text> Words = InScene("Text");
    Ref<SceneObject> TailBelow = InScene("bottom"), TailAbove = InScene("top");
    Setting<float> ReadingSeconds{"ReadingSeconds", 6};

private:
    Task<> PointAt(Ref<Card> card);
};
