#include "game/events/EventManager.h"
#include "engine/data/NotBuiltYet.h"
#include "game/device/LiveActivityManager.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"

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
    if (const auto castle = GetZerirarCastleEvent(); castle && FindRunning(castle->Id))
        events.ZerirarCastle = {castle->ZerirarCastleEventProgress(), castle->LevelStart};
    if (const auto jigsaw = GetJigsawPuzzleEvent())
        events.Jigsaw = {{jigsaw->JigsawPuzzleProgress(), jigsaw->LevelStart}, jigsaw->GetCurrentPuzzlePieceRequirements()};
    NotBuiltYet();  // sky dash and pass
    return events;
}
