#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/Ref.h"

class Routine;
class Signal;

// What every task's frame carries, whatever its result.
struct TaskFrame {
    std::coroutine_handle<> handle;
    Routine* routine = nullptr;
    const char* function = nullptr;  // as the compiler writes it
    RefBase member;                  // the object whose member function the task is
    bool isMember = false;
    std::exception_ptr error;
};

// A task that runs, with all the tasks it waits for: a stack whose innermost one goes on when its wait is over.
// Game code sees it only through the handle that Run and Start give.
class Routine : public std::enable_shared_from_this<Routine> {
public:
    Routine() = default;
    Routine(const Routine&) = delete;
    ~Routine();

    // Runs `root` up to its first wait. `onError` gets what escapes the task; without one it is reported.
    static std::shared_ptr<Routine> Begin(TaskFrame& root, std::function<void(std::exception_ptr)> onError = nullptr);

    void Stop();
    bool IsRunning() const { return !over_; }
    Signal& Ended();  // raised when the routine is over, stopped or not

    // The next calls come from what a task awaits, while the task suspends.
    void Push(TaskFrame& inner);  // wait for an inner task
    enum class Until { Seconds, RealSeconds, NextFrame, EndOfFrame, Test };
    void WaitUntil(Until kind, double seconds = 0, std::function<bool()> test = nullptr);
    void WaitFor(Signal& signal);

    // Takes a finished inner task's frame off the routine: its result is about to be read.
    void Finished(TaskFrame& inner);
    void ThrowIfMissing();

    // The frame loop: tasks whose wait is over go on, in the order in which their waits began.
    static void RunDue();
    static void RunEndOfFrame();
    static void StopAll();

    // Ends the tasks of objects that were just destroyed, while their memory is still there. Whoever awaits one goes on with
    // the next frame and learns that it is missing.
    static void EndOfDestroyed();

private:
    friend class Signal;

    void GoOn();
    void End();
    void DropMissing();
    void Leave();  // takes the routine out of whatever it waits in

    std::shared_ptr<Routine> self_;  // a routine that runs owns itself
    size_t place_ = 0;               // in the list of all that run
    std::vector<TaskFrame*> frames_;
    TaskFrame* finished_ = nullptr;
    std::function<void(std::exception_ptr)> onError_;
    std::function<bool()> test_;
    std::unique_ptr<Signal> ended_;
    Signal* signal_ = nullptr;
    double due_ = 0;
    long begun_ = 0;  // the frame in which the wait began
    Until kind_ = Until::NextFrame;
    bool waits_ = false, queued_ = false, active_ = false, stopped_ = false, over_ = false, missing_ = false;
};

// Something that tasks wait for: `co_await signal` goes on when somebody raises it.
class Signal {
public:
    Signal() = default;
    Signal(const Signal&) = delete;
    ~Signal();

    // Wakes all who wait now, in order, before it returns.
    void Raise();

    struct Awaiter {
        Signal* signal;
        bool await_ready() const noexcept { return false; }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> task) {
            task.promise().routine->WaitFor(*signal);
        }
        void await_resume() const noexcept {}
    };
    Awaiter operator co_await() { return {this}; }

private:
    friend class Routine;
    std::vector<Routine*> waiting_;
};
