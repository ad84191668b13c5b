#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Opens the envelopes that wait in the player's stamp album.
class StampCollectionRewardController : public Component {
public:
    static inline Ref<StampCollectionRewardController> Instance;

    // Opens the envelopes that wait.
    static Task<> ShowRewardAndWait() {
        NotBuiltYet();
        co_return;
    }

    bool ShouldShowRewards() const { return NotBuiltYet(); }  // envelopes are waiting
    void ShowReward(std::function<void()> /*action*/ = nullptr) { NotBuiltYet(); }
};
