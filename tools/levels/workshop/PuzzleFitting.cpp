/*
 * Settles which variation and talon each puzzle gets by playing it in the real game, and measures
 * how often the settled ones are won. FitPuzzles goes through the variations of a number, drops
 * those with complaints or too like a puzzle already fitted, and bisects the talon until the aim
 * is just met. PlayPuzzles reads the stored fits back and plays them on deals of their own. Both
 * return the troubles counted by one Trial over all the numbers.
 */
#include "tools/levels/workshop/PuzzleFitting.h"

#include <fmt/format.h>

#include <algorithm>

#include "tools/levels/Puzzles.h"
#include "tools/levels/workshop/Fitting.h"
#include "tools/levels/workshop/RealGame.h"

namespace {

// The hints know nothing of the path, so a player who looks at it does better.
int AimOfPuzzle(int number) { return number <= 3 ? 92 : 70; }

struct Trial {
    RealGame Game;
    int Troubles = 0;

    // Of a hundred. Fitting plays other deals than those who check its result.
    int Wins(int number, const std::string& document, int deals, bool isFitting) {
        int won = 0;
        for (int deal = 1; deal <= deals; deal++) {
            // Fitting negates the deal: puzzle 3, deal 5 is -30005 when fitting and 30005 when
            // checking.
            const RealGame::Result result =
                Game.PlayPuzzle(number, document, RealGame::DealOf(number, deal) * (isFitting ? -1 : 1));
            won += result.isWon;
            if (result.trouble.empty()) continue;
            Troubles++;
            fmt::print("Puzzle {}, deal {}: {}\n", number, deal, result.trouble);
        }
        // The fraction is dropped, so 2 wins of 3 count as 66. Needs at least one deal.
        return 100 * won / deals;
    }
};

// A row of the same number is passed over, so a puzzle can be fitted again. The outline must
// differ from every other row's, the name only from numbers up to seven away: puzzle 10 is held
// against 3 to 17.
bool IsNew(int number, const Level& level, const Fits& fits) {
    return std::ranges::none_of(fits, [&](const auto& row) {
        const std::optional<Level> other = row.first == number ? std::nullopt : ComposePuzzle(row.first, row.second.Variation);
        return other &&
               (OutlineOf(*other) == OutlineOf(level) || (std::abs(row.first - number) <= 7 && other->Name == level.Name));
    });
}

}

int FitPuzzles(const std::vector<int>& numbers, int deals) {
    constexpr int FewestCards = 9, MostCards = 25;
    Trial trial;
    for (int number : numbers) {
        for (int variation = 0;; variation++) {
            const std::optional<Level> level = ComposePuzzle(number, variation);
            // The fits are read anew each time, so that puzzles entered earlier in this run count
            // too.
            if (!level || !ComplaintsAbout(*level).empty() || !IsNew(number, *level, ReadFits(PuzzleFitsPath))) continue;
            // Assumes that a larger talon wins more. Starting from 8 and 25 it tries 16 first,
            // then 12 if that was enough or 20 if not. Neither starting value is played, so ending
            // at 25 means that 24 fell short.
            int tooFew = FewestCards - 1, enough = MostCards;
            while (enough - tooFew > 1) {
                const int talon = (tooFew + enough) / 2;
                (trial.Wins(number, DocumentOf(*level, talon, talon), deals, true) < AimOfPuzzle(number) ? tooFew : enough) =
                    talon;
            }
            if (enough == FewestCards || enough == MostCards) continue;  // too easy, or too hard
            AddFits({{number, {variation, enough, enough}}}, PuzzleFitsPath);
            break;
        }
    }
    return trial.Troubles;
}

int PlayPuzzles(const std::vector<int>& numbers, int deals) {
    const Fits fits = ReadFits(PuzzleFitsPath);
    Trial trial;
    fmt::print("puzzle  aim  won\n");
    for (int number : numbers)
        fmt::print("{:6} {:3}% {:3}%\n", number, AimOfPuzzle(number),
                   trial.Wins(number, PuzzleDocumentAt(number, fits), deals, false));
    return trial.Troubles;
}
