#include "tools/levels/Layout.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/data/Json.h"
#include "tools/levels/Covering.h"

namespace {

// Cards that touch by less than this lie side by side.
constexpr float Touch = 0.02f, Cover = 0.05f;

float Rounded(float value) { return std::round(value * 10) / 10; }

}

Shape Placed(const Level& level) {
    Shape cards = level.Cards.Centred().At(0, (TableBottom + TableTop) / 2);
    // A wide level begins at the left border and runs out of sight.
    if (level.With.IsScrollableLevel)
        cards = cards.At(TableLeft + CardWidth / 2 + 20 - std::ranges::min_element(cards, {}, &Place::X)->X, 0);
    // No card stands on its head, where a 6 reads as a 9.
    for (Place& card : cards) card = {Rounded(card.X), Rounded(card.Y), Rounded(std::remainder(card.Turn, 180.f)) + 0.f, 1};
    for (const auto& both : level.With.DoubleValueCardsV2) cards[both.index].Size = 1.35f;
    return cards;
}

Data LayOut(const Level& level) {
    const Shape cards = Placed(level);
    Data layout = level.With;
    layout.NumOfCards = int(cards.size());
    for (int slot = 0; slot < layout.NumOfCards; slot++) {
        layout.CardPosition.Add(fmt::format("({},{})", cards[slot].X, cards[slot].Y));
        layout.CardRotation.Add(cards[slot].Turn);
        Depended_On covered{slot};
        for (int above = slot + 1; above < layout.NumOfCards; above++)
            if (Hidden(cards[slot], cards[above]) > Touch) covered.depend.Add(above);
        if (!covered.depend.empty()) layout.DependedOn.Add(covered);
    }
    return layout;
}

std::vector<std::string> Blemishes(const Level& level) {
    std::vector<std::string> found;
    const Shape cards = Placed(level);
    const std::vector<float> showing = Showing(cards);
    const auto lies = [&](size_t below, size_t above) { return Hidden(cards[below], cards[above]) > Touch; };
    for (size_t i = 0; i < cards.size(); i++) {
        const Bounds bounds = BoundsOf(cards[i]);
        if (bounds.Top > TableTop || bounds.Bottom < TableBottom || bounds.Left < TableLeft ||
            (bounds.Right > TableRight && !level.With.IsScrollableLevel))
            found.push_back(fmt::format("slot {} leaves the table", i));
        if (showing[i] < 0.2f) found.push_back(fmt::format("only {:.0f} % of slot {} shows", showing[i] * 100, i));
        for (size_t j = i + 1; j < cards.size(); j++) {
            if (!lies(i, j) || Hidden(cards[i], cards[j]) > Cover) continue;
            // Nobody sees it under a card that lies between the two.
            bool between = false;
            for (size_t k = i + 1; k < j; k++) between |= lies(i, k) && lies(k, j);
            if (!between) found.push_back(fmt::format("slot {} barely covers slot {}", j, i));
        }
    }
    for (const PlusCard& plus : level.With.PlusCards)
        if (showing[plus.index] == 1)
            found.push_back(fmt::format("plus card {} is never uncovered, so its cards never come", plus.index));
    return found;
}

std::string Document(const Level& level, const Data& layout) {
    const Json whole = ToDocument(layout), empty = ToDocument(Data());
    std::string members = fmt::format("    \"Name\": {}", Json(level.Name).Text());
    for (const JsonMember& member : whole.Members())
        if (member.Value != empty[member.Name]) members += fmt::format(",\n    \"{}\": {}", member.Name, member.Value.Text());
    return fmt::format("{{\n  \"en\": \"MAP\",\n  \"data\": {{\n{}\n  }}\n}}\n", members);
}
