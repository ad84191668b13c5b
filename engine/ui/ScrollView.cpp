/*
 * Moves a content object behind a view by dragging, wheel, timed glides and throws. Inside, all
 * movement is an offset from -Room to 0, which callers see as a position from 0 to 1; MoveTo is
 * where the content is really moved and Moved is raised. Input only sets velocity, a glide or a
 * direct step, and OnLateFrame carries it on: a held finger comes before a glide, and a glide
 * before free movement.
 */
#include "engine/ui/ScrollView.h"

#include "engine/time/Clock.h"

COMPONENT(ScrollView);

namespace {

Vector2 Each(Vector2 a, Vector2 b, auto&& call) { return {call(a.x, b.x), call(a.y, b.y)}; }

// With 300 units of room an offset of -75 is position 0.25. An axis without room gives 0, which
// also avoids dividing by zero.
Vector2 ToPosition(Vector2 offset, Vector2 room) {
    return Each(offset, room, [](float at, float most) { return most > 0 ? std::clamp(-at / most, 0.0f, 1.0f) : 0; });
}

}

Rect ScrollView::ContentArea() const {
    const Ref<SceneObject> content = Content();
    if (!content) return {};
    const Vector3 place = content->LocalPosition(), scale = content->Scale();
    const Rect area = content->Area();
    return {place.x + area.x * scale.x, place.y + area.y * scale.y, area.width * scale.x, area.height * scale.y};
}

Vector2 ScrollView::Room() const {
    const Rect view = Object().Area(), content = ContentArea();
    return Each(content.Size(), view.Size(), [](float inner, float outer) { return std::max(0.0f, inner - outer); });
}

Vector2 ScrollView::Offset() const {
    const Rect view = Object().Area(), content = ContentArea();
    return {content.x - view.x, content.y - view.y};
}

// With 300 units of room, 20 leads 20 beyond, -320 leads -20 beyond, and -100 gives 0. Subtracting
// the result from the offset brings it back to the nearest end.
Vector2 ScrollView::Beyond(Vector2 offset) const {
    return Each(offset, Room(), [](float at, float room) { return at > 0 ? at : std::min(0.0f, at + room); });
}

Vector2 ScrollView::Position() const {
    const Vector2 room = Room(), position = ToPosition(Offset(), room);
    // A content that fits upright counts as seen from its top, so y is 1 there instead of 0.
    return {position.x, room.y > 0 ? position.y : 1};
}

Vector2 ScrollView::ToOffset(Vector2 position) const {
    return Each(position, Room(), [](float at, float room) { return -std::clamp(at, 0.0f, 1.0f) * room; });
}

// Along the axes on which it moves; a content that fits stays where its anchor puts it.
void ScrollView::MoveTo(Vector2 offset) {
    const Ref<SceneObject> content = Content();
    if (!content) return;
    const Vector2 room = Room(), by = offset - Offset();
    const bool x = move_->find('x') != move_->npos && room.x > 0, y = move_->find('y') != move_->npos && room.y > 0;
    content->SetPosition(content->Position() + Vector3{x ? by.x : 0, y ? by.y : 0, 0});
    const Vector2 position = Position();
    // Positions are clamped, so moving further beyond an end raises nothing. The first call does
    // report, as reported_ starts at -1, which no position can be.
    if (position == reported_) return;
    reported_ = position;
    Moved(position);
}

void ScrollView::SetPosition(Vector2 position) {
    Stop();
    MoveTo(ToOffset(position));
}

Vector2 ScrollView::PositionOf(const SceneObject& child) const {
    const Vector2 middle = Object().FromWorld(child.ToWorld(child.Area().Center()));
    // This is the offset that would bring the child's middle onto the view's middle; ToPosition
    // then clamps it to the ends.
    return ToPosition(Offset() + Object().Area().Center() - middle, Room());
}

Vector2 ScrollView::PositionShowing(const SceneObject& child, float margin) const {
    const Rect view = Object().Area(), area = child.Area().Shrunk(-margin);
    const Vector2 low = Object().FromWorld(child.ToWorld({area.x, area.y}));
    const Vector2 high = Object().FromWorld(child.ToWorld({area.Right(), area.Top()}));
    // In a view from 0 to 100, a child from 90 to 130 needs -30, one from -20 to 30 needs 20, and
    // one already inside needs 0. The low edge is tested first.
    const auto needed = [](float low, float high, float from, float to) {
        return low < from ? from - low : std::min(0.0f, to - high);
    };
    const Vector2 way{needed(low.x, high.x, view.x, view.Right()), needed(low.y, high.y, view.y, view.Top())};
    return ToPosition(Offset() + way, Room());
}

void ScrollView::ScrollTo(Vector2 position, float seconds) {
    if (seconds <= 0) return SetPosition(position);
    GlideTo(ToOffset(position), seconds);
}

void ScrollView::GlideTo(Vector2 offset, float seconds) {
    // Stop clears the old velocity and the time already glided, so it has to come before the new
    // values are set.
    Stop();
    glideFrom_ = Offset();
    glideTo_ = offset;
    glideTime_ = seconds;
}

void ScrollView::Stop() {
    velocity_ = {};
    glided_ = glideTime_ = 0;
}

bool ScrollView::CanDrag(Vector2 by) {
    const Vector2 room = Room();
    const bool isAcross = std::abs(by.x) > std::abs(by.y);
    return move_->find(isAcross ? 'x' : 'y') != move_->npos && (isAcross ? room.x : room.y) > 0;
}

void ScrollView::OnDragStart(Vector2) {
    Stop();
    isDragged_ = true;
}

void ScrollView::OnDrag(Vector2, Vector2 by) {
    const Vector3 scale = Object().WorldScale();
    // The finger's way is divided by the view's scale, since offsets are in the view's own units:
    // at scale 2, a way of 10 is a step of 5.
    const Vector2 step{by.x / std::max(0.01f, std::abs(scale.x)), by.y / std::max(0.01f, std::abs(scale.y))};
    const Vector2 offset = Offset(), beyond = Beyond(offset + step);
    if (!bounces_) return MoveTo(offset + step - beyond);
    // Beyond the ends it follows the finger with reluctance.
    const Vector2 followed = Each(step, beyond, [](float way, float over) { return over == 0 ? way : way * 0.4f; });
    // Once the step leads beyond an end, that axis follows by only 0.4 of it, so 10 units become
    // 4.
    MoveTo(offset + followed);
    moved_ += followed;
}

void ScrollView::OnDragEnd(Vector2) {
    isDragged_ = false;
    // Aims at where the throw would be 0.15 seconds from now: at 1000 units a second, 150 further
    // on. The glide that follows replaces the throw.
    if (snap_) SnapFrom(Offset() + velocity_ * 0.15f);
}

void ScrollView::OnScroll(Vector2 by) {
    // Where only sideways movement is allowed, an upright wheel scrolls sideways, and turning
    // towards the top leads to the left.
    const Vector2 wheel = move_->find('y') == move_->npos && by.x == 0 ? Vector2{-by.y, 0} : by;
    // A running glide is extended from its target, not from where it has got to, so quick turns of
    // the wheel add up.
    const Vector2 target = (glideTime_ > 0 ? glideTo_ : Offset()) - wheel * 120;
    GlideTo(target - Beyond(target), 0.2f);
}

// The child that would stand nearest to the middle there.
void ScrollView::SnapFrom(Vector2 offset) {
    const Ref<SceneObject> content = Content();
    const Rect view = Object().Area();
    float nearest = 1e9f;
    const SceneObject* best = nullptr;
    for (const SceneObject* child : content ? content->Children() : std::span<SceneObject* const>()) {
        if (!child->IsActive()) continue;
        const Vector2 middle = Object().FromWorld(child->ToWorld(child->Area().Center())) + offset - Offset();
        const float distance = (middle - view.Center()).Length();
        if (distance < nearest) nearest = distance, best = child;
    }
    if (!best) return;
    ScrollTo(PositionOf(*best), 0.25f);
    snapped_ = best->Place();
}

void ScrollView::OnLateFrame() {
    const float time = std::max(0.0001f, Clock::RealDelta());
    if (isDragged_) {
        // Smoothed, so that a finger that stops before it leaves throws nothing.
        velocity_ = Lerp(velocity_, std::exchange(moved_, {}) / time, std::min(1.0f, time * 20));
        return;
    }
    if (glideTime_ > 0) {
        glided_ += time;
        const float part = std::min(1.0f, glided_ / glideTime_), left = 1 - part;
        // Fast at first and slow at the end: after half the time, 0.875 of the way is done.
        MoveTo(Lerp(glideFrom_, glideTo_, 1 - left * left * left));
        if (part < 1) return;
        // Stopped before Settled is raised, so a listener can start a new movement without having
        // it cleared here.
        Stop();
        if (const int child = std::exchange(snapped_, -1); child >= 0) Settled(child);
        return;
    }
    const Vector2 offset = Offset(), beyond = Beyond(offset);
    if (velocity_ == Vector2() && beyond == Vector2()) return;
    // The speed falls to a tenth in each second, whatever the frame rate.
    velocity_ = velocity_ * std::pow(0.1f, time);
    Vector2 next = offset + velocity_ * time;
    // The share of the overshoot taken back in this frame: about 0.18 at 60 frames a second, or
    // all of it without bounces.
    const float back = bounces_ ? 1 - std::exp(-12 * time) : 1;
    if (beyond.x != 0) velocity_.x *= std::exp(-15 * time), next.x -= beyond.x * back;
    if (beyond.y != 0) velocity_.y *= std::exp(-15 * time), next.y -= beyond.y * back;
    if (velocity_.Length() < 8) velocity_ = {};
    const Vector2 rest = Beyond(next);
    // The way back only ever shrinks by a share, so the last half unit is dropped at once to let
    // the content come to rest.
    if (velocity_ == Vector2() && rest.Length() < 0.5f) next = next - rest;
    MoveTo(next);
}

void ScrollView::OnDisable() {
    isDragged_ = false;
    Stop();
}
