#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The home screen's door to the leaderboard of all players.
class GlobalLeaderboardController : public Component {
public:
    static inline Ref<GlobalLeaderboardController> Instance;

    void ClosePopup() { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
};
