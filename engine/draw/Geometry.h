#pragma once

#include <algorithm>
#include <cmath>

// Places and sizes in design units: x to the right, y upwards. Angles are degrees, counter-clockwise.

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float by) const { return {x * by, y * by, z * by}; }
    constexpr Vector3 operator*(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; }  // each by its own, as scales do
    constexpr Vector3 operator/(float by) const { return {x / by, y / by, z / by}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float by) { return *this = *this * by; }
    constexpr bool operator==(const Vector3&) const = default;

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

struct Vector2 {
    float x = 0, y = 0;

    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}
    constexpr explicit Vector2(Vector3 v) : x(v.x), y(v.y) {}
    constexpr operator Vector3() const { return {x, y, 0}; }

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float by) const { return {x * by, y * by}; }
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator/(float by) const { return {x / by, y / by}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float by) { return *this = *this * by; }
    constexpr bool operator==(const Vector2&) const = default;

    float Length() const { return std::sqrt(x * x + y * y); }
};

constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Lerp(float from, float to, float part) { return from + (to - from) * part; }
constexpr Vector2 Lerp(Vector2 from, Vector2 to, float part) { return from + (to - from) * part; }
constexpr Vector3 Lerp(Vector3 from, Vector3 to, float part) { return from + (to - from) * part; }

// x and y are the lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static constexpr Rect Around(Vector2 center, Vector2 size) {
        return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
    }

    constexpr float Left() const { return x; }
    constexpr float Right() const { return x + width; }
    constexpr float Bottom() const { return y; }
    constexpr float Top() const { return y + height; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
    constexpr bool Overlaps(const Rect& o) const { return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top(); }
    constexpr Rect Shrunk(float by) const { return {x + by, y + by, width - 2 * by, height - 2 * by}; }
    constexpr bool operator==(const Rect&) const = default;

    // What both cover; empty when they don't touch.
    constexpr Rect Common(const Rect& o) const {
        const float left = std::max(x, o.x), bottom = std::max(y, o.y);
        return {left, bottom, std::max(0.0f, std::min(Right(), o.Right()) - left),
                std::max(0.0f, std::min(Top(), o.Top()) - bottom)};
    }
};

// Where a flat thing stands: moves, turns, scales and slants. `parent * child` places the child first.
struct Matrix {
    // The images of the x axis, of the y axis and of the origin.
    Vector2 right{1, 0}, up{0, 1}, origin{0, 0};

    static constexpr Matrix Move(Vector2 by) { return {{1, 0}, {0, 1}, by}; }
    static constexpr Matrix Scale(Vector2 by) { return {{by.x, 0}, {0, by.y}, {0, 0}}; }
    static Matrix Turn(float degrees) {
        const float angle = degrees * 0.017453292519943295f, s = std::sin(angle), c = std::cos(angle);
        return {{c, s}, {-s, c}, {0, 0}};
    }

    constexpr Vector2 operator*(Vector2 p) const { return right * p.x + up * p.y + origin; }
    constexpr Matrix operator*(const Matrix& m) const {
        return {right * m.right.x + up * m.right.y, right * m.up.x + up * m.up.y, *this * m.origin};
    }
    constexpr bool operator==(const Matrix&) const = default;

    // The area that a unit square takes up; negative when mirrored, 0 when seen edge on.
    constexpr float Area() const { return right.x * up.y - right.y * up.x; }

    // How much longer things become, in the direction that grows most along the axes.
    float LargestScale() const { return std::max(right.Length(), up.Length()); }

    // Takes places in the world back to places on the thing. Something seen edge on has none: everything lands on its origin.
    constexpr Matrix Inverse() const {
        const float area = Area();
        if (area == 0) return {{0, 0}, {0, 0}, {0, 0}};
        const Vector2 r{up.y / area, -right.y / area}, u{-up.x / area, right.x / area};
        return {r, u, -(r * origin.x + u * origin.y)};
    }

    // The upright rectangle around the image of `r`.
    constexpr Rect Around(const Rect& r) const {
        const Vector2 a = *this * Vector2{r.x, r.y}, w = right * r.width, h = up * r.height;
        return {a.x + std::min(0.0f, w.x) + std::min(0.0f, h.x), a.y + std::min(0.0f, w.y) + std::min(0.0f, h.y),
                std::abs(w.x) + std::abs(h.x), std::abs(w.y) + std::abs(h.y)};
    }
};
