#include "engine/draw/DrawList.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/draw/Atlas.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Sprites.h"

// A picture cut into columns and rows: where each cut lies on the picture (pixels from its upper left corner) and on the thing.
struct DrawList::Grid {
    struct Cut {
        float at, on;
    };
    Cut columns[4], rows[4];
    int count = 2;
};

namespace {

using Corner = DrawList::Corner;

Corner Between(const Corner& from, const Corner& to, float part) {
    Corner result{Lerp(from.at, to.at, part), from.color, Lerp(from.on, to.on, part)};
    if (from.color == to.color) return result;
    result.color = 0;
    for (int shift = 0; shift < 32; shift += 8)
        result.color |= uint32_t(Lerp(float(from.color >> shift & 255), float(to.color >> shift & 255), part) + 0.5f) << shift;
    return result;
}

// Keeps the part where `inside` isn't negative.
template <class Inside>
void Cut(std::vector<Corner>& shape, Inside inside) {
    if (std::ranges::all_of(shape, [&](const Corner& corner) { return inside(corner.at) >= 0; })) return;
    std::vector<Corner> kept;
    kept.reserve(shape.size() + 1);
    for (size_t i = 0; i < shape.size(); ++i) {
        const Corner &a = shape[i], &b = shape[(i + 1) % shape.size()];
        const float da = inside(a.at), db = inside(b.at);
        if (da >= 0) kept.push_back(a);
        if ((da >= 0) != (db >= 0)) kept.push_back(Between(a, b, da / (da - db)));
    }
    shape = std::move(kept);
}

void CutToEdge(std::vector<Corner>& shape, Vector2 from, Vector2 to) {
    const Vector2 edge = to - from;
    Cut(shape, [&](Vector2 p) { return edge.x * (p.y - from.y) - edge.y * (p.x - from.x); });
}

Rect Bounds(const Vector2* points, size_t count) {
    Vector2 low = points[0], high = low;
    for (size_t i = 1; i < count; ++i) {
        low = {std::min(low.x, points[i].x), std::min(low.y, points[i].y)};
        high = {std::max(high.x, points[i].x), std::max(high.y, points[i].y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// What a thing keeps of its width and of its height beside its largest scale: a card that turns away from the eye becomes narrow.
Vector2 Foreshortened(const Matrix& place) {
    const float width = place.right.Length(), height = place.up.Length(), area = std::abs(place.Area());
    if (area == 0) return {};
    return Vector2{area / height, area / width} / std::max(width, height);
}

// Within a few degrees of its edge a card is thinner than its pixels: it would be a row of dots.
bool IsOnEdge(const Matrix& place, Vector2 pixels) {
    constexpr float turnedAway = 1.0f / 16, thinnest = 2.5f;
    const Vector2 left = Foreshortened(place);
    return std::min(left.x, left.y) < turnedAway &&
           std::min(left.x * pixels.x, left.y * pixels.y) * place.LargestScale() < thinnest;
}

bool Covers(const Rect& outer, const Rect& inner) {
    return inner.x >= outer.x && inner.y >= outer.y && inner.Right() <= outer.Right() && inner.Top() <= outer.Top();
}

}

void DrawList::Start(const View& v) {
    view = v;
    glows = false;
    corners.clear();
    indices.clear();
    strokes.clear();
    masks.clear();
}

bool DrawList::operator==(const DrawList& other) const {
    return view.area == other.view.area && view.density == other.view.density && strokes == other.strokes &&
           corners == other.corners && indices == other.indices;
}

static bool AreAlmostSame(uint32_t a, uint32_t b) {
    constexpr int steps = 3;
    for (int shift = 0; shift < 32; shift += 8)
        if (std::abs(int(a >> shift & 255) - int(b >> shift & 255)) > steps) return false;
    return true;
}

bool DrawList::LooksLike(const DrawList& other) const {
    constexpr float pixels = 0.4f, page = 4096;
    const auto near = [](Vector2 a, Vector2 b, float within) {
        return std::abs(a.x - b.x) < within && std::abs(a.y - b.y) < within;
    };
    return view.area == other.view.area && view.density == other.view.density && strokes == other.strokes &&
           indices == other.indices && std::ranges::equal(corners, other.corners, [&](const Corner& a, const Corner& b) {
               return near(a.at, b.at, pixels / view.density) && near(a.on, b.on, pixels / page) &&
                      AreAlmostSame(a.color, b.color);
           });
}

uint32_t DrawList::Pack(const Color& color) const { return Packed(color, glows); }

void DrawList::Begin(const Page& page) {
    if (strokes.empty() || strokes.back().page.get() != &page)
        strokes.push_back({page.shared_from_this(), int(corners.size()), int(indices.size())});
}

void DrawList::Add(const Page& page, const Vector2 (&at)[4], const Vector2 (&on)[4], uint32_t color) {
    const Rect bounds = Bounds(at, 4);
    if (!bounds.Overlaps(view.area)) return;
    if (!masks.empty()) {
        const Mask& mask = masks.back();
        if (mask.bounds.IsEmpty() || !bounds.Overlaps(mask.bounds)) return;
        if (!mask.upright || !Covers(mask.bounds, bounds))
            return AddClipped(page, {{at[0], color, on[0]}, {at[1], color, on[1]}, {at[2], color, on[2]}, {at[3], color, on[3]}});
    }
    Begin(page);
    const int first = int(corners.size()) - strokes.back().firstCorner;
    for (int i = 0; i < 4; ++i) corners.emplace_back(at[i], color, on[i]);
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
}

void DrawList::AddClipped(const Page& page, std::vector<Corner> shape) {
    const Mask& mask = masks.back();
    if (mask.upright) {
        const Rect& r = mask.bounds;
        Cut(shape, [&](Vector2 p) { return p.x - r.x; });
        Cut(shape, [&](Vector2 p) { return r.Right() - p.x; });
        Cut(shape, [&](Vector2 p) { return p.y - r.y; });
        Cut(shape, [&](Vector2 p) { return r.Top() - p.y; });
    } else {
        for (size_t i = 0; i < mask.corners.size(); ++i)
            CutToEdge(shape, mask.corners[i], mask.corners[(i + 1) % mask.corners.size()]);
    }
    if (shape.size() >= 3) AddConvex(page, shape);
}

void DrawList::AddConvex(const Page& page, const std::vector<Corner>& shape) {
    Begin(page);
    const int first = int(corners.size()) - strokes.back().firstCorner;
    corners.insert(corners.end(), shape.begin(), shape.end());
    for (int i = 2; i < int(shape.size()); ++i) indices.insert(indices.end(), {first, first + i - 1, first + i});
}

bool DrawList::IsInSight(const Matrix& place, const Rect& where) const {
    const Rect bounds = place.Around(where);
    return bounds.Overlaps(view.area) && !IsOnEdge(place, where.Size() * view.density) &&
           (masks.empty() || (!masks.back().bounds.IsEmpty() && bounds.Overlaps(masks.back().bounds)));
}

void DrawList::Clip(const Matrix& place, const Rect& where, float cornerRadius) {
    if (!IsInSight(place, where)) return masks.push_back({{}, true, {}});
    const bool upright = (place.right.y == 0 && place.up.x == 0) || (place.right.x == 0 && place.up.y == 0);
    if (cornerRadius <= 0 && upright && (masks.empty() || masks.back().upright)) {
        const Rect bounds = place.Around(where);
        masks.push_back({masks.empty() ? bounds : bounds.Common(masks.back().bounds), true, {}});
        return;
    }
    const float radius = std::clamp(cornerRadius, 0.0f, std::min(where.width, where.height) / 2);
    const Rect inner = where.Shrunk(radius);
    const Vector2 centers[] = {
        {inner.Right(), inner.Top()}, {inner.x, inner.Top()}, {inner.x, inner.y}, {inner.Right(), inner.y}};
    constexpr int steps = 8;  // in a quarter of a circle
    static const auto circle = [] {
        std::array<std::array<Vector2, steps + 1>, 4> quarters;
        for (int corner = 0; corner < 4; ++corner)
            for (int i = 0; i <= steps; ++i) {
                const float angle = (float(corner) + float(i) / steps) * 1.5707963f;
                quarters[size_t(corner)][size_t(i)] = {std::cos(angle), std::sin(angle)};
            }
        return quarters;
    }();
    std::vector<Vector2> shape;
    shape.reserve(4 * (steps + 1));
    for (size_t corner = 0; corner < 4; ++corner)
        for (size_t i = 0; i <= (radius > 0 ? steps : 0); ++i)
            shape.push_back(place * (centers[corner] + circle[corner][i] * radius));
    Clip(shape);
}

void DrawList::Clip(std::span<const Vector2> convex) {
    if (!masks.empty() && masks.back().bounds.IsEmpty()) return masks.push_back({{}, true, {}});
    float area = 0;
    std::vector<Corner> shape;
    for (size_t i = 0; i < convex.size(); ++i) {
        const Vector2 a = convex[i], b = convex[(i + 1) % convex.size()];
        area += a.x * b.y - a.y * b.x;
        shape.push_back({a, 0, {}});
    }
    if (area < 0) std::reverse(shape.begin(), shape.end());
    if (!masks.empty()) {
        const Mask& outer = masks.back();
        const Rect& r = outer.bounds;
        std::vector<Vector2> edges = outer.corners;
        if (outer.upright) edges = {{r.x, r.y}, {r.Right(), r.y}, {r.Right(), r.Top()}, {r.x, r.Top()}};
        for (size_t i = 0; i < edges.size(); ++i) CutToEdge(shape, edges[i], edges[(i + 1) % edges.size()]);
    }
    Mask mask;
    if (area == 0 || shape.size() < 3) {
        mask.upright = true;  // nothing is left to see
    } else {
        for (const Corner& corner : shape) mask.corners.push_back(corner.at);
        mask.bounds = Bounds(mask.corners.data(), mask.corners.size());
    }
    masks.push_back(std::move(mask));
}

void DrawList::EndClip() { masks.pop_back(); }

void DrawList::AddGrid(const Patch& patch, const Matrix& place, const Grid& grid, const Color& tint) {
    const uint32_t color = Pack(tint);
    if (color == 0) return;
    const Vector2 low{grid.columns[0].at, grid.rows[grid.count - 1].at};
    const Vector2 high{grid.columns[grid.count - 1].at, grid.rows[0].at};
    if (!IsInSight(place, {low.x, low.y, high.x - low.x, high.y - low.y})) return;
    const float w = 1.0f / patch.page->width, h = 1.0f / patch.page->height;
    for (int row = 0; row + 1 < grid.count; ++row)
        for (int column = 0; column + 1 < grid.count; ++column) {
            const auto &left = grid.columns[column], &right = grid.columns[column + 1];
            const auto &top = grid.rows[row], &bottom = grid.rows[row + 1];
            if (left.at >= right.at || bottom.at >= top.at) continue;
            const float u0 = (patch.x + left.on) * w, u1 = (patch.x + right.on) * w;
            const float v0 = (patch.y + bottom.on) * h, v1 = (patch.y + top.on) * h;
            Add(*patch.page,
                {place * Vector2{left.at, bottom.at}, place * Vector2{right.at, bottom.at}, place * Vector2{right.at, top.at},
                 place * Vector2{left.at, top.at}},
                {{u0, v0}, {u1, v0}, {u1, v1}, {u0, v1}}, color);
        }
}

// Each outer edge takes in the clear pixel around the picture: that is what smooths it.
void DrawList::Draw(Sprite& sprite, const Matrix& place, const Rect& where, const Color& tint) {
    if (where.IsEmpty() || tint.a <= 0) return;
    const Patch patch = sprite.At(view, where.Size(), place.LargestScale(), Foreshortened(place));
    const float w = float(patch.width), h = float(patch.height), dx = where.width / w, dy = where.height / h;
    AddGrid(patch, place, {{{where.x - dx, -1}, {where.Right() + dx, w + 1}}, {{where.Top() + dy, -1}, {where.y - dy, h + 1}}, 2},
            tint);
}

void DrawList::DrawSliced(Sprite& sprite, const Matrix& place, const Rect& where, const Color& tint, float cornerScale) {
    const Sprite::Borders& borders = sprite.Slices();
    if (borders == Sprite::Borders{}) return Draw(sprite, place, where, tint);
    if (where.IsEmpty() || tint.a <= 0) return;
    const Vector2 size = sprite.Size();
    // A panel smaller than its corners shrinks them.
    const float scale = std::min({cornerScale, where.width / std::max(1.0f, borders.left + borders.right),
                                  where.height / std::max(1.0f, borders.top + borders.bottom)});
    const Patch patch = sprite.At(view, size * scale, place.LargestScale(), Foreshortened(place));
    const float w = float(patch.width), h = float(patch.height), px = w / size.x, py = h / size.y;
    const float dx = scale / px, dy = scale / py;
    AddGrid(patch, place,
            {{{where.x - dx, -1},
              {where.x + borders.left * scale, borders.left * px},
              {where.Right() - borders.right * scale, w - borders.right * px},
              {where.Right() + dx, w + 1}},
             {{where.Top() + dy, -1},
              {where.Top() - borders.top * scale, borders.top * py},
              {where.y + borders.bottom * scale, h - borders.bottom * py},
              {where.y - dy, h + 1}},
             4},
            tint);
}

void DrawList::DrawPart(Sprite& sprite, const Matrix& place, const Rect& where, const Rect& part, const Color& tint) {
    if (where.IsEmpty() || part.IsEmpty() || tint.a <= 0) return;
    const Vector2 unit{where.width / part.width, where.height / part.height};
    const Patch patch = sprite.At(view, unit, place.LargestScale(), Foreshortened(place));
    const float w = float(patch.width), h = float(patch.height);
    if (!IsInSight(place, where.Shrunk(-std::max(unit.x / w, unit.y / h)))) return;
    const bool repeats = part.x < 0 || part.y < 0 || part.Right() > 1.0001f || part.Top() > 1.0001f;
    const auto cut = [&](float from, float to, float start, float unitSize, float pixels, Grid::Cut& low, Grid::Cut& high) {
        low = {start + from * unitSize, from * pixels};
        high = {start + to * unitSize, to * pixels};
        if (repeats) {
            // Where copies meet, half a pixel is left out, or the clear pixel around each would show as a seam.
            low.on = std::max(low.on, 0.5f);
            high.on = std::min(high.on, pixels - 0.5f);
        } else {
            if (from <= 0) low = {low.at - unitSize / pixels, -1};
            if (to >= 1) high = {high.at + unitSize / pixels, pixels + 1};
        }
    };
    for (float y = std::floor(part.y); y < part.Top(); ++y)
        for (float x = std::floor(part.x); x < part.Right(); ++x) {
            Grid grid;
            cut(std::max(part.x - x, 0.0f), std::min(part.Right() - x, 1.0f), where.x + (x - part.x) * unit.x, unit.x, w,
                grid.columns[0], grid.columns[1]);
            cut(std::max(part.y - y, 0.0f), std::min(part.Top() - y, 1.0f), where.y + (y - part.y) * unit.y, unit.y, h,
                grid.rows[1], grid.rows[0]);
            for (auto& row : grid.rows) row.on = h - row.on;
            AddGrid(patch, place, grid, tint);
        }
}

void DrawList::DrawPie(Sprite& sprite, const Matrix& place, const Rect& where, float share, const Color& tint, float startDegrees,
                       bool clockwise) {
    if (share >= 1) return Draw(sprite, place, where, tint);
    // In pieces of at most a third, which are all convex.
    const Vector2 center = where.Center();
    const float reach = where.Size().Length() * 2;
    const int pieces = int(std::ceil(share * 3));
    const auto ray = [&](int i) {
        const float degrees = startDegrees + (clockwise ? -360 : 360) * share * float(i) / float(pieces);
        const float angle = degrees * 0.017453292f;
        return place * (center + Vector2{std::cos(angle), std::sin(angle)} * reach);
    };
    for (int i = 0; i < pieces; ++i) {
        const Vector2 wedge[] = {place * center, ray(i), ray(i + 1)};
        Clip(wedge);
        Draw(sprite, place, where, tint);
        EndClip();
    }
}

void DrawList::Fill(const Matrix& place, const Rect& where, const Color& color) {
    const uint32_t packed = Pack(color);
    if (packed == 0 || where.IsEmpty()) return;
    const Page& page = strokes.empty() ? Atlas::First() : *strokes.back().page;
    const Vector2 white = page.White();
    Add(page,
        {place * Vector2{where.x, where.y}, place * Vector2{where.Right(), where.y}, place * Vector2{where.Right(), where.Top()},
         place * Vector2{where.x, where.Top()}},
        {white, white, white, white}, packed);
}

void DrawList::Shine(size_t mark, const Rect& box, float location, float width, float degrees, const Color& color) {
    if (width <= 0 || box.IsEmpty()) return;
    const float angle = degrees * 0.017453292f;
    const Vector2 across{std::cos(angle) / box.width, std::sin(angle) / box.width};
    const Vector2 middle{box.x + location * box.width, box.Center().y};
    const auto distance = [&](Vector2 p) { return ((p - middle).x * across.x + (p - middle).y * across.y) / (width / 2); };

    // The triangles since the mark are cut at the middle and at both edges of the band; the light falls off towards the edges.
    const size_t firstStroke = size_t(std::upper_bound(strokes.begin(), strokes.end(), int(mark),
                                                       [](int at, const Stroke& stroke) { return at < stroke.firstCorner; }) -
                                      strokes.begin());
    struct Piece {
        std::shared_ptr<const Page> page;
        std::vector<Corner> shape;
    };
    std::vector<Piece> light;
    for (size_t s = firstStroke ? firstStroke - 1 : 0; s < strokes.size(); ++s) {
        const Stroke& stroke = strokes[s];
        const size_t end = s + 1 < strokes.size() ? size_t(strokes[s + 1].firstIndex) : indices.size();
        for (size_t i = size_t(stroke.firstIndex); i + 2 < end; i += 3) {
            if (size_t(stroke.firstCorner + indices[i]) < mark) continue;
            for (const float side : {-1.0f, 1.0f}) {
                std::vector<Corner> shape;
                for (int k = 0; k < 3; ++k) shape.push_back(corners[size_t(stroke.firstCorner + indices[i + k])]);
                Cut(shape, [&](Vector2 p) { return distance(p) * side; });
                Cut(shape, [&](Vector2 p) { return 1 - distance(p) * side; });
                if (shape.size() < 3) continue;
                for (Corner& corner : shape) {
                    const float own = float(corner.color >> 24) / 255, part = std::max(0.0f, 1 - std::abs(distance(corner.at)));
                    corner.color = Packed(color.WithAlpha(color.a * own * part), true);
                }
                light.push_back({stroke.page, std::move(shape)});
            }
        }
    }
    for (const Piece& piece : light) AddConvex(*piece.page, piece.shape);
}
