#include "engine/time/Routine.h"

#include <algorithm>

#include "engine/data/Names.h"
#include "engine/data/Problem.h"
#include "engine/time/Clock.h"

namespace {

// Waits of the frame loop, in the order in which they began. Places of those that left are empty until the next round.
std::vector<std::shared_ptr<Routine>> due, atFrameEnd;

// Never destroyed: tasks that still run when the program ends stay as they are.
std::vector<Routine*>& running = *new std::vector<Routine*>;

template <class Visit>
void GoThrough(std::vector<std::shared_ptr<Routine>>& list, Visit visit) {
    // Tasks that go on may wait again, which adds to the list: those belong to the next round.
    for (size_t i = 0, count = list.size(); i < count; ++i)
        if (std::shared_ptr<Routine> routine = list[i]) visit(*routine, i);
    std::erase(list, nullptr);
}

}

std::shared_ptr<Routine> Routine::Begin(TaskFrame& root, std::function<void(std::exception_ptr)> onError) {
    auto routine = std::make_shared<Routine>();
    routine->onError_ = std::move(onError);
    routine->self_ = routine;
    routine->place_ = running.size();
    running.push_back(routine.get());
    routine->Push(root);
    routine->GoOn();
    return routine;
}

Routine::~Routine() = default;

void Routine::Push(TaskFrame& inner) {
    inner.routine = this;
    frames_.push_back(&inner);
}

void Routine::WaitUntil(Until kind, double seconds, std::function<bool()> test) {
    kind_ = kind;
    test_ = std::move(test);
    due_ = seconds + (kind == Until::RealSeconds ? Clock::RealNow() : Clock::Now());
    begun_ = Clock::Frame();
    waits_ = queued_ = true;
    (kind == Until::EndOfFrame ? atFrameEnd : due).push_back(shared_from_this());
}

void Routine::WaitFor(Signal& signal) {
    signal_ = &signal;
    waits_ = true;
    signal.waiting_.push_back(this);
}

void Routine::Leave() {
    if (signal_) std::replace(signal_->waiting_.begin(), signal_->waiting_.end(), this, static_cast<Routine*>(nullptr));
    signal_ = nullptr;
    if (queued_)
        for (auto& entry : kind_ == Until::EndOfFrame ? atFrameEnd : due)
            if (entry.get() == this) {
                std::shared_ptr<Routine> keep = std::move(entry);  // may be the last owner
                entry = nullptr;
                queued_ = waits_ = false;
                test_ = nullptr;
                return;
            }
    queued_ = waits_ = false;
}

void Routine::GoOn() {
    // A task that wakes this one while it runs itself would enter it twice.
    if (active_ || over_) return;
    std::shared_ptr<Routine> self = self_;
    active_ = true;
    waits_ = false;
    while (!frames_.empty() && !stopped_ && !waits_) {
        TaskFrame& top = *frames_.back();
        top.handle.resume();
        if (!top.handle.done()) continue;
        frames_.pop_back();
        finished_ = &top;
        if (frames_.empty()) {
            std::exception_ptr error = top.error;
            const char* function = top.function;
            finished_ = nullptr;
            top.handle.destroy();
            if (error) {
                if (onError_ && !stopped_)  // whoever stopped it may be gone
                    onError_(error);
                else
                    ReportUncaught(OperationName(function), "A task", error);
            }
        }
    }
    active_ = false;
    DropMissing();
    if (stopped_ || frames_.empty()) End();
}

void Routine::DropMissing() {
    // All that is inside the task of a destroyed object goes with it.
    size_t keep = 0;
    while (keep < frames_.size() && (!frames_[keep]->isMember || frames_[keep]->member)) ++keep;
    if (keep == frames_.size()) return;
    Leave();
    if (finished_) std::exchange(finished_, nullptr)->handle.destroy();
    while (frames_.size() > keep) {
        TaskFrame* top = frames_.back();
        frames_.pop_back();
        top->handle.destroy();
    }
    if (frames_.empty()) return;
    missing_ = true;
    WaitUntil(Until::NextFrame);
}

void Routine::EndOfDestroyed() {
    for (size_t i = running.size(); i-- > 0;) {
        if (i >= running.size() || running[i]->active_) continue;
        std::shared_ptr<Routine> routine = running[i]->self_;
        routine->DropMissing();
        if (routine->frames_.empty()) routine->End();
    }
}

void Routine::Finished(TaskFrame& inner) {
    if (finished_ == &inner) finished_ = nullptr;
}

void Routine::ThrowIfMissing() {
    if (!std::exchange(missing_, false)) return;
    throw MissingReference("The object whose task was awaited is missing: destroyed meanwhile");
}

void Routine::Stop() {
    if (over_) return;
    stopped_ = true;
    if (!active_) End();
}

void Routine::End() {
    if (over_) return;
    over_ = true;
    std::shared_ptr<Routine> self = std::move(self_);
    running.back()->place_ = place_;
    running[place_] = running.back();
    running.pop_back();
    Leave();
    if (finished_) std::exchange(finished_, nullptr)->handle.destroy();
    // The innermost first, as if each had returned.
    while (!frames_.empty()) {
        TaskFrame* top = frames_.back();
        frames_.pop_back();
        top->handle.destroy();
    }
    if (!ended_) return;
    if (stopped_)
        ended_ = nullptr;  // those who wait go on with the next frame, not in the middle of whatever stopped it
    else
        ended_->Raise();
}

Signal& Routine::Ended() {
    if (!ended_) ended_ = std::make_unique<Signal>();
    return *ended_;
}

void Routine::RunDue() {
    GoThrough(due, [](Routine& routine, size_t place) {
        if (routine.begun_ == Clock::Frame()) return;  // began in this frame: not before the next
        switch (routine.kind_) {
            case Until::Seconds:
                if (Clock::Now() + 1e-9 < routine.due_) return;
                break;
            case Until::RealSeconds:
                if (Clock::RealNow() + 1e-9 < routine.due_) return;
                break;
            case Until::Test:
                try {
                    if (!routine.test_()) return;
                } catch (...) {
                    // What the test uses is gone: the wait ends, and the task finds out by itself.
                    ReportUncaught(OperationName(routine.frames_.back()->function), "A wait");
                }
                if (!due[place]) return;  // the test itself stopped it
                break;
            default: break;
        }
        due[place] = nullptr;
        routine.queued_ = false;
        routine.test_ = nullptr;
        routine.GoOn();
    });
}

void Routine::RunEndOfFrame() {
    GoThrough(atFrameEnd, [](Routine& routine, size_t place) {
        atFrameEnd[place] = nullptr;
        routine.queued_ = false;
        routine.GoOn();
    });
}

void Routine::StopAll() {
    while (!running.empty()) running.back()->Stop();
}

Signal::~Signal() {
    // Nobody can raise it any more: those who wait go on with the next frame.
    for (Routine* routine : waiting_)
        if (routine) {
            routine->signal_ = nullptr;
            routine->WaitUntil(Routine::Until::NextFrame);
        }
}

void Signal::Raise() {
    std::vector<std::shared_ptr<Routine>> woken;
    for (Routine* routine : std::exchange(waiting_, {}))
        if (routine) {
            routine->signal_ = nullptr;
            woken.push_back(routine->shared_from_this());
        }
    // One that lost the object it waited for while another was woken goes on with the next frame.
    for (auto& routine : woken)
        if (!routine->queued_) routine->GoOn();
}
