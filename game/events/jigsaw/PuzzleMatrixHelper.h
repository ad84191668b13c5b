#pragma once

#include "engine/data/List.h"

// One number for each piece of a puzzle, by rows: its cost, or 1 when it is revealed and 0 while it is covered.
using PieceMatrix = List<List<int>>;

namespace PuzzleMatrixHelper {

inline constexpr auto InvalidRequirements = "Invalid pieceRequirements (null, empty, or jagged).";

// False for an empty matrix, and for a ragged one, which is reported.
bool TryGetRowsCols(const PieceMatrix& matrix, int& rows, int& cols);
bool AreSameShape(const PieceMatrix& a, const PieceMatrix& b);
PieceMatrix NewMatrix(int rows, int cols, int fill);
// All pieces covered. Requirements without a shape give an empty matrix, and a report under `tag`.
PieceMatrix Covered(const PieceMatrix& requirements, const char* tag);

int Count(const PieceMatrix& states, int state);

}
