#include "game/events/EventManager.h"
#include "engine/data/NotBuiltYet.h"
#include "game/device/LiveActivityManager.h"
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
    NotBuiltYet();  // sky dash, pass, jigsaw and castle
    return events;
}
