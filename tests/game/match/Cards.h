#pragma once

#include <string_view>

#include "game/cards/Card.h"

// Makes a card what a short text says: "QH" the Queen of Hearts, "10S", "W" a wild card, "RW" and "BW" colour wilds, "JS+" a card
// with two ranks (Jack and Queen), "5Cb" and "5Cr" tinted ones.
inline void Become(Card& card, std::string_view text) {
    card.Is_WildCard = text == "W";
    card.IsColorWildCard = text == "RW" || text == "BW";
    card.wildCardType = text == "RW" ? WildCardType::Red : text == "BW" ? WildCardType::Black : WildCardType::Regular;
    if (card.IsAnyWildCard()) {
        card.Card_Type = card.Is_WildCard ? 4 : text == "RW" ? 2 : 3;
        card.SetCard_Number(14);
        return;
    }
    constexpr std::string_view faces = "A234567890JQK", suits = "SDHC";
    size_t suit = text.find_first_of(suits, 1);
    card.SetCard_Number(text.starts_with("10") ? 10 : static_cast<int>(faces.find(text[0])) + 1);
    card.Card_Type = static_cast<int>(suits.find(text[suit]));
    std::string_view kind = text.substr(suit + 1);
    card.Has_DoubleValue = kind == "+";
    card.IsTintCard = kind == "b" || kind == "r";
    if (card.IsTintCard) card.tintCardType = kind == "b" ? TintCardType::Black : TintCardType::Red;
}

// Cards that lie nowhere, for rules that only look at the cards themselves.
inline Ref<Card> MakeCard(std::string_view text, int slot = 0) {
    Ref<Card> card = SceneObject::Create(std::string(text))->Add<Card>();
    Become(*card, text);
    card->Card_Index = slot;
    return card;
}
