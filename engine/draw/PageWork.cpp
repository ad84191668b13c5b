#include "engine/draw/PageWork.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>

#include "engine/time/Workers.h"

namespace {

using Time = std::chrono::steady_clock;

// What one frame has asked for, the largest first. The main thread and those workers that have nothing else to do take a job
// each, until none is left.
struct Share {
    enum State { Waiting, Taken, Drawn, Failed, Told };
    std::vector<PageWork::Job> jobs;
    std::vector<std::atomic<State>> states;
    size_t done = 0;
    std::mutex counting;
    std::condition_variable isDone;
    const int since;  // frame

    Share(std::vector<PageWork::Job> all, int frame) : jobs(std::move(all)), states(jobs.size()), since(frame) {}
    // Without an end it waits as long as it takes.
    bool WaitUntil(std::optional<Time::time_point> end) {
        std::unique_lock lock(counting);
        const auto isWhole = [this] { return done == jobs.size(); };
        if (end) return isDone.wait_until(lock, *end, isWhole);
        isDone.wait(lock, isWhole);
        return true;
    }
    bool HasGaps() const {
        for (size_t i = 0; i < jobs.size(); ++i)
            if (states[i] != Told && !jobs[i].canWait) return true;
        return false;
    }
    void Take(size_t i) {
        State state = Waiting;
        if (!states[i].compare_exchange_strong(state, Taken)) return;
        states[i] = Draw(jobs[i]) ? Drawn : Failed;
        const std::lock_guard lock(counting);
        if (++done == jobs.size()) isDone.notify_one();
    }
    static bool Draw(const PageWork::Job& job) try { return job.draw(); } catch (...) {
        return false;  // the main thread hears of it, and goes on
    }
    void TakeAll() {
        for (size_t i = 0; i < jobs.size(); ++i) Take(i);
    }
    void Tell() {
        for (size_t i = 0; i < jobs.size(); ++i) {
            const State state = states[i];
            if (state != Drawn && state != Failed) continue;
            states[i] = Told;
            jobs[i].done(state == Drawn);
        }
    }
};

std::vector<PageWork::Job> asked;
std::deque<std::shared_ptr<Share>> open;
int frame = 0;

void Close() {
    const std::shared_ptr<Share> share = open.front();
    open.pop_front();
    share->Tell();
}

void Complete() {
    for (; !open.empty(); Close()) {
        Share& share = *open.front();
        share.TakeAll();
        share.WaitUntil({});
    }
}

// For half of the time the frame itself draws, only what is quickly done and the smallest first; then it waits for the workers.
// Those may be busy with other things for long: after a few frames it draws the rest itself.
void CompleteUntil(Time::time_point end) {
    constexpr int patience = 3, fewPixels = 30000;
    const auto middle = end - (end - Time::now()) / 2;
    for (; !open.empty(); Close()) {
        Share& share = *open.front();
        const bool takesAny = frame - share.since > patience;
        for (size_t i = share.jobs.size(); i-- > 0 && (takesAny || share.jobs[i].pixels < fewPixels) && Time::now() < middle;)
            share.Take(i);
        if (!share.WaitUntil(end)) return share.Tell();
    }
}

}

void PageWork::Ask(Job job) { asked.push_back(std::move(job)); }

void PageWork::Release(Patch& patch) {
    const auto isThere = [&](const Job& job) { return job.patch == patch; };
    std::erase_if(asked, isThere);
    if (std::ranges::any_of(open, [&](const auto& share) { return std::ranges::any_of(share->jobs, isThere); })) Complete();
    Atlas::Release(patch);
}

bool PageWork::Finish(std::optional<double> atMostMilliseconds) {
    ++frame;
    const auto begun = Time::now();
    if (!asked.empty()) {
        std::ranges::sort(asked, std::greater(), &Job::pixels);
        const auto share = std::make_shared<Share>(std::exchange(asked, {}), frame);
        open.push_back(share);
        for (size_t helpers = std::min(share->jobs.size(), Workers::Count()); helpers > 0; --helpers)
            Workers::Do([share] { share->TakeAll(); });
    }
    if (atMostMilliseconds) {
        const std::chrono::duration<double, std::milli> most(*atMostMilliseconds);
        CompleteUntil(begun + std::chrono::duration_cast<Time::duration>(most));
    } else {
        Complete();
    }
    return std::ranges::none_of(open, &Share::HasGaps, [](const auto& share) -> const Share& { return *share; });
}
