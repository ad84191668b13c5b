#pragma once

#include <string_view>

#include "engine/scene/Component.h"

class Card;

// A speech bubble beside a special card that the tutorials don't introduce. It holds nothing up, and goes by itself.
class SpecialTip : public Component {
public:
    // Makes it from its template, unless the preference of that name says that the player has seen it.
    static void ShowOnce(const char* preference, std::string_view bubble, Ref<Card> card);

    Ref<SceneObject> TailBelow = InScene("bottom"), TailAbove = InScene("top");
    Setting<float> ReadingSeconds{"ReadingSeconds", 6}, GlanceSeconds{"GlanceSeconds", 2};  // at most, at least

private:
    void StayOnScreen();
    Task<> PointAt(Ref<Card> card);
};
