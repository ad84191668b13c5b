#pragma once

#include "engine/scene/Ref.h"
#include "engine/time/Task.h"

class Card;

// Plays the running level as a player would who follows every hint. Stories use it by the word `play`, which taps the screen as a
// finger does.
namespace HintPlayer {

// The card to tap now: the best one on the table, or the talon's when nothing matches. None while the board moves or when there
// is nothing left to do.
Ref<Card> NextCard();
bool TapNextCard();  // when a finger reaches it

// Does what a tutorial asks for, unless that is to tap the next card. False when none does.
bool FollowTutorial();

// The table is empty; or nothing can be done any more.
bool IsWon();
bool IsStuck();

// To the end of the level, or for so many taps. Fails by throwing when a card can't be reached, or when the level is lost.
Task<> PlayLevel(int taps = 1000);

}
