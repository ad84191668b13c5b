#pragma once

#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct IEvent;
struct IEventUserProgress;

// What the game asks of the server under the second protocol: where the player starts, and when rivals are added so that the top
// stays within reach but is never safe. The numbers are FirebaseData::VozudChallengeConfig.
namespace GroupGrowth {

// ---- The start ----
int GetStartPosition();
List<int> GetStartBands();
List<int> GetLevelBucketRange(const List<int>& boundaries, int level);

// ---- Growing ----
bool CanExpand(const IEvent& event, const Shared<IEventUserProgress>& progress);
bool IsExpandTriggered();
// How many rivals are added for one who has won much while the server didn't see it; 0 otherwise.
int OfflinePenalty(const Shared<IEventUserProgress>& progress);
int GetNumberOfExpansionSlots();
List<int> GetExpandBands();  // throws for limits that cross
List<int> GetValidRanks();

bool CanFetch(const IEvent& event);  // the standings are old enough to ask for again

}
