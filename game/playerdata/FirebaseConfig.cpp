#include "game/playerdata/FirebaseConfig.h"

#include "game/playerdata/remoteconfig/AssetBundleData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

COMPONENT(FirebaseConfig);

void FirebaseConfig::OnCreate() {
    Instance = this;
    FirebaseStaticData = MakeShared<FirebaseData::StaticRemoteData>();
    AssetBundleData = MakeShared<FirebaseData::AssetBundleData>();
}
