#include "engine/motion/Line.h"
#include "engine/motion/Sequence.h"
#include "game/widgets/BezierAnimator.h"

// Draws the curves through the children of "ControlPoints" with the Line of its object, and sends "ObjectToMove" along them again
// and again.
class Bezier : public Component {
    void OnStart() override {
        DrawCurve();
        const std::vector<Vector2>& points = Get<Line>()->Points;
        if (points.empty()) return;
        Sequence way;
        for (Vector2 point : points)
            way.Append(MoveTo(objectToMove, InWorld(point), animationDuration / float(points.size()), easeType));
        way.Loops();
    }
    void OnFrame() override { DrawCurve(); }

    void DrawCurve() {
        std::vector<Vector3> places;
        for (const Ref<SceneObject> point : controlPoints) places.push_back(point->WorldPosition());
        const std::vector<Vector3> curve = BezierAnimator::GetBezierPoints(places, (controlPoints.Count() - 1) / 3);
        Get<Line>()->Points = std::vector<Vector2>(curve.begin(), curve.end());
    }

    Refs<SceneObject> controlPoints = InScene("ControlPoints/*");
    Ref<SceneObject> objectToMove = InScene("ObjectToMove");
    Setting<float> animationDuration{"animationDuration", 5};
    Setting<Ease> easeType{"easeType", Ease::Linear};
};
COMPONENT(Bezier);
