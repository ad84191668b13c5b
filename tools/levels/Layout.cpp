/*
 * Turns a level into the layout that the game loads, and checks it for flaws. Placed settles where
 * each card lies; LayOut and Blemishes both start from it, so the check sees the same positions
 * that are written. LayOut adds the positions, what covers what, and the later tables to the
 * level's own settings. Document then writes a finished layout as JSON and leaves out what equals
 * the defaults.
 */
#include "tools/levels/Layout.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/data/Json.h"
#include "game/board/LayoutCheck.h"
#include "game/foundation/constants/Size.h"
#include "tools/levels/Covering.h"

namespace {

// A card that hides less of another one doesn't look as if it held it down.
constexpr float Cover = 0.05f;

float Rounded(float value) { return std::round(value * 10) / 10; }

}

// Turns end up between -90 and 90 degrees: 170 becomes -10. Adding 0.f makes a negative zero a
// plain one.
Shape Placed(const Level& level) {
    Shape cards = level.Cards.Centred().At(0, (TableBottom + TableTop) / 2);
    // A wide level begins at the left border and runs out of sight.
    if (level.With.IsScrollableLevel) cards = cards.At(WideTableStart - std::ranges::min_element(cards, {}, &Place::X)->X, 0);
    // The basket hangs at the left.
    if (level.With.IsBalloonBasketLevel) cards = cards.At(Constants::Size::BALLOON_BASKET_X_OFFSET, 0);
    // No card stands on its head, where a 6 reads as a 9.
    for (Place& card : cards) card = {Rounded(card.X), Rounded(card.Y), Rounded(std::remainder(card.Turn, 180.f)) + 0.f, 1};
    // Has to follow the loop above, which sets every size to 1. The larger size then counts
    // wherever covering is measured.
    for (const auto& both : level.With.DoubleValueCardsV2) cards[both.index].Size = DoubleCardSize;
    return cards;
}

Data LayOut(const Level& level) {
    const Shape cards = Placed(level);
    Data layout = level.With;
    layout.NumOfCards = int(cards.size());
    for (int slot = 0; slot < layout.NumOfCards; slot++) {
        layout.CardPosition.Add(fmt::format("({},{})", cards[slot].X, cards[slot].Y));
        layout.CardRotation.Add(cards[slot].Turn);
        // Lists each later card that covers this one, also where another card lies between them.
        // If 1 and 2 both overlap 0, slot 0 gets 1 and 2.
        Depended_On covered{slot};
        for (int above = slot + 1; above < layout.NumOfCards; above++)
            if (Covers(cards[above], cards[slot])) covered.depend.Add(above);
        // A card with nothing on top gets no entry.
        if (!covered.depend.empty()) layout.DependedOn.Add(covered);
    }
    for (CloudPatchData& cloud : layout.CloudPatches) {
        // The cloud goes to the mean of its cards' middles. Without cards the loop doesn't run, so
        // nothing is divided by zero.
        const float count = static_cast<float>(cloud.CardIndexes.Count());
        float x = 0, y = 0;
        for (int slot : cloud.CardIndexes) x += cards[slot].X / count, y += cards[slot].Y / count;
        cloud.CloudPosition = {Rounded(x), Rounded(y)};
    }
    // A later table gets only the name and its cards, so its settings are the defaults and its
    // slots count from 0 again.
    for (const Shape& table : level.LaterTables) layout.ExtraSegments.Add(MakeShared<Data>(LayOut({level.Name, table})));
    return layout;
}

// An empty result means that no check found anything. Card indexes in the level's settings must be
// valid slots, as they are used unchecked.
std::vector<std::string> Blemishes(const Level& level) {
    std::vector<std::string> found;
    const Shape cards = Placed(level);
    const std::vector<float> showing = Showing(cards);
    const auto lies = [&](size_t below, size_t above) { return Covers(cards[above], cards[below]); };
    for (size_t i = 0; i < cards.size(); i++) {
        const Bounds bounds = BoundsOf({cards[i]});
        const float left = level.With.IsBalloonBasketLevel ? BasketRight : TableLeft;
        if (bounds.Top > TableTop || bounds.Bottom < TableBottom || bounds.Left < left ||
            (bounds.Right > TableRight && !level.With.IsScrollableLevel))
            found.push_back(fmt::format("slot {} leaves the table", i));
        // Showing tries 400 points, so this reports a card with fewer than 80 of them in sight.
        if (showing[i] < 0.2f) found.push_back(fmt::format("only {:.0f} % of slot {} shows", showing[i] * 100, i));
        for (size_t j = i + 1; j < cards.size(); j++) {
            // Leaves the pairs between Touch and Cover: 1 % counts as side by side, 3 % is
            // reported, 6 % is a proper cover.
            if (!lies(i, j) || Hidden(cards[i], cards[j]) > Cover) continue;
            // Nobody sees it under a card that lies between the two.
            bool between = false;
            for (size_t k = i + 1; k < j; k++) between |= lies(i, k) && lies(k, j);
            if (!between) found.push_back(fmt::format("slot {} barely covers slot {}", j, i));
        }
    }
    for (const CloudPatchData& cloud : level.With.CloudPatches)
        for (int slot : cloud.CardIndexes)
            if (const Bounds bounds = BoundsOf({cards[slot]});
                bounds.Top + CloudMargin > TableTop || bounds.Bottom - CloudMargin < TableBottom)
                found.push_back(fmt::format("the cloud over slot {} leaves the table", slot));
    // Exactly 1 means that every sample point is in sight, so the comparison needs no tolerance.
    for (const PlusCard& plus : level.With.PlusCards)
        if (showing[plus.index] == 1)
            found.push_back(fmt::format("plus card {} is never uncovered, so its cards never come", plus.index));
    for (const Shape& table : level.LaterTables)
        for (const std::string& later : Blemishes({level.Name, table})) found.push_back("on a later table, " + later);
    return found;
}

static std::string Members(const Data& layout, const std::string& indent) {
    // A layout with nothing set, against which each member is compared. It is built once and
    // serves the nested calls too.
    static const Json empty = ToDocument(Data());
    const Json whole = ToDocument(layout);
    std::vector<std::string> lines, tables;
    // Later tables are written by this same function, so that they leave out their defaults as
    // well. The member's own text would contain them all.
    for (const Shared<Data>& table : layout.ExtraSegments)
        tables.push_back(fmt::format("{{\n{}\n{}}}", Members(*table, indent + "  "), indent));
    for (const JsonMember& member : whole.Members()) {
        if (member.Value == empty[member.Name]) continue;
        const bool isTables = member.Name == "ExtraSegments";
        lines.push_back(fmt::format("{}\"{}\": {}", indent, member.Name,
                                    isTables ? fmt::format("[{}]", fmt::join(tables, ", ")) : member.Value.Text()));
    }
    return fmt::format("{}", fmt::join(lines, ",\n"));
}

// A comma follows the name, so Members has to give at least one line for the result to be valid
// JSON.
std::string Document(const Level& level, const Data& layout) {
    return fmt::format("{{\n  \"en\": \"MAP\",\n  \"data\": {{\n    \"Name\": {},\n{}\n  }}\n}}\n", Json(level.Name).Text(),
                       Members(layout, "    "));
}
