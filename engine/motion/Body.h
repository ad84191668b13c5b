#pragma once

#include "engine/motion/Outline.h"
#include "engine/scene/Component.h"

// Something came to touch an object. All components on both objects hear of it, once each time they meet:
// void OnContact(const Contact& contact) override { if (contact.other.Tag() == "Peg") ... }
struct Contact {
    SceneObject& other;
};

// Gives its object an edge that bodies meet.
//   round  yes: a circle that fits into the object; otherwise all of its area
//   solid  no: bodies go through it, and touching is all that happens
class Collider : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Body;
    void Look();

    Setting<bool> round_{"round"}, solid_{"solid", true};
    Outline outline_;  // after the last step
    Vector2 way_;      // how far it went in that step
    long seen_ = -1;
};

// A collider that meets the others, and falls, flies and turns by itself. Whatever else moves it, such as a tween, counts as
// well.
//   velocity  "x y", units a second
//   spin      degrees a second
//   gravity   how much faster it falls with each second
//   bounce    how much of its speed it keeps when it hits something solid, 0 to 1
class Body : public Collider {
public:
    Vector2 Velocity() const { return velocity_; }
    void SetVelocity(Vector2 velocity);
    void Rest();  // stands still, whatever its gravity, until it is given a velocity or something hits it

    // Moves all by one fixed step and reports who met. Belongs to the frame loop.
    static void MoveAll();

private:
    void Move();
    void PushBy(Vector2 way);
    std::optional<Vector2> Meet(const Collider& other) const;
    void BounceOff(Collider& other, Vector2 wayOut);

    Setting<Vector2> velocity_{"velocity"};
    Setting<float> spin_{"spin"}, gravity_{"gravity"}, bounce_{"bounce"};
    bool rests_ = false;
};
