/*
 * Counts sessions up from the stored last number and begins a new one once an hour has passed. The
 * constructor begins the first, before anyone can listen to OnNewSessionStart.
 */
#include "game/analytics/sdk/SessionManager.h"

#include "engine/data/Log.h"
#include "game/analytics/sdk/PreferenceKeys.h"

namespace HM::Tessary {

void SessionManager::StartNewSession() {
    currentSessionId_ = Stored::LastSessionId.Get() + 1;
    currentSessionStartTime_ = DateTime::UtcNow();
    // Stored before the listeners are called, so they find the new number in both places.
    Stored::LastSessionId.Set(currentSessionId_);
    OnNewSessionStart();
}

void SessionManager::CheckForNewSesson() try {
    if ((DateTime::UtcNow() - currentSessionStartTime_).TotalHours() >= 1) StartNewSession();
} catch (const std::exception& error) {
    Log::Error("In CheckForNewSesson throwing an error with message = {}", error.what());
}

}
