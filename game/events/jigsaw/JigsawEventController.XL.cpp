#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/shared/XLCarryOver.h"
#include "game/playerdata/ServerConfig.h"

// Who finishes a week early plays it again as XL. Where XL is sticky, the following weeks begin in XL too, until the player has
// left too many of them unfinished. Pieces that are left over may have been bought, so they count in XL too.

static void CoverFirstPuzzle(JigsawPuzzleEvent& event) {
    event.UpdatePuzzleProgress(PuzzleMatrixHelper::Covered(event.GetCurrentPuzzlePieceRequirements(),
                                                           "FirebaseData.GetEventUserProgressForJigsawPuzzle"));
}

bool JigsawEventController::ShouldStartXLVersion() const {
    return EventManager::ShouldHideJigsawAfterEventComplete(*jigsawEvent) && EventManager::ShouldStartXLEvent(*jigsawEvent);
}

void JigsawEventController::CheckAndStartStickyXlVersion() {
    const auto progress = GetUserJigsawEventProgress();
    if (progress->JoinTime() != DateTime::Min || !jigsawEvent->HasXLPuzzles()) return;
    if (!XLCarryOver::StartsInXL(jigsawEvent->Id)) return;
    XLCarryOver::MarkBegunInXL(*progress);
    CoverFirstPuzzle(*jigsawEvent);
    ServerConfig::Instance->SaveLocalData();
}

void JigsawEventController::ResetUserProgressForXLVersion() {
    Progress& progress = *GetUserJigsawEventProgress();
    XLCarryOver::MarkMovedToXL(progress);
    progress.HasCollectedAllPuzzels = progress.IsEventCompleted = progress.HasSeenFTUE = false;
    progress.ShouldShowLastChance = true;
    progress.AllPuzzlesCompletedTimeInUTCString.clear();
    progress.EventEndCoolDownTimeInUTCString.clear();
    progress.CurrentPuzzleIndex = 1;
    progress.AttemptNumber++;
    CoverFirstPuzzle(*jigsawEvent);
    ServerConfig::Instance->SaveLocalData();
}

void JigsawEventController::UpdateXlEventUserProgressOnEventOver() {
    if (!IsXLVersionRunning()) return;
    XLCarryOver::OnXLRunOver(jigsawEvent->Id, HasCompletedAllPuzzles());
    ServerConfig::Instance->SaveLocalData();
}
