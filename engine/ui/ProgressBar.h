#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/ui/Taps.h"

// How far something has come. Its child "Fill" is a picture that is filled up, "Handle" stands at the end of the filled part, and
// the children of "Marks" divide it evenly, the last at its end, unless a row places them. A mark that was reached shows its own
// child "Reached".
//   value, min, max  where it stands
//   whole            yes: only whole numbers
class ProgressBar : public Component {
public:
    Event<float> Changed;

    float Value() const { return value_; }
    void SetValue(float value);
    float Min() const { return min_; }
    float Max() const { return max_; }
    void SetRange(float min, float max);
    float Share() const;  // from 0 to 1
    void SetShare(float share) { SetValue(min_ + (max_ - min_) * share); }

private:
    void OnEnable() override;
    void OnLateFrame() override;
    void Show();

    Setting<float> value_{"value"}, min_{"min"}, max_{"max", 1};
    Setting<bool> whole_{"whole"};
};

// A progress bar that the player moves.
class Slider : public ProgressBar, public TakesDrags {
private:
    bool CanDrag(Vector2 by) override;
    void OnDrag(Vector2 place, Vector2 by) override;
    void OnTap() override;
    void MoveTo(Vector2 place);
};
