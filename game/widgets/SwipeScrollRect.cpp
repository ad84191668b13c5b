/*
 * Takes every drag, passes it on to the ScrollView if that accepts it, and at the end judges from
 * the whole way whether it was also a swipe. One drag can thus both scroll and swipe.
 */
#include "game/widgets/SwipeScrollRect.h"

#include "engine/data/Log.h"

COMPONENT(SwipeScrollRect);

void SwipeScrollRect::Init(std::function<void()> onLeftSwipe, std::function<void()> onRightSwipe) {
    OnLeftSwipe = std::move(onLeftSwipe);
    OnRightSwipe = std::move(onRightSwipe);
}

bool SwipeScrollRect::CanDrag(Vector2 by) {
    // The answer is kept for the whole drag, so that the base class gets either all of its steps
    // or none.
    scrolls_ = ScrollView::CanDrag(by);
    return true;
}

void SwipeScrollRect::OnDragStart(Vector2 from) {
    if (scrolls_) ScrollView::OnDragStart(from);
    startPos_ = from;
}

void SwipeScrollRect::OnDrag(Vector2 place, Vector2 by) {
    if (scrolls_) ScrollView::OnDrag(place, by);
}

void SwipeScrollRect::OnDragEnd(Vector2 place) {
    if (scrolls_) ScrollView::OnDragEnd(place);
    const Vector2 way = place - startPos_;
    // The way must be longer sideways than up or down, and beyond the threshold: at 50, (60, 20)
    // is a swipe, while (50, 0) and (60, 70) are not.
    if (std::abs(way.x) <= std::max(std::abs(way.y), swipeThreshold.Get())) return;
    Log::Info("Swipe to the {}", way.x > 0 ? "right" : "left");
    if (const std::function<void()> swipe = way.x > 0 ? OnRightSwipe : OnLeftSwipe) swipe();
}
