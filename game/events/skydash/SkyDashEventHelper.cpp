#include "game/events/skydash/SkyDashEventHelper.h"

#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/skydash/SkyDashRules.h"
#include "game/foundation/constants/Events.h"

namespace SkyDashEventHelper {

Shared<SkyDashEvent> RunningEvent() { return EventManager::Instance ? EventManager::Instance->GetSkyDashEvent() : nullptr; }

Shared<SkyDashEventUserProgress> GetUserSkyDashEventProgress(const Shared<SkyDashEvent>& event) {
    return event ? event->SkyDashProgress()
                 : EventManager::StoredProgress(Constants::Event::SkyDash::Id).As<SkyDashEventUserProgress>();
}

bool AreAllMilestonesAchieved() try {
    const auto dash = RunningEvent();
    return dash && SkyDashRules::AreAllAchieved(*dash);
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.SetEventUI");
    return false;
}

// The record of a run that has ended stays until the next begins.
bool AreWheelsAtStake() {
    const auto run = GetUserSkyDashEventProgress(nullptr);
    return run && !run->HasCollectedAllRewards && run->CurrentMilestoneRequirementAchieved >= 1 && !AreAllMilestonesAchieved();
}

std::optional<LostItem> LostOnQuit() try {
    const auto dash = RunningEvent();
    const Milestone* current = dash ? dash->GetCurrentMilestone() : nullptr;
    if (!current || AreAllMilestonesAchieved()) return {};
    const SkyDashEventUserProgress& run = *dash->SkyDashProgress();
    if (run.CurrentMilestoneRequirementAchieved <= 0) return {};
    const int needed = current->MilestoneRequirement;
    return LostItem{"Tower_icon", fmt::format("{}/{}", run.CurrentMilestoneRequirementAchieved, needed), run.IsXLVersionRunning};
} catch (...) {
    AnalyticsSDK::LogException("PrepareGiveUpItemsLost - skydash");
    return {};
}

void UpdateUserEventProgress(bool hasUserWonLevel) {
    const auto dash = RunningEvent();
    if (!dash || !SkyDashRules::HasSeenTutorial()) return;
    SkyDashEventUserProgress& run = *dash->SkyDashProgress();
    if (hasUserWonLevel) {
        if (dash->GetCurrentMilestone()) ++run.CurrentMilestoneRequirementAchieved;
        return;
    }
    run.CurrentMilestoneRequirementAchieved = 0;
    if (run.CurrentMilestoneIndex == run.LastViewedMilestone) run.LastViewedMilestoneLevel = 0;
}

}
