#include "game/events/EventManager.h"
#include "game/device/LiveActivityManager.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/skydash/SkyDashEvent.h"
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
    if (const auto dash = GetSkyDashEvent(); dash && dash->GetCurrentMilestone())
        events.SkyDash = {{dash->SkyDashProgress(), dash->LevelStart}, dash->GetCurrentMilestone()->MilestoneRequirement};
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
    if (const auto castle = GetZerirarCastleEvent(); castle && FindRunning(castle->Id))
        events.ZerirarCastle = {castle->ZerirarCastleEventProgress(), castle->LevelStart};
    if (const auto jigsaw = GetJigsawPuzzleEvent(); jigsaw && IsEventRunning(jigsaw->Id))
        events.Jigsaw = {{jigsaw->JigsawPuzzleProgress(), jigsaw->LevelStart}, jigsaw->GetCurrentPuzzlePieceRequirements()};
    return events;
}
