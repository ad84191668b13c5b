/*
 * Turns a value between two limits into a share from 0 to 1 and shows it with a fill, a handle and
 * marks. SetValue shows the new state first and then raises Changed, so listeners find the bar up
 * to date. The slider turns a tapped or dragged place into a share and goes through the same
 * SetValue.
 */
#include "engine/ui/ProgressBar.h"

#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

COMPONENT(ProgressBar);
COMPONENT(Slider);

void ProgressBar::SetValue(float value) {
    if (whole_) value = std::round(value);
    value = std::clamp(value, min_.Get(), std::max(min_.Get(), max_.Get()));
    if (value == value_) return;
    value_ = value;
    Show();
    Changed(value);
}

void ProgressBar::SetRange(float min, float max) {
    min_ = min;
    max_ = max;
    // Clamped without raising Changed, even if the new range moves the value.
    value_ = std::clamp(value_.Get(), min, std::max(min, max));
    Show();
}

float ProgressBar::Share() const { return max_ > min_ ? (value_ - min_) / (max_ - min_) : 0; }

void ProgressBar::OnEnable() { Show(); }

// Rows and anchors may have moved its parts since.
void ProgressBar::OnLateFrame() { Show(); }

void ProgressBar::Show() {
    const Ref<SceneObject> bar = Object().Find("Fill");
    const SceneObject& track = bar ? *bar : Object();
    if (const Ref<Image> fill = bar ? bar->Get<Image>() : nullptr) {
        if (fill->Fill() == FillWay::None) fill->SetFill(FillWay::Right);
        fill->SetAmount(Share());
    }
    const Rect area = track.Area();
    const float end = track.ToWorld({area.x + area.width * Share(), 0}).x;
    if (const Ref<SceneObject> handle = Object().Find("Handle")) {
        const Vector3 place = handle->WorldPosition();
        handle->SetWorldPosition({end, place.y, place.z});
    }
    const Ref<SceneObject> marks = Object().Find("Marks");
    if (!marks) return;
    const bool isArranged = bool(marks->Get<Layout>());
    for (SceneObject* mark : marks->Children()) {
        if (!isArranged) {
            // With four marks they stand at 0.25, 0.5, 0.75 and 1 of the width.
            const float share = float(mark->Place() + 1) / float(marks->ChildCount());
            mark->SetLocalPosition({marks->Area().x + marks->Area().width * share, mark->LocalPosition().y, 0});
        }
        // Half a unit of tolerance keeps rounding from hiding a mark exactly at the end; an empty
        // bar reaches none.
        if (const Ref<SceneObject> reached = mark->Find("Reached"))
            reached->SetActive(mark->WorldPosition().x <= end + 0.5f && Share() > 0);
    }
}

bool Slider::CanDrag(Vector2 by) { return std::abs(by.x) >= std::abs(by.y); }
void Slider::OnDrag(Vector2 place, Vector2) { MoveTo(place); }
void Slider::OnTap() { MoveTo(Taps::Place()); }

void Slider::MoveTo(Vector2 place) {
    const Rect area = Object().Area();
    // The lower bound of 1 keeps an area without width from dividing by zero.
    SetShare(std::clamp((Object().FromWorld(place).x - area.x) / std::max(1.0f, area.width), 0.0f, 1.0f));
}
