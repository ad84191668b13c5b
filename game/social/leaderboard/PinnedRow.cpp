/*
 * Keeps the copy switched on while its row's index lies beyond the last visible one, checked at
 * each Turned.
 */
#include "game/social/leaderboard/PinnedRow.h"

#include "game/widgets/RecyclingList.h"

COMPONENT(PinnedRow);

void PinnedRow::StandInFor(Ref<RecyclingList> list, int index) {
    if (list_) list_->Turned.RemoveOf(this);
    list_ = list;
    index_ = index;
    if (list_) list_->Turned.Add(this, &PinnedRow::Follow);
    Follow();
}

void PinnedRow::Follow() { Object().SetActive(list_ && index_ > list_->LastVisibleIndex()); }
