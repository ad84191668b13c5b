/*
 * Draws a sprite over its object: tiled, stretched, as a pie or filled from one side. Draw works
 * out tint and area first and then picks one of these ways; tiling goes before any fill. The
 * sprite is looked up by its path at the first use and kept in found_.
 */
#include "engine/ui/Image.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Sprites.h"
#include "engine/time/Clock.h"

COMPONENT(Image);

class Sprite* Image::Found() const {
    if (sprite_->empty()) return nullptr;
    if (!found_) found_ = &Sprites::Find(sprite_);
    return found_;
}

void Image::SetSprite(std::string path) {
    sprite_ = std::move(path);
    // Found looks up only while this is null, so without the reset the old picture would stay.
    found_ = nullptr;
    if (class Sprite* sprite = Found()) sprite->ReportIfAbsent();
}

Vector2 Image::NativeSize() const {
    class Sprite* sprite = Found();
    return sprite ? sprite->Size() : Vector2();
}

void Image::SetNativeSize() { Object().SetSize(NativeSize()); }

void Image::OnCreate() {
    if (class Sprite* sprite = Found()) sprite->ReportIfAbsent();
    if (Object().Size() == Vector2() && !sprite_->empty()) SetNativeSize();
}

void Image::Draw(DrawList& list, float alpha) {
    class Sprite* sprite = Found();
    const ::Color tint = Color().WithAlpha(Color().a * alpha);
    if (!sprite || tint.a <= 0 || (fill_ != FillWay::None && amount_ <= 0)) return;
    const Matrix place = Object().World().Flat();
    Rect area = Object().Area();
    const Vector2 size = sprite->Size();
    // The smaller factor lets the whole picture fit: 50 by 50 in an area of 200 by 100 gets 2 and
    // is drawn 100 by 100.
    if (keep_ && size.x > 0 && size.y > 0)
        area = Rect::Around(area.Center(), size * std::min(area.width / size.x, area.height / size.y));

    // Nothing may return between here and the reset below, or what is drawn next would glow too.
    if (glows_) list.SetGlow(true);
    const bool isWhole = fill_ == FillWay::None || amount_ >= 1;
    if (tile_) {
        // Wrapped each hour, since a float loses its fine steps as the number grows. Whole repeats
        // look alike, so only the fraction of the shift is kept below.
        const float time = float(std::fmod(Clock::Now(), 3600.0));
        const Vector2 moved{std::fmod(scroll_->x * time / size.x, 1.0f), std::fmod(scroll_->y * time / size.y, 1.0f)};
        list.DrawPart(*sprite, place, area, {-moved.x, -moved.y, area.width / size.x, area.height / size.y}, tint);
    } else if (isWhole) {
        list.DrawSliced(*sprite, place, area, tint, corner_);
    } else if (fill_ == FillWay::Clockwise || fill_ == FillWay::CounterClockwise) {
        list.DrawPie(*sprite, place, area, amount_, tint, 90, fill_ == FillWay::Clockwise);
    } else {
        DrawFilled(list, *sprite, place, area, tint);
    }
    if (glows_) list.SetGlow(false);
}

// A stretched picture keeps the shape of its far end while it grows; any other is uncovered.
void Image::DrawFilled(DrawList& list, class Sprite& sprite, const Matrix& place, const Rect& area, const ::Color& tint) const {
    const bool isUpright = fill_ == FillWay::Up || fill_ == FillWay::Down;
    const bool fromLow = fill_ == FillWay::Right || fill_ == FillWay::Up;
    const auto cut = [&](const Rect& whole, float length) {
        Rect part = whole;
        (isUpright ? part.height : part.width) = length;
        // Filling from the far side moves the start: Left with a width of 100 and an amount of 0.3
        // shows 70 to 100.
        if (!fromLow) (isUpright ? part.y : part.x) += (isUpright ? whole.height : whole.width) - length;
        return part;
    };
    const float full = isUpright ? area.height : area.width, length = full * amount_;
    const auto& slices = sprite.Slices();
    const float ends = (isUpright ? slices.top + slices.bottom : slices.left + slices.right) * corner_;
    if (ends <= 0) {
        // Without corners the same share is cut from the picture as from the area, so nothing is
        // squeezed.
        const Rect part = cut({0, 0, 1, 1}, amount_);
        return list.DrawPart(sprite, place, cut(area, length), part, tint);
    }
    // Corners need at least `ends`. With ends 40, full 200 and amount 0.1 the panel is drawn 40
    // long and clipped to 20.
    if (length < ends) list.Clip(place, cut(area, length));
    list.DrawSliced(sprite, place, cut(area, std::max(length, std::min(ends, full))), tint, corner_);
    if (length < ends) list.EndClip();
}
