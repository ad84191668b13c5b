#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/events/Milestone.h"
#include "game/events/skydash/SkyDashEventPopup.h"

struct SkyDashEventUserProgress;

// The sky dash event on the home screen.
class SkyDashEventController : public Component {
public:
    static inline Ref<SkyDashEventController> Instance;

    Ref<SkyDashEventPopup> SkyDashEventPopup_;

    Shared<SkyDashEventUserProgress> GetUserEventProgress() const { return NotBuiltYet(); }
    List<Milestone> GetMilestones() const { return NotBuiltYet(); }
    int GetNumberOfUnclaimedRewardMilestones() const { return NotBuiltYet(); }
    List<Milestone> GetListOfUnclaimedRewards() const { return NotBuiltYet(); }
    void MarkUserHasClaimedRewards() { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
    bool AreAllRewardsClaimed() const { return NotBuiltYet(); }
};
