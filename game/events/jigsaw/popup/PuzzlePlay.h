#pragma once

#include <functional>

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/events/jigsaw/PuzzleMatrixHelper.h"

class CompletedPuzzle;
class PuzzlePieceLayout;
class Text;
struct PuzzleDetails;
struct PuzzleItem;

// The board: a picture under a grid of covers, its words, and what it pays.
class PuzzlePlay : public Component {
public:
    void Init(Shared<PuzzleItem> puzzle, Shared<PuzzleDetails> puzzleDetails, PieceMatrix puzzlePieceStates,
              std::function<void()> onPuzzleComplete);
    Task<> ResumeFinalRevealIfApplicable();  // for a puzzle that was uncovered, but not paid
    void HideRewardsInPanel();
    Ref<SceneObject> FirstPiece() const;

    Event<bool> OnPieceRevealed;  // whether it was the last

    static bool IsFinalPieceReveal(const PieceMatrix& pieceStates);

private:
    void SetupPuzzleLayout(const PieceMatrix& pieceRequirements, PieceMatrix puzzlePieceStates);
    void SetupRewards(const PuzzleDetails& puzzleDetails);
    void Reveal(int row, int column);
    void CompletePuzzle();

    Ref<CompletedPuzzle> picture = InScene("Picture");
    Ref<SceneObject> puzzleLayoutParent = InScene("Covers"), rewardsParent = InScene("RewardCells");
    Ref<SceneObject> rewardHeader = InScene("RewardHeader");
    Ref<Text> grandPrice = InScene("GrandPrizeLine");

    Ref<PuzzlePieceLayout> currentPuzzlePieceLayout;
    PieceMatrix states_;
    std::function<void()> OnPuzzleComplete;
};
