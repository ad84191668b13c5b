/*
 * Follows the cards on the dog's path through a level and sends him home at its end. BuildDaviPath
 * fills pathCardsDependencyStatus with one entry for each slot on the path, and a play or an undo
 * then flips that entry. OnDogWalkStart hands the waypoints to DogWalker, and whether he arrives,
 * is skipped or fails to start, control goes on to the affection meter. Errors are logged here and
 * don't reach the callers.
 */
#include "game/board/BoardManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateData.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/LevelMapData.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/PuzzleDay.h"
#include "game/hud/GameUIManager.h"
#include "game/localization/Localize.h"
#include "game/match/GameManager.h"
#include "game/specials/davi/DaviPath.h"
#include "game/specials/davi/DaviPuzzleWin.h"
#include "game/specials/davi/DogWalker.h"
#include "game/specials/davi/PathWaypoints.h"
#include "game/win/Celebration.h"

// The dog's puzzle is solved when the cards on his path have left the table, whatever else lies there.

static const Shared<PavedPathDetails>& PathOfLevel() { return LevelMapData::Instance->map.data->pavedPathDetails; }

void BoardManager::BuildDaviPath() try {
    const Shared<PavedPathDetails> path = PathOfLevel();
    if (!path || !path->mainPath || path->mainPath->pathDependencies.empty()) return;

    const bool isResuming = GameManager::IsResuming();
    // A new deal starts every slot at false. A resumed one takes a slot as cleared if the saved
    // board no longer holds it: with slots 4, 7 and 9 on the path and only 4 and 9 saved, 7 starts
    // as true.
    for (int slot : path->mainPath->pathDependencies)
        pathCardsDependencyStatus[slot] = isResuming && std::ranges::count(Saved()->BoardCards, slot, &BoardCard::CardIndex) == 0;
    GameStateManager::SetPavedPathDetails(path);

    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(true);
    if (!isResuming) {
        // The attempt counts as failed from the start and a win sets the count back to zero, so a
        // level that is simply left needs no further bookkeeping. Resuming mustn't count it twice.
        Davi::Progress().FailedAttemptsOnDay++;
        Davi::Progress().LevelStartDate = Davi::Today().ToText(Davi::DayPattern);
    }
    DaviPath::Instance->Build(*path);
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.BuildDaviPath");
}

void BoardManager::CheckPavedPathDependencies(int playedCardIndex) {
    // Without the test, the index operator would add a slot that isn't on the path, and the
    // puzzle's state would then include a foreign card.
    if (pathCardsDependencyStatus.contains(playedCardIndex)) pathCardsDependencyStatus[playedCardIndex] = true;
}

void BoardManager::UndoPavedPathDependencies(int playedCardIndex) {
    if (pathCardsDependencyStatus.contains(playedCardIndex)) pathCardsDependencyStatus[playedCardIndex] = false;
}

// ---- He runs home ----

static void ShowDogWalkSkipButton() try {
    Image& overlay = *GameUIManager::Instance->Overlays;
    overlay.Object().SetActive(true);
    overlay.SetAlpha(0);
    Celebration::Instance->OfferTap(Localize::TAP_TO_SKIP);
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.ShowDogWalkSkipButton");
}

static void HideDogWalkSkipButton() try {
    Celebration::Instance->TapToSkip->SetActive(false);
    Image& overlay = *GameUIManager::Instance->Overlays;
    // Puts back the dimming that the skip offer had set to zero, about 0.86, so that the next user
    // of the shared overlay finds it dark.
    overlay.SetAlpha(219 / 255.f);
    overlay.Object().SetActive(false);
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.HideDogWalkSkipButton");
}

void BoardManager::OnDogWalkStart() {
    const auto arrive = [this] {
        IsDogWalking = false;
        HideDogWalkSkipButton();
        DaviPuzzleWin::Instance->ShowAffectionMeter();
    };
    try {
        constexpr int StepsIntoKennel = 2;
        const MainPathJson& path = *PathOfLevel()->mainPath;
        // Set before the walk is started, because StartWalking calls arrive at once if it can't
        // walk; set afterwards, the flag would stay true.
        IsDogWalking = true;
        ShowDogWalkSkipButton();
        DaviPath::Instance->dogRect->Get<DogWalker>()->StartWalking(PathWaypoints::Build(path, 0, StepsIntoKennel),
                                                                    PathWaypoints::BuildStepDirs(path, StepsIntoKennel), arrive);
    } catch (...) {
        AnalyticsSDK::LogException("BoardManager.OnDogWalkStart");
        arrive();
    }
}

void BoardManager::OnDogWalkSkipClick() try {
    // Only the offer is withdrawn here. IsDogWalking stays true until arrive runs, which then
    // hides the button a second time without harm.
    HideDogWalkSkipButton();
    AudioManager::Instance->OnButtonClick();
    DaviPath::Instance->dogRect->Get<DogWalker>()->SkipWalk();
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.OnDogWalkSkipClick");
}
