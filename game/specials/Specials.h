#pragma once

#include "engine/scene/Ref.h"

class Card;
struct BoardCard;

// The specials of a level taken together. Whatever must happen to several of them in an order stands in Specials.cpp, and so does
// how all others see a card: its traits, its name, and what an interrupted level remembers of it.
namespace Specials {

// What the layout makes of a card. `record`: as it was when the level was left, none in a new one.
void Deal(Ref<Card> card, const BoardCard* record);
// Wild and plus cards show their face from the deal on; under a cloth, as soon as that falls over them.
void DealShown(Card& card);
// The first cards lie face up.
void OnTableOpen();
// 1 with each move and -1 with each that is taken back; `played` is the table card, none for a draw or a mirror.
void OnMove(int by, Ref<Card> played = nullptr);
// A card was played or drawn.
void OnCardPlayed();
void AfterMatch(bool wasWasteWild);
// Another card lies on top of the waste pile.
void OnWasteCard();

}
