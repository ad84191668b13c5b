/*
 * Works out places on a way made of one or more curves. The constructor measures the way once by
 * calling At at even steps and adding up the distances in lengths_. Along looks a length up in
 * that table, turns it back into the curve's own measure and asks At for the place, so its speed
 * is as even as the steps are fine.
 */
#include "engine/motion/Path.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr int Steps = 24;  // measured on each curve
}

Path::Path(Kind kind, std::vector<Vector3> points) : kind_(kind), points_(std::move(points)) {
    // At least one point is kept, so At has something to give even for an empty list.
    if (points_.empty()) points_.push_back({});
    const int steps = Curves() * Steps;
    lengths_.push_back(0);
    Vector3 last = At(0);
    for (int i = 1; i <= steps; ++i) {
        const Vector3 next = At(static_cast<float>(i) / steps);
        lengths_.push_back(lengths_.back() + (next - last).Length());
        last = next;
    }
}

Path Path::Bezier(std::vector<Vector3> points) { return {Kind::Bezier, std::move(points)}; }
Path Path::Through(std::vector<Vector3> points) { return {Kind::Through, std::move(points)}; }
Path Path::Lines(std::vector<Vector3> points) { return {Kind::Lines, std::move(points)}; }

int Path::Curves() const {
    const int count = static_cast<int>(points_.size());
    return kind_ == Kind::Bezier ? (count + 1) / 3 : count - 1;
}

Vector3 Path::At(float part) const {
    const int curves = Curves();
    if (curves == 0) return points_[0];
    const float along = std::clamp(part, 0.0f, 1.0f) * curves;
    // At the very end, along equals the number of curves; the limit makes that the last curve with
    // t at 1. Of three curves, 0.5 gives along 1.5: curve 1 with t at 0.5.
    const int curve = std::min(static_cast<int>(along), curves - 1);
    const float t = along - curve, u = 1 - t;
    const int last = static_cast<int>(points_.size()) - 1;
    auto point = [&](int index) { return points_[std::clamp(index, 0, last)]; };

    if (kind_ == Kind::Lines) return Lerp(point(curve), point(curve + 1), t);
    if (kind_ == Kind::Bezier) {
        const Vector3 a = point(3 * curve), b = point(3 * curve + 1), c = point(3 * curve + 2);
        if (last == 1) return Lerp(a, b, t);
        if (last == 2) return a * (u * u) + b * (2 * u * t) + c * (t * t);
        return a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + point(3 * curve + 3) * (t * t * t);
    }
    // Beyond its ends the curve goes on as it came.
    const Vector3 b = point(curve), c = point(curve + 1);
    const Vector3 a = curve > 0 ? point(curve - 1) : b * 2 - c, d = curve + 2 <= last ? point(curve + 2) : c * 2 - b;
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f;
}

Vector3 Path::Along(float part) const {
    if (part <= 0 || part >= 1 || Length() == 0) return At(part);
    const float length = part * Length();
    // The first entry beyond the length, so step is above zero even where entries repeat. With
    // lengths 0, 10, 40 and a part of 0.5, length is 20 and next is 2; a third of that step is
    // gone, which asks At for 1.33 / 2 = 0.67.
    const int next = static_cast<int>(std::upper_bound(lengths_.begin(), lengths_.end(), length) - lengths_.begin());
    const float from = lengths_[next - 1], step = lengths_[next] - from;
    return At((next - 1 + (length - from) / step) / (lengths_.size() - 1));
}

float Path::Length() const { return lengths_.back(); }
