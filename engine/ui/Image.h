#pragma once

#include "engine/data/Enum.h"
#include "engine/ui/Graphic.h"

class Sprite;

// How a picture is filled up: the way the edge of the filled part moves, or around its middle, beginning at the top.
ENUM(FillWay, None, Right, Left, Up, Down, Clockwise, CounterClockwise)

// A picture over the whole of its object.
//   sprite  its path below content/sprites; none: nothing is drawn, but taps are taken
//   keep    yes: the picture keeps its shape and stands in the middle of its object
//   tile    yes: it repeats at its own size instead of being stretched
//   corner  how large the corners of a stretched panel are, as a factor
//   scroll  "x y": how far a tiled picture moves each second
//   fill    Right, Left, Up, Down, Clockwise or CounterClockwise: only the part `amount`, 0 to 1, is shown
//   glows   yes: it adds its light to what is below
// An object with an Image and without a size is as large as the picture.
class Image : public Graphic {
public:
    const std::string& Sprite() const { return sprite_; }
    void SetSprite(std::string path);
    Vector2 NativeSize() const;
    void SetNativeSize();  // makes its object as large as the picture

    FillWay Fill() const { return fill_; }
    void SetFill(FillWay way) { fill_ = way; }
    float Amount() const { return amount_; }
    void SetAmount(float amount) { amount_ = std::clamp(amount, 0.0f, 1.0f); }

    bool IsTiled() const { return tile_; }

    bool IsEmpty() const override { return sprite_->empty(); }
    void Draw(DrawList& list, float alpha) override;

private:
    class Sprite* Found() const;
    void DrawFilled(DrawList& list, class Sprite& sprite, const Matrix& place, const Rect& area, const ::Color& tint) const;
    void OnCreate() override;

    Setting<std::string> sprite_{"sprite"};
    Setting<bool> keep_{"keep"}, tile_{"tile"}, glows_{"glows"};
    Setting<float> corner_{"corner", 1}, amount_{"amount", 1};
    Setting<Vector2> scroll_{"scroll"};
    Setting<FillWay> fill_{"fill"};
    mutable class Sprite* found_ = nullptr;
};
