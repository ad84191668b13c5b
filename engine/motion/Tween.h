#pragma once

#include <functional>
#include <limits>
#include <source_location>

#include "engine/draw/Color.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Path.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Routine.h"

class Component;
class Fading;
class Graphic;
class Image;
struct TweenState;

// A movement that was started and runs by itself: `MoveTo(card, place, 0.3, Ease::OutBack);`, or awaited:
// `co_await MoveTo(card, place, 0.3).After(0.1);`
//
// It belongs to what it changes and ends quietly with it. Several can run on one thing; relative ones add up, and of two that
// set the same value the later one wins.
class Tween {
public:
    static constexpr int Endless = -1;
    using Here = std::source_location;

    Tween() = default;
    explicit Tween(TweenState& state);

    // ---- Options, given in the call that starts it ----
    // A call that fails is reported under the name of the function in which it was given.
    Tween& After(double seconds);
    // Where it starts, set at once; otherwise it starts from what it finds when its delay is over.
    Tween& From(Vector3 start);
    Tween& From(const Color& start);
    Tween& From(float start);                 // an alpha, a fill, a turn, or a scale in all directions
    Tween& Loops(int times = Endless);        // each time from the start
    Tween& BackAndForth(int ways = Endless);  // there and back are two
    Tween& RealTime(bool real = true);        // whatever the game's clock does
    Tween& Begin(std::function<void()> call, Here from = Here::current());      // when it starts to move, after its delay
    Tween& Each(std::function<void()> call, Here from = Here::current());       // after every step
    Tween& Each(std::function<void(float)> call, Here from = Here::current());  // the same, with the eased part of the way
    Tween& Then(std::function<void()> call, Here from = Here::current());       // at the end; not when it is stopped
    Tween& With(const Referable* owner);  // ends with this object as well: for calls that use it

    // ---- While it runs ----
    explicit operator bool() const;
    void Finish();
    void Stop();

    // Waits for its end. The answer is false when it was stopped before.
    struct Awaiter;
    Awaiter operator co_await() const;

private:
    friend class Sequence;
    Signal& Ended() const;
    bool HasReachedEnd() const;

    TweenState* state_ = nullptr;  // serves other movements later, which have other ids
    unsigned id_ = 0;
};

// ---- Where to ----

// Stands for a coordinate that stays as it is: `MoveTo(panel, {Keep, 120}, 0.3)`.
inline constexpr float Keep = std::numeric_limits<float>::quiet_NaN();

// A place, counted from the object's anchor as templates write it; or `InParent(...)`, `InWorld(...)`.
struct Where {
    enum Space { FromAnchor, InParent, InWorld };

    Vector3 at;
    Space space = FromAnchor;

    Where(Vector3 at, Space space = FromAnchor) : at(at), space(space) {}
    Where(Vector2 at) : at{at.x, at.y, Keep} {}
    Where(float x, float y, float z = Keep) : at{x, y, z} {}
};
inline Where InWorld(Vector3 at) { return {at, Where::InWorld}; }
inline Where InParent(Vector3 at) { return {at, Where::InParent}; }
inline Path InWorld(Path path) {
    path.inWorld = true;
    return path;
}

// ---- The movements ----

Tween MoveTo(Ref<SceneObject> target, Where to, double seconds, Ease ease = {});
Tween MoveBy(Ref<SceneObject> target, Where by, double seconds, Ease ease = {});  // several add up
Tween Follow(Ref<SceneObject> target, Path path, double seconds, Ease ease = {});
// Flies in arcs, each `power` high.
Tween Jump(Ref<SceneObject> target, Where to, float power, int jumps, double seconds, Ease ease = Ease::Linear);

Tween ScaleTo(Ref<SceneObject> target, Vector3 scale, double seconds, Ease ease = {});
Tween ScaleTo(Ref<SceneObject> target, float scale, double seconds, Ease ease = {});
Tween SizeTo(Ref<SceneObject> target, Vector2 size, double seconds, Ease ease = {});

// Turns the shorter way, and in full for angles of 360 and more: to 360 is once around, wherever it stands.
Tween RotateTo(Ref<SceneObject> target, float angle, double seconds, Ease ease = {});
Tween RotateTo(Ref<SceneObject> target, Vector3 angles, double seconds, Ease ease = {});
Tween RotateBy(Ref<SceneObject> target, float angle, double seconds, Ease ease = {});  // as far as it says; several add up
Tween RotateBy(Ref<SceneObject> target, Vector3 angles, double seconds, Ease ease = {});

Tween FadeTo(Ref<Fading> target, float alpha, double seconds, Ease ease = {});  // a picture, a text or a FadeGroup
Tween ColorTo(Ref<Graphic> target, Color color, double seconds, Ease ease = {});
Tween FillTo(Ref<Image> target, float fill, double seconds, Ease ease = {});

// Calls `each` with a number that runs from one value to another: `CountTo(this, 0, coins, 1.25, [this](double value) {...})`.
Tween CountTo(Ref<Component> owner, double from, double to, double seconds, std::function<void(double)> each, Ease ease = {},
              Tween::Here here = Tween::Here::current());

// A push that swings out: `swings` a second, each smaller than the last, and springing back past the rest by `elasticity`. The
// ease shapes every single swing.
Tween PunchMove(Ref<SceneObject> target, Vector3 by, double seconds, int swings = 10, float elasticity = 1, Ease ease = {});
Tween PunchScale(Ref<SceneObject> target, Vector3 by, double seconds, int swings = 10, float elasticity = 1, Ease ease = {});
Tween PunchRotate(Ref<SceneObject> target, Vector3 by, double seconds, int swings = 10, float elasticity = 1, Ease ease = {});

// ---- All movements of a thing ----
// An object's are its moves, turns and scales; a picture's, text's or fade group's are its fades, colours and fills. Any other
// component, such as a card, stands for its object. A sequence belongs to all that it moves.

bool IsMoving(const Referable* target);
void Finish(const Referable* target);          // jumps to the end, runs what comes then, and wakes who waits, before it returns
void Stop(const Referable* target);            // leaves it where it is; who waits goes on with the next frame
void StopAllBelow(const SceneObject& object);  // everything of the object, its components and all below

inline bool IsMoving(const RefBase& target) { return IsMoving(target.Target()); }
inline void Finish(const RefBase& target) { Finish(target.Target()); }
inline void Stop(const RefBase& target) { Stop(target.Target()); }

namespace Motion {

// Moves everything by one frame, in the order in which it began. Belongs to the frame loop.
void Advance();

void StopAll();

}

struct Tween::Awaiter {
    Tween tween;
    bool waited = false;
    bool await_ready() const noexcept { return !tween; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> task) {
        waited = true;
        task.promise().routine->WaitFor(tween.Ended());
    }
    bool await_resume() const noexcept { return !waited || tween.HasReachedEnd(); }
};
inline Tween::Awaiter Tween::operator co_await() const { return {*this}; }
