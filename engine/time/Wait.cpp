#include "engine/time/Wait.h"

#include "engine/time/Clock.h"

namespace {

// Tasks that run for another one end with it.
struct Inner {
    std::shared_ptr<Routine> routine;
    std::exception_ptr error;

    Inner() = default;
    Inner(const Inner&) = delete;
    ~Inner() {
        if (routine) routine->Stop();
    }
    void Begin(Task<> task) {
        routine = Routine::Begin(task.Release(), [this](std::exception_ptr e) { error = e; });
    }
    bool IsRunning() const { return routine->IsRunning(); }
};

}

Task<> All(std::vector<Task<>> tasks) {
    std::vector<std::unique_ptr<Inner>> all;
    for (Task<>& task : tasks) {
        all.push_back(std::make_unique<Inner>());
        all.back()->Begin(std::move(task));
    }
    for (auto& one : all)
        while (one->IsRunning()) co_await one->routine->Ended();
    for (auto& one : all)
        if (one->error) std::rethrow_exception(one->error);
}

Task<bool> Within(double seconds, Task<> task) {
    const double end = Clock::Now() + seconds;
    Inner inner;
    inner.Begin(std::move(task));
    if (inner.IsRunning()) co_await Until([&inner, end] { return !inner.IsRunning() || Clock::Now() >= end; });
    if (inner.error) std::rethrow_exception(inner.error);
    co_return !inner.IsRunning();
}

Task<bool> Unless(Cancel cancel, Task<> task) {
    Inner inner;
    inner.Begin(std::move(task));
    if (inner.IsRunning()) co_await Until([&inner, cancel] { return !inner.IsRunning() || cancel.IsAsked(); });
    if (inner.error) std::rethrow_exception(inner.error);
    co_return !inner.IsRunning();
}

Task<Gate::Pass> Gate::Take(std::shared_ptr<bool> taken) {
    while (*taken) co_await Until([taken] { return !*taken; });
    *taken = true;
    co_return Pass(taken);
}
