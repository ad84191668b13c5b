#pragma once

#include <array>
#include <functional>
#include <memory>
#include <source_location>
#include <vector>

#include "engine/motion/Ease.h"
#include "engine/scene/Ref.h"
#include "engine/time/Routine.h"

// What a movement does to its target, at any part of its way.
class Change {
public:
    RefBase target;

    virtual ~Change() = default;
    virtual void Begin() {}  // remembers where it starts
    virtual void Show(float part) = 0;
    virtual void StartAt(const std::array<float, 4>& /*start*/) {}
    virtual void StartAt(float /*start*/) {}
};

// A movement while it runs: when, how often, and who is told. Its memory serves the next one afterwards.
struct TweenState {
    static TweenState& New(std::unique_ptr<Change> change, double seconds, Ease ease);

    unsigned id = 1;
    std::unique_ptr<Change> change;
    Ease ease;
    double seconds = 0, delay = 0, elapsed = 0, last = 0;
    int loops = 1, way = 0;
    bool backAndForth = false, realTime = false;
    bool runs = false, begun = false, reached = false;
    size_t place = 0;  // among those that run
    RefBase owner;
    bool isOwned = false;
    std::source_location from;  // where the calls were given
    std::function<void()> begin, then;
    std::function<void(float)> each;
    std::unique_ptr<Signal> ended;

    // A sequence has steps, in the order of their times, and no change of its own.
    struct Step {
        double at;
        TweenState* tween;  // or a call
        std::function<void()> call;
        bool over = false;
    };
    bool isSequence = false;
    std::vector<Step> steps;
    double shown = 0, appended = 0;
    TweenState* sequence = nullptr;  // of which this is a part

    double Total() const;
    bool IsMissing() const;
    bool Changes(const Referable* target) const;

    bool ShowAt(double time);  // seconds after its beginning; true at its end
    void Advance();
    void Finish();
    void Stop();
    void TakeOut();  // it runs no longer by itself

private:
    void ShowSteps(double time);
    void Rewind(double time);
    void Complete();
    void Rest();
};
