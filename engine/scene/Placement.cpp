/*
 * Builds, combines, inverts and takes apart placements, each held as three axes and an origin. The
 * axes carry the scale in their lengths, so turning and scaling a point is one weighted sum. Scale
 * and Angles go back from the axes to the values that At takes, and Angles relies on the signs
 * that Scale chooses.
 */
#include "engine/scene/Placement.h"

#include <cmath>

namespace {

constexpr float ToRadians = 0.017453292519943295f;

Vector3 Cross(Vector3 a, Vector3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

}

Placement Placement::At(Vector3 position, Vector3 angles, Vector3 scale) {
    Placement result;
    result.origin = position;
    if (angles == Vector3{}) {
        result.right = {scale.x, 0, 0};
        result.up = {0, scale.y, 0};
        result.toward = {0, 0, scale.z};
        return result;
    }
    const float sx = std::sin(angles.x * ToRadians), cx = std::cos(angles.x * ToRadians);
    const float sy = std::sin(angles.y * ToRadians), cy = std::cos(angles.y * ToRadians);
    const float sz = std::sin(angles.z * ToRadians), cz = std::cos(angles.z * ToRadians);
    result.right = Vector3{cy * cz + sy * sx * sz, cx * sz, -sy * cz + cy * sx * sz} * scale.x;
    result.up = Vector3{-cy * sz + sy * sx * cz, cx * cz, sy * sz + cy * sx * cz} * scale.y;
    result.toward = Vector3{sy * cx, -sx, cy * cx} * scale.z;
    return result;
}

// The inner placement applies first: its axes are only turned and scaled, its origin is also
// moved.
Placement Placement::operator*(const Placement& inner) const {
    auto turn = [this](Vector3 v) { return right * v.x + up * v.y + toward * v.z; };
    return {turn(inner.right), turn(inner.up), turn(inner.toward), *this * inner.origin};
}

Placement Placement::Inverse() const {
    const float volume = Dot(right, Cross(up, toward));
    // Axes that are flattened, as by a scale of 0, can't be inverted; the result then sends every
    // point to the origin.
    if (volume == 0) return {{}, {}, {}, {}};
    const Vector3 x = Cross(up, toward) / volume, y = Cross(toward, right) / volume, z = Cross(right, up) / volume;
    Placement result{{x.x, y.x, z.x}, {x.y, y.y, z.y}, {x.z, y.z, z.z}, {}};
    // The result's own origin is still zero here, so this product only turns and scales.
    result.origin = -(result * origin);
    return result;
}

Vector3 Placement::Scale() const {
    // Mirroring always shows up on x: a scale of (1, -2, 1) comes back as (-1, 2, 1), with a turn
    // of 180 about z.
    const bool mirrored = Dot(Cross(right, up), toward) < 0;
    return {mirrored ? -right.Length() : right.Length(), up.Length(), toward.Length()};
}

Vector3 Placement::Angles() const {
    const Vector3 scale = Scale();
    if (scale.x == 0 || scale.y == 0 || scale.z == 0) return {};
    const Vector3 r = right / scale.x, u = up / scale.y, t = toward / scale.z;
    const float sx = std::clamp(-t.y, -1.0f, 1.0f);
    auto degrees = [](float angle) {
        const float result = angle / ToRadians;
        return result < -0.0001f ? result + 360 : std::abs(result) < 0.0001f ? 0 : result;
    };
    // Close to 90 degrees about x, the y and z turns share one axis, so z becomes 0: (90, 30, 10)
    // reads as (90, 20, 0).
    if (std::abs(sx) > 0.9999f) return {degrees(std::asin(sx)), degrees(std::atan2(-r.z, r.x)), 0};
    return {degrees(std::asin(sx)), degrees(std::atan2(t.x, t.z)), degrees(std::atan2(r.y, u.y))};
}
