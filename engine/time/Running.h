#pragma once

#include <memory>

#include "engine/time/Task.h"

// A task that was started: tells whether it still runs, and can stop it. Letting go of it stops nothing.
class Running {
public:
    Running() = default;
    explicit Running(std::shared_ptr<Routine> routine) : routine_(std::move(routine)) {}

    explicit operator bool() const { return routine_ && routine_->IsRunning(); }
    void Stop() {
        if (routine_) routine_->Stop();
    }

    // Waits for its end, if it still runs.
    struct Awaiter {
        std::shared_ptr<Routine> routine;
        bool await_ready() const noexcept { return !routine || !routine->IsRunning(); }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> task) {
            task.promise().routine->WaitFor(routine->Ended());
        }
        void await_resume() const noexcept {}
    };
    Awaiter operator co_await() const { return {routine_}; }

private:
    std::shared_ptr<Routine> routine_;
};

// Runs a task that belongs to the program and no screen: a save or a request that must finish. It takes its first step at once.
Running Start(Task<> task);
