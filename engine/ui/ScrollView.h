#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/Taps.h"

// A window on something larger, which the player drags. Its first child is the content; give the object a Mask to hide what
// stands out. The content is anchored to where it begins ("top" for a list, "left" for a row).
//   move     x, y, or xy
//   snap     yes: it comes to rest with a child in the middle
//   bounces  no: it stops hard at its ends
class ScrollView : public Component, public TakesDrags {
public:
    Event<Vector2> Moved;  // with the normalised position, whenever it changed
    Event<int> Settled;    // with the child on which it snapped

    Ref<SceneObject> Content() const;
    bool MovesX() const;
    bool MovesY() const;
    void SetMoves(bool x, bool y);

    // From 0 (the left or lower end) to 1 (the right or upper end). A content that fits stands at 0 1.
    Vector2 Position() const;
    void SetPosition(Vector2 position);  // both stop any movement
    void SetPositionX(float x) { SetPosition({x, Position().y}); }
    void SetPositionY(float y) { SetPosition({Position().x, y}); }

    // The position at which the child stands in the middle, as far as the ends allow; and at which it is just in full view.
    Vector2 PositionOf(const SceneObject& child) const;
    Vector2 PositionShowing(const SceneObject& child, float margin = 0) const;
    void ScrollTo(const SceneObject& child, float seconds = 0);  // to its middle

    Vector2 Velocity() const { return velocity_; }
    void Stop();

protected:
    bool CanDrag(Vector2 by) override;
    void OnDragStart(Vector2 from) override;
    void OnDrag(Vector2 place, Vector2 by) override;
    void OnDragEnd(Vector2 place) override;
    void OnScroll(Vector2 by) override;

private:
    struct Span;  // how far the content can go along one axis

    void OnLateFrame() override;
    void OnDisable() override;
    Span SpanOf(int axis) const;
    void MoveBy(Vector2 by);
    void Snap();

    Setting<std::string> move_{"move", "y"};
    Setting<bool> snap_{"snap"}, bounces_{"bounces", true};
    Vector2 velocity_, from_, target_, reported_{-1, -1};
    float glide_ = 0, glideTime_ = 0;
    int snapped_ = -1;
    bool isDragged_ = false, isGliding_ = false;
};
