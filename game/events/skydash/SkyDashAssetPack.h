#pragma once

#include <string>

// The sprites in which the regular ride and the XL one differ.
struct SkyDashAssetPack {
    std::string BG, Tree, Cloud, RegularPillar, EndPillar;

    // Those that lie in a folder under their own names
    static SkyDashAssetPack In(const std::string& folder) {
        return {folder + "/BG", folder + "/Tree", folder + "/Cloud", folder + "/RegularPillar", folder + "/EndPillar"};
    }
};
