#pragma once

#include <functional>

#include "engine/ui/ScrollView.h"

// A scroll view that also takes a drag to the left or right for a swipe.
class SwipeScrollRect : public ScrollView {
public:
    Setting<float> swipeThreshold{"swipeThreshold", 50};

    void Init(std::function<void()> onLeftSwipe, std::function<void()> onRightSwipe);

private:
    bool CanDrag(Vector2 by) override;
    void OnDragStart(Vector2 from) override;
    void OnDrag(Vector2 place, Vector2 by) override;
    void OnDragEnd(Vector2 place) override;

    std::function<void()> OnLeftSwipe, OnRightSwipe;
    Vector2 startPos_;
    bool scrolls_ = false;  // this drag moves the content
};
