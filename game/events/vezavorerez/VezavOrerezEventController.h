#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

struct VezavOrerezEvent;

// The league of players who have caught up with all levels.
class VezavOrerezEventController : public Component {
public:
    static inline Ref<VezavOrerezEventController> Instance;

    bool IsCycleEndedForProgress() const { return NotBuiltYet(); }
    void OnLeaderboardPopupCloseClick() { NotBuiltYet(); }

    static Shared<VezavOrerezEvent> GetEventFromAllEvents() { return NotBuiltYet(); }
    static bool IsUserEligibleForEventByData() { return NotBuiltYet(); }
    bool IsUserEligibleForEvent() const { return NotBuiltYet(); }
    bool IsEventEnabledForUser() const { return NotBuiltYet(); }
    bool IsEventInRunnableWindow() const { return NotBuiltYet(); }
    bool IsPendingEndOfCycleClaim() const { return NotBuiltYet(); }
    bool HasUserMissedActivityWindow() const { return NotBuiltYet(); }
    void ResetEvent() { NotBuiltYet(); }

    bool isJoinFlowInFlight = false;
    void OnEventIconClick(const std::string& /*entry*/) { NotBuiltYet(); }
    void OpenEventEndLeaderboard(bool /*isAutoOpen*/) { NotBuiltYet(); }
    bool HasButton() const { return NotBuiltYet(); }  // on the home screen
    void ShowButtonParticle(bool /*isShown*/) { NotBuiltYet(); }
};
