#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Brings the themes of the monthly pass.
class MonthlyPassDownloadManager : public Component {
public:
    static inline Ref<MonthlyPassDownloadManager> Instance;

    void CacheNextThemePackAsync() { NotBuiltYet(); }
};
