#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>

#include "engine/time/Task.h"

// Queues something for the main thread, from any thread. It runs at the start of the next frame.
void Later(std::function<void()> action, std::source_location from = std::source_location::current());

// Other threads do heavy or slow work that touches no scene; what they find comes back through Later.
namespace Workers {

void Do(std::function<void()> work);
size_t Count();  // of those threads
// The same for work on files that others use too: each begins when the one asked for before it is over.
void DoInOrder(std::function<void()> work);

// The frame loop: runs what Later queued.
void RunQueued();

// Where the clock is moved by hand, work elsewhere must not depend on how fast the machine is: the frame waits for it.
// Whoever works on a thread of its own marks its beginning and end.
void Begin();
void End();
void Finish();

}

// Gives heavy work to another thread: `auto map = co_await OnWorker([path] { return ReadMap(path); });`
template <class Work>
Task<std::invoke_result_t<Work>> OnWorker(Work work, void (*hand)(std::function<void()>) = Workers::Do) {
    using Result = std::invoke_result_t<Work>;
    struct Shared {
        Signal done;
        std::exception_ptr error;
        std::conditional_t<std::is_void_v<Result>, int, std::optional<Result>> result;
    };
    auto shared = std::make_shared<Shared>();
    hand([shared, work = std::move(work)]() mutable {
        try {
            if constexpr (std::is_void_v<Result>)
                work();
            else
                shared->result.emplace(work());
        } catch (...) {
            shared->error = std::current_exception();
        }
        Later([shared] { shared->done.Raise(); });
    });
    co_await shared->done;
    if (shared->error) std::rethrow_exception(shared->error);
    if constexpr (!std::is_void_v<Result>) co_return std::move(*shared->result);
}
