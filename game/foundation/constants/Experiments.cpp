/*
 * Turns experiment slugs, level numbers and the configured pack address into file paths and
 * download addresses, without opening a file or keeping any state.
 */
#include "game/foundation/constants/Experiments.h"

#include <fmt/format.h>

#include "game/foundation/Settings.h"
#include "game/foundation/constants/Files.h"

namespace Constants::ABTestVariables {

std::vector<std::string> Experiment::DefaultFilePaths() const {
    const std::string folder = "ABTestDefaults/";
    // The usual pair, control first: daily_bonus gives ABTestDefaults/daily_bonus_control and
    // ABTestDefaults/daily_bonus_variantA, with no file extension.
    if (!Defaults[0]) return {folder + Slug + "_control", folder + Slug + "_variantA"};
    std::vector<std::string> paths;
    // Unused slots are null and skipped, so remote_config_v3 yields a single path.
    for (const char* file : Defaults)
        if (file) paths.push_back(folder + file);
    return paths;
}

namespace LevelDataManipulation {

// The setting level_pack_address has to end in a slash, as none is added before the path.
std::vector<std::string> latestZipUrls() {
    std::vector<std::string> urls;
    for (const char* path :
         {"release-1.39/HMX-1.39_1-50_v5.zip", "release-1.40/HMX-1.40_51-100.zip", "release-1.40/HMX-1.40_101-150.zip",
          "release-1.39/HMX-1.39_151-200_v5.zip", "release-1.39/HMX-1.39_201-250_v5.zip", "release-1.40/HMX-1.40_251-300.zip",
          "release-1.40/HMX-1.40_301-350.zip", "release-1.40/HMX-1.40_351-400.zip", "release-1.40/HMX-1.40_401-450.zip",
          "release-1.40/HMX-1.40_451-500.zip", "release-1.40/HMX-1.40_501-550.zip", "release-1.40/709.zip",
          "release-1.40/889.zip", "release-1.62/6299.zip", "release-1.80/103_Fix.zip", "release-1.85/9979_Fix.zip"})
        urls.push_back(Settings::Text("level_pack_address") + path);
    return urls;
}

std::string GetLevelFileName(int currentLevel) { return fmt::format("Level_{}.json", currentLevel); }

// Level 7 becomes /Levels/Level_7.dat before it goes to File::GetFilePath.
std::string GetLevelFilePath(int currentLevel) {
    return File::GetFilePath(fmt::format("/{}/Level_{}.dat", LevelsFolderName, currentLevel));
}

}

}
