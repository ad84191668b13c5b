#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"

class DrawList;

// What can fade as a whole: a picture, a text, a group of things. Fades work on it.
class Fading : public Component {
public:
    virtual float Alpha() const = 0;
    virtual void SetAlpha(float alpha) = 0;
};

// Something that is seen at its object's place: pictures, texts, sparks, lines. What stands later in the tree covers what
// stands earlier, unless a Canvas lifts it.
//   color  tints a picture; the letters of a text
//   taps   yes or no; otherwise it takes taps when its own object answers them
//   shine  a light runs over it every so many seconds
class Graphic : public Fading {
public:
    virtual ::Color Color() const { return color_->value_or(::Color::White); }
    virtual void SetColor(const ::Color& color) { color_ = color; }
    float Alpha() const override { return Color().a; }
    void SetAlpha(float alpha) override { SetColor(Color().WithAlpha(alpha)); }

    bool TakesTaps() const;
    void SetTakesTaps(bool takes) { taps_ = takes; }

    // A band of light across it. Its middle stands at `location`: 0 is the left edge, 1 the right one.
    struct Shine {
        float location = -10, width = 0.15f, degrees = 30;
        ::Color color;
    };
    void SetShine(const Shine& shine) { band_ = shine; }
    Shine CurrentShine() const;

    virtual bool IsEmpty() const { return false; }  // then it takes no room in rows

    // Draws it in its own colour, faded by `alpha`: that of all the groups in which it stands.
    virtual void Draw(DrawList& list, float alpha) = 0;

    // Sparks, trails and lines may name a layer and an order of their own; others lie with the nearest Canvas above.
    virtual const std::string* OwnLayer() const { return nullptr; }
    virtual int OwnOrder() const { return 0; }

protected:
    Setting<std::optional<::Color>> color_{"color"};
    Setting<std::optional<bool>> taps_{"taps"};

private:
    Setting<float> shine_{"shine"};
    Shine band_;
};

// Fades all that stands on its object and below, and can keep the player's hands off it. Groups within each other multiply.
//   alpha         0 to 1; what is faded out takes no taps
//   interactable  no: nothing below answers taps, nor does what lies behind it
//   taps          no: taps go through to what lies behind
class FadeGroup : public Fading {
public:
    float Alpha() const override { return alpha_; }
    void SetAlpha(float alpha) override { alpha_ = alpha; }
    bool IsInteractable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    bool TakesTaps() const { return taps_; }
    void SetTakesTaps(bool takes) { taps_ = takes; }

private:
    Setting<float> alpha_{"alpha", 1};
    Setting<bool> interactable_{"interactable", true}, taps_{"taps", true};
};
