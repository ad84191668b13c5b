#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

// Reports something that went wrong and that the game survives: a missing picture, a broken template, a failure that was
// caught. It goes to the log and into the list that tests check.
void ReportProblem(std::string_view where, std::string_view what);
void ReportProblem(std::string_view where, std::exception_ptr error);

// The same for an exception that nothing caught before it ended a callback or a task. Whoever listens (analytics) hears of it
// under the name of that operation, "SpinWheelPopup.OnSpin"; the log may know more, such as the object's name.
void ReportUncaught(const std::string& operation, std::string_view where, std::exception_ptr error = std::current_exception());

// What an exception says. In a catch block: the one that was caught.
std::string MessageOf(std::exception_ptr error = std::current_exception());

namespace Problems {

// Since the start, or since the last Clear.
const std::vector<std::string>& All();
void Clear();

// Any problem fails the test or the story in which it happens, unless that expects problems with this text in them.
void Expect(std::string text);
std::vector<std::string> Unexpected();

// Hears of each uncaught exception, on the thread that reports it. What the listener throws stands only in the log.
using Listener = void (*)(const std::string& operation, const std::string& what);
void SetListener(Listener listener);

}
