/*
 * Collects failures that the game survives: each goes to the log and, while there is room, into a
 * list that shares one mutex with the expected texts. Exceptions become text through MessageOf,
 * and an uncaught one is also told to the listener once it is recorded. Unexpected compares the
 * two lists only when asked, so an expectation may come before or after its problem.
 */
#include "engine/data/Problem.h"

#include <algorithm>
#include <atomic>
#include <mutex>
#include <utility>

#include "engine/data/Log.h"

namespace {
std::mutex mutex;  // files are read and written on other threads as well
std::vector<std::string> problems, expected;
std::atomic<Problems::Listener> listener = nullptr;
constexpr size_t kept = 1000;
}

void ReportProblem(std::string_view where, std::string_view what) {
    Log::Error("{}: {}", where, what);
    // The lock is declared in the condition so that it covers both the size check and the push.
    // Once the list is full, a problem is only logged.
    if (std::lock_guard lock(mutex); problems.size() < kept) problems.push_back(std::string(where) + ": " + std::string(what));
}

void ReportProblem(std::string_view where, std::exception_ptr error) { ReportProblem(where, MessageOf(error)); }

void ReportUncaught(const std::string& operation, std::string_view where, std::exception_ptr error) {
    const std::string what = MessageOf(error);
    // The operation is added only when the place doesn't contain it: "Shop" and "Buy" are reported
    // as "Shop, Buy", while "Shop.Buy" stays as it is.
    const bool isNamed = where.find(operation) != where.npos;
    ReportProblem(isNamed ? std::string(where) : std::string(where) + ", " + operation, what);
    // A listener that fails may end a callback of its own: nobody is told of that.
    static thread_local bool isTelling = false;
    const Problems::Listener told = listener;
    if (!told || std::exchange(isTelling, true)) return;
    try {
        told(operation, what);
    } catch (...) {
        ReportProblem("Problems.Listener", std::current_exception());
    }
    isTelling = false;
}

std::string MessageOf(std::exception_ptr error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return known.what();
    } catch (...) {
        return "an unknown failure";
    }
}

const std::vector<std::string>& Problems::All() { return problems; }
void Problems::Clear() {
    std::lock_guard lock(mutex);
    // Expected texts stay in force; only the problems go.
    problems.clear();
}
void Problems::SetListener(Listener l) { listener = l; }

void Problems::Expect(std::string text) {
    std::lock_guard lock(mutex);
    expected.push_back(std::move(text));
}

std::vector<std::string> Problems::Unexpected() {
    std::lock_guard lock(mutex);
    std::vector<std::string> found;
    for (const std::string& problem : problems)
        if (std::ranges::none_of(expected, [&](const std::string& text) { return problem.find(text) != problem.npos; }))
            found.push_back(problem);
    return found;
}
