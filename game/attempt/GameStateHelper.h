#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Ref.h"

class Card;

// Notes every change of a card for the interrupted level.
namespace GameStateHelper {

inline void AddCardInBoard(const Card&) { NotBuiltYet(); }
inline void UpdateCardInBoard(const Card&) { NotBuiltYet(); }
inline void UpdateCard(const Card&) { NotBuiltYet(); }  // only when it lies on the table or in the basket
inline void RemoveBoardCard(const Card&) { NotBuiltYet(); }
// Makes a card of the talon or the waste pile the kind that was noted.
inline void UpdateCardState(Card&, int /*cardType*/, int /*value*/) { NotBuiltYet(); }

inline void AddCardInTalon(const Card&) { NotBuiltYet(); }
inline void InsertCardInTalon(int /*index*/, const Card&, bool /*shouldReplace*/) { NotBuiltYet(); }
inline void RemoveTalonCard(const Card&) { NotBuiltYet(); }

inline void AddHeadCard(const Card&, bool /*atStart*/) { NotBuiltYet(); }

}
