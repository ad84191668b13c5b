#pragma once

#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"
#include "game/events/shared/PackView.h"

// One pack on the treasure trail, with its price or "Free". All but the first are locked.
class EndlessTreasuresPopupPack : public PackView {
public:
    void Show(const EndlessPack& pack, bool isFirst);
    void SpawnLock();
    void DropLock();  // its turn comes, unless it can't be had any more
    Task<> PlayClaimed();

    void OnRewardButtonClick();
    void OnChestIconClick();

    EndlessPack Pack;
    Ref<Image> PackBG = InScene("Card");

private:
    bool IsPaidPackAfterEventEnd() const;

    Ref<Animator> RegularButtonClaimAnimator = InScene("Card");
    bool isFirst_ = false;
};
