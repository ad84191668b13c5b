#include "game/events/royalchallenge/LeaderboardController.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseLeaderboard(const Ref<SceneObject>&) {
    const Ref<LeaderboardController>& board = LeaderboardController::Instance;
    if (board->ShouldCloseLeaderboardPopup()) board->ClosePopupInHeirarchy(nullptr, false);
}

}

ENLIST(Ways, {"LeaderBoard", WhenShown, CloseLeaderboard});
