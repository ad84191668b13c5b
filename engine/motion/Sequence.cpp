/*
 * Puts tweens and calls on the time line of one state that is itself a tween. Put takes a tween
 * out of the running ones, so that from then on only the sequence moves it.
 */
#include "engine/motion/Sequence.h"

#include <algorithm>

#include "engine/motion/TweenState.h"

namespace {

void Put(TweenState& sequence, double at, TweenState* tween, std::function<void()> call = nullptr) {
    if (tween) {
        tween->TakeOut();
        tween->sequence = &sequence;
        // Delay and total are read here, once, so a part needs its own options before it is put
        // in. An endless part would have no end to count with and goes once.
        at += std::exchange(tween->delay, 0);
        if (tween->loops == Tween::Endless) tween->loops = 1;
    }
    // Behind those of the same time, so that equal times keep the order in which they were added.
    auto later = std::find_if(sequence.steps.begin(), sequence.steps.end(), [&](auto& step) { return step.at > at; });
    sequence.steps.insert(later, {at, tween, std::move(call)});
    sequence.seconds = std::max(sequence.seconds, at + (tween ? tween->Total() : 0));
}

}

Sequence::Sequence() : Tween(TweenState::New(nullptr, 0, Ease::Linear)) { state_->isSequence = true; }

Sequence& Sequence::Append(Tween tween) {
    // After a part of 1 second and a gap of 0.2, this is 1.2, and a Join that follows starts there
    // too.
    state_->appended = state_->seconds;
    return Join(tween);
}
Sequence& Sequence::Join(Tween tween) { return Insert(state_->appended, tween); }
Sequence& Sequence::Insert(double at, Tween tween) {
    if (tween) Put(*state_, at, tween.state_);
    return *this;
}
Sequence& Sequence::Gap(double seconds) {
    state_->seconds += seconds;
    return *this;
}
Sequence& Sequence::Call(std::function<void()> call, Here from) {
    state_->from = from;
    Put(*state_, state_->seconds, nullptr, std::move(call));
    return *this;
}
