/*
 * Draws levels as panels of one SVG picture, four to a row. For each number Sheet fetches the
 * level, takes the places of its cards from Placed and their dependencies from LayOut, and the
 * labels from Specials. The slot number ties these together, as it indexes the cards and is the
 * key of the labels. Heights and turns change sign on the way, since y grows downwards in SVG.
 */
#include "tools/levels/workshop/Sheet.h"

#include <fmt/format.h>

#include <map>

#include "game/specials/davi/PathWaypoints.h"
#include "tools/levels/Layout.h"

namespace {

constexpr int PerRow = 4, Width = 1340, Height = 600;

// Each slot gets one label. Later assignments overwrite earlier ones, so a wild card under a cloud
// reads "cloud".
std::map<int, std::string> Specials(const Data& with) {
    std::map<int, std::string> names;
    for (int slot : with.WildCards) names[slot] = "wild";
    for (int slot : with.LockedCards) names[slot] = "lock";
    for (int slot : with.MirrorCards) names[slot] = "mirror";
    for (int slot : with.FreezeCards) names[slot] = "ice";
    for (int slot : with.PirateCard) names[slot] = "pirate";
    for (const auto& card : with.ColorCards) names[card.index] = "cloth";
    for (const auto& card : with.TintCards) names[card.index] = "tint";
    for (const auto& card : with.ColorWildCards) names[card.index] = "c.wild";
    for (const auto& card : with.BC) names[card.index] = "bomb";
    for (const auto& card : with.PlusCards) names[card.index] = fmt::format("+{}", card.Value);
    for (const auto& card : with.FishCards) names[card.index] = card.Value == 1 ? "key" : "door";
    for (const auto& card : with.IncrementalCards) names[card.index] = card.Value > 0 ? "up" : "down";
    for (const auto& card : with.DoubleValueCardsV2) names[card.index] = "double";
    for (const auto& card : with.GemCards) names[card.index] = "gem";
    for (const auto& card : with.GemBlockerCards) names[card.index] = "shield";
    for (const auto& rope : with.DataOfRope) names[rope.FirstIndex] = names[rope.SecondIndex] = "rope";
    for (const auto& cloud : with.CloudPatches)
        for (int slot : cloud.CardIndexes) names[slot] = "cloud";
    // Unlike the assignments above, emplace keeps a label that is already there: a bomb on the
    // path still reads "bomb".
    if (with.pavedPathDetails)
        for (int slot : with.pavedPathDetails->mainPath->pathDependencies) names.emplace(slot, "path");
    return names;
}

// Over the cards, to show which of them lie on it.
std::string DogPath(const Data& with) {
    // An empty string adds nothing to the panel, so the caller needn't ask whether there is a
    // path.
    if (!with.pavedPathDetails) return "";
    std::string points;
    for (const Vector2 stone : PathWaypoints::Build(*with.pavedPathDetails->mainPath, 0, 2))
        points += fmt::format("{},{} ", stone.x, -stone.y);
    return fmt::format("<polyline points='{}' fill='none' stroke='#c03' stroke-width='56' opacity='.3'/>", points);
}

}

std::string Sheet(const std::vector<int>& numbers, const Fits& fits, Level (*levelAt)(int, const Fits&)) {
    // Rounds up: 4 levels take one row, 5 take two. An empty list still gets one row, since -1 / 4
    // is 0.
    const int count = int(numbers.size()), rows = (count - 1) / PerRow + 1;
    std::string svg = fmt::format(
        "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 {} {}' width='1900' font-family='sans-serif'>"
        "<rect width='100%' height='100%' fill='#9fd3a0'/>",
        PerRow * Width, rows * Height);
    for (int place = 0; place < count; place++) {
        const int number = numbers[place];
        const Level level = levelAt(number, fits);
        const Shape cards = Placed(level);
        const Data layout = LayOut(level);
        const auto specials = Specials(level.With);
        // Place 5 is the second panel of the second row, at x 1340 and y 600. The shift by 660
        // puts a level's x of 0 in the middle of the table, which spans 10 to 1310.
        svg += fmt::format(
            "<svg x='{}' y='{}' width='{}' height='{}'><rect x='10' y='80' width='1300' height='452' fill='#8cc'/>"
            "<text x='20' y='60' font-size='48'>{} {} ({})</text><g transform='translate(660 {})'>",
            place % PerRow * Width, place / PerRow * Height, Width, Height, number, level.Name, cards.size(), 80 + TableTop);
        // Slots are drawn in rising order, so where cards overlap the higher slot lies on top.
        // Placed has to give a card for each slot of the layout.
        for (int slot = 0; slot < layout.NumOfCards; slot++) {
            const bool covered = layout.DependedOn.Find([=](const Depended_On& below) { return below.index == slot; });
            // Being special decides the fill before being covered does, but the text goes by
            // covered alone: a covered special card is orange with white text, an open one orange
            // with dark text.
            svg += fmt::format(
                "<g transform='translate({} {}) rotate({}) scale({})'><rect x='-50' y='-67.5' width='100' height='135' rx='12' "
                "stroke='#223' "
                "stroke-width='4' fill='{}'/><g fill='{}'><text x='-42' y='-30' font-size='34'>{}</text><text x='-42' y='50' "
                "font-size='32'>{}</text></g></g>",
                cards[slot].X, -cards[slot].Y, -cards[slot].Turn, cards[slot].Size,
                specials.contains(slot) ? "#f0a030"
                : covered               ? "#4c67c9"
                                        : "#fff",
                covered ? "#fff" : "#223", slot, specials.contains(slot) ? specials.at(slot) : "");
        }
        // Added before the group closes, so the path shares the shift of the cards.
        svg += DogPath(level.With) + "</g></svg>";
    }
    return svg + "</svg>";
}
