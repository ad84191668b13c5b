#pragma once

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

namespace FirebaseData {
struct AssetBundleData;
struct StaticRemoteData;
}

// Holds the remote game config and the list of castle areas for the whole run.
class FirebaseConfig : public Component {
public:
    static inline Ref<FirebaseConfig> Instance;

    Shared<FirebaseData::StaticRemoteData> FirebaseStaticData;
    Shared<FirebaseData::AssetBundleData> AssetBundleData;
    bool IsGameActivated = false;  // a player record was loaded or made in this run

private:
    void OnCreate() override;
};
