#pragma once

#include <string>
#include <string_view>
#include <vector>

// All that is still under way on the table: a move that is being applied, cards in the air, and what follows from them by itself.
// Whoever asks how the player stands (has he a move left? may he take one back?) waits until there is none:
//   while (Unrest::Any()) co_await EndOfFrame();
// Each kind of work has its line where it is done, with what it holds back. There are three sorts:
//   static inline Unrest::Kind IsTrapCardAnimRunning{"IsTrapCardAnimRunning", Unrest::Play | Unrest::Taps};
//       goes on for as long as a routine has a Work of it:   const Unrest::Work opening(IsTrapCardAnimRunning);
//   Unrest::Phase IsBetweenSegments{"IsBetweenSegments", Unrest::Play | Unrest::Taps};
//       is begun by one routine and ended by another:        IsBetweenSegments = true;
//   static const Unrest::Kind flight{"flight", Unrest::Buttons, [] { return !ProcessConfig::Instance->MovingCards.empty(); }};
//       can be seen from something else
namespace Unrest {

enum Column : unsigned {
    Judgement = 1,       // Any: how the player stands isn't known yet
    Play = 2 | 1,        // the next move can't be made yet; cards that only land don't hold it
    Taps = 4,            // on cards
    Release = 8,         // whoever has finished can't let the player go on: BoardManager::EnablePlaying
    Undo = 16,           // UndoManager::CanPop
    Offers = 32,         // nothing is offered or sold in the level
    Leaving = 64,        // the pause, the store and the way home stay shut
    WasteCard = 128,     // it isn't in its place yet
    FirstMove = 256,     // the level isn't ready
    Blast = 512,         // a bomb that has run out lets it end before it goes off
    Buttons = 1024 | 1,  // all that ask ProcessConfig::IsBusy
};

class Kind {
public:
    // The name is the one that analytics know.
    Kind(const char* name, unsigned holds, bool (*isSeen)() = nullptr);
    Kind(const Kind&) = delete;
    ~Kind();

    operator bool() const { return works_ > 0 || (isSeen_ && isSeen_()); }
    int Count() const { return works_; }
    const char* const Name;
    const unsigned What;

protected:
    friend class Work;
    int works_ = 0;

private:
    bool (*const isSeen_)();
};

// It may go on in another routine: give that a copy. It ends before BoardManager::EnablePlaying is called, if it holds Release.
class Work {
public:
    explicit Work(Kind& kind) : kind_(kind) { ++kind_.works_; }
    Work(const Work& other) : Work(other.kind_) {}
    ~Work() { --kind_.works_; }

private:
    Kind& kind_;
};

// A member of its owner, with whom it ends at the latest. It isn't counted: whoever ends it does so for all.
class Phase : public Kind {
public:
    Phase(const char* name, unsigned holds) : Kind(name, holds) {}
    bool operator=(bool isOn) { return works_ = isOn; }
};

bool Any();
bool Holds(Column what);
std::vector<std::string_view> WhatHolds(Column what);  // their names
std::string Names();                                   // of all, for messages: " Is_Card_Draw flight"

}
