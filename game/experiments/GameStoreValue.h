#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/experiments/StorePack.h"
#include "game/playerdata/UserType.h"

// What the store sells.
struct GameStoreValue {
    List<StorePack> BuyInStorePacks;
    List<StorePack> NoBuyInStorePacks;
    List<StorePack> StorePacks;  // for everyone; unless it is empty, the other two don't count

    bool IsUsable() const { return !(StorePacks.empty() && BuyInStorePacks.empty() && NoBuyInStorePacks.empty()); }

    // Says for each item of StorePacks what it is for such a player, with the events that run now.
    void SetStorePackForUser(UserType userType);
    static void assignMilestoneRewardForUser(List<PackItem>& storePackItems, UserType userType);

    FIELDS(BuyInStorePacks, NoBuyInStorePacks, StorePacks)
};
