#pragma once

#include <atomic>

#include "engine/data/DateTime.h"
#include "engine/scene/Event.h"

namespace HM::Tessary {

// Numbers the sessions of this installation. Each launch begins one.
class SessionManager {
public:
    SessionManager() { StartNewSession(); }

    int GetCurrentSessionId() const { return currentSessionId_; }
    void StartNewSession();
    // Starts one when the current one began an hour ago or more, however much was played since.
    void CheckForNewSesson();

    Event<> OnNewSessionStart;

private:
    std::atomic<int> currentSessionId_ = 0;
    DateTime currentSessionStartTime_;
};

}
