/*
 * Holds a circle or a box and finds the shortest way to part two of them. A circle is one corner
 * with a radius, a box four corners with a radius of 0. Moved by what WayOutOf returns, an outline
 * just touches the other.
 */
#include "engine/motion/Outline.h"

#include <limits>

// The corners go round the box, on which the methods below rely: 0 and 2 lie opposite.
Outline Outline::Box(const Matrix& place, const Rect& area) {
    return {{place * Vector2{area.Left(), area.Bottom()}, place * Vector2{area.Right(), area.Bottom()},
             place * Vector2{area.Right(), area.Top()}, place * Vector2{area.Left(), area.Top()}},
            0};
}

Vector2 Outline::Middle() const { return corners_.size() == 1 ? corners_[0] : (corners_[0] + corners_[2]) / 2; }

float Outline::Thickness() const {
    if (corners_.size() == 1) return 2 * radius_;
    return std::min((corners_[1] - corners_[0]).Length(), (corners_[2] - corners_[1]).Length());
}

void Outline::Move(Vector2 by) {
    for (Vector2& corner : corners_) corner += by;
}

// Two outlines are apart when a line fits between them: along a side of one of them, or past a circle.
std::optional<Vector2> Outline::WayOutOf(const Outline& other) const {
    std::vector<Vector2> directions;  // across such lines
    for (auto [one, opposite] : {std::pair(this, &other), std::pair(&other, this)}) {
        const auto& corners = one->corners_;
        if (corners.size() == 1) {
            auto distance = [&](Vector2 corner) { return (corner - corners[0]).Length(); };
            directions.push_back(*std::ranges::min_element(opposite->corners_, {}, distance) - corners[0]);
        } else {
            // Two sides are enough, as the others are parallel to them.
            for (int i : {0, 1}) directions.push_back({corners[i].y - corners[i + 1].y, corners[i + 1].x - corners[i].x});
        }
    }

    Vector2 shortest;
    float length = std::numeric_limits<float>::max();
    for (Vector2 direction : directions) {
        direction = direction == Vector2() ? Vector2{0, 1} : direction / direction.Length();
        auto reach = [&](const Outline& outline, Vector2 towards) {
            float most = std::numeric_limits<float>::lowest();
            for (Vector2 corner : outline.corners_) most = std::max(most, Dot(corner, towards));
            return most + outline.radius_;
        };
        for (Vector2 towards : {direction, -direction}) {
            // How far this one must go to clear the other. For circles of radius 5 at x 0 and 8,
            // going right takes 13 + 5 = 18 and going left -3 + 5 = 2, so left wins.
            const float way = reach(other, towards) + reach(*this, -towards);
            if (way <= 0) return {};
            if (way < length) length = way, shortest = towards * way;
        }
    }
    return shortest;
}
