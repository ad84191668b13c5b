#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Ref.h"

class Card;

// Writes every change of a card into the snapshot of the running level.
namespace GameStateHelper {

inline void UpdateCard(const Card&) { NotBuiltYet(); }
inline void UpdateCardInBoard(const Card&) { NotBuiltYet(); }
inline void RemoveBoardCard(const Card&) { NotBuiltYet(); }

}
