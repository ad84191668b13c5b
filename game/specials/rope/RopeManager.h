#pragma once

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Card;

// A rope between two cards, which leave the table together.
class RopeManager : public Component {
public:
    bool IsCardMove = false;  // both are open: the pair can be played
    List<Ref<Card>> Cards_script;

    void DestoryRop() { NotBuiltYet(); }
    bool IsAnyRopeCardIsColorCard() const { return NotBuiltYet(); }
    void Set_Moving_CardIndex(Ref<Card> /*card*/) { NotBuiltYet(); }
    Task<> ActiveOrDisactive_CurrentRopeCards(float /*DelayInShowRope*/) {
        NotBuiltYet();
        co_return;
    }
};
