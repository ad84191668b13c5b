#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/ads/AdPlacement.h"
#include "game/ads/w2e/W2ECappingInventory.h"

// Limits how many rewarded ads a player can watch in a while. In doubt, and before the game has started, every ad may be watched.
class W2EAdCappingManager : public Component {
public:
    static inline Ref<W2EAdCappingManager> Instance;

    void InitializeWithDependencies();  // once the experiments are known; later calls do nothing

    bool IsFeatureEnabled();
    bool IsPlacementCapped(AdPlacement placement);
    bool CanWatchCappedAd(AdPlacement placement);
    bool TryWatchCappedAd(AdPlacement placement);  // for a tap: a refusal is reported and told to the buttons
    Event<AdPlacement> OnAdBlocked;

    // Of the ad that is being shown
    void SetCurrentPlacement(AdPlacement placement) { _lastShownPlacement = placement; }
    AdPlacement GetCurrentPlacement() const { return _lastShownPlacement; }
    void OnAdWatched(AdPlacement placement);

    int GetRemainingInventory();  // -1 when capping is off
    int GetMaxInventory();
    TimeSpan GetRemainingCooldown();
    bool IsTimerActive();
    Event<> OnInventoryChanged, OnCooldownReset;

    // Whether a button waits for an ad that is still loading, and how many seconds
    bool IsContinuationEnabled() const;
    float GetContinuationWaitTime() const;

private:
    void OnCreate() override;
    void OnPause(bool paused) override;

    template <class Answer, class Question>
    Answer Ask(const char* operation, Answer otherwise, Question question);
    void CheckEachSecondIfNeeded();
    void CheckAndResetCooldown();
    void HandleCooldownReset();
    void LogAdTap(AdPlacement placement, const char* outcome);

    std::optional<W2ECappingInventory> _inventory;
    AdPlacement _lastShownPlacement = AdPlacement::OnLevelStart;
    bool _isTimerSubscribed = false;
};
