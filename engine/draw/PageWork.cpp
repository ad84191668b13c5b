#include "engine/draw/PageWork.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <deque>
#include <memory>
#include <thread>
#include <utility>
#include <vector>

#include "engine/time/Workers.h"

namespace {

using Time = std::chrono::steady_clock;

// What one frame has asked for, the largest first. The main thread and those workers that have nothing else to do take a job
// each, until none is left.
struct Share {
    std::vector<PageWork::Job> jobs;
    std::vector<std::atomic<bool>> taken;
    std::vector<char> drawn;
    std::atomic<size_t> done = 0;
    const int since;  // frame

    Share(std::vector<PageWork::Job> all, int frame)
        : jobs(std::move(all)), taken(jobs.size()), drawn(jobs.size()), since(frame) {}
    bool IsDone() const { return done == jobs.size(); }
    void Take(size_t i) {
        if (taken[i].exchange(true)) return;
        drawn[i] = jobs[i].draw();
        ++done;
        done.notify_one();
    }
    void TakeAll() {
        for (size_t i = 0; i < jobs.size(); ++i) Take(i);
    }
};

std::vector<PageWork::Job> asked;
std::deque<std::shared_ptr<Share>> open;
int frame = 0;

void Close() {
    const std::shared_ptr<Share> share = open.front();
    open.pop_front();
    for (size_t i = 0; i < share->jobs.size(); ++i) share->jobs[i].done(share->drawn[i]);
}

void Complete() {
    for (; !open.empty(); Close()) {
        Share& share = *open.front();
        share.TakeAll();
        for (size_t done; (done = share.done) < share.jobs.size();) share.done.wait(done);
    }
}

// The frame itself draws only what takes no time, from the smallest on; then it waits for the workers as long as it may. Those
// may be busy with other things for long: after a few frames it draws the rest itself.
void CompleteUntil(Time::time_point end) {
    constexpr int patience = 3, fewPixels = 30000;
    for (; !open.empty(); Close()) {
        Share& share = *open.front();
        const bool takesAny = frame - share.since > patience;
        for (size_t i = share.jobs.size(); i-- > 0 && (takesAny || share.jobs[i].pixels < fewPixels) && Time::now() < end;)
            share.Take(i);
        for (; !share.IsDone(); std::this_thread::sleep_for(std::chrono::microseconds(100)))
            if (Time::now() >= end) return;
    }
}

}

void PageWork::Ask(Job job) { asked.push_back(std::move(job)); }

void PageWork::LeaveAlone(const Patch& patch) {
    std::erase_if(asked, [&](const Job& job) { return job.patch == patch; });
    for (const auto& share : open)
        if (std::ranges::find(share->jobs, patch, &Job::patch) != share->jobs.end()) return Complete();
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
    return std::ranges::all_of(open, [](const auto& share) { return std::ranges::all_of(share->jobs, &Job::canWait); });
}
