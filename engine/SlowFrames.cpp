/*
 * Measures each frame by the processor time of the main thread and samples its call stack
 * meanwhile. A detached thread reads that thread's clock about every half millisecond and sends
 * SIGPROF when more than 0.3 ms have been spent since the last signal; the handler stores the
 * stack in a fixed array. Begin resets the count and the starting values, and End writes a line,
 * with the stacks only if the frame reached the limit. Watch must be called on the main thread, as
 * it watches the thread that calls it.
 */
#include "engine/SlowFrames.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>
#include <sys/resource.h>

#include <array>
#include <chrono>
#include <csignal>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"

namespace {

// Where the main thread was, and how long it had been busy since the last look.
struct Look {
    std::array<void*, 60> places;
    int count;
    double milliseconds;
};

std::string path, scene;
double limit = 0, begun = 0, lastLook = 0;
long faultsBefore = 0;
std::array<Look, 2000> looks;
// Changed by the signal handler in the middle of other code, so it has to be read from memory each
// time.
volatile int lookCount = 0;

// Other programs' share of the processor is none of the frame's.
double Busy(clockid_t clock = CLOCK_THREAD_CPUTIME_ID) {
    timespec time;
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

void LookNow(int) {
    // A full array drops further looks; 2000 of them, more than 0.3 ms apart, cover some 600 ms of
    // work.
    if (lookCount >= static_cast<int>(looks.size())) return;
    Look& look = looks[static_cast<size_t>(lookCount)];
    look.count = backtrace(look.places.data(), look.places.size());
    const double now = Busy();
    look.milliseconds = now - lastLook;
    lastLook = now;
    // Raised last, so that a counted look is complete.
    lookCount = lookCount + 1;
}

// Memory that the thread was the first to touch: the system hands it out page by page, on some machines slowly.
long PageFaults() {
    rusage usage;
    getrusage(RUSAGE_THREAD, &usage);
    return usage.ru_minflt;
}

std::string NameOf(void* place) {
    Dl_info info;
    if (!dladdr(place, &info)) return "?";
    if (info.dli_sname) return info.dli_sname;
    // Counted from where the library was loaded, so it stays the same when the load address
    // differs between runs.
    const auto offset = static_cast<char*>(place) - static_cast<char*>(info.dli_fbase);
    return fmt::format("{}+{:#x}", std::filesystem::path(info.dli_fname).filename().string(), offset);
}

}

void SlowFrames::Watch(const std::string& file, double milliseconds) {
    path = file;
    limit = milliseconds;
    void* first;
    // Loading may allocate memory, which mustn't happen first inside the signal handler.
    backtrace(&first, 1);  // which loads what it needs
    struct sigaction action{};
    action.sa_handler = LookNow;
    action.sa_flags = SA_RESTART;
    sigaction(SIGPROF, &action, nullptr);
    clockid_t clock;
    pthread_getcpuclockid(pthread_self(), &clock);
    std::thread([main = pthread_self(), clock] {
        for (double last = 0;; std::this_thread::sleep_for(std::chrono::microseconds(500)))
            if (const double now = Busy(clock); now - last > 0.3) last = now, pthread_kill(main, SIGPROF);  // a waiting one rests
    }).detach();
}

bool SlowFrames::AreWatched() { return limit > 0; }

void SlowFrames::Begin() {
    if (!AreWatched()) return;
    lookCount = 0;
    const Ref<SceneObject> root = Stage::Scene().Child(0);
    scene = root ? root->Name() : "none";
    faultsBefore = PageFaults();
    begun = lastLook = Busy();
}

void SlowFrames::End() {
    if (!AreWatched()) return;
    const double milliseconds = Busy() - begun;
    const bool isSlow = milliseconds >= limit;
    // Read once, since the handler may add looks while the line is put together.
    const int count = isSlow ? lookCount : 0;
    std::string line = fmt::format("{:.3f} {:.2f} {} {}", milliseconds, Clock::RealNow(), PageFaults() - faultsBefore, scene);
    for (int i = 0; i < count; ++i) {
        const Look& look = looks[static_cast<size_t>(i)];
        line += fmt::format("\t{:.2f}", look.milliseconds);
        for (int k = 3; k < look.count; ++k)
            line += " " + NameOf(look.places[static_cast<size_t>(k)]);  // without the look itself
    }
    static std::ofstream file(path, std::ios::app);
    static int frames = 0;
    file << line << "\n";
    if (isSlow || ++frames % 60 == 0) file.flush();  // a story may kill the program
}

void SlowFrames::Part() {
    End();
    Begin();
}

SlowFrames::Aside::Aside() : since_(AreWatched() ? Busy() : 0) {}
SlowFrames::Aside::~Aside() {
    // Moves the frame's start forward by the time spent aside: begun at 100 with 4 ms aside
    // becomes 104, and End counts 4 ms less.
    if (AreWatched()) begun += Busy() - since_;
}
