#pragma once

#include <string>
#include <vector>

// The phone maker's service for reports of failures; PushMessages tells whether the device has it. On a computer reports are
// only noted here.
namespace CrashReports {

struct State {
    bool AreUncaughtExceptionsFatal = false;
    std::vector<std::string> Exceptions;
};
inline State TheDevice;  // for tests

inline void ReportUncaughtExceptionsAsFatal() { TheDevice.AreUncaughtExceptionsFatal = true; }
inline void LogException(const std::string& message) { TheDevice.Exceptions.push_back(message); }

}
