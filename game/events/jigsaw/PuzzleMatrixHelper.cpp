/*
 * Checks and builds the grids that hold one number for each piece. TryGetRowsCols decides what
 * counts as a valid shape, and both the comparison and the covered grid rest on it. Count does not
 * check the shape, so it also works on empty or ragged grids.
 */
#include "game/events/jigsaw/PuzzleMatrixHelper.h"

#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"

namespace PuzzleMatrixHelper {

// The first row sets the width. {{1,2},{3}} gives rows 2 and cols 2, reports row 1 and returns
// false, so the outputs mean nothing without the result. An empty first row fails without a
// report.
bool TryGetRowsCols(const PieceMatrix& matrix, int& rows, int& cols) {
    rows = matrix.Count();
    cols = matrix.empty() ? 0 : matrix.front().Count();
    if (cols == 0) return false;
    const int ragged = matrix.IndexWhere([&](const List<int>& row) { return row.Count() != cols; });
    if (ragged >= 0)
        AnalyticsSDK::LogException(
            std::invalid_argument("Invalid matrix"),
            fmt::format("Ragged matrix at row {}: expected {}, got {}", ragged, cols, matrix[ragged].Count()));
    return ragged < 0;
}

// An empty matrix has no shape, so two empty ones are not the same.
bool AreSameShape(const PieceMatrix& a, const PieceMatrix& b) {
    int rows = 0, cols = 0, otherRows = 0, otherCols = 0;
    return TryGetRowsCols(a, rows, cols) && TryGetRowsCols(b, otherRows, otherCols) && rows == otherRows && cols == otherCols;
}

PieceMatrix NewMatrix(int rows, int cols, int fill) {
    return PieceMatrix(static_cast<size_t>(rows), List<int>(static_cast<size_t>(cols), fill));
}

// A ragged matrix is reported twice: with its row by TryGetRowsCols, and here under the caller's
// tag.
PieceMatrix Covered(const PieceMatrix& requirements, const char* tag) {
    if (int rows = 0, cols = 0; TryGetRowsCols(requirements, rows, cols)) return NewMatrix(rows, cols, 0);
    AnalyticsSDK::LogException(std::invalid_argument(InvalidRequirements), tag);
    return {};
}

int Count(const PieceMatrix& states, int state) {
    int count = 0;
    for (const List<int>& row : states) count += static_cast<int>(std::ranges::count(row, state));
    return count;
}

}
