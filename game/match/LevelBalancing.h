#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"

// For developers who balance a level: what the open cards of the table have to offer, as ranks.
class LevelBalancing : public Component {
public:
    static inline Ref<LevelBalancing> Instance;

    void Analyse();

    List<int> TotalCardIndex;
    List<int> DuplicateCardIndex, TripleCardIndex;  // shown a second time, and more often
    List<int> SortIndex;                            // each once, in rising order
    List<List<int>> SequenceIndices;                // runs of neighbours among these
    List<int> MatchCards, NonMatchCards;            // what could be played on some card, and what on none

private:
    void OnCreate() override;
};
