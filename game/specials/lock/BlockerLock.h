#pragma once

#include "game/cards/Special.h"

class Image;

// A lock that throws a leaf with each move, which locks another card. After its last leaf it is a plain lock.
class BlockerLock : public Special {
public:
    Ref<SceneObject> Border, BlockerLockCounterDisplay;
    Ref<Image> BlockerLock_1, BlockerLock_2;  // the halves of its border
    List<Ref<SceneObject>> Leaves;
    int LeafIndex = 0;

    void BlockerLock_Card() { Run(BlockerCardLockAnim()); }
    void ConertBlockCardIntoLockCard();
    void BlockerCardUnlock();

private:
    bool HasOwnWay() const override { return true; }
    Task<> Leave(std::function<void()> finishMove) override;
    Task<> BlockerCardLockAnim();
};
