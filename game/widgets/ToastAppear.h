#pragma once

#include <string>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Text;

// A short message for any screen: it pops in, stays a moment, and drifts away. It stands on a kit/Toast.
class ToastAppear : public Component {
public:
    // A `sortingOrder` of -1 leaves it where it is among what is drawn.
    void PlayToast(const std::string& message, int sortingOrder);
    void HideImmediately();

private:
    void OnCreate() override { startPos = Object().Position(); }

    Ref<Text> Label = InScene("Text");
    Setting<float> scaleInDuration{"scaleInDuration", 0.25f}, holdDuration{"holdDuration", 1.2f};
    Setting<float> moveUpDuration{"moveUpDuration", 0.6f}, moveUpDistance{"moveUpDistance", 40};
    Vector3 startPos;
    Tween seq;
};
