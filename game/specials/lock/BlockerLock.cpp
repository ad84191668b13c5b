#include "game/specials/lock/BlockerLock.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/hud/Movements.h"
#include "game/specials/lock/Locks.h"
#include "game/specials/lock/TrapLock.h"

static constexpr float FillEachFrame = 0.04f;

static Task<> LockAnim(Ref<SceneObject> border, Ref<Image> first, Ref<Image> second) {
    first->SetAmount(0);
    second->SetAmount(0);
    border->SetActive(true);
    for (Ref<Image> half : {first, second}) {
        for (float amount = 0.01f; amount <= 1; amount += FillEachFrame) {
            half->SetAmount(amount);
            co_await NextFrame();
        }
        half->SetAmount(1);
    }
}

static Task<> UnlockAnim(Ref<SceneObject> border, Ref<Image> first, Ref<Image> second) {
    for (Ref<Image> half : {second, first}) {
        for (float amount = 1; amount > 0; amount -= FillEachFrame) {
            half->SetAmount(amount);
            co_await NextFrame();
        }
        half->SetAmount(0);
    }
    SceneObject::Destroy(border);
}

static Task<> LeafScaleAnim(Ref<SceneObject> leaf) {
    leaf->SetScale(0);
    leaf->SetActive(true);
    co_await ScaleTo(leaf, 1, 0.25);
}

Task<> BlockerLock::BlockerCardLockAnim() {
    if (!Border) {
        Border = card->Wear("Specials/BlockerLock");
        BlockerLock_1 = Border->Find("BlockerLock_1")->Get<Image>();
        BlockerLock_2 = Border->Find("BlockerLock_2")->Get<Image>();
        BlockerLockCounterDisplay = Border->Find("BlockerLockCounterDisplay");
        for (SceneObject* leaf : Border->Find("Leaves")->Children()) Leaves.Add(leaf);
    }
    co_await LockAnim(Border, BlockerLock_1, BlockerLock_2);
    for (int leaf = LeafIndex; leaf < Leaves.Count(); leaf++) Run(LeafScaleAnim(Leaves[leaf]));
    BlockerLockCounterDisplay->SetScale(0);
    co_await Seconds(0.25);
    BlockerLockCounterDisplay->SetActive(true);
    Movements::Object_Bounce_Anim(BlockerLockCounterDisplay);
}

void BlockerLock::ConertBlockCardIntoLockCard() {
    Special::On<TrapLock>(*card).Show();
    SceneObject::Destroy(Border);
    TakeOff();
}

void BlockerLock::BlockerCardUnlock() {
    Locks::StandStill(*card);
    card->Run(UnlockAnim(Border, BlockerLock_1, BlockerLock_2));
    TakeOff();
}

Task<> BlockerLock::Leave(std::function<void()> finishMove) {
    Locks::Instance->Open(card, finishMove);
    co_return;
}
