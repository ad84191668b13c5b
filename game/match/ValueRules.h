#pragma once

#include "engine/data/List.h"
#include "engine/scene/Ref.h"

class Card;

// What the rules for card values weigh: how far the level has come, what lies open, and chance.
namespace ValueRules {

float TableLeft();   // the share of cards still on the table
float TalonLeft();   // and in the talon
float StreakPart();  // how full the streak meter is
int PossibleStreak();
bool IsWasteWild();
bool IsStreakReached();
bool IsBombActive();

// A new number below `numbers` each time; its rest.
int Draw(int numbers, int divisor);

// King and Ace are neighbours.
inline int Below(int rank) { return rank == 1 ? 13 : rank - 1; }
inline int Above(int rank) { return rank == 13 ? 1 : rank + 1; }

// The open table cards as seen from one card: the ranks in rising order.
struct OpenRanks {
    List<int> matching, others;
    explicit OpenRanks(const Card& seenFrom);
};

List<int> AllRanksBut(const List<int>& excluded);

void SetRank(Card& card, int rank, const char* rule);

}
