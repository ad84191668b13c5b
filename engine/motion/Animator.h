#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class AnimatorChannel;
struct AnimatorSkin;
struct AnimatorState;
struct Curve;
struct NameCurve;

// Plays named states: what the objects below it do over time. Jointed figures and timelines are states too. What a state doesn't
// mention is as it was at first.
//   start     the state that plays when the object is switched on; otherwise the first one
//   wears     the skin of a figure at first
//   speed     1 is normal, 0 stands still
//   realTime  yes: whatever the game's clock does
//   <state name="Open" time="0.5" on="IsOpen" next="Idle">
//     time   in seconds; without one it lasts to its last key or event
//     loop   yes: it begins again. Otherwise `next` follows, or it rests at its end
//     on     the trigger that starts it, the flag that does when it is set, or "!flag" when it is cleared
//     layer  a number: states on different layers play at the same time
//     <key of="Box" scale="0:1 0.3:1.2 0.5:1"/>   values at times, for an object below, or for the animator's own without `of`:
//            active at turn scale size alpha color sprite fill. They change smoothly, with "line" at the end evenly, with "step"
//            at once. The own object's `at` counts from where it stands.
//     <event at="0.3" call="OnGiftOpen(1)"/>   calls an operation
//   <skin name="jacket"> <wear of="Body" sprite="dog/body_jacket"/> </skin>
class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    // Starts a state, at a part of its length; nothing happens while the animator is switched off. A loop that plays already just
    // goes on, unless `from` is given. `co_await animator->Play("Open");` waits until it has ended or another took its place.
    class Playing;
    Playing Play(std::string_view state, std::optional<float> from = {});
    bool Has(std::string_view state) const;
    float Length(std::string_view state) const;

    void SetTrigger(std::string name);
    void SetFlag(const std::string& name, bool on);

    // What plays on a layer, and how much of it is over: 1 is its end, and loops count on.
    int LayerCount() const;
    const std::string& Current(int layer = 0) const;
    float Part(int layer = 0) const;
    bool IsPlaying() const;  // some layer's state hasn't come to its end yet

    float Speed() const { return speed_; }
    void SetSpeed(float speed) { speed_ = speed; }
    void SetSkin(std::string_view name);
    void Reset();  // all as it was at first, and from the start

private:
    struct Layer;
    struct Track;

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    const List<AnimatorState>& States() const;
    int Find(std::string_view state) const;
    Layer& LayerOf(int state);
    void StartAll();
    void StartOn(std::string_view condition);
    void Start(Layer& layer, int state, float from = 0);
    void Pass(Layer& layer, double seconds);
    void Show(const Layer& layer);
    void AddTrack(int state, int kind, const std::string& of, const Curve* curve, const NameCurve* names);
    double Now() const;
    void Fault(const std::string& what) const;

    Setting<Shared<List<AnimatorState>>> states_;
    Setting<Shared<List<AnimatorSkin>>> skins_;
    Setting<std::string> start_, wears_;
    Setting<float> speed_;
    Setting<bool> realTime_;

    std::vector<Layer> layers_;
    std::vector<AnimatorChannel> channels_;
    std::vector<std::vector<Track>> tracks_;  // of each state
    std::vector<std::string> flags_;
    double last_ = 0;
    bool isHeld_ = false;
};

class Animator::Playing {
public:
    Playing(Animator* animator, int layer, unsigned run) : animator_(animator), layer_(layer), run_(run) {}

    bool await_ready() const;
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> task) const {
        task.promise().routine->WaitFor(Ended());
    }
    void await_resume() const {}

private:
    Signal& Ended() const;

    Ref<Animator> animator_;
    int layer_;
    unsigned run_;
};
