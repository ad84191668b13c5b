#pragma once

#include "engine/draw/Geometry.h"

// A place in space: how far, how turned and how large something stands to the world. Drawn flat, so that a card turned about
// its upright axis narrows until its back shows.
struct Placement {
    Vector3 right{1, 0, 0}, up{0, 1, 0}, toward{0, 0, 1}, origin{0, 0, 0};

    // Turned about z first, then x, then y; angles in degrees.
    static Placement At(Vector3 position, Vector3 angles, Vector3 scale);

    Vector3 operator*(Vector3 p) const { return right * p.x + up * p.y + toward * p.z + origin; }
    Placement operator*(const Placement& inner) const;
    Placement Inverse() const;

    // The parts again, as `At` takes them. A slant, which only a turned and unevenly scaled parent makes, is lost.
    Vector3 Scale() const;
    Vector3 Angles() const;

    Matrix Flat() const { return {Vector2(right), Vector2(up), Vector2(origin)}; }
};
