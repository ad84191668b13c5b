#pragma once

#include "engine/data/Enum.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Animator;
class Particles;

ENUM(DooberAnimationType, Leaderboard, MonthlyPass, SkyDash, Jigsaw, TrainRace)

// The icon of a live event, as far as doobers care: the trophies, gems, wheels, pieces or tickets that a level has earned and
// that fly onto it at home. Its "DooberParent" holds them in slots (Rewards/Doober); the event switches on those that fly.
// Under double rewards slot 0 carries the "2x" label: half of the others wait in mid-flight until it shows, the rest start then.
class DooberIcon : public Component {
public:
    Setting<DooberAnimationType> dooberType{"dooberType"};

    // The event sets these before it lets them fly.
    int DooberCount = 0;
    int CountDoober = 0;  // trophies count up from 0, all others down to 0
    bool IsXLVersionRunning = false;

    Event<> OnFeedback;    // one has landed; jigsaw and train race answer that themselves
    Event<> OnLastTicket;  // the train race's icon grows
    Event<int> OnDoubled;  // the label shall say this number

    Ref<SceneObject> DooberParent = InScene("DooberParent");
    Ref<Animator> IconAnimator = Maybe("IconAnimator");
    Ref<Particles> LastDooberParticleEffect = Maybe("LastDooberParticleEffect");

    // Sends so many on their way, with their number on the label in slot 0 (Rewards/DooberLabel); ends when all is over.
    Task<> Fly(int count, bool areDoubled);

    // ---- For the doobers' clips ----
    void OnSingleDooberAnimationComplete();
    void OnMidpointOfDoober1Anim();
    void OnTextChangeFor2x();

private:
    Task<> FinalAnimation();
    Task<> ResumePausedDoobers();
    void SetFirstHalfSpeed(float speed);
};
