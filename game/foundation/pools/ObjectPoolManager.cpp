/*
 * Keeps spare copies of template objects by key and lends them out. A request takes a spare or
 * clones a new one, resets it, places it, switches it on and only then tells its IPoolables. A
 * return tells them first, then switches the object off, resets it and keeps it as a spare, or
 * destroys it when the pool is full. Objects on loan aren't recorded, so they must come back under
 * the key they were taken with. Deferred returns wait in one list that a coroutine empties at the
 * end of the frame.
 */
#include "game/foundation/pools/ObjectPoolManager.h"

#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/motion/Particles.h"
#include "game/foundation/Persist.h"
#include "game/foundation/pools/IPoolable.h"
#include "game/foundation/pools/LoopingParticleProxy.h"
#include "game/foundation/pools/ParticleEffectProxy.h"
#include "game/foundation/pools/PoolReport.h"
#include "game/foundation/pools/ResettableHierarchy.h"

COMPONENT(ObjectPoolManager);

void ObjectPoolManager::OnCreate() try {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    pooledObjects = SceneObject::Create("PooledObjects", Object());
    nursery = SceneObject::Create("Nursery", Object());
    // Switched off before the first pool is filled, since Make relies on clones being inactive
    // from the start.
    nursery->SetActive(false);
    for (const PoolConfig& config : poolConfigsList.Get()) {
        CreatePool(config.poolKey, Templates::Find(config.path), config.initialSize, config.maxSize);
        PreWarmPool(config.poolKey, config.initialSize);
    }
    Run(ReturnDeferred());
} catch (...) {
    ReportPoolFailure("Awake");
}

void ObjectPoolManager::OnDestroy() {
    if (Instance == this) ClearAllPools();
}

// The pointer leads into a std::list, so it stays good while other pools are added or removed,
// until its own pool is cleared.
const ObjectPoolManager::Pool* ObjectPoolManager::Find(std::string_view poolKey) const {
    const auto pool = std::ranges::find(pools, poolKey, &Pool::key);
    return pool == pools.end() ? nullptr : &*pool;
}

void ObjectPoolManager::CreatePool(const std::string& poolKey, Ref<SceneObject> source, int initialSize, int maxSize) try {
    // The first pool of a key wins: a second call changes neither its template nor its sizes.
    if (Find(poolKey) || !source || poolKey.empty()) return;
    pools.push_back({poolKey, source, initialSize, maxSize, SceneObject::Create("Pool_" + poolKey, pooledObjects), {}});
} catch (...) {
    ReportPoolFailure("CreatePool");
}

Ref<SceneObject> ObjectPoolManager::Make(const Pool& pool) try {
    // The clone is switched off itself before it leaves the nursery, or the move below the holder
    // could enable it. The proxies are marked while it is still off, so that their first enable
    // counts as a real use.
    const Ref<SceneObject> object = SceneObject::Clone(*pool.source, nursery);
    object->SetActive(false);
    object->SetParent(pool.holder, false);
    for (const Ref<ParticleEffectProxy>& proxy : object->GetAllBelow<ParticleEffectProxy>()) proxy->MarkPoolInstantiated();
    for (const Ref<LoopingParticleProxy>& proxy : object->GetAllBelow<LoopingParticleProxy>()) proxy->MarkPoolInstantiated();
    Ref<ResettableHierarchy> memory = object->Get<ResettableHierarchy>();
    if (!memory) memory = object->Add<ResettableHierarchy>();
    memory->SetPoolKey(pool.key);
    // Captured after the move and the switching off, so every later reset brings the object back
    // inactive and below the holder.
    memory->CaptureSnapshot(pool.source.Get());
    return object;
} catch (...) {
    ReportPoolFailure("CreatePooledObject");
    return nullptr;
}

void ObjectPoolManager::PreWarmPool(const std::string& poolKey, std::optional<int> count) try {
    Pool* pool = Find(poolKey);
    if (!pool || !pool->source) return;
    // Only spares count, not objects on loan: with 3 spares and a count of 5, two are made. New
    // ones pass through Release, so an IPoolable can hear OnReturnedToPool before it was ever
    // retrieved, and those above maxSize are destroyed again.
    const int missing = count.value_or(pool->initialSize) - static_cast<int>(pool->objects.size());
    for (int i = 0; i < missing; ++i) {
        const Ref<SceneObject> object = Make(*pool);
        if (!object) return;
        Release(*pool, object);
    }
} catch (...) {
    ReportPoolFailure("PreWarmPool");
}

// The template of this key, or else of the first key that contains it or is contained in it: "Coins" finds "CardMatchCoins".
Ref<SceneObject> ObjectPoolManager::FindSource(std::string_view poolKey) const {
    if (const Pool* own = Find(poolKey); own && own->source) return own->source;
    for (const Pool& pool : pools)
        if (pool.source && (pool.key.find(poolKey) != std::string::npos || poolKey.find(pool.key) != std::string::npos))
            return pool.source;
    return nullptr;
}

// IPoolable isn't a Component, so the components are gone through and asked one by one.
template <class Call>
static void ForPoolables(const SceneObject& object, Call call) {
    for (const Ref<Component>& component : object.GetAllBelow<Component>())
        if (auto* poolable = dynamic_cast<IPoolable*>(component.Get())) call(*poolable);
}

Ref<SceneObject> ObjectPoolManager::GetFromPool(const std::string& poolKey, Ref<SceneObject> parent,
                                                std::optional<Vector3> position, std::optional<Vector3> rotation) try {
    // The 5 is only stored as the default for PreWarmPool; nothing is made ahead here, and this
    // request clones its own object.
    if (!Find(poolKey)) CreatePool(poolKey, FindSource(poolKey), 5, 50);
    Pool* pool = Find(poolKey);
    if (!pool) return nullptr;
    if (!pool->source && !(pool->source = FindSource(poolKey))) return nullptr;

    Ref<SceneObject> object;
    // A spare may have been destroyed from elsewhere and left an empty reference; such entries are
    // dropped until a living one turns up or the list is empty.
    while (!object && !pool->objects.empty()) {
        object = pool->objects.back();
        pool->objects.pop_back();
    }
    if (!object && !(object = Make(*pool))) return nullptr;
    // The reset must come before the placing, because it puts back the captured parent, position
    // and inactive state.
    if (const Ref<ResettableHierarchy> memory = object->Get<ResettableHierarchy>()) memory->ResetNow();
    if (parent) object->SetParent(parent, false);
    if (position) object->SetLocalPosition(*position);
    if (rotation) object->SetAngles(*rotation);
    object->SetActive(true);
    ForPoolables(*object, [](IPoolable& component) { component.OnRetrievedFromPool(); });
    return object;
} catch (...) {
    ReportPoolFailure("GetFromPool");
    return nullptr;
}

// Without a ResettableHierarchy an object couldn't be brought back to its first state, so it is no
// use as a spare.
static bool IsWhole(const SceneObject& object, std::string_view poolKey) {
    return object.Get<ResettableHierarchy>() && !ObjectPoolManager::Damages.Any(object, poolKey);
}

void ObjectPoolManager::ReturnToPool(const std::string& poolKey, Ref<SceneObject> object) try {
    if (!object) return;
    Pool* pool = Find(poolKey);
    if (pool && pool->source && IsWhole(*object, poolKey))
        Release(*pool, object);
    else
        SceneObject::Destroy(object);
} catch (...) {
    ReportPoolFailure("ReturnToPool");
}

void ObjectPoolManager::Release(Pool& pool, Ref<SceneObject> object) {
    ForPoolables(*object, [](IPoolable& component) { component.OnReturnedToPool(); });
    // A component may have destroyed the object in its OnReturnedToPool.
    if (!object) return;
    object->SetActive(false);
    if (const Ref<ResettableHierarchy> memory = object->Get<ResettableHierarchy>()) memory->ResetNow();
    object->SetParent(pool.holder, false);
    // With a maxSize of 50, an object that finds 49 spares is kept as the 50th, and the next one
    // is destroyed. With 0, all are kept.
    if (pool.maxSize < 1 || static_cast<int>(pool.objects.size()) < pool.maxSize)
        pool.objects.push_back(object);
    else
        SceneObject::Destroy(object);
}

void ObjectPoolManager::ReturnToPoolDeferred(const std::string& poolKey, Ref<SceneObject> object) try {
    if (!object) return;
    if (const Ref<Particles> particles = object->GetBelow<Particles>()) particles->StopAndClear();
    deferredReturns.push_back({poolKey, object});
} catch (...) {
    ReportPoolFailure("ReturnToPoolDeferred");
}

Task<> ObjectPoolManager::ReturnDeferred() {
    while (true) {
        co_await EndOfFrame();
        while (!deferredReturns.empty()) {
            // Copied and removed before the return, because OnReturnedToPool may add further
            // entries to the list. Those are handled in the same pass.
            const DeferredReturn last = deferredReturns.back();
            deferredReturns.pop_back();
            ReturnToPool(last.poolKey, last.object);
        }
    }
}

bool ObjectPoolManager::PoolExists(std::string_view poolKey) const { return Find(poolKey); }

int ObjectPoolManager::SpareCount(std::string_view poolKey) const {
    const Pool* pool = Find(poolKey);
    return pool ? static_cast<int>(pool->objects.size()) : 0;
}

// Objects on loan are left alone. When they come back and their key has no pool any more,
// ReturnToPool destroys them.
void ObjectPoolManager::Clear(Pool& pool) {
    for (const Ref<SceneObject>& object : pool.objects)
        if (object) SceneObject::Destroy(object);
    SceneObject::Destroy(pool.holder);
}

void ObjectPoolManager::ClearPool(const std::string& poolKey) try {
    Pool* pool = Find(poolKey);
    if (!pool) return;
    Clear(*pool);
    pools.remove_if([pool](const Pool& one) { return &one == pool; });
} catch (...) {
    ReportPoolFailure("ClearPool");
}

void ObjectPoolManager::ClearAllPools() try {
    for (Pool& pool : pools) Clear(pool);
    pools.clear();
} catch (...) {
    ReportPoolFailure("ClearAllPools");
}
