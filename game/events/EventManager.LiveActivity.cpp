#include "game/events/EventManager.h"
#include "engine/data/NotBuiltYet.h"
#include "game/device/LiveActivityManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"

ENLIST(LiveActivityManager::RunningEvents,
       [] { return EventManager::Instance ? EventManager::Instance->DescribeForLiveActivity() : LiveActivityEvents(); });

LiveActivityEvents EventManager::DescribeForLiveActivity() const {
    LiveActivityEvents events;
    if (const auto topBar = GetProgressBarEvent().As<Zadivavor::Event>()) {
        events.ProgressBar.Id = topBar->Id;
        events.ProgressBar.Progress = topBar->ZuziruzUzazuProgresss();
        events.ProgressBar.UnlockLevel = topBar->LevelStart;
        events.ProgressBar.MilestoneRequirement = topBar->GetCurrentMilestone()->MilestoneRequirement;
    }
    if (const auto pass = GetMonthlyPassEvent(); pass && pass->GetCurrentMilestone()) {
        auto& card = events.MonthlyPass;
        card.Progress = pass->MonthlyPassProgress();
        card.UnlockLevel = pass->LevelStart;
        card.MilestoneRequirement = pass->CurrentMilestone().MilestoneRequirement;
        card.HeaderTitle = MonthlyPassThemeManager::GetCurrentPassName();
        card.HasUserCompletedAllMilestones = card.Progress->HasUserCompletedAllMilestones();
        card.BonusBankRequirement = pass->BonusBank().MilestoneRequirement;
        card.BonusBankMaxLimit = pass->BonusBankMaxLimit();
    }
    NotBuiltYet();  // sky dash, jigsaw and castle
    return events;
}
