/*
 * Joins the message and stack trace of an error into one text, which goes straight to the crash
 * service or waits until Initialize has found the services available.
 */
#include "game/analytics/CrashlyticsManager.h"

#include "engine/outside/CrashReports.h"
#include "engine/outside/PushMessages.h"

COMPONENT(CrashlyticsManager);

void CrashlyticsManager::HandleLog(const std::string& message, const std::string& stackTrace, Log::Level type) {
    if (type != Log::Level::Error) return;
    const std::string exception = message + '\n' + stackTrace;
    std::lock_guard lock(lock_);
    if (isInitialized_)
        CrashReports::LogException(exception);
    else
        waiting_.push_back(exception);
}

Task<> CrashlyticsManager::Initialize() {
    if (co_await PushMessages::CheckAndFixDependencies() != PushMessages::Status::Available) co_return;
    // Taken after the co_await, so it isn't held while suspended. Flag and queue change under one
    // lock, so no error falls between them.
    std::lock_guard lock(lock_);
    isInitialized_ = true;
    CrashReports::ReportUncaughtExceptionsAsFatal();
    for (const std::string& exception : std::exchange(waiting_, {})) CrashReports::LogException(exception);
}
