#pragma once

#include <functional>
#include <string>

#include "game/cards/Card.h"

// How all others treat a card of some kind: what its row in specials/Specials.cpp says. `card.Is(Held)`
enum Trait : unsigned {
    Held = 1,         // lies open, and yet can't be played
    Faceless = 2,     // shows no value that another card could match
    Odd = 4,          // isn't played by its value, so hints and runs leave it out
    EndsRuns = 8,     // something must come off first
    Shut = 16,        // isn't a way on for the player: when only such cards lie open, the kites go
    LeafProof = 32,   // no leaf of a blocker lock locks it
    BladeProof = 64,  // has a way of its own to leave, so the slicer spares it
    WindProof = 128,  // the windmill leaves it on the table
    Staying = 256,    // a match doesn't take the card away yet
    Nameless = 1024,  // is never played: its code tells no suit and no rank
    Unturned = 2048,  // its face is seen from the deal on, so it turns up without turning
    Draped = 4096,    // under a cloth, which hides all else until it comes off
    Tool = 8192,      // a talon card that nothing is played on: it does its work once it is drawn, and is gone
};

// What lies on a card or makes it another kind. It is a component of the card from the deal, or from the move that brings it,
// until the card is rid of it, and hears of the moments below unless a cloth hides it. What concerns several cards or the whole
// table at once is called from specials/Specials.cpp, in an order.
class Special : public Component {
public:
    // The one on the card, which is made when there is none.
    template <class Kind>
    static Kind& On(Card& card) {
        if (const Ref<Kind> there = card.Get<Kind>()) return *there;
        Kind& special = *card.Object().Add<Kind>();
        special.card = card;
        return special;
    }

    Ref<Card> card;
    // The card is rid of it, and the interrupted level knows. Routines of its own end here.
    void TakeOff();

    virtual void OnTurnsUp() {}    // the card begins to turn, or its cloth has come off
    virtual void OnFaceUp() {}     // its face is seen, and nothing hides it
    virtual void OnTurnsDown() {}  // an undo covers it again
    virtual void OnFaceDown() {}
    virtual void OnInView() {}   // a wide table has scrolled it into view
    virtual void OnPlayed() {}   // a match takes the card onto the waste pile
    virtual void OnPutBack() {}  // an undo has laid it on the table again

    virtual bool TakesTap() { return false; }                        // true: the tap isn't a move by the card's value
    virtual std::string Face(bool /*isKnown*/) const { return {}; }  // in place of the card's own

    // A card that matches flies onto the waste pile, unless what lies on it has a way of its own: a lock opens instead, and a bomb
    // is defused first. `finishMove` is the rest of the move, which must follow.
    virtual bool HasOwnWay() const { return false; }
    virtual bool IsFree() const { return true; }  // else a tap does nothing yet
    virtual Task<> Leave(std::function<void()> finishMove);
};
