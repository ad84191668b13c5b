#include "engine/motion/Ribbon.h"

#include <cmath>

#include "engine/draw/DrawList.h"

void DrawRibbon(DrawList& list, Sprite& sprite, std::span<const RibbonPoint> points, float repeatedEvery) {
    float length = 0;
    for (size_t i = 1; i < points.size(); ++i) length += (points[i].at - points[i - 1].at).Length();
    if (length <= 0) return;
    const float picture = repeatedEvery > 0 ? repeatedEvery : length * 1.0001f;

    // Where neighbours meet, both end on the same line.
    const auto side = [&](size_t i) {
        const Vector2 along = points[std::min(i + 1, points.size() - 1)].at - points[i ? i - 1 : 0].at;
        const float size = along.Length();
        return size > 0 ? Vector2(-along.y, along.x) * (points[i].width / 2 / size) : Vector2();
    };
    float passed = 0;  // pictures
    Vector2 from = side(0);
    for (size_t i = 1; i < points.size(); ++i) {
        const RibbonPoint &a = points[i - 1], &b = points[i];
        const Vector2 to = side(i);
        const float pictures = (b.at - a.at).Length() / picture;
        for (float done = 0; done < pictures;) {
            const float start = passed - std::floor(passed), part = std::min(pictures - done, 1 - start);
            const float near = done / pictures, far = part <= 0 ? 1 : std::min(1.0f, (done + part) / pictures);
            const Vector2 at = Lerp(a.at, b.at, near), next = Lerp(a.at, b.at, far);
            const Vector2 atSide = Lerp(from, to, near), nextSide = Lerp(from, to, far);
            if (part > 1e-5f)
                list.DrawBetween(sprite, {at - atSide, next - nextSide, next + nextSide, at + atSide}, {start, 0, part, 1},
                                 Lerp(a.color, b.color, (near + far) / 2));
            done += std::max(part, 1e-4f);
            passed += std::max(part, 1e-4f);
        }
        from = to;
    }
}
