#pragma once

// What the search for runs needs to know of a card.
struct CardInfo {
    int Id = 0;     // the card's slot
    int Value = 0;  // 1 to 13, 14 for wild cards
    int Type = 0;   // the suit; a colour wild has one suit of its colour
    bool ShouldMatchType = false;
    bool IsWildCard = false;
    bool HasDoubleValue = false;
    bool isInitialized = false;

    bool IsInitialized() const { return isInitialized; }
    bool operator==(const CardInfo&) const = default;
};
