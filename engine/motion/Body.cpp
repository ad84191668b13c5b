#include "engine/motion/Body.h"

#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"

COMPONENT(Collider);
COMPONENT(Body);

namespace {

constexpr float StepSeconds = Clock::FixedStep;

// What moves further in one step was put there and met nothing on its way.
constexpr float LongestWay = 400;

std::vector<Collider*> colliders;  // in the order in which they were switched on
std::vector<std::pair<Collider*, Collider*>> touching;
long steps = 0;

void Tell(const Ref<Collider>& collider, const Ref<Collider>& other) {
    if (!collider) return;
    for (Component* component : std::vector(collider->Object().Components()))
        if (component->IsOn() && other) Stage::Guard(*component, "OnContact", [&] { component->OnContact({other->Object()}); });
}

}

void Collider::OnEnable() { colliders.push_back(this); }

void Collider::OnDisable() {
    std::erase(colliders, this);
    std::erase_if(touching, [this](const auto& pair) { return pair.first == this || pair.second == this; });
    seen_ = -1;
}

void Collider::Look() {
    const Matrix place = Object().World().Flat();
    const Rect area = Object().Area();
    Outline now = Outline::Box(place, area);
    if (round_) now = Outline::Circle(now.Middle(), now.Thickness() / 2);
    way_ = seen_ == steps - 1 ? now.Middle() - outline_.Middle() : Vector2();
    if (way_.Length() > LongestWay) way_ = {};
    outline_ = std::move(now);
    seen_ = steps;
}

void Body::SetVelocity(Vector2 velocity) {
    velocity_ = velocity;
    rests_ = false;
}

void Body::Rest() {
    velocity_ = Vector2();
    spin_ = 0;
    rests_ = true;
}

void Body::Move() {
    if (rests_) return;
    velocity_->y -= gravity_ * StepSeconds;
    Object().SetWorldPosition(Object().WorldPosition() + velocity_.Get() * StepSeconds);
    Object().SetAngles(Object().Angles() + Vector3{0, 0, spin_ * StepSeconds});
}

void Body::PushBy(Vector2 way) {
    Object().SetWorldPosition(Object().WorldPosition() + way);
    outline_.Move(way);
}

// The way out of the other one; none when they didn't meet. It looks at the last step in small parts, so that nothing fast slips
// through something thin.
std::optional<Vector2> Body::Meet(const Collider& other) const {
    const Vector2 way = way_ - other.way_;
    const float part = std::max(1.0f, std::min(outline_.Thickness(), other.outline_.Thickness()) / 2);
    for (float parts = std::floor(way.Length() / part); parts >= 0; --parts) {
        const Vector2 since = parts > 0 ? way * (parts * part / way.Length()) : Vector2();
        Outline then = outline_;
        then.Move(-since);
        const std::optional<Vector2> out = then.WayOutOf(other.outline_);
        if (!out) continue;
        // Where it has gone since then alongside the other one, it stays.
        const Vector2 outward = *out / out->Length();
        return *out + outward * std::max(0.0f, -Dot(since, outward));
    }
    return {};
}

void Body::BounceOff(Collider& other, Vector2 wayOut) {
    auto* body = dynamic_cast<Body*>(&other);
    const float share = body ? 0.5f : 1;  // bodies are of one weight, all else stands fast
    const Vector2 outward = wayOut / wayOut.Length();
    const float speed = Dot((body ? body->Velocity() : Vector2()) - Velocity(), outward);
    PushBy(wayOut * share);
    if (body) body->PushBy(-wayOut * share);
    if (speed <= 0) return;
    // What just lies there doesn't hop.
    const float bounce = speed <= 2 * gravity_ * StepSeconds ? 0 : std::max<float>(bounce_, body ? body->bounce_ : 0);
    const Vector2 change = outward * (speed * (1 + bounce) * share);
    SetVelocity(Velocity() + change);
    if (body) body->SetVelocity(body->Velocity() - change);
}

void Body::MoveAll() {
    std::vector<Body*> bodies;
    for (Collider* collider : colliders)
        if (auto* body = dynamic_cast<Body*>(collider)) bodies.push_back(body);
    if (bodies.empty()) return;

    ++steps;
    for (Body* body : bodies) body->Move();
    for (Collider* collider : colliders) collider->Look();

    std::vector<std::pair<Collider*, Collider*>> now;
    std::vector<std::pair<Ref<Collider>, Ref<Collider>>> met;
    for (Body* body : bodies)
        for (Collider* other : colliders) {
            if (other == body || std::ranges::find(now, std::pair<Collider*, Collider*>(other, body)) != now.end()) continue;
            const std::optional<Vector2> wayOut = body->Meet(*other);
            if (!wayOut) continue;
            now.emplace_back(body, other);
            if (std::ranges::find(touching, now.back()) == touching.end()) met.emplace_back(body, other);
            if (body->solid_ && other->solid_) body->BounceOff(*other, *wayOut);
        }
    touching = std::move(now);

    for (const auto& [one, other] : met) {
        Tell(one, other);
        Tell(other, one);
    }
}
