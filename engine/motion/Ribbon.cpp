/*
 * Lays a picture along a line of points as a row of four-cornered pieces. The length of the way
 * and its greatest width are measured first, as they decide the scale of the picture and the patch
 * asked of the sprite. Each stretch between two points is then cut wherever the picture ends and
 * starts anew.
 */
#include "engine/motion/Ribbon.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/DrawList.h"
#include "engine/draw/Sprites.h"

void DrawRibbon(DrawList& list, Sprite& sprite, std::span<const RibbonPoint> points, float repeatedEvery) {
    float length = 0, width = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        if (i) length += (points[i].at - points[i - 1].at).Length();
        width = std::max(width, points[i].width);
    }
    if (length <= 0 || width <= 0) return;
    const float picture = repeatedEvery > 0 ? repeatedEvery : length;
    const Patch patch = sprite.At(list.GetView(), sprite.Size() * (width / sprite.Size().y), 1);
    const float w = 1.0f / patch.page->width, h = 1.0f / patch.page->height;
    // The clear pixels above and below the picture make its edges smooth.
    const float top = (patch.y - 1) * h, bottom = (patch.y + patch.height + 1) * h, wider = 1 + 2.0f / patch.height;

    // Where neighbours meet, both end on the same line.
    const auto side = [&](size_t i) {
        // Square to the line between both neighbours; an end point uses itself in place of the one
        // it lacks. If the two coincide there is no direction, and the ribbon has no width there.
        const Vector2 along = points[std::min(i + 1, points.size() - 1)].at - points[i ? i - 1 : 0].at;
        const float size = along.Length();
        return size > 0 ? Vector2(-along.y, along.x) * (points[i].width * wider / 2 / size) : Vector2();
    };
    // Staying half a pixel inside the patch keeps its neighbours on the page from showing at the
    // ends.
    const auto on = [&](float part) { return (patch.x + std::clamp(part * patch.width, 0.5f, patch.width - 0.5f)) * w; };
    float start = 0;  // on the picture, from 0 to 1
    Vector2 fromSide = side(0);
    for (size_t i = 1; i < points.size(); ++i) {
        const RibbonPoint &a = points[i - 1], &b = points[i];
        const Vector2 toSide = side(i);
        const float pictures = (b.at - a.at).Length() / picture;
        for (float done = 0; done < pictures;) {
            // With start at 0.7 and a stretch of 0.5 pictures, the first piece shows 0.7 to 1 on
            // the first 60 percent of the stretch, the second shows 0 to 0.2 on the rest, and
            // start is left at 0.2 for the next stretch.
            const float end = std::min(start + pictures - done, 1.0f), near = done / pictures;
            done = end < 1 ? pictures : done + (end - start);
            const float far = std::min(done / pictures, 1.0f);
            const Vector2 from = Lerp(a.at, b.at, near), to = Lerp(a.at, b.at, far);
            const Vector2 up = Lerp(fromSide, toSide, near), nextUp = Lerp(fromSide, toSide, far);
            const float left = on(start), right = on(end);
            list.Add(*patch.page, {from - up, to - nextUp, to + nextUp, from + up},
                     {{left, bottom}, {right, bottom}, {right, top}, {left, top}},
                     list.Pack(Lerp(a.color, b.color, (near + far) / 2)));
            start = end < 1 ? end : 0;
            // Rounding can leave a tiny rest that would only make a sliver.
            if (pictures - done < 1e-5f) break;
        }
        fromSide = toSide;
    }
}
