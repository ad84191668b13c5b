#include "game/events/jigsaw/popup/PuzzlePlay.h"

#include "engine/content/Templates.h"
#include "engine/data/Log.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/jigsaw/PuzzleDetails.h"
#include "game/events/jigsaw/content/JigsawLook.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/CompletePuzzlePagedView.h"
#include "game/events/jigsaw/popup/PuzzlePieceLayout.h"
#include "game/foundation/constants/Size.h"
#include "game/rewards/RewardCell.h"

COMPONENT(PuzzlePlay);

using namespace JigsawScreens;

void PuzzlePlay::Init(Shared<PuzzleItem> puzzle, Shared<PuzzleDetails> puzzleDetails, PieceMatrix puzzlePieceStates,
                      std::function<void()> onPuzzleComplete) try {
    if (!puzzle || !puzzleDetails) return;
    OnPuzzleComplete = std::move(onPuzzleComplete);
    const JigsawLook look = Jigsaw().GetCurrentTheme();
    picture->Init({puzzle, look.PuzzleBG, look.PuzzleFrame});
    SetupPuzzleLayout(puzzleDetails->PieceRequirements, std::move(puzzlePieceStates));
    SetupRewards(*puzzleDetails);
    Get<Animator>()->Play("Puzzle_idle");
} catch (...) {
    AnalyticsSDK::LogException("PuzzlePlay.Init");
}

void PuzzlePlay::SetupPuzzleLayout(const PieceMatrix& pieceRequirements, PieceMatrix puzzlePieceStates) try {
    int rows = 0, cols = 0;
    if (!PuzzleMatrixHelper::TryGetRowsCols(pieceRequirements, rows, cols))
        throw std::invalid_argument(PuzzleMatrixHelper::InvalidRequirements);
    if (!PuzzleMatrixHelper::AreSameShape(pieceRequirements, puzzlePieceStates)) {
        puzzlePieceStates = PuzzleMatrixHelper::NewMatrix(rows, cols, 0);
        Log::Warn("[PuzzleLayoutSpawner] puzzlePieceStates was null/mismatched. Created new {}x{} zero matrix.", rows, cols);
    }
    const std::string grid = fmt::format("Popups/Jigsaw/Grids/{}x{}", rows, cols);
    if (!Templates::Exists(grid))
        throw std::invalid_argument(
            fmt::format("Unsupported matrix size: {}x{}. Supported: 2x3, 3x3, 3x4, 4x4, 4x5, 4x6.", rows, cols));

    if (currentPuzzlePieceLayout) SceneObject::Destroy(currentPuzzlePieceLayout->Object());
    states_ = std::move(puzzlePieceStates);
    Jigsaw().UpdatePuzzleProgress(states_);
    currentPuzzlePieceLayout = Templates::Make(grid, puzzleLayoutParent)->Get<PuzzlePieceLayout>();
    currentPuzzlePieceLayout->Init(pieceRequirements, states_, Jigsaw().GetDooberSprite(),
                                   std::bind_front(&PuzzlePlay::Reveal, this));
} catch (...) {
    AnalyticsSDK::LogException("PuzzlePlay.SetupPuzzleLayout");
}

void PuzzlePlay::SetupRewards(const PuzzleDetails& puzzleDetails) {
    using Constants::Size::JIGSAW_PUZZLES_TO_WIN;
    grandPrice->SetText(Words(Localize::JIGSAW_PROGRESS_TEXT2,
                              Jigsaw().IsXLVersionRunning() ? "<size=80><color=#FFCB00>XL</color></size> " : ""));
    Show(grandPrice, puzzleDetails.Order == JIGSAW_PUZZLES_TO_WIN);
    const bool hasOwnRewards = puzzleDetails.Order < JIGSAW_PUZZLES_TO_WIN;
    Show(rewardsParent, hasOwnRewards);
    Show(rewardHeader, hasOwnRewards);
    if (hasOwnRewards)
        RewardCell::Fill(rewardsParent, puzzleDetails.Rewards(), RewardCell::Label::Minutes, rewardsParent->Size().y);
}

void PuzzlePlay::HideRewardsInPanel() { Hide(rewardsParent); }

Ref<SceneObject> PuzzlePlay::FirstPiece() const {
    if (!currentPuzzlePieceLayout) return nullptr;
    return currentPuzzlePieceLayout->puzzlePieces[0]->Object();
}

// ---- Uncovering ----

bool PuzzlePlay::IsFinalPieceReveal(const PieceMatrix& pieceStates) {
    return std::ranges::all_of(pieceStates, [](const List<int>& row) { return std::ranges::count(row, 1) == row.Count(); });
}

void PuzzlePlay::Reveal(int row, int column) {
    states_[row][column] = 1;
    Jigsaw().UpdatePuzzleProgress(states_);
    if (!IsFinalPieceReveal(states_)) return OnPieceRevealed(false);
    CompletePuzzle();
}

Task<> PuzzlePlay::ResumeFinalRevealIfApplicable() {
    if (states_.empty() || !IsFinalPieceReveal(states_)) co_return;
    co_await EndOfFrame();
    CompletePuzzle();
}

void PuzzlePlay::CompletePuzzle() {
    Get<Animator>()->Play("Puzzle_Reveal");
    AudioManager::Instance->PlayHarpRevealSound();
    currentPuzzlePieceLayout->HidePuzzleGrid();
    OnPieceRevealed(true);
    if (OnPuzzleComplete) OnPuzzleComplete();
}
