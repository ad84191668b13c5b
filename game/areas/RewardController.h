#pragma once

#include <functional>

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Event.h"
#include "engine/time/Running.h"
#include "game/playerdata/remoteconfig/AreaRewards.h"

// Hands out rewards: puts them into the player's account and shows how they get there.
class RewardController {
public:
    static inline Event<> SavedEvents;  // once, when the coins of a grant have arrived
    static inline bool IsSavedEvents = false;

    // ---- The reward of a won level, until the home screen has handed it out ----
    static inline int rewardCoins = 0;
    static inline int initialCoins = 0;      // what the player had before it
    static void SkipLevelRewardAnimation();  // adds it at once; saving is up to the caller
    static void GrantPendingReward();        // adds it where there is no home screen on the way, or the game ended before it
    static Running CollectStar(std::function<void()> action);
    static Running CollectShield(std::function<void()> action, int /*count*/) { return CollectStar(std::move(action)); }

    // The coins of the level's wallet fly to the counter.
    static void ShowWalletRewards(std::function<void()> action, bool isForShieldAnimation);
    static void LevelButtonBlastEfxAnimation() { NotBuiltYet(); }  // something has landed in the play button
    static void AddRewardToUserAccount(const std::string& /*RewardName*/, int /*RewardQuantity*/) { NotBuiltYet(); }
    static void LogLevelLoseEconomy(int /*coins*/) { NotBuiltYet(); }
    static void OnLevelLoseAdWatchReward(bool /*IsAutoCollectEnable*/, const List<FirebaseData::AreaRewards>& /*RewardData*/,
                                         bool /*isStorePurchase*/) {
        NotBuiltYet();
    }
};
