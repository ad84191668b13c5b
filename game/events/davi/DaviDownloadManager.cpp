#include "game/events/davi/DaviDownloadManager.h"

#include <fmt/format.h>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/time/Wait.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/LayoutCheck.h"
#include "game/board/LevelLayout.h"
#include "game/content/DownloadConfig.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Experiments.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/DaviDailyPuzzleLevels.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

COMPONENT(DaviDownloadManager);

using Pack = DaviDownloadManager::Pack;

namespace {

List<Shared<Pack>> Packs() {
    const Ref<FirebaseConfig>& config = FirebaseConfig::Instance;
    return config && config->FirebaseStaticData ? config->FirebaseStaticData->DaviDailyPuzzles : List<Shared<Pack>>();
}

Shared<Pack> PackOf(int level) {
    for (const Shared<Pack>& pack : Packs())
        if (pack->start <= level && level <= pack->end) return pack;
    return nullptr;
}

Task<> Fetch(Pack pack, const char* verb, const char* tag) {
    const auto isThere = std::make_shared<std::optional<bool>>();
    DownloadConfig::Instance->DownloadAndExtract_Davi_Levels(pack.url, [isThere](bool success) { *isThere = success; });
    while (!*isThere) co_await NextFrame();
    if (**isThere)
        DaviDownloadManager::SaveLevelPackageVersion(pack);
    else
        AnalyticsSDK::LogException(std::runtime_error(fmt::format("Failed to {} levels {}-{}", verb, pack.start, pack.end)), tag);
}

}

void DaviDownloadManager::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

std::string DaviDownloadManager::ReadLevel(int level) try {
    const std::string text = FileSystemManager::DecryptFile(
        Files::Inside(Constants::ABTestVariables::DaviDayoutLevels::LevelsFolderName, fmt::format("Level_{}.dat", level)));
    if (text.empty()) return "";
    if (const std::string fault = FaultOfDogPuzzle(*FromJson<MAP>(text).data); !fault.empty()) throw std::runtime_error(fault);
    return text;
} catch (const std::exception& problem) {
    Log::Warn("Puzzle {} can't be played: {}", level, problem.what());
    return "";
}

std::string DaviDownloadManager::GetLevelPackageVersionKey(const Pack& pack) {
    return fmt::format("DaviLevelPackage_{}_{}_{}", pack.start, pack.end, pack.version);
}

void DaviDownloadManager::SaveLevelPackageVersion(const Pack& pack) {
    Preferences::SetInt(GetLevelPackageVersionKey(pack), pack.version);
}

void DaviDownloadManager::StartDownloadDaviLevels() try {
    if (!ExperimentHelper::IsDaviDailyPuzzleEnabled() || Packs().empty()) return;
    if (ServerDataConfig::CurrentLevelIndex() < NORMAL_LEVEL_GATE || !NetworkData::IsInternetConnection()) return;
    Run(InitializeDownloads());
    Log::Info("Davi_Download_manager: Started Davi level download initialization");
} catch (...) {
    AnalyticsSDK::LogException("DaviDownloadManager.Start");
}

Task<> DaviDownloadManager::InitializeDownloads() {
    for (int attempt = 1; attempt <= MAX_RETRY_ATTEMPTS; attempt++) {
        if (!Packs().empty()) co_return DownloadAndUpdateDaviLevels();
        AnalyticsSDK::LogActivityEvent(
            Constants::AnalyticsEvents::DEV_EVENT,
            {.kingdom = "InitializeDownloads", .phylum = "attempt failed", .analyticsClass = std::to_string(attempt)});
        co_await Seconds(RETRY_DELAY_SECONDS);
    }
}

void DaviDownloadManager::DownloadAndUpdateDaviLevels() {
    constexpr auto tag = "DaviDownloadManager.DownloadAndUpdateDaviLevels";
    try {
        const int level = ServerDataConfig::CurrentDaviLevelIndex();
        const Shared<Pack> current = PackOf(level);
        const bool isNextDue = current && level - current->start >= DOWNLOAD_TRIGGER_LEVEL;
        for (const Shared<Pack>& pack : Packs()) {
            if (pack->url.empty() || Preferences::Has(GetLevelPackageVersionKey(*pack))) continue;
            const bool isReached = pack->start <= level;
            if (isReached || (isNextDue && pack->start == current->end + 1)) Run(Fetch(*pack, "download", tag));
        }
    } catch (...) {
        AnalyticsSDK::LogException(tag);
    }
}

Running DaviDownloadManager::TryRedownloadCurrentLevel(int overrideLevel) {
    constexpr auto tag = "DaviDownloadManager.TryRedownloadCurrentLevel";
    try {
        const Shared<Pack> pack = PackOf(overrideLevel >= 1 ? overrideLevel : ServerDataConfig::CurrentDaviLevelIndex());
        // Without an address nothing comes, and the version must not count as being there.
        if (Instance && pack && !pack->url.empty()) return Instance->Run(Fetch(*pack, "re-download", tag));
    } catch (...) {
        AnalyticsSDK::LogException(tag);
    }
    return {};
}
