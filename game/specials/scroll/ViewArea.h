#pragma once

class Card;

// The part of a wide table that can be played. What lies to the right of it is dimmed.
namespace ViewArea {

float EdgeFor(const Card& card);

// Once the table has moved: whether the card is in view now, and its look. True when that has changed.
bool Update(Card& card);

// The clouds go along with the cards.
void MoveClouds(float by, double seconds);

}
