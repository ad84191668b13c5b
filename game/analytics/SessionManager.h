#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// One visit of the player, from opening the app to leaving it.
class SessionManager : public Component {
public:
    static inline Ref<SessionManager> Instance;

    bool HasSessionStarted = false;
    bool ShouldFetchProfileData = false;  // the player's record doesn't tell how they look to others

    static int DaysFromPreviousSession() { return NotBuiltYet(); }
    bool HasSentBalanceAnalyticsForThisSession = false;
    struct TimersUsed {
        int Dice = 0, Windmill = 0, Slicer = 0, DoubleRewards = 0, Lives = 0;
    };
    void SendItemsCurrentBalanceAnalytics(const TimersUsed& /*used*/) { NotBuiltYet(); }
    void StartNewSession() { NotBuiltYet(); }
};
