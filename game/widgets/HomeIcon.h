#pragma once

#include <string>

#include "engine/scene/Component.h"

class Countdown;
class Image;
class Text;

// A way into a feature at the edge of the home screen: a picture in a frame, a ring of progress around it, a word or a countdown
// below and a badge at its corner. It stands on kit/HomeIcon.
class HomeIcon : public Component {
public:
    Ref<Image> Icon = InScene("Face/Icon");
    Ref<Countdown> Timer = InScene("Pill/Text");

    void SetLabel(std::string keyOrWords);  // in place of the countdown; an empty one hides the pill
    Countdown& ShowTimer();                 // `icon->ShowTimer().RunTo(end);`

    void SetBadge(bool isShown);    // a dot
    void SetBadgeCount(int count);  // none at 0

    void SetProgress(float share, float seconds = 0);  // shows the ring, filled from 0 to 1

private:
    Ref<SceneObject> Pill = InScene("Pill"), Badge = InScene("Badge"), Ring = InScene("Ring");
    Ref<Text> BadgeCount = InScene("Badge/Count");
    Ref<Image> RingFill = InScene("Ring/Fill");
};
