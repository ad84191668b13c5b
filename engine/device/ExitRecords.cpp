/*
 * Keeps a marker on disk that says how this run would be found if it ended now, and reads the one
 * the run before left. Open does both: it sets up the handlers once, turns the old marker into
 * Last and writes a new one that says killed. A pause or return renews that marker, while a quit,
 * an uncaught exception or a fatal signal changes its reason. A kill that can't be caught needs no
 * code, as the marker already tells of it.
 */
#include "engine/device/ExitRecords.h"

#include <cxxabi.h>
#include <execinfo.h>
#include <fcntl.h>
#include <fmt/format.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdlib>
#include <fstream>
#include <memory>

#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/device/LifecycleController.h"

namespace {

// Plain bytes in a file that stays open: that much can be written even from a signal's handler.
struct Marker {
    ExitReason Reason = ExitReason::Signaled;
    int Status = SIGKILL;
    ProcessImportance Importance = ProcessImportance::Foreground;
    int64_t Timestamp = 0;
    int64_t RssInKB = 0;
    char Description[200] = {};
};

constexpr int FatalSignals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};

bool areKept = true;
std::optional<ExitRecord> last;
int file = -1;
Marker marker;
struct sigaction formerActions[NSIG];
std::terminate_handler formerTerminate = nullptr;

// Writing at offset 0 each time replaces the marker instead of appending another.
void Write() { [[maybe_unused]] const ssize_t written = pwrite(file, &marker, sizeof marker, 0); }

void MarkRunning(bool isInBackground) {
    int64_t pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    // Fields not named here return to their defaults, Signaled and SIGKILL, so a sudden end needs
    // no further write. The memory is counted in pages: 2560 pages of 4096 bytes are 10240 KB.
    marker = {.Importance = isInBackground ? ProcessImportance::Cached : ProcessImportance::Foreground,
              .RssInKB = residentPages * getpagesize() / 1024};
    Write();
}

void MarkEnd(ExitReason reason, std::string_view description = "") {
    marker.Reason = reason;
    marker.Status = 0;
    marker.Timestamp = Device::UtcNow().ToUnixMilliseconds();
    // copy adds no closing zero, so the last byte of the array is left out and stays zero.
    description.copy(marker.Description, sizeof marker.Description - 1);
    Write();
}

void OnFatalSignal(int signal, siginfo_t* about, void*) {
    // The abort that follows an uncaught exception arrives here as SIGABRT; the check keeps the
    // exception's record from being replaced by the signal's.
    if (marker.Reason != ExitReason::Crash) {
        marker.Reason = ExitReason::CrashNative;
        marker.Status = signal;
        Write();
    }
    // Gives the signal back to whoever handled it before, so that its next arrival doesn't come
    // here again.
    sigaction(signal, &formerActions[signal], nullptr);
    // A fault happens again by itself, and so shows whoever is next in line where it was.
    if (about->si_code <= 0) raise(signal);
}

std::string StackTrace() {
    void* frames[32];
    const int count = backtrace(frames, std::size(frames));
    // backtrace_symbols returns the whole array in one allocation, so a single free releases the
    // names too.
    const std::unique_ptr<char*, decltype(&std::free)> names(backtrace_symbols(frames, count), std::free);
    return names ? fmt::format("{}", fmt::join(names.get(), names.get() + count, "\n")) : "";
}

std::string TypeOfException() {
    const char* coded = abi::__cxa_current_exception_type()->name();
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(coded, nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : coded;
}

[[noreturn]] void OnTerminate() {
    static std::atomic<bool> isEnding = false;
    if (std::current_exception() && !isEnding.exchange(true)) try {
            const UnhandledException exception{MessageOf(), StackTrace(), TypeOfException()};
            // Marked before the listeners are called, so the reason is on the disk even if one of
            // them fails.
            MarkEnd(ExitReason::Crash, exception.Message);
            ExitRecords::OnUnhandledException(exception);
        } catch (...) {
            // The first failure is the one to tell.
        }
    if (formerTerminate) formerTerminate();
    std::abort();
}

void WatchForTheEnd() {
    LifecycleController::OnPauseChanged.Add(MarkRunning);
    LifecycleController::OnQuit.Add([] { MarkEnd(ExitReason::ExitSelf); });
    formerTerminate = std::set_terminate(OnTerminate);
    struct sigaction action{};
    action.sa_sigaction = OnFatalSignal;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    for (const int signal : FatalSignals) sigaction(signal, &action, &formerActions[signal]);
}

}

bool ExitRecords::AreKept() { return areKept; }
void ExitRecords::SetAreKept(bool are) { areKept = are; }
const std::optional<ExitRecord>& ExitRecords::Last() { return last; }

void ExitRecords::Open(const std::string& folder) {
    // The static runs this only once. A second round would add the listeners again and save these
    // handlers as their own predecessors.
    [[maybe_unused]] static const bool isWatched = (WatchForTheEnd(), true);
    if (file >= 0) close(file);
    file = open((folder + "/run").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    last.reset();
    // A new, empty file gives too few bytes, and then there is no last record.
    if (Marker found; pread(file, &found, sizeof found, 0) == sizeof found) {
        found.Description[sizeof found.Description - 1] = '\0';
        last = {.Reason = found.Reason,
                .Status = found.Status,
                .Importance = found.Importance,
                .Timestamp = found.Timestamp ? found.Timestamp : Device::UtcNow().ToUnixMilliseconds(),
                .RssInKB = found.RssInKB,
                .Description = found.Description};
    }
    // Comes after the reading, because it overwrites the same bytes.
    MarkRunning(false);
}
