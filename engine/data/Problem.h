#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

// Reports something that went wrong inside the engine and that the game survives: a callback that threw, a missing
// picture, a broken template. It goes to the log, to whoever listens (crash reports), and into the list that tests check.
void ReportProblem(std::string_view where, std::string_view what);
void ReportProblem(std::string_view where, std::exception_ptr error);

// The same for a failure that the game has caught and tells its makers of by itself: no listener hears of it.
void NoteProblem(std::string_view where, std::string_view what);

// What an exception says. In a catch block: the one that was caught.
std::string MessageOf(std::exception_ptr error = std::current_exception());

namespace Problems {

// Since the start, or since the last Clear.
const std::vector<std::string>& All();
void Clear();

// Any problem fails the test or the story in which it happens, unless that expects problems with this text in them.
void Expect(std::string text);
std::vector<std::string> Unexpected();

// Hears of each on the thread that reports it.
using Listener = void (*)(std::string_view where, std::string_view what);
void SetListener(Listener listener);

}
