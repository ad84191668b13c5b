#pragma once

#include <vector>

#include "engine/draw/Geometry.h"

// A way through space that things fly along.
class Path {
public:
    // Curves with control points between their ends: 3 points make one with a single control point; 4, 7, 10... make one, two,
    // three with two each.
    static Path Bezier(std::vector<Vector3> points);
    static Path Through(std::vector<Vector3> points);  // a smooth curve through all of them
    static Path Lines(std::vector<Vector3> points);

    // The place at a part of the way, from 0 to 1: by the curve's own measure, which is slower where it bends...
    Vector3 At(float part) const;
    // ...or by length, at an even speed.
    Vector3 Along(float part) const;
    float Length() const;

    bool inWorld = false;  // see InWorld

private:
    enum class Kind { Bezier, Through, Lines };
    Path(Kind kind, std::vector<Vector3> points);
    int Curves() const;

    Kind kind_;
    std::vector<Vector3> points_;
    std::vector<float> lengths_;  // up to each of many even steps
};
