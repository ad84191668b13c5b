/*
 * Runs all movements. A Tween is only a handle, a pointer to a pooled TweenState with the id it
 * had; Rest raises that id, so old handles turn false and their options do nothing.
 * Motion::Advance first empties the states that ended earlier and makes them free for use, then
 * moves each running one on through ShowAt. Parts of a sequence aren't among the running ones:
 * ShowSteps shows them at the sequence's own time. As callbacks may end any movement, code that
 * goes on after one compares the id first.
 */
#include "engine/motion/Tween.h"

#include <algorithm>
#include <deque>
#include <utility>

#include "engine/data/Names.h"
#include "engine/data/Problem.h"
#include "engine/motion/TweenState.h"
#include "engine/time/Clock.h"
#include "engine/ui/Graphic.h"

namespace {

constexpr double Tolerance = 1e-7;  // sums of frame times aren't exact

// Those that run, in the order in which they began. The places of those that ended are empty until the next frame.
std::vector<TweenState*> running;
// Ended ones keep what they hold until then: one of their calls may be what ended them.
std::vector<TweenState*> ended, unused;

// Runs a caller's code and reports what it throws, so that the other movements of the frame still
// go on. An empty std::function is passed over.
template <class Call, class... Values>
void Guarded(std::source_location from, const Call& call, Values... values) {
    if constexpr (std::is_constructible_v<bool, const Call&>)
        if (!call) return;
    try {
        call(values...);
    } catch (...) {
        ReportUncaught(OperationName(from.function_name()), "A movement");
    }
}

template <class Act>
void ForAll(Act act) {
    // What begins meanwhile is left out.
    for (size_t i = 0, count = running.size(); i < count; ++i)
        if (running[i]) act(*running[i]);
}

}

// ---- One movement ----

TweenState& TweenState::New(std::unique_ptr<Change> change, double seconds, Ease ease) {
    static auto& all = *new std::deque<TweenState>;  // its calls may hold things that are gone when the program ends
    // A deque doesn't move its elements as it grows at the end, and handles, steps and lists all
    // point to them.
    if (unused.empty()) unused.push_back(&all.emplace_back());
    TweenState& state = *unused.back();
    unused.pop_back();
    state.change = std::move(change);
    state.seconds = std::max(0.0, seconds);
    state.ease = std::move(ease);
    state.last = Clock::Now();
    state.runs = true;
    // TakeOut empties the slot through this number, so it must stay the index in the list.
    state.place = running.size();
    running.push_back(&state);
    return state;
}

// Without the delay; an endless one counts as a single way.
double TweenState::Total() const { return seconds * (loops == Tween::Endless ? 1 : loops); }

bool TweenState::IsMissing() const {
    if (isOwned && !owner) return true;
    if (!isSequence) return !change->target;
    // A sequence is gone when all its tweens are; one that holds nothing but calls goes on.
    bool moves = false;
    for (const Step& step : steps) {
        if (step.tween && !step.tween->IsMissing()) return false;
        moves |= step.tween != nullptr;
    }
    return moves;
}

bool TweenState::Changes(const Referable* target) const {
    if (!isSequence) return change->target.Target() == target;
    return std::any_of(steps.begin(), steps.end(), [&](const Step& step) { return step.tween && step.tween->Changes(target); });
}

bool TweenState::ShowAt(double time) {
    const unsigned same = id;  // any call may end it
    if (!begun) {
        begun = true;
        if (change) change->Begin();
        Guarded(from, begin);
        if (id != same) return false;
    }
    // True at the end of the last way. That end is shown as a full part of the last way, not as
    // the start of one more: 3 loops end with ways 3, newWay 2 and part 1.
    const bool over = (loops != Tween::Endless || seconds == 0) && time >= Total() - Tolerance;
    // With 2 seconds a way, time 3 gives 1.5 ways: newWay 1 and a part of 0.5, counted from the
    // end if that way goes back.
    const double ways = over ? std::max(loops, 1) : time / seconds;
    const int newWay = over ? std::max(loops, 1) - 1 : static_cast<int>(ways);
    auto goesBack = [this](int which) { return backAndForth && which % 2 == 1; };
    const double part = goesBack(newWay) ? 1 - (ways - newWay) : ways - newWay;
    if (isSequence) {
        // Every way is gone to its end, so that no call is left out.
        for (; way < newWay && id == same; ++way) {
            ShowSteps(goesBack(way) ? 0 : seconds);
            // Makes the steps ready to run again; when it goes back and forth, the way back does
            // that itself.
            if (!backAndForth) Rewind(0);
        }
        if (id == same) ShowSteps(part * seconds);
    } else {
        const float eased = ease(static_cast<float>(part));
        Guarded(from, [&] { change->Show(eased); });
        if (id == same) Guarded(from, each, eased);
    }
    return over && id == same;
}

void TweenState::ShowSteps(double time) {
    const unsigned same = id;
    if (time < shown) Rewind(time);
    while (id == same) {
        // However long the frame, what ends earlier ends first.
        shown = time;
        // Stops at the earliest end still ahead. If A lasts from 0 to 1, B from 1 to 2, and a
        // frame jumps from 0.5 to 1.7, the first turn shows 1, where A ends and B begins, and the
        // second shows 1.7.
        for (const Step& step : steps)
            if (!step.over) shown = std::min(shown, step.at + (step.tween ? step.tween->Total() : 0));
        for (size_t i = 0; id == same && i < steps.size() && steps[i].at <= shown + Tolerance; ++i) {
            if (steps[i].over) continue;
            TweenState* tween = steps[i].tween;
            // A part whose target is gone counts as over; otherwise its end would hold back shown
            // and the loop wouldn't finish.
            steps[i].over = !tween || tween->IsMissing() || tween->ShowAt(shown - steps[i].at);
            if (!tween)
                Guarded(from, steps[i].call);
            else if (steps[i].over && !tween->IsMissing())
                tween->Complete();
        }
        if (shown == time) break;
    }
    if (id == same) Guarded(from, each, static_cast<float>(seconds ? time / seconds : 1));
}

// Takes back what came after this time, the latest first.
void TweenState::Rewind(double time) {
    shown = time;
    // When several parts change the same thing, the start of the earliest is shown last and so
    // remains.
    for (size_t i = steps.size(); i-- > 0;) {
        Step& step = steps[i];
        if (step.at + (step.tween ? step.tween->Total() : 0) < time) continue;
        // Calls become due again as well, so they run on each loop.
        step.over = false;
        if (!step.tween || !step.tween->begun || step.tween->IsMissing()) continue;
        step.tween->reached = false;
        step.tween->way = 0;
        // A part that lies wholly after this time is shown at its start.
        step.tween->ShowAt(std::max(0.0, time - step.at));
    }
}

void TweenState::Advance() {
    // Adding up differences lets the clock be changed on the way without a jump in elapsed.
    const double now = realTime ? Clock::RealNow() : Clock::Now(), passed = now - std::exchange(last, now);
    if (IsMissing()) return Stop();
    elapsed += passed;
    if (elapsed < delay - Tolerance || !ShowAt(std::max(0.0, elapsed - delay))) return;
    // Out of the list first, so a handle is already false when the calls at the end run.
    TakeOut();
    Complete();
}

void TweenState::Finish() {
    const unsigned same = id;
    TakeOut();
    // An endless one goes to the end of the way that it is on.
    if (loops == Tween::Endless) loops = seconds > 0 && elapsed > delay ? static_cast<int>((elapsed - delay) / seconds) + 1 : 1;
    if (!IsMissing()) ShowAt(Total());
    if (id == same) Complete();
}

// Neither marks the end as reached nor runs the calls for it, unlike Finish.
void TweenState::Stop() {
    TakeOut();
    ended = nullptr;  // who waits for it goes on with the next frame
    Rest();
}

void TweenState::TakeOut() {
    // Only empties the slot: a loop may be going over the list, and the others must keep their
    // places. A second call does nothing.
    if (std::exchange(runs, false)) running[place] = nullptr;
}

void TweenState::Complete() {
    const unsigned same = id;
    reached = true;
    Guarded(from, then);
    if (id == same && ended) std::exchange(ended, nullptr)->Raise();
    // A part keeps its state, as its sequence may loop or go back and show it again; the
    // sequence's own Rest lets it go.
    if (id == same && !sequence) Rest();
}

void TweenState::Rest() {
    // From here on no earlier handle fits this state, though its contents stay until the next
    // Motion::Advance.
    ++id;
    for (Step& step : steps)
        if (step.tween) step.tween->Stop();
    ::ended.push_back(this);
}

void Motion::Advance() {
    // The list is swapped out first, so that whatever ends while these are emptied goes into a
    // fresh one.
    for (TweenState* state : std::exchange(ended, {})) {
        const unsigned id = state->id;
        *state = TweenState();
        // The id outlives the reset; otherwise an old handle could fit the next movement that uses
        // this state.
        state->id = id;
        unused.push_back(state);
    }
    ForAll([](TweenState& state) { state.Advance(); });
    if (std::find(running.begin(), running.end(), nullptr) == running.end()) return;
    std::erase(running, nullptr);
    // The nulls are gone and the rest have moved up, so their numbers must follow.
    for (size_t i = 0; i < running.size(); ++i) running[i]->place = i;
}

void Motion::StopAll() {
    ForAll([](TweenState& state) { state.Stop(); });
}

// ---- The handle ----

Tween::Tween(TweenState& state) : state_(&state), id_(state.id) {}

// A part of a sequence doesn't run by itself but counts as moving until it has reached its end.
Tween::operator bool() const { return state_ && state_->id == id_ && (state_->runs || (state_->sequence && !state_->reached)); }

namespace {

// Calls of the same kind follow each other.
template <class... Values>
void Add(std::function<void(Values...)>& to, std::function<void(Values...)> call) {
    if (!to)
        to = std::move(call);
    else
        to = [first = std::move(to), second = std::move(call)](Values... values) { first(values...), second(values...); };
}

// A part of a sequence can't be stopped alone.
TweenState& Whole(TweenState* state) {
    while (state->sequence) state = state->sequence;
    return *state;
}

}

Tween& Tween::After(double seconds) {
    if (*this) state_->delay = seconds;
    return *this;
}
Tween& Tween::From(Vector3 start) {
    if (*this && state_->change) state_->change->StartAt({start.x, start.y, start.z, Keep});
    return *this;
}
Tween& Tween::From(const Color& start) {
    if (*this && state_->change) state_->change->StartAt({start.r, start.g, start.b, start.a});
    return *this;
}
Tween& Tween::From(float start) {
    if (*this && state_->change) state_->change->StartAt(start);
    return *this;
}
Tween& Tween::Loops(int times) {
    if (*this) state_->loops = times;
    return *this;
}
Tween& Tween::BackAndForth(int ways) {
    if (*this) state_->loops = ways, state_->backAndForth = true;
    return *this;
}
Tween& Tween::RealTime(bool real) {
    // The last time must come from the same clock, or the difference between the two would count
    // as time passed.
    if (*this) state_->realTime = real, state_->last = real ? Clock::RealNow() : Clock::Now();
    return *this;
}
Tween& Tween::Begin(std::function<void()> call, Here from) {
    if (*this) state_->from = from, Add(state_->begin, std::move(call));
    return *this;
}
Tween& Tween::Each(std::function<void()> call, Here from) {
    return Each([call = std::move(call)](float) { call(); }, from);
}
Tween& Tween::Each(std::function<void(float)> call, Here from) {
    if (*this) state_->from = from, Add(state_->each, std::move(call));
    return *this;
}
Tween& Tween::Then(std::function<void()> call, Here from) {
    if (*this) state_->from = from, Add(state_->then, std::move(call));
    return *this;
}
Tween& Tween::With(const Referable* owner) {
    // isOwned tells an owner that is gone from one that was never set; only the first ends the
    // movement.
    if (*this) state_->owner.Bind(const_cast<Referable*>(owner), nullptr), state_->isOwned = true;
    return *this;
}

void Tween::Finish() {
    if (*this) Whole(state_).Finish();
}
void Tween::Stop() {
    if (*this) Whole(state_).Stop();
}

Signal& Tween::Ended() const {
    // Made when first asked for; Complete raises it once and gives it up.
    if (!state_->ended) state_->ended = std::make_unique<Signal>();
    return *state_->ended;
}
// For a tween on its own this holds only while its end is being handled, as Rest then changes the
// id; a part keeps it until its sequence rests or rewinds it.
bool Tween::HasReachedEnd() const { return state_->id == id_ && state_->reached; }

// ---- All movements of a thing ----

namespace {

struct Movements {
    const Referable* of;
    const Referable* object = nullptr;

    explicit Movements(const Referable* target) : of(target) {
        // A component that can't fade, such as a card, stands for its object as well.
        auto* component = dynamic_cast<const Component*>(target);
        if (component && !dynamic_cast<const Fading*>(component)) object = &component->Object();
    }
    // A sequence fits if any of its parts changes the target, and it is then finished or stopped
    // as a whole.
    bool Have(const TweenState& state) const { return of && (state.Changes(of) || (object && state.Changes(object))); }
};

}

bool IsMoving(const Referable* target) {
    const Movements movements(target);
    return std::any_of(running.begin(), running.end(), [&](TweenState* state) { return state && movements.Have(*state); });
}
void Finish(const Referable* target) {
    // Worked out once before the first call runs, not anew for each movement.
    ForAll([movements = Movements(target)](TweenState& state) {
        if (movements.Have(state)) state.Finish();
    });
}
void Stop(const Referable* target) {
    ForAll([movements = Movements(target)](TweenState& state) {
        if (movements.Have(state)) state.Stop();
    });
}
void StopAllBelow(const SceneObject& object) {
    Stop(&object);
    // Movements are found by their exact target, so components have to be stopped one by one
    // beside their object.
    for (Component* component : object.Components()) Stop(component);
    for (SceneObject* child : object.Children()) StopAllBelow(*child);
}
