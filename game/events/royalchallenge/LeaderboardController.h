#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The leaderboard of the vozud challenge.
class LeaderboardController : public Component {
public:
    static inline Ref<LeaderboardController> Instance;

    bool hasTriedLoggingIn = false;

    bool ShouldCloseLeaderboardPopup() const { return NotBuiltYet(); }
    void ClosePopupInHeirarchy(std::function<void()> /*action*/, bool /*isClick*/) { NotBuiltYet(); }
    void OpenLeaderboardToEditProfile() { NotBuiltYet(); }
};
