#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

// Fetches the content that is not part of the app: castle areas, level packs, event art.
class DownloadConfig : public Component {
public:
    static inline Ref<DownloadConfig> Instance;
    static inline Event<float> DownloadingAction;  // how far a download has come
    static inline Event<int> OnDownloadComplete;

    void LoadData() { NotBuiltYet(); }
    void ResetLoginData() { NotBuiltYet(); }
};
