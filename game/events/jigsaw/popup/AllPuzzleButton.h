#pragma once

#include <functional>
#include <optional>

#include "engine/scene/Component.h"

// A button at the left of the puzzle room, which leaves to that side when it is tapped.
class AllPuzzleButton : public Component {
public:
    void Init(std::function<void()> action) { OnClick = std::move(action); }
    void OnAllPuzzleButtonClick();
    void Show(bool animate);
    void Hide(bool animate);

private:
    float RestingX();

    Setting<float> stepDuration{"stepDuration", 0.05f}, mainDuration{"mainDuration", 0.3f};
    std::optional<float> buttonOriginalPosition;
    std::function<void()> OnClick;
};
