#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/Taps.h"

// A window on something larger, which the player drags. Its first child is the content, which should be anchored to where it
// begins ("top" for a list, "left" for a row); a Mask on the object hides what stands out.
//   move     x, y or xy
//   snap     yes: it comes to rest with one of the content's children in the middle
//   bounces  no: it stops hard at its ends
class ScrollView : public Component, public TakesDrags {
public:
    Event<Vector2> Moved;  // whenever its position has changed
    Event<int> Settled;    // with the child on which it snapped

    Ref<SceneObject> Content() const { return Object().Child(0); }
    void SetMoves(std::string axes) { move_ = std::move(axes); }
    void SetSnaps(bool snaps) { snap_ = snaps; }

    // From 0 (the left or lower end is seen) to 1 (the right or upper end). What has been added to the content counts after
    // Ui::Arrange().
    Vector2 Position() const;
    void SetPosition(Vector2 position);  // these end any movement
    void SetPositionX(float x) { SetPosition({x, Position().y}); }
    void SetPositionY(float y) { SetPosition({Position().x, y}); }

    // The position with the child in the middle, as far as the ends allow; and the nearest one with all of it in view.
    Vector2 PositionOf(const SceneObject& child) const;
    Vector2 PositionShowing(const SceneObject& child, float margin = 0) const;
    void ScrollTo(Vector2 position, float seconds = 0.3f);  // gently

    bool IsMoving() const { return isDragged_ || glideTime_ > 0 || velocity_ != Vector2(); }
    void Stop();

protected:
    bool CanDrag(Vector2 by) override;
    void OnDragStart(Vector2 from) override;
    void OnDrag(Vector2 place, Vector2 by) override;
    void OnDragEnd(Vector2 place) override;
    void OnScroll(Vector2 by) override;

private:
    void OnLateFrame() override;
    void OnDisable() override;

    Rect ContentArea() const;              // as it lies in the view
    Vector2 Room() const;                  // how far the content can go; 0 where it fits
    Vector2 Beyond(Vector2 offset) const;  // how far an offset leads beyond the ends
    Vector2 Offset() const;                // of the content's lower left corner from the view's; between -Room and 0
    void MoveTo(Vector2 offset);
    void GlideTo(Vector2 offset, float seconds);
    Vector2 ToOffset(Vector2 position) const;
    void SnapFrom(Vector2 offset);

    Setting<std::string> move_{"move", "y"};
    Setting<bool> snap_{"snap"}, bounces_{"bounces", true};
    Vector2 velocity_;  // units a second
    Vector2 moved_;     // by the finger in this frame
    Vector2 glideFrom_, glideTo_, reported_{-1, -1};
    float glided_ = 0, glideTime_ = 0;
    int snapped_ = -1;
    bool isDragged_ = false;
};
