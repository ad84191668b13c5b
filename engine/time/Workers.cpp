#include "engine/time/Workers.h"

#include <unistd.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <system_error>
#include <thread>
#include <utility>
#include <vector>

#include "engine/SlowFrames.h"
#include "engine/data/Names.h"
#include "engine/data/Problem.h"

#if __has_feature(thread_sanitizer)
// It doesn't see the locks within the system's libraries.
extern "C" const char* __tsan_default_options() { return "ignore_noninstrumented_modules=1"; }
#endif

namespace {

std::mutex mutex;
std::condition_variable changed;
// Until the program ends: what ends with it may still ask for work, which nobody does any more.
struct Queued {
    std::function<void()> action;
    std::source_location from;
};
auto& queued = *new std::vector<Queued>;
auto& work = *new std::vector<std::function<void()>>;
std::deque<std::function<void()>> inOrder;  // the first is being done
int underWay = 0;
bool closing = false;

void Try(const std::function<void()>& job) {
    try {
        job();
    } catch (...) {
        ReportUncaught("Workers.Do", "Workers");
    }
}

struct Threads {
    std::vector<std::thread> all;
    Threads() {
        try {
            while (all.size() < Workers::Count()) all.emplace_back(Run);
        } catch (const std::system_error&) {
            if (all.empty()) throw;  // else fewer will do
        }
    }
    void Close() {
        {
            std::lock_guard lock(mutex);
            closing = true;
        }
        changed.notify_all();
        for (std::thread& thread : all) thread.join();
    }
    static void Run() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [] { return closing || !work.empty(); });
            if (work.empty()) return;
            std::function<void()> next = std::move(work.front());
            work.erase(work.begin());
            lock.unlock();
            Try(next);
            next = nullptr;
            Workers::End();
            lock.lock();
        }
    }
};

}

void Later(std::function<void()> action, std::source_location from) {
    {
        std::lock_guard lock(mutex);
        queued.push_back({std::move(action), from});
    }
    changed.notify_all();
}

size_t Workers::Count() {
    static const size_t count = std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u);  // the system takes its time to tell
    return count;
}

void Workers::Do(std::function<void()> job) {
    static Threads& threads = *new Threads;
    // The main thread's own objects end before any static one: work that is under way at the exit still finds all it uses.
    thread_local struct Closer {
        ~Closer() {
            if (gettid() != getpid()) return;
            threads.Close();
            // What nobody will run any more lets go of its bundles and the like, while their registers still stand.
            std::unique_lock lock(mutex);
            const auto dropped = std::exchange(queued, {});
            lock.unlock();
        }
    } closer;
    Begin();
    {
        std::lock_guard lock(mutex);
        work.push_back(std::move(job));
    }
    changed.notify_all();
}

static void WorkOffInOrder() {
    std::unique_lock lock(mutex);
    for (; !inOrder.empty(); inOrder.pop_front()) {
        std::function<void()> next = std::move(inOrder.front());
        lock.unlock();
        Try(next);
        next = nullptr;
        lock.lock();
    }
}

void Workers::DoInOrder(std::function<void()> job) {
    {
        std::lock_guard lock(mutex);
        inOrder.push_back(std::move(job));
        if (inOrder.size() > 1) return;
    }
    Do(WorkOffInOrder);
}

void Workers::Begin() {
    std::lock_guard lock(mutex);
    ++underWay;
}

void Workers::End() {
    {
        std::lock_guard lock(mutex);
        --underWay;
    }
    changed.notify_all();
}

void Workers::RunQueued() {
    std::vector<Queued> now;
    {
        std::lock_guard lock(mutex);
        now.swap(queued);
    }
    for (const Queued& next : now) {
        try {
            next.action();
        } catch (...) {
            ReportUncaught(OperationName(next.from.function_name()), "Later");
        }
    }
}

void Workers::Finish() {
    for (bool isFirst = true;; isFirst = false) {
        {
            const SlowFrames::Aside waiting;
            std::unique_lock lock(mutex);
            changed.wait(lock, [] { return !queued.empty() || underWay == 0; });
            if (queued.empty()) return;
        }
        if (!isFirst) SlowFrames::Part();
        RunQueued();
    }
}
