#pragma once

#include <optional>

#include "engine/data/List.h"
#include "engine/scene/Ref.h"
#include "game/match/Ranks.h"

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

using Ranks::Above;
using Ranks::Below;

// The open table cards as seen from one card: the ranks in rising order.
struct OpenRanks {
    List<int> matching, others;
    explicit OpenRanks(const Card& seenFrom);
};

// The rank with which a turned card goes on from the waste card: next to it and to an open card, or behind the run that the one
// open match begins. Nothing when there are more matches, when the card fits one of them already, or when no open card is near.
struct WayOn {
    enum Place { Below, Above, Behind } place;
    int rank;
    int runLength = 0;
};
std::optional<WayOn> FindWayOn(const Card& turned);

// Adds the run that goes on through the open cards from a rank, and the first rank after it: a card of any of these could be
// played.
void AddRun(List<int>& playable, List<int>& openRanks, int rank, Ranks::Step step);

List<int> AllRanksBut(const List<int>& excluded);

void SetRank(Card& card, int rank, const char* rule);

}

// What a rule may decide for a turned table card. To leave its value is the other choice.
namespace Turned {
void Best(const Ref<Card>& card);     // it goes on with the best run
void Short(const Ref<Card>& card);    // it extends a short run
void Useless(const Ref<Card>& card);  // it opens no play
void Unlike(const Ref<Card>& card);   // it repeats no open card
}

// And for a drawn one.
namespace Drawn {
void Best(const Ref<Card>& card);     // it starts the longest run
void Useful(const Ref<Card>& card);   // it matches some open card
void Useless(const Ref<Card>& card);  // it matches none
}
