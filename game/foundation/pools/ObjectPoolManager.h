#pragma once

#include <list>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/foundation/Enlist.h"

// Things that come and go all the time (coins in flight, reward icons, sparks) are made once and used again. Each kind has a pool
// under a key of Constants::PoolKeys; whatever comes out of it looks as it did when it was made. None of this ever throws.
//
// A scene can name pools that are filled at the start:
//   <ObjectPoolManager> <pool key="Coins" template="Effects/Coin" initialSize="3" maxSize="50"/> </ObjectPoolManager>
class ObjectPoolManager : public Component {
public:
    static inline Ref<ObjectPoolManager> Instance;
    static inline Reasons<const SceneObject&, std::string_view> Damages;  // that make an object no use to its pool any more

    // An empty pool, unless there is one. It keeps up to `maxSize` spare objects, any number below 1.
    void CreatePool(const std::string& poolKey, Ref<SceneObject> source, int initialSize, int maxSize);
    void PreWarmPool(const std::string& poolKey, std::optional<int> count = {});

    // Takes one out and shows it below `parent`. Without a pool of that key, one is made from a template of a similar key. None
    // when there is no such template.
    Ref<SceneObject> GetFromPool(const std::string& poolKey, Ref<SceneObject> parent = nullptr,
                                 std::optional<Vector3> position = {}, std::optional<Vector3> rotation = {});
    // What doesn't belong to the pool is destroyed.
    void ReturnToPool(const std::string& poolKey, Ref<SceneObject> object);
    // At the end of the frame: for an object that is being switched off right now.
    void ReturnToPoolDeferred(const std::string& poolKey, Ref<SceneObject> object);

    bool PoolExists(std::string_view poolKey) const;
    int SpareCount(std::string_view poolKey) const;
    void ClearPool(const std::string& poolKey);
    void ClearAllPools();

    struct PoolConfig {
        std::string poolKey;
        std::string path;  // of the template
        int initialSize = 10;
        int maxSize = 50;
        FIELDS((poolKey, Key("key")), (path, Key("template")), initialSize, maxSize)
    };
    Setting<List<PoolConfig>> poolConfigsList{"pool"};

private:
    struct Pool {
        std::string key;
        Ref<SceneObject> source;
        int initialSize, maxSize;
        Ref<SceneObject> holder;                // "Pool_Coins"
        std::vector<Ref<SceneObject>> objects;  // the spare ones, the last is taken next
    };
    struct DeferredReturn {
        std::string poolKey;
        Ref<SceneObject> object;
    };

    void OnCreate() override;
    void OnDestroy() override;

    const Pool* Find(std::string_view poolKey) const;
    Pool* Find(std::string_view poolKey) { return const_cast<Pool*>(std::as_const(*this).Find(poolKey)); }
    Ref<SceneObject> FindSource(std::string_view poolKey) const;
    Ref<SceneObject> Make(const Pool& pool);
    void Release(Pool& pool, Ref<SceneObject> object);
    void Clear(Pool& pool);
    Task<> ReturnDeferred();

    std::list<Pool> pools;  // in the order in which they were made
    std::vector<DeferredReturn> deferredReturns;
    Ref<SceneObject> pooledObjects;
    Ref<SceneObject> nursery;  // never active: what is made here doesn't come to life before it is taken
};
