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
    struct Used { int Dice, Windmill, Slicer, TwoX, Lives; };
    void SendItemsCurrentBalanceAnalytics(Used) { NotBuiltYet(); }
    void StartNewSession() { NotBuiltYet(); }
};
