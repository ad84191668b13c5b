#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "game/events/jigsaw/PuzzleMatrixHelper.h"

class Image;
class Text;

// One cover of a puzzle. It shows its cost in tokens, and leaves when that is paid.
class PuzzlePiece : public Component {
public:
    void Init(bool isRevealed, int tokensRequired, const std::string& tokenSprite, std::string position,
              std::function<void()> onPieceReveal);
    void OnPieceClick();

private:
    void Buy();
    void Refuse();
    void LogPieceSpendEvent(int pieceUsed) const;

    Ref<Text> tokensText = InScene("Cost");
    Ref<Image> tokenImage = InScene("Token");

    std::function<void()> OnPieceReveal;  // none once it is revealed
    int tokensRequirementCount = 0;
    std::string piecePosition;  // "2x3": row and column, from 1
};

// The covers of a puzzle of one size.
class PuzzlePieceLayout : public Component {
public:
    Refs<PuzzlePiece> puzzlePieces = InScene("Grid/*");  // row by row

    void Init(const PieceMatrix& pieceRequirementMatrix, const PieceMatrix& pieceStates, const std::string& tokenSprite,
              const std::function<void(int row, int column)>& onPieceReveal);
    void HidePuzzleGrid() { puzzleGrid->SetActive(false); }

private:
    Ref<SceneObject> puzzleGrid = InScene("Grid");
};
