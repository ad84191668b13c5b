#include "game/content/DownloadConfig.h"

#include "game/foundation/Enlist.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AssetBundles.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"

COMPONENT(DownloadConfig);

ENLIST(ServerConfig::OnClearDownloads, DownloadConfig::ClearDownloads);
ENLIST(FirebaseConfig::OnRestored, [] {
    if (DownloadConfig::Instance && DownloadConfig::Instance->ShouldRestoreAreaRewards)
        DownloadConfig::Instance->RestoreRewards();
});

void DownloadConfig::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    ServerConfig::Instance->OnDownloadAvailable();
}

void DownloadConfig::OnStart() {
    FirebaseConfig& config = *FirebaseConfig::Instance;
    const auto& current = Constants::AssetBundles::assetBundleData();
    for (FirebaseData::Bundle& area : config.AssetBundleData->Areas) {
        const auto found = current.find(static_cast<int>(area.BundleID));
        if (found == current.end()) continue;
        area.BundleURL = found->second.BundleUrl;
        area.BundleVersion = found->second.BundleVersion;
    }
    config.SetAssetBundleDataCopy(*config.AssetBundleData);
}

// Until areas are downloaded, the game doesn't wait for them.
void DownloadConfig::DownloadCurrentArea() {
    NotBuiltYet();
    Action();
}
