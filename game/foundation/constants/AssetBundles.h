#pragma once

#include <map>
#include <string>

// Where each castle area is downloaded from, and which version of it is current.
namespace Constants::AssetBundles {

struct AssetBundle {
    std::string BundleUrl;
    int BundleVersion = 0;
};
// By the number of the area's bundle. An area that isn't here keeps the address of the game's own area list.
const std::map<int, AssetBundle>& assetBundleData();

struct BundleData {
    int areaId = 0;
    std::string bundleUrl;
    int bundleVersion = 0;
    std::string bundleName;
};
// The first fifteen areas by their number, for old saves that know no area id
const std::map<int, BundleData>& areaNumberBundleMapping();

}
