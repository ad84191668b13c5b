#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Brings the albums of the stamp collection.
class StampCollectionDownloadManager : public Component {
public:
    static inline Ref<StampCollectionDownloadManager> Instance;

    void CacheNextCollectionPackAsync() { NotBuiltYet(); }
};
