#include "game/match/AIManager.h"

#include "game/cards/Card.h"
#include "game/match/Ranks.h"
#include "game/specials/drape/ColorCardTypes.h"
#include "game/specials/mirror/Mirror.h"

COMPONENT(AIManager);

void AIManager::OnCreate() { Instance = this; }

static bool IsRed(int suit) { return suit == 1 || suit == 2; }
static bool IsBlack(int suit) { return suit == 0 || suit == 3; }

bool AIManager::Does_Card_Match(int rank, int rankToMatchWith) {
    return rank + 1 == rankToMatchWith || rank == rankToMatchWith + 1 || (rank == 13 && rankToMatchWith == 1) ||
           (rank == 1 && rankToMatchWith == 13);
}

bool AIManager::Does_Card_Match(const Card& card, const Card& cardToMatchWith) {
    if (card.Is_WildCard || cardToMatchWith.Is_WildCard) return true;
    if (card.Is_BlankCard || cardToMatchWith.Is_BlankCard) return false;
    if (card.IsColorWildCard) return DoesColorWildCardMatch(card, cardToMatchWith);
    if (cardToMatchWith.IsColorWildCard) return DoesColorWildCardMatch(cardToMatchWith, card);
    if (card.IsTintCard) return DoesTintCardMatch(card, cardToMatchWith);
    if (cardToMatchWith.IsTintCard) return DoesTintCardMatch(cardToMatchWith, card);
    if (Mirror::IsAtWork(cardToMatchWith)) return false;
    return Does_Card_Match(card.Card_Number(), cardToMatchWith.Card_Number());
}

bool AIManager::DoesColorWildCardMatch(const Card& colorWildCard, const Card& other) {
    if (colorWildCard.IsColorWildCard && other.IsColorWildCard) return true;
    switch (colorWildCard.wildCardType) {
        case WildCardType::Red: return IsRed(other.Card_Type) || (other.IsTintCard && other.tintCardType == TintCardType::Red);
        case WildCardType::Black:
            return IsBlack(other.Card_Type) || (other.IsTintCard && other.tintCardType == TintCardType::Black);
        default: return false;
    }
}

static bool HasTint(const Card& tintCard, const Card& other) {
    return (tintCard.tintCardType == TintCardType::Black && IsBlack(other.Card_Type)) ||
           (tintCard.tintCardType == TintCardType::Red && IsRed(other.Card_Type));
}

bool AIManager::DoesTintCardMatch(const Card& tintCard, const Card& other) {
    return HasTint(tintCard, other) && Does_Card_Match(tintCard.Card_Number(), other.Card_Number());
}

bool AIManager::DoesDoubleValueTintCardMatch(const Card& tintCard, const Card& other) {
    return HasTint(tintCard, other) && DoesDoubleCardNumberMatch(tintCard, other);
}

bool AIManager::Fits(const Card& waste, const Card& card) {
    if (!waste.Has_DoubleValue && !card.Has_DoubleValue) return Does_Card_Match(waste, card);
    return (waste.Has_DoubleValue && DoesDoubleCardMatch(waste, card)) ||
           (card.Has_DoubleValue && DoesDoubleCardMatch(card, waste));
}

bool AIManager::DoesDoubleCardMatch(const Card& card, const Card& card2) {
    if (card.Is_WildCard || card2.Is_WildCard) return true;
    if (card.Is_BlankCard || card2.Is_BlankCard) return false;
    if (card.IsColorWildCard) return DoesColorWildCardMatch(card, card2);
    if (card2.IsColorWildCard) return DoesColorWildCardMatch(card2, card);
    if (card.IsTintCard) return DoesDoubleValueTintCardMatch(card, card2);
    if (card2.IsTintCard) return DoesDoubleValueTintCardMatch(card2, card);
    return DoesDoubleCardNumberMatch(card, card2);
}

bool AIManager::DoesDoubleCardNumberMatch(const Card& card, const Card& card2) {
    const Card& doubled = card.Has_DoubleValue ? card : card2;
    const Card& other = card.Has_DoubleValue ? card2 : card;
    int rank = doubled.Card_Number();
    return Does_Card_Match(other.Card_Number(), rank) || Does_Card_Match(other.Card_Number(), Ranks::Above(rank));
}

bool AIManager::Does_Color_Card_Match(int suit, ColorCardTypes drape) {
    switch (suit) {
        case 0: return drape == ColorCardTypes::Spades || drape == ColorCardTypes::ClubsandSpades;
        case 1: return drape == ColorCardTypes::Diamonds || drape == ColorCardTypes::DiamondsandHearts;
        case 2: return drape == ColorCardTypes::Hearts || drape == ColorCardTypes::DiamondsandHearts;
        case 3: return drape == ColorCardTypes::Clubs || drape == ColorCardTypes::ClubsandSpades;
        default: return false;
    }
}

// Whether the waste card lifts the cloth over a card. Of a card with two values, of a colour wild and of a tinted card, the
// colour counts, and both suits of it do.
bool AIManager::LiftsCloth(const Card& waste, ColorCardTypes drape) {
    auto liftsWith = [&](bool isBlack) {
        return isBlack ? Does_Color_Card_Match(0, drape) || Does_Color_Card_Match(3, drape)
                       : Does_Color_Card_Match(1, drape) || Does_Color_Card_Match(2, drape);
    };
    if (waste.Is_WildCard) return true;
    if (waste.Has_DoubleValue) return liftsWith(!waste.IsRed());
    if (waste.IsColorWildCard) return liftsWith(waste.wildCardType == WildCardType::Black);
    if (waste.IsTintCard) return liftsWith(waste.tintCardType == TintCardType::Black);
    return Does_Color_Card_Match(waste.Card_Type, drape);
}

bool AIManager::DoesCardTypeMatch(int type1, int type2) {
    return (IsRed(type1) && IsRed(type2)) || (IsBlack(type1) && IsBlack(type2));
}
