#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Brings the dog's puzzles.
class DaviDownloadManager : public Component {
public:
    static inline Ref<DaviDownloadManager> Instance;

    void StartDownloadDaviLevels() { NotBuiltYet(); }
};
