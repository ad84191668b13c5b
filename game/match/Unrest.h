#pragma once

#include <string>
#include <utility>

// All that is still under way on the table: a move that is being applied, cards in the air, and what follows from them by itself.
// Whoever asks how the player stands (has he a move left? may he take one back?) waits until there is none:
//   while (Unrest::Any()) co_await EndOfFrame();
// A kind of work has its line where it is done, with what it holds back. It goes on for as long as somebody has a Work of it:
//   static inline Unrest::Kind IsTrapCardAnimRunning{"IsTrapCardAnimRunning", Unrest::Play | Unrest::Taps};
//   ...
//   const Unrest::Work opening(IsTrapCardAnimRunning);
namespace Unrest {

enum Column : unsigned {
    Judgement = 1,    // Any: how the player stands isn't known yet
    Play = 2 | 1,     // the next move can't be made yet; cards that only land don't hold it
    Taps = 4,         // on cards
    Release = 8,      // whoever has finished can't let the player go on: BoardManager::EnablePlaying
    Undo = 16,        // UndoManager::CanPop
    Offers = 32,      // nothing is offered or sold in the level
    Leaving = 64,     // the pause, the store and the way home stay shut
    WasteCard = 128,  // it isn't in its place yet
    FirstMove = 256,  // the level isn't ready
};

class Kind {
public:
    // The name is the one that analytics know.
    Kind(const char* name, unsigned holds);
    Kind(const Kind&) = delete;

    operator bool() const { return works_ > 0; }
    const char* const Name;
    const unsigned What;

private:
    friend class Work;
    int works_ = 0;
};

// It may go on in another routine: give that a copy.
class Work {
public:
    explicit Work(Kind& kind) : kind_(kind) { ++kind_.works_; }
    Work(const Work& other) : Work(other.kind_) {}
    ~Work() { --kind_.works_; }

private:
    Kind& kind_;
};

bool Any();
bool HoldsPlay();
bool Holds(Column what);
std::string WhatHolds(Column what);  // the name of the first, or nothing
std::string Names();                 // for messages: " draw kite"

}
