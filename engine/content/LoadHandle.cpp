/*
 * Runs a load as a coroutine whose state all copies of the handle share. Start makes the state and
 * gives the work a callback for progress; Do awaits the work, keeps its result or error, and
 * raises the signal for which Done waits. Release marks the state and drops the result, but
 * doesn't stop the work.
 */
#include "engine/content/LoadHandle.h"

#include "engine/data/Problem.h"
#include "engine/time/Running.h"

struct LoadHandle::State {
    bool IsDone = false, HasSucceeded = false, IsReleased = false;
    float Progress = 0;
    std::string Error;
    std::shared_ptr<void> Result;
    Signal Ended;
};

LoadHandle LoadHandle::Start(const Work& work) {
    LoadHandle handle;
    // Do keeps its own shared pointer to this, so the bare one in the callback stays valid while
    // Do runs.
    handle.state_ = std::make_shared<State>();
    ::Start(Do(handle.state_, work([state = handle.state_.get()](float progress) { state->Progress = progress; })));
    return handle;
}

Task<> LoadHandle::Do(std::shared_ptr<State> state, Task<std::shared_ptr<void>> work) {
    try {
        std::shared_ptr<void> result = co_await std::move(work);
        // After a Release nobody would let go of the result again.
        if (!state->IsReleased) state->Result = std::move(result);
        state->HasSucceeded = true;
        state->Progress = 1;
    } catch (...) {
        state->Error = MessageOf();
    }
    state->IsDone = true;
    state->Ended.Raise();
}

bool LoadHandle::IsValid() const { return state_ && !state_->IsReleased; }

void LoadHandle::Release() {
    if (!state_) return;
    state_->IsReleased = true;
    state_->Result = nullptr;
}

LoadHandle::State& LoadHandle::Valid() const {
    if (!IsValid()) throw MissingReference("The handle of a load is empty or released");
    return *state_;
}

bool LoadHandle::IsDone() const { return Valid().IsDone; }
bool LoadHandle::HasSucceeded() const { return Valid().HasSucceeded; }
const std::string& LoadHandle::Error() const { return Valid().Error; }
float LoadHandle::PercentComplete() const { return Valid().Progress; }
const std::shared_ptr<void>& LoadHandle::Untyped() const { return Valid().Result; }

Task<> LoadHandle::Done() const { return WaitFor(*this); }

// Takes the handle by value, so that the state outlives the wait.
Task<> LoadHandle::WaitFor(LoadHandle handle) {
    if (!handle.IsDone()) co_await handle.state_->Ended;
}
