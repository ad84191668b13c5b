#include "engine/data/Problem.h"

#include <algorithm>
#include <mutex>

#include "engine/data/Log.h"

namespace {
std::mutex mutex;  // files are read and written on other threads as well
std::vector<std::string> problems, expected;
Problems::Listener listener = nullptr;
constexpr size_t kept = 1000;
}

void NoteProblem(std::string_view where, std::string_view what) {
    Log::Error("{}: {}", where, what);
    if (std::lock_guard lock(mutex); problems.size() < kept) problems.push_back(std::string(where) + ": " + std::string(what));
}

void ReportProblem(std::string_view where, std::string_view what) {
    NoteProblem(where, what);
    if (listener) listener(where, what);
}

void ReportProblem(std::string_view where, std::exception_ptr error) { ReportProblem(where, MessageOf(error)); }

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
