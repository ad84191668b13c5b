#include "engine/draw/DrawList.h"
#include "engine/draw/Sprites.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"

// Ways to draw a surface besides the plain Image. Only templates use these.

// An Image whose picture slides through it without end.
//   scrollSpeed  "x y", in pictures a second
class UITextureScroller : public Image {
    void OnFrame() override {
        offset_ += scrollSpeed.Get() * Clock::Delta();
        offset_ = {offset_.x - std::floor(offset_.x), offset_.y - std::floor(offset_.y)};
    }
    void Draw(DrawList& list, float alpha) override {
        if (IsEmpty()) return;
        list.DrawPart(Sprites::Find(Sprite()), Object().World().Flat(), Object().Area(), {offset_.x, offset_.y, 1, 1},
                      Color().WithAlpha(Alpha() * alpha));
    }

    Setting<Vector2> scrollSpeed{"scrollSpeed", {0.1f, 0}};
    Vector2 offset_;
};
COMPONENT(UITextureScroller);

class RawImageOffsetAnimator : public UITextureScroller {};
COMPONENT(RawImageOffsetAnimator);

ENUM(GradientWay, Vertical, Horizontal)

// Draws the picture or text of its object in colours that run from the top to the bottom, or from the left to the right.
//   Offset  moves the run upwards, or to the right, by a share of the whole
class Gradients : public Graphic {
    void OnEnable() override {
        for (Component* other : Object().Components())
            if (auto* graphic = dynamic_cast<Graphic*>(other); graphic && graphic != this) drawn_ = graphic;
        if (drawn_) drawn_->SetEnabled(false);
    }
    void OnDisable() override {
        if (drawn_) drawn_->SetEnabled(true);
    }

    void Draw(DrawList& list, float alpha) override {
        if (!drawn_) return;
        const size_t mark = list.Mark();
        drawn_->Draw(list, alpha);
        const auto corners = list.Since(mark);
        if (corners.empty()) return;

        const bool isVertical = GradientType == GradientWay::Vertical;
        const auto along = [&](const DrawList::Corner& corner) {
            const Vector2 at = Object().FromWorld(corner.at);
            return isVertical ? at.y : at.x;
        };
        const auto [first, last] = std::ranges::minmax(corners, {}, along);
        const float low = along(first), length = std::max(along(last) - low, 0.0001f);
        const ::Color from = isVertical ? EndColor : StartColor, to = isVertical ? StartColor : EndColor;
        for (DrawList::Corner& corner : corners) {
            const ::Color blend = Lerp(from, to, std::clamp((along(corner) - low) / length - Offset, 0.0f, 1.0f));
            corner.color = list.Pack({Cut(blend.r), Cut(blend.g), Cut(blend.b), Cut(blend.a) * alpha});
        }
    }
    static float Cut(float channel) { return std::floor(channel * 255 + 0.001f) / 255; }

    Setting<GradientWay> GradientType{"GradientType"};
    Setting<float> Offset{"Offset"};
    Setting<::Color> StartColor{"StartColor", ::Color::White}, EndColor{"EndColor", ::Color::Black};
    Ref<Graphic> drawn_;
};
COMPONENT(Gradients);
