#pragma once

#include "engine/data/TimeSpan.h"
#include "engine/scene/Event.h"
#include "game/ads/AdPlacement.h"

// The allowance of rewarded ads that the capped placements share. The first ad that counts opens a window; when that has lasted
// long enough, the allowance is full again. Its size and the window's length are the experiment's, for payers and for others;
// the count stands in the player's record, which the owner saves.
class W2ECappingInventory {
public:
    void Initialize();  // repairs a count that no window would ever give back

    bool IsFeatureEnabled() const;
    bool IsPlacementCapped(AdPlacement placement) const;
    bool CanWatchCappedAd(AdPlacement placement);
    void OnAdWatched(AdPlacement placement);

    int GetRemainingInventory();  // -1 when capping is off
    int GetMaxInventory() const;
    bool IsTimerActive() const;
    TimeSpan GetRemainingCooldown() const;
    void CheckAndResetCooldown();

    Event<> OnCooldownReset, OnInventoryChanged;
};
