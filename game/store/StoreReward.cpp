#include "game/store/StoreReward.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/foundation/pools/ResettableHierarchy.h"
#include "game/rewards/RewardHelper.h"
#include "game/store/PackTexts.h"

COMPONENT(StoreReward);

// Cells of the store are taken apart by other screens.
ENLIST(ObjectPoolManager::Damages, [](const SceneObject& object, std::string_view poolKey) {
    return poolKey == Constants::PoolKeys::STORE_REWARD && !(object.Get<StoreReward>() && object.ChildCount() > 0);
});

void StoreReward::Setup(const PackItem& packItem) {
    RewardImage->SetSprite(RewardHelper::IconOf(packItem.name));
    RewardText->SetText(PackTexts::Count(packItem, PackTexts::Coins::Short));
}

void StoreReward::ReturnToPool() {
    const Ref<ResettableHierarchy> pooled = Get<ResettableHierarchy>();
    if (!pooled || pooled->PoolKey().empty() || !ObjectPoolManager::Instance) return SceneObject::Destroy(Object());
    ObjectPoolManager::Instance->ReturnToPool(pooled->PoolKey(), Object());
}

// The pool brings back places, sizes and pictures, but leaves texts as they are.
void StoreReward::OnRetrievedFromPool() {
    Object().SetScale(1);
    RewardText->SetAlpha(1);
}

void StoreReward::OnReturnedToPool() {
    StopAllBelow(Object());
    StopTasks();
}
