#include <algorithm>
#include <cmath>

#include "engine/motion/Line.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/hud/WorldUnit.h"
#include "game/specials/rope/RopeManager.h"

namespace {

// A rope is measured as if it hung right before the player's eyes, where a step of the world looks much longer than on the table.
constexpr float RopeUnit = 15 * WorldUnit;
constexpr float FixedStep = 0.02f, Gravity = -1.5f * RopeUnit;

Vector2 PlaceOf(const SceneObject& knot) { return Vector2(knot.WorldPosition()); }

}

// It begins in a heap at the first knot and whips across to the second.
void RopeManager::RopeBridge_Start() {
    const Vector2 start = PlaceOf(*RopePos[0]);
    const int segmentLength = std::max(2, static_cast<int>(std::ceil(SegmenthLenthDistance / 1080 * 3.5f)));
    ropeSegments.assign(segmentLength, {start, start});
    lineRenderer->SetWidth({lineWidth * RopeUnit, lineWidth * RopeUnit});
}

void RopeManager::OnFrame() {
    if (!IsCardUp || !lineRenderer->IsEnabled() || !RopePos[0] || !RopePos[1]) return;
    lineRenderer->Points.clear();
    for (const RopeSegment& segment : ropeSegments) lineRenderer->Points.push_back(segment.posNow);
    // The cards move with every frame, the rope only with every step.
    lineRenderer->Start = RopePos[0];
    lineRenderer->End = RopePos[1];
    ropeSegLen = (PlaceOf(*RopePos[1]) - PlaceOf(*RopePos[0])).Length() / SegmenthLenthDistance * RopeUnit;
}

void RopeManager::OnFixedStep() {
    if (IsCardUp && lineRenderer->IsEnabled()) Simulate();
}

void RopeManager::Simulate() try {
    const float kept = std::clamp(smoothingFactor.Get(), 0.0f, 1.0f);
    for (size_t i = 1; i < ropeSegments.size(); i++) {
        RopeSegment& segment = ropeSegments[i];
        const Vector2 swing = segment.posNow - segment.posOld;
        segment.posOld = segment.posNow;
        segment.posNow += swing * kept + Vector2{0, Gravity * FixedStep};
    }
    const Vector2 first = PlaceOf(*RopePos[0]), last = PlaceOf(*RopePos[1]);
    for (int round = 0; round < 50; round++) ApplyConstraint(first, last);
} catch (...) {
    AnalyticsSDK::LogException("Simulate");
    IsCardUp = false;
}

void RopeManager::ApplyConstraint(Vector2 first, Vector2 last) {
    ropeSegments.front().posNow = first;
    ropeSegments.back().posNow = last;
    const float damping = dampingFactor;
    for (size_t i = 0; i + 1 < ropeSegments.size(); i++) {
        Vector2 &a = ropeSegments[i].posNow, &b = ropeSegments[i + 1].posNow;
        const float distance = (a - b).Length();
        if (distance <= 0.00001f) continue;
        const Vector2 pull = (a - b) * ((distance - ropeSegLen) / distance);
        if (i == 0) {
            b += pull;
        } else {
            a -= pull * damping;
            b += pull * damping;
        }
    }
}
