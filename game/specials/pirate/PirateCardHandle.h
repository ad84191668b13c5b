#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

class Image;

// The figure of the pirate on a card: he pops up, waits calmly, grows restless as his ring fills, and strikes.
class PirateCardHandle : public Component {
public:
    static constexpr auto Entry = "Entry", Exit = "Exit", Calm = "Idle", Idle = "idle 1", Attack = "idle 2";

    Ref<Image> TargetImage = InScene("PirateCardImage");  // the ring
    Ref<Animator> Skeleton = InScene("Skeleton");

    Task<> Open();
    void IdleStop();
    void IdleAnimation(float speed);
    Task<> AttackAnimation();
    void Close();  // he ducks away, and is switched off

private:
    Animator::Playing Play(std::string_view pose);
    Task<> Leave();

    Running leaving_;
    Tween calming_;
};
