#include "tools/levels/Puzzles.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "game/specials/davi/PathWaypoints.h"
#include "tools/levels/Covering.h"
#include "tools/levels/Layout.h"
#include "tools/levels/composing/Dice.h"
#include "tools/levels/composing/Tables.h"

namespace {

constexpr float Stone = 70, PathStart = -503;
constexpr int StepsEast = 13, LowestRow = -2, HighestRow = 3;
constexpr float Clear = 0.02f, Blocked = 0.2f;  // of a stone: what a card may hide beside the path, and must hide on it

// Eastwards, with bends. It begins and ends that way, as the dog's jump and his kennel do.
MainPathJson Pave(Dice& dice) {
    int row = dice.Between(LowestRow + 1, HighestRow - 1);
    MainPathJson path{.stoneSize = Stone, .startPoint = {PathStart, row * Stone}};
    path.dogPosition = {PathStart - 100, std::min(row * Stone, 115.f)};  // any higher, the header would lie on his head
    for (int left = StepsEast; left > 0;) {
        const int steps = left < 5 ? left : dice.Between(2, std::min(5, left - 2));
        path.runs.Add({"EAST", steps});
        left -= steps;
        if (left == 0) break;
        int next = row;
        // Above the middle, the roof of the kennel would leave the table.
        while (next == row) next = dice.Between(LowestRow, left < 5 ? 1 : HighestRow);
        path.runs.Add({next > row ? "NORTH" : "SOUTH", std::abs(next - row)});
        row = next;
    }
    path.kennelPosition = {PathStart + (StepsEast + 2) * Stone + 18, row * Stone};
    return path;
}

bool Hides(const Place& card, Vector2 point) {
    const float turn = card.Turn * std::numbers::pi_v<float> / 180, x = point.x - card.X, y = point.y - card.Y;
    return std::abs(x * std::cos(turn) + y * std::sin(turn)) < CardWidth / 2 &&
           std::abs(y * std::cos(turn) - x * std::sin(turn)) < CardHeight / 2;
}

// The most that the card hides of any one of these stones.
float HiddenOf(const List<Vector2>& stones, const Place& card) {
    int most = 0;
    for (const Vector2 stone : stones) {
        int hidden = 0;
        for (int x = -3; x <= 3; x++)
            for (int y = -3; y <= 3; y++) hidden += Hides(card, stone + Vector2(x * 9.f, y * 8.f));
        most = std::max(most, hidden);
    }
    return most / 49.f;
}

List<int> CardsOnPath(const Shape& cards, const MainPathJson& path) {
    const List<Vector2> stones = PathWaypoints::Build(path, 0, 0);
    List<int> slots;
    for (int slot = 0; slot < int(cards.size()); slot++)
        if (HiddenOf(stones, cards[slot]) >= Blocked) slots.Add(slot);
    return slots;
}

// The cards on the path, and all that lie on those.
List<int> MustLeave(const Shape& cards, List<int> slots) {
    for (int i = 0; i < slots.Count(); i++)
        for (int above = slots[i] + 1; above < int(cards.size()); above++)
            if (Covers(cards[above], cards[slots[i]]) && !slots.Contains(above)) slots.Add(above);
    return slots;
}

// Plants may stand under cards, which uncover them. A loose stone there would pass for a piece of the path.
void Decorate(PavedPathDetails& garden, const Shape& cards, Dice& dice) {
    constexpr const char* Plants[] = {"bush", "tulips", "pond", "rock", "lupins", "berries", "toadstools", "bone"};
    const MainPathJson& path = *garden.mainPath;
    List<Vector2> taken = PathWaypoints::Build(path, 0, 2);
    for (const Vec2& place : {path.dogPosition, path.kennelPosition})
        for (float up : {0, 80, 150}) taken.Add({place.x, place.y + up});

    const int first = dice.Between(0, std::size(Plants) - 1);
    for (int attempt = 0; attempt < 200 && garden.dummyStones.empty(); attempt++) {
        const float x = dice.Between(-610, 610), y = dice.Between(-150, 240);
        const Vector2 place{x, y};
        if (std::ranges::any_of(taken, [&](Vector2 other) { return (other - place).Length() < 125; })) continue;
        if (garden.obstacles.Count() < int(std::size(Plants)))
            garden.obstacles.Add({Plants[(first + garden.obstacles.Count()) % std::size(Plants)], {x, y}, 0.75f});
        else if (std::ranges::all_of(cards, [&](const Place& card) { return HiddenOf({place}, card) == 0; }))
            garden.dummyStones.Add({x, y});
        else
            continue;
        taken.Add(place);
    }
}

}

std::optional<Level> ComposePuzzle(int number, int variation) {
    Dice dice(uint64_t(number) << 32 | variation);
    const bool isForBeginners = number <= 3;
    const std::optional<Figure> table = ComposeTable(dice, {640, 900, isForBeginners ? 14 : 20, isForBeginners ? 20 : 30});
    if (!table) return {};
    Level level{table->Name, table->Cards};
    const Shape cards = Placed(level);

    const auto path = MakeShared<MainPathJson>(Pave(dice));
    path->pathDependencies = CardsOnPath(cards, *path);
    const List<int> needed = MustLeave(cards, path->pathDependencies);
    // It is a puzzle only if some cards can stay, and a player can tell which.
    if (const float share = float(needed.Count()) / cards.size(); share < 0.6f || share > 0.85f) return {};
    const List<Vector2> stones = PathWaypoints::Build(*path, 0, 1);
    for (int slot = 0; slot < int(cards.size()); slot++)
        if (!needed.Contains(slot) && HiddenOf(stones, cards[slot]) > Clear) return {};

    if (number % 4 == 0) level.With.WildCards = {dice.Pick(path->pathDependencies)};
    level.With.pavedPathDetails = MakeShared<PavedPathDetails>(PavedPathDetails{.mainPath = path});
    Decorate(*level.With.pavedPathDetails, cards, dice);
    return level;
}

Level PuzzleAt(int number, const Fits& fits) {
    const std::optional<Level> level = fits.contains(number) ? ComposePuzzle(number, fits.at(number).Variation) : std::nullopt;
    if (!level) throw std::runtime_error(fmt::format("Puzzle {} must be fitted: see tools/levels/Main.cpp", number));
    return *level;
}

std::string PuzzleDocumentAt(int number, const Fits& fits) {
    const Level level = PuzzleAt(number, fits);
    return DocumentOf(level, fits.at(number));
}

std::vector<Pack> PuzzlePacks() {
    constexpr int PuzzlesOfAPack = 30;
    std::vector<Pack> packs;
    for (int first = 1; first <= PuzzleCount; first += PuzzlesOfAPack)
        packs.push_back({first, first + PuzzlesOfAPack - 1, "puzzles"});
    return packs;
}
