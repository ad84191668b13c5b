#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/playerdata/remoteconfig/Bundles.h"

namespace FirebaseData {

struct BundleDetails {
    std::string BundleName;
    int AreaId = 0;
    std::string KnownAlias;
    int BundleIndex = 0;  // the area's place in the castle
    int TotalTasks = 0;

    // The area's icons in the gallery, as paths of sprites
    std::string GetDisableSprite() const { return IconPath("_disable"); }
    std::string GetEnableSprite() const { return IconPath("_enable"); }
    std::string GetCompleteSprite() const { return IconPath("_complete"); }

    FIELDS(BundleName, AreaId, KnownAlias, BundleIndex, TotalTasks)

private:
    std::string IconPath(const char* state) const { return "AreaIcons/" + std::to_string(AreaId) + state; }
};

struct Bundle {
    Bundles BundleID = Bundles::Castle;
    BundleDetails BundleData;
    int BundleVersion = 0;
    std::string BundleURL;

    FIELDS(BundleID, BundleData, BundleVersion, BundleURL)
};

// The castle areas in the order in which they are restored.
struct AssetBundleData {
    List<Bundle> Areas;
    List<Bundle> Levels;

    FIELDS(Areas, Levels)
};

struct AssetBundleVersion {
    Bundles BundleID = Bundles::Castle;
    int BundleActiveVersion = 0;

    FIELDS(BundleID, BundleActiveVersion)
};

struct Versions {
    List<AssetBundleVersion> BundleVersions;

    FIELDS(BundleVersions)
};

}
