#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/Taps.h"

// How far something has come: its child "Fill" grows from the left end over the width of the bar, and "Handle" stands at its
// end. Children of "Marks" are spread evenly; a mark that is reached shows its child "Reached".
//   value, min, max  where it stands
//   whole   yes: only whole numbers
//   slides  yes: the player moves it
class ProgressBar : public Component, public TakesDrags {
public:
    Event<float> Changed;

    float Value() const { return value_; }
    void SetValue(float value);
    float Min() const { return min_; }
    float Max() const { return max_; }
    void SetRange(float min, float max);
    float Share() const;  // from 0 to 1
    void SetShare(float share);

private:
    void OnCreate() override;
    void OnLateFrame() override;
    void OnDragStart(Vector2 from) override;
    void OnDrag(Vector2 place, Vector2 by) override;
    bool CanDrag(Vector2 by) override;
    void Show();

    Setting<float> value_{"value"}, min_{"min"}, max_{"max", 1};
    Setting<bool> whole_{"whole"}, slides_{"slides"};
    float shownWidth_ = -1, shownShare_ = -1;
};
