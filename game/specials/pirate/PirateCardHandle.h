#pragma once

#include <string_view>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Animator;
class Card;
class Image;

// The pirate on a card: he pops up, waits calmly, grows restless as his ring fills, and strikes.
class PirateCardHandle : public Component {
public:
    static constexpr auto Entry = "Entry", Exit = "Exit", Calm = "Idle", Idle = "idle 1", Attack = "idle 2";

    Ref<Image> TargetImage = InScene("PirateCardImage");  // the ring
    Ref<Animator> Skeleton = InScene("Skeleton");
    Tween TimeTweener;        // fills the ring
    Event<> CompletedAction;  // his entry or his attack is over; who has heard it is forgotten

    void Open();
    void IdleStop();
    void IdleAnimation();
    void AttackAnimation();
    void Close();  // he ducks away, and is switched off

    void Pause();  // the ring stays where it is
    void Resume();
    bool IsPaused() const { return isPaused_; }

private:
    bool Shows(std::string_view pose) const;
    void Play(std::string_view pose);
    Task<> PlayOnce(std::string_view pose);
    Task<> Leave();
    void EventComplete();

    Running playing_;
    Tween calming_;
    bool isPaused_ = false;
};

// A pirate whose time runs.
struct PirateHandles {
    Ref<Card> PirateCardHandles;
    Tween PirateCardTween;
};
