#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Keeps the leaderboard of all players at hand.
class GlobalLeaderboardSessionManager : public Component {
public:
    static inline Ref<GlobalLeaderboardSessionManager> Instance;

    void FetchAndCacheFromApiAsync() { NotBuiltYet(); }
};
