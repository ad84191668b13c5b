/*
 * Keeps the puzzle's state on the path itself: which of its slots are cleared, whether that solves
 * it, and whether the dog is under way. BuildDaviPath must come first, since the later calls
 * change only slots it has entered, and it also has the stones, kennel and dog laid out by Build.
 * The walk home reads the same layout again and ends in a callback that opens the affection meter.
 */
#include "game/specials/davi/DaviPath.h"

#include <algorithm>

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
#include "game/specials/davi/DaviPuzzleWin.h"
#include "game/specials/davi/DogWalker.h"
#include "game/specials/davi/PathWaypoints.h"
#include "game/win/Celebration.h"

static const Shared<PavedPathDetails>& PathOfLevel() { return LevelMapData::Instance->map.data->pavedPathDetails; }

void DaviPath::BuildDaviPath(const GameStateData& saved) try {
    const Shared<PavedPathDetails> path = PathOfLevel();
    // A level without path cards leaves here before anything is touched: no attempt is counted,
    // and the level isn't marked as a puzzle.
    if (!path || !path->mainPath || path->mainPath->pathDependencies.empty()) return;

    const bool isResuming = GameManager::IsResuming();
    for (int slot : path->mainPath->pathDependencies)
        pathCardsDependencyStatus[slot] = isResuming && std::ranges::count(saved.BoardCards, slot, &BoardCard::CardIndex) == 0;
    GameStateManager::SetPavedPathDetails(path);

    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(true);
    if (!isResuming) {
        Davi::Progress().FailedAttemptsOnDay++;
        // The day is noted at the start because a win is later credited to it, even if the last
        // card is played after midnight. A resumed level keeps the day it was begun.
        Davi::Progress().LevelStartDate = Davi::Today().ToText(Davi::DayPattern);
    }
    Build(*path);
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.BuildDaviPath");
}

void DaviPath::CheckPavedPathDependencies(int playedCardIndex) {
    if (pathCardsDependencyStatus.contains(playedCardIndex)) pathCardsDependencyStatus[playedCardIndex] = true;
}

// Takes back what CheckPavedPathDependencies noted. A slot off the path is ignored; entering it as
// false would keep IsSolved from becoming true until that card was played too.
void DaviPath::UndoPavedPathDependencies(int playedCardIndex) {
    if (pathCardsDependencyStatus.contains(playedCardIndex)) pathCardsDependencyStatus[playedCardIndex] = false;
}

// One uncleared slot is enough for false. With no entries the answer is true, so it means
// something only in a level that has a path.
bool DaviPath::IsSolved() const {
    return std::ranges::all_of(pathCardsDependencyStatus, [](const auto& card) { return card.second; });
}

// ---- He runs home ----

static void ShowDogWalkSkipButton() try {
    Image& overlay = *GameUIManager::Instance->Overlays;
    overlay.Object().SetActive(true);
    // With an alpha of zero the overlay is on but doesn't darken the dog's run.
    overlay.SetAlpha(0);
    Celebration::Instance->OfferTap(Localize::TAP_TO_SKIP);
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.ShowDogWalkSkipButton");
}

static void HideDogWalkSkipButton() try {
    Celebration::Instance->TapToSkip->SetActive(false);
    Image& overlay = *GameUIManager::Instance->Overlays;
    overlay.SetAlpha(219 / 255.f);
    overlay.Object().SetActive(false);
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.HideDogWalkSkipButton");
}

void DaviPath::OnDogWalkStart() {
    // The one way out of the walk, shared by the walker's callback and the error branch, so the
    // end of the level isn't left waiting for a dog that never set off.
    const auto arrive = [this] {
        IsDogWalking = false;
        HideDogWalkSkipButton();
        DaviPuzzleWin::Instance->ShowAffectionMeter();
    };
    try {
        // Both lists must be built with the same number, as the walker refuses directions that
        // aren't exactly one fewer than the points. The two extra points also let it find the last
        // stone, third from the end.
        constexpr int StepsIntoKennel = 2;
        const MainPathJson& path = *PathOfLevel()->mainPath;
        IsDogWalking = true;
        ShowDogWalkSkipButton();
        dogRect->Get<DogWalker>()->StartWalking(PathWaypoints::Build(path, 0, StepsIntoKennel),
                                                PathWaypoints::BuildStepDirs(path, StepsIntoKennel), arrive);
    } catch (...) {
        AnalyticsSDK::LogException("BoardManager.OnDogWalkStart");
        arrive();
    }
}

void DaviPath::OnDogWalkSkipClick() try {
    HideDogWalkSkipButton();
    AudioManager::Instance->OnButtonClick();
    dogRect->Get<DogWalker>()->SkipWalk();
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.OnDogWalkSkipClick");
}
