#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/PuzzleMatrixHelper.h"
#include "game/meta/gifts/SilentClaims.h"

namespace LapserGiftV2Helper {

static Shared<JigsawPuzzleEventUserProgress> Week() {
    const auto& jigsaw = JigsawEventController::Instance;
    return jigsaw ? jigsaw->GetUserEventProgress() : nullptr;
}

// Of the week that ended meanwhile, not of the one that has begun since. And not for a picture that is uncovered and still
// unpaid: its reward would go with the week.
void SuppressJigsawLastChance() {
    const auto week = Week();
    if (week && week->HasEventTimerEnded() && PuzzleMatrixHelper::Count(week->CurrentPuzzleProgress, 0) > 0)
        week->ShouldShowLastChance = false;
}

void SuppressJigsawXLStartPopups() {
    if (const auto week = Week()) week->ShouldShowXLFtue = week->ShouldShowXLMotd = false;
}

}
