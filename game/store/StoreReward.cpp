#include "game/store/StoreReward.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ObjectPoolManager.h"

// Cells of the store are taken apart by other screens.
ENLIST(ObjectPoolManager::Damages, [](const SceneObject& object, std::string_view poolKey) {
    return poolKey == Constants::PoolKeys::STORE_REWARD && !(object.Get<StoreReward>() && object.ChildCount() > 0);
});
