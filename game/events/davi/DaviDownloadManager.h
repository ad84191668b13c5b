#pragma once

#include <string>

#include "engine/scene/Component.h"

namespace FirebaseData {
struct DaviDailyPuzzleLevels;
}

// Brings the dog's puzzles, pack by pack, and remembers which versions are on the device. It lives as long as the app.
class DaviDownloadManager : public Component {
public:
    using Pack = FirebaseData::DaviDailyPuzzleLevels;

    static inline Ref<DaviDownloadManager> Instance;

    static constexpr int DOWNLOAD_TRIGGER_LEVEL = 15;  // so far into a pack, the next one is fetched
    static constexpr int NORMAL_LEVEL_GATE = 15;
    static constexpr int MAX_RETRY_ATTEMPTS = 3;
    static constexpr float RETRY_DELAY_SECONDS = 5;

    // The document of a puzzle. Empty when its file is missing, damaged or has no path: any match would solve such a one.
    static std::string ReadLevel(int level);

    void StartDownloadDaviLevels();
    // Below 1: the current one. It goes on by itself, and can be awaited.
    static Running TryRedownloadCurrentLevel(int overrideLevel);

    static std::string GetLevelPackageVersionKey(const Pack& pack);
    static void SaveLevelPackageVersion(const Pack& pack);

private:
    void OnCreate() override;

    Task<> InitializeDownloads();
    void DownloadAndUpdateDaviLevels();
};
