#include "game/content/DownloadConfig.h"

#include "engine/content/Bundle.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AssetBundles.h"
#include "game/foundation/constants/Experiments.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"

COMPONENT(DownloadConfig);

ENLIST(FirebaseConfig::OnRestored, [] {
    if (DownloadConfig::Instance) DownloadConfig::Instance->RestoreRewards();
});

void DownloadConfig::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    Bundle::DropLeftovers();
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

// ---- What the player can't go on without ----

bool DownloadConfig::CheckIfAnyDownloadRequired() { return CheckIfAreaDownloadRequired() || IsLevelDownloadRequired(); }

namespace {

// One of the two downloads behind the bar
struct Half {
    float Progress = 0;
    bool IsThere = false;

    Task<> Await(Task<bool> download) {
        IsThere = co_await std::move(download);
        if (IsThere) Progress = 1;
    }
};

}

Task<bool> DownloadConfig::DownloadAndTrackProgress(std::string zipFileUrl, int areaIndex, bool shouldSetToCurrentArea,
                                                    Progress onProgress) {
    ShownArea shown = AreaOnScreen();
    if (shown.Number < 1) shown.Number = areaIndex - 1;
    Half area, levels;
    const auto tell = [&] {
        if (onProgress) onProgress(0.8f * area.Progress + 0.2f * levels.Progress);
    };
    const Progress ofArea = [&](float progress) { area.Progress = progress, tell(); };
    const Progress ofLevels = [&](float progress) { levels.Progress = progress, tell(); };
    co_await All(
        levels.Await(DownloadPack(zipFileUrl, Constants::ABTestVariables::LevelDataManipulation::LevelsFolderName, ofLevels)),
        area.Await(CacheNextAreaRoutine(areaIndex, shown, nullptr, ofArea, shouldSetToCurrentArea)));
    tell();
    const bool isLevelThere = levels.IsThere || !IsLevelDownloadRequired();  // even if the pack has come only in part
    const bool isAreaNeeded = shouldSetToCurrentArea;                        // the next one can wait
    co_return isLevelThere && (area.IsThere || !isAreaNeeded);
}
