#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/time/Running.h"
#include "engine/time/Task.h"

// What a task can wait for: co_await Seconds(0.3);

namespace task {

template <Routine::Until Kind>
struct TimedWait {
    double seconds = 0;
    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> task) const {
        task.promise().routine->WaitUntil(Kind, seconds);
    }
    void await_resume() const noexcept {}
};

}

// Game time, which can run slower or stand still, and real time.
struct Seconds : task::TimedWait<Routine::Until::Seconds> {
    explicit Seconds(double seconds) : TimedWait{seconds} {}
};
struct RealSeconds : task::TimedWait<Routine::Until::RealSeconds> {
    explicit RealSeconds(double seconds) : TimedWait{seconds} {}
};
struct NextFrame : task::TimedWait<Routine::Until::NextFrame> {};
struct EndOfFrame : task::TimedWait<Routine::Until::EndOfFrame> {};

// Goes on in the first frame after this one in which `test` holds.
class Until {
public:
    explicit Until(std::function<bool()> test) : test_(std::move(test)) {}
    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> task) {
        task.promise().routine->WaitUntil(Routine::Until::Test, 0, std::move(test_));
    }
    void await_resume() const noexcept {}

private:
    std::function<bool()> test_;
};

// Anything that can be awaited, as a task.
template <class Awaitable>
Task<> AsTask(Awaitable awaitable) {
    co_await std::move(awaitable);
}
inline Task<> AsTask(Task<> task) { return task; }

// Runs all of them side by side and goes on when the last is over. What one of them throws is thrown here, after that.
Task<> All(std::vector<Task<>> tasks);
template <class... Awaitables>
Task<> All(Awaitables... awaitables) {
    std::vector<Task<>> tasks;
    (tasks.push_back(AsTask(std::move(awaitables))), ...);
    return All(std::move(tasks));
}

// Ends waits from outside.
class Cancel {
public:
    void Now() { *asked_ = true; }
    bool IsAsked() const { return *asked_; }

private:
    std::shared_ptr<bool> asked_ = std::make_shared<bool>(false);
};

// Both give the task up when its time is over, or when somebody cancels, and tell whether it finished.
Task<bool> Within(double seconds, Task<> task);
Task<bool> Unless(Cancel cancel, Task<> task);
template <class Wait>
    requires requires(Wait wait) { wait.await_ready(); }
Task<bool> Within(double seconds, Wait wait) {
    return Within(seconds, AsTask(std::move(wait)));
}
template <class Wait>
    requires requires(Wait wait) { wait.await_ready(); }
Task<bool> Unless(Cancel cancel, Wait wait) {
    return Unless(cancel, AsTask(std::move(wait)));
}

// The same for a task with a result; nothing when it was given up.
template <class T>
Task<std::optional<T>> Within(double seconds, Task<T> task) {
    std::optional<T> result;
    auto store = [](Task<T> inner, std::optional<T>* to) -> Task<> { to->emplace(co_await std::move(inner)); };
    Task<> stored = store(std::move(task), &result);
    co_await Within(seconds, std::move(stored));
    co_return result;
}

// Lets one task through at a time: `Gate::Pass pass = co_await gate.Enter();` holds it until `pass` ends.
class Gate {
public:
    class Pass {
    public:
        explicit Pass(std::shared_ptr<bool> taken) : taken_(std::move(taken)) {}
        Pass(Pass&&) = default;
        Pass& operator=(Pass&&) = default;
        ~Pass() {
            if (taken_) *taken_ = false;
        }

    private:
        std::shared_ptr<bool> taken_;
    };
    Task<Pass> Enter() { return Take(taken_); }
    bool IsTaken() const { return *taken_; }

private:
    static Task<Pass> Take(std::shared_ptr<bool> taken);
    std::shared_ptr<bool> taken_ = std::make_shared<bool>(false);
};

// Sets a busy flag and clears it however the routine ends.
class Hold {
public:
    explicit Hold(bool& flag) : flag_(flag) { flag_ = true; }
    Hold(const Hold&) = delete;
    ~Hold() { flag_ = false; }

private:
    bool& flag_;
};
