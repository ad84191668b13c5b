#pragma once

#include <optional>
#include <vector>

#include "engine/draw/Geometry.h"

// The edge of a box, however it is turned, or of a circle.
class Outline {
public:
    Outline() = default;
    static Outline Box(const Matrix& place, const Rect& area);
    static Outline Circle(Vector2 middle, float radius) { return {{middle}, radius}; }

    Vector2 Middle() const;
    float Thickness() const;
    void Move(Vector2 by);

    // The shortest way out of the other one; none when they are apart.
    std::optional<Vector2> WayOutOf(const Outline& other) const;

private:
    Outline(std::vector<Vector2> corners, float radius) : corners_(std::move(corners)), radius_(radius) {}

    std::vector<Vector2> corners_;  // a circle has one, in its middle
    float radius_ = 0;
};
