#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"

// The endless treasures: a trail of packs, some free and some for sale.
class EndlessTreasuresEventController : public Component {
public:
    static inline Ref<EndlessTreasuresEventController> Instance;

    void OnCloseButtonClick() { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }

    // ---- For the store, when a pack was paid ----

    static EndlessPack GetNthEndlessTreasureReward(int /*N*/) { return NotBuiltYet(); }  // counted from 1
    bool IsEventTimerCompleted() const { return NotBuiltYet(); }
    void OpenForPurchase() { NotBuiltYet(); }  // its popup, unless that is shown
    void AddRewardsToUserAccount(const EndlessPack& /*pack*/, bool /*isAutoGrant*/) { NotBuiltYet(); }
    // Reports the milestone, and lets the first pack of the trail go and the others move up.
    Task<> ShowFirstPackClaimed() {
        NotBuiltYet();
        co_return;
    }
    void ResetEvent() { NotBuiltYet(); }
};
