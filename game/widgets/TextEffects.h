#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"

// What can be done to the Text of their own object. TextAnim lets it appear word by word.

// Bends the letters around the point `curveRadius` to the right of the object's pivot: each turns a little further about it, the
// whole text by `curveAngle` degrees.
class TextCurved : public Component {
public:
    Setting<float> curveRadius{"curveRadius"}, curveAngle{"curveAngle"};

private:
    void OnLateFrame() override;
};

// A band of light sweeps across the words, also while the game stands still.
class TextSheenEffect : public Component {
public:
    static constexpr float ParkedLocation = -10;

    Setting<Color> sheenColor{"sheenColor"};
    Setting<float> intensity{"intensity", 1}, width{"width", 0.15f}, angle{"angle", 30};
    Setting<float> sweepDuration{"sweepDuration", 0.8f}, delayBetweenSweeps{"delayBetweenSweeps", 2};
    Setting<float> startLocation{"startLocation", -0.3f}, endLocation{"endLocation", 1.3f};
    Setting<bool> loop{"loop", true}, playOnEnable{"playOnEnable", true};

    void Play();
    void Stop();

private:
    void OnEnable() override;
    void OnDisable() override { Stop(); }
    void ShineAt(float location);
    Task<> Sweep();

    Running sweepRoutine_;
};

// Whenever it is switched on, the words fade in, stay a while and fade out.
class TextFadeInOut : public Component {
public:
    Setting<float> fadeInDuration{"fadeInDuration", 1.5f}, displayDuration{"displayDuration", 2};
    Setting<float> fadeOutDuration{"fadeOutDuration", 1.5f};

private:
    void OnEnable() override;
};
