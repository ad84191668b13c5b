#pragma once

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/events/Milestone.h"

struct MonthlyPassEventUserProgress;

// The monthly pass on the home screen.
class MonthlyPassEventController : public Component {
public:
    static inline Ref<MonthlyPassEventController> Instance;

    bool IsXLVersionRunning() const { return NotBuiltYet(); }
    bool IsEligibleForXLVersion() const { return NotBuiltYet(); }
    Shared<MonthlyPassEventUserProgress> GetUserEventProgress() const { return NotBuiltYet(); }
    bool HasEventTimerEnded() const { return NotBuiltYet(); }
    List<Milestone> GetListOfUnclaimedRewards() const { return NotBuiltYet(); }  // merged by reward name
    void MarkUserHasClaimedRewards() { NotBuiltYet(); }
    void MarkEventStartPopupSeen() { NotBuiltYet(); }
    void CheckForMissedEnvelopeRewards() { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
};
