#pragma once

#include "engine/scene/Component.h"
#include "game/device/LiveActivityBridge.h"
#include "game/device/LiveActivityEvents.h"
#include "game/foundation/Enlist.h"

// Chooses the live event whose progress a card on the lock screen shall show, for devices that have such cards.
class LiveActivityManager : public Component {
public:
    static LiveActivityManager& Instance();  // made when it is first needed; it lives as long as the app
    static bool HasInstance() { return bool(_instance); }
    static inline Query<LiveActivityEvents> RunningEvents;

    // The event that is nearest to its next goal; one that was shown lately only when there is no other.
    std::optional<LiveActivityEventData> TryGetEligibleEventData(std::string& eventId) const;
    std::string GetEventAnalyticsSlug(const std::string& eventId) const;   // empty for an event that has no card
    float GetEventCompletionPercentage(const std::string& eventId) const;  // 0 to 1

    void TrackRequested(const std::string& slug, float completion) const;
    void TrackCreated(const std::string& slug) const;
    void TrackPermissionIfChanged(bool enabled) const;

    void OnAppForegrounded();  // a card ends when the player is back

private:
    void OnCreate() override;

    static inline Ref<LiveActivityManager> _instance;
};
