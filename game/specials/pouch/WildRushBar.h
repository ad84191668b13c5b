#pragma once

#include <string>

#include "engine/scene/Component.h"

class Animator;
class Image;
class ProgressBar;
class Text;

// The win streak as a bar of six steps, with the pouch of its tier beside it.
class WildRushBar : public Component {
public:
    Refs<Animator> Pouches = InScene("Pouches/*");
    Ref<ProgressBar> Slider = InScene("Slider");
    Ref<Image> Fill = InScene("Slider/Fill");
    Ref<Text> StreakText = InScene("Slider/Label");
    Setting<std::string> GreenFill{"GreenFill", "kit/bar_fill"}, RedFill{"RedFill", "pouch/bar_fill_red"};

    void Show(int streak);
    void ShowPouch(int tier);
    void ShowCount(int streak);
    // Shows the streak for a moment, then lets it run out, a tier in so many seconds. The pouch shrinks with it, or stays.
    Task<> Drain(int streak, double step, bool doesPouchShrink);
};
