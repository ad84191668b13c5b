/*
 * Sorts the ranks of the open table cards into lists that show what the table offers. Analyse
 * empties the old lists, gathers the ranks from the board, then derives the runs and the playable
 * ranks from SortIndex, so that list must be complete and in order first.
 */
#include "game/match/LevelBalancing.h"

#include <algorithm>

#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/AIManager.h"
#include "game/match/Ranks.h"

COMPONENT(LevelBalancing, Analyse);

void LevelBalancing::OnCreate() {
    if (Instance)
        SceneObject::Destroy(*this);
    else
        Instance = this;
}

void LevelBalancing::Analyse() {
    for (List<int>* list : {&TotalCardIndex, &DuplicateCardIndex, &TripleCardIndex, &SortIndex, &MatchCards, &NonMatchCards})
        list->clear();
    SequenceIndices.clear();
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards) {
        if (!AIManager::IsOpen(*card)) continue;
        // Four open cards of rank 5 go to SortIndex, DuplicateCardIndex and then twice to
        // TripleCardIndex, which can thus repeat a rank.
        int rank = card->Card_Number();
        (!SortIndex.Contains(rank)            ? SortIndex
         : !DuplicateCardIndex.Contains(rank) ? DuplicateCardIndex
                                              : TripleCardIndex)
            .Add(rank);
        TotalCardIndex.Add(rank);
    }
    std::ranges::sort(SortIndex);
    for (int rank : SortIndex) {
        // Ranks 2, 3, 4 and 8 give the runs 2-3-4 and 8.
        if (SequenceIndices.empty() || SequenceIndices.back().back() + 1 != rank) SequenceIndices.Add({});
        SequenceIndices.back().Add(rank);
    }
    for (int rank = 1; rank <= 13; ++rank) {
        bool isMatch = SortIndex.Contains(Ranks::Below(rank)) || SortIndex.Contains(Ranks::Above(rank));
        (isMatch ? MatchCards : NonMatchCards).Add(rank);
    }
}
