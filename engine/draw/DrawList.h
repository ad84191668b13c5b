#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/draw/Color.h"
#include "engine/draw/Geometry.h"

class Page;
class Sprite;
struct Patch;

// What a drawing is made for.
struct View {
    Rect area{-960, -540, 1920, 1080};  // the part of the world that is seen, in design units
    float density = 1;                  // pixels in a design unit
    bool still = false;                 // a single picture: everything at its best size at once
};

// What a frame shows, in order: corners of triangles, gathered into strokes that the graphics card draws at once. It is made
// without a window, so pictures and tests use the same list.
class DrawList {
public:
    struct Corner {
        Vector2 at;          // in the world
        uint32_t color = 0;  // see Pack
        Vector2 on;          // on the page, from 0 to 1
        bool operator==(const Corner&) const = default;
    };
    struct Stroke {
        std::shared_ptr<const Page> page;
        int firstCorner = 0, firstIndex = 0;  // up to those of the next stroke; an index counts from firstCorner
        bool operator==(const Stroke&) const = default;
    };

    void Start(const View& view);  // forgets what was drawn
    const View& GetView() const { return view; }

    // Everything below is placed by a matrix; `where` is a rectangle in the thing's own units.
    void Draw(Sprite& sprite, const Matrix& place, const Rect& where, const Color& tint = Color::White);

    // Keeps the corners of a panel or button as they are and stretches what is between them (see Sprite::Slices).
    void DrawSliced(Sprite& sprite, const Matrix& place, const Rect& where, const Color& tint = Color::White,
                    float cornerScale = 1);

    // Only a part of the picture, given from 0 to 1 (y upwards), stretched over `where`. Beyond 0 and 1 the picture repeats.
    void DrawPart(Sprite& sprite, const Matrix& place, const Rect& where, const Rect& part, const Color& tint = Color::White);

    // A slice of the picture as of a cake: `share` from 0 to 1, beginning at an angle (90 is the top), clockwise.
    void DrawPie(Sprite& sprite, const Matrix& place, const Rect& where, float share, const Color& tint = Color::White,
                 float startDegrees = 90, bool clockwise = true);

    void Fill(const Matrix& place, const Rect& where, const Color& color);

    // From here on things add their light to what is below them, or cover it as usual.
    void SetGlow(bool on) { glows = on; }

    // Masks: until the matching EndClip, only what is inside is drawn. Masks lie within each other.
    void Clip(const Matrix& place, const Rect& where, float cornerRadius = 0);  // half its size makes it round
    void Clip(std::span<const Vector2> convex);                                 // corners in the world, in either direction
    void EndClip();

    // Whether anything drawn there could be seen: neither beyond the screen nor outside the mask, nor turned on edge.
    bool IsInSight(const Matrix& place, const Rect& where) const;

    // For effects on what was just drawn: `const auto mark = list.Mark(); draw...; list.Since(mark)`.
    size_t Mark() const { return corners.size(); }
    std::span<Corner> Since(size_t mark) { return std::span(corners).subspan(mark); }

    // Draws what came since the mark once more as light, in a slanted band across `box`. Its middle stands at `location`: 0 is
    // the left edge of the box, 1 the right one; width is a share of the box as well.
    void Shine(size_t mark, const Rect& box, float location, float width, float degrees, const Color& color);

    // The ground floor of all the above: a quad of a page, corners in the same order.
    void Add(const Page& page, const Vector2 (&at)[4], const Vector2 (&on)[4], uint32_t color);
    uint32_t Pack(const Color& color) const;  // as corners hold it, and as light after SetGlow

    std::span<const Corner> Corners() const { return corners; }
    std::span<const int> Indices() const { return indices; }
    std::span<const Stroke> Strokes() const { return strokes; }

    // Whether both show the same.
    bool operator==(const DrawList& other) const;
    // Whether an eye could hardly tell them apart: all stands within a fraction of a pixel, in almost the same colours.
    bool LooksLike(const DrawList& other) const;

private:
    struct Mask {
        Rect bounds;
        bool upright = false;          // nothing but its bounds
        std::vector<Vector2> corners;  // counter-clockwise
    };

    struct Grid;

    void Begin(const Page& page);
    void AddClipped(const Page& page, std::vector<Corner> convex);
    void AddConvex(const Page& page, const std::vector<Corner>& shape);
    void AddGrid(const Patch& patch, const Matrix& place, const Grid& grid, const Color& tint);

    View view;
    bool glows = false;
    std::vector<Corner> corners;
    std::vector<int> indices;
    std::vector<Stroke> strokes;
    std::vector<Mask> masks;
};
