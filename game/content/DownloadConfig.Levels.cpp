#include "game/content/DownloadConfig.h"

#include <algorithm>
#include <filesystem>

#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Names.h"
#include "engine/data/Packing.h"
#include "engine/net/Http.h"
#include "engine/time/Workers.h"
#include "game/content/DownloadReports.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/LevelPacks.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Experiments.h"
#include "game/foundation/constants/Files.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/ServerDataConfig.h"

using namespace Constants;
namespace Levels = ABTestVariables::LevelDataManipulation;
namespace LifeCycle = AnalyticsEvents::DownloadLifeCycle;

static constexpr size_t MostBytesUnpacked = 64 << 20;  // more than all levels together

bool DownloadConfig::IsLevelDownloadRequired() try {
    const int level = ServerDataConfig::CurrentLoadLevelIndex();
    return !ExperimentHelper::GetLevelZipUrlForDownload(level).empty() && ExperimentHelper::GetLevelData(level).empty();
} catch (const CipherError&) {
    return true;  // its file is damaged
} catch (...) {
    AnalyticsSDK::LogException("DownloadConfig.CheckIfAnyDownloadRequired.Levels");
    return false;
}

static Task<> Tell(Task<bool> download, DownloadConfig::Done onComplete) {
    const bool isThere = co_await std::move(download);
    if (onComplete) onComplete(isThere);
}

void DownloadConfig::DownloadAndExtractLevels(std::string zipFileUrl, Done onComplete) {
    Run(Tell(DownloadPack(std::move(zipFileUrl), Levels::LevelsFolderName, nullptr), std::move(onComplete)));
}

void DownloadConfig::DownloadAndExtract_Davi_Levels(std::string zipFileUrl, Done onComplete) {
    Run(Tell(DownloadPack(std::move(zipFileUrl), ABTestVariables::DaviDayoutLevels::LevelsFolderName, nullptr),
             std::move(onComplete)));
}

ENLIST(ExperimentHelper::OnLevelPackWanted, [](std::string address, DownloadConfig::Done done) {
    if (!DownloadConfig::Instance) return done(false);
    DownloadConfig::Instance->DownloadAndExtractLevels(std::move(address), std::move(done));
});

// The start may need the very pack that the economy has just asked for: both wait for one download.
Task<bool> DownloadConfig::DownloadPack(std::string zipFileUrl, std::string folderName, Progress onProgress) {
    if (zipFileUrl.empty()) co_return true;
    Shared<PackDownload>& known = packs_[folderName + " " + zipFileUrl];
    if (!known || !known->Work) {
        known = MakeShared<PackDownload>();
        known->Work =
            Run(Tell(FetchPack(zipFileUrl, folderName, [pack = known.Get()](float progress) { pack->Progress = progress; }),
                     [pack = known.Get()](bool isThere) { pack->IsThere = isThere; }));
    }
    const Shared<PackDownload> pack = known;
    while (pack->Work) {
        if (onProgress) onProgress(pack->Progress);
        co_await NextFrame();
    }
    co_return pack->IsThere;
}

static void LogLevelDownloadLifecycleEvent(const char* eventName, const std::string& id) {
    AnalyticsSDK::LogActivityEvent(eventName, {.kingdom = AnalyticsConstants::Experiment::CONTENT, .family = id});
}

Task<bool> DownloadConfig::FetchPack(std::string zipFileUrl, std::string folderName, Progress onProgress) {
    const std::string id = AnalyticsSDK::NowText();
    LogLevelDownloadLifecycleEvent(LifeCycle::STARTED, id);
    const HttpCall call = Http::Send({.Url = zipFileUrl, .TimeoutSeconds = double(API::TIMEOUT_IN_SECONDS)});
    HttpAnswer answer = co_await call.Follow(onProgress);
    if (!answer) {
        Log::Warn("The level pack {} didn't arrive: {}", zipFileUrl, answer.Error);
        co_return false;
    }
    const Gate::Pass pass = co_await extractions_.Enter();  // two packs may hold the same level
    std::string needed = Levels::GetLevelFileName(ServerDataConfig::CurrentLoadLevelIndex());
    std::function<bool()> extract = [zip = std::move(answer.Text), folderName, needed = std::move(needed)] {
        return ExtractZipFromBytes(zip, folderName, needed);
    };
    const bool isExtracted = co_await OnWorker(std::move(extract));
    LogLevelDownloadLifecycleEvent(isExtracted ? LifeCycle::COMPLETED : LifeCycle::FAILED, id);
    co_return isExtracted;
}

bool DownloadConfig::ExtractZipFromBytes(const std::string& zipData, const std::string& folderName,
                                         const std::string& needed) try {
    List<ZipEntry> entries = Unzip(zipData, MostBytesUnpacked);
    for (ZipEntry& entry : entries) std::ranges::replace(entry.Name, '\\', '/');
    std::ranges::stable_partition(entries,
                                  [&](const ZipEntry& entry) { return std::filesystem::path(entry.Name).filename() == needed; });
    for (const auto& [name, content] : entries) {
        const std::filesystem::path entry = name;
        if (!entry.has_filename()) continue;
        const std::string file = Files::Inside(folderName, entry.stem().string() + File::Extention::DAT);
        if (entry.filename() == needed) {
            if (!FileSystemManager::TryEncryptStringToFile(file, content)) return false;
        } else if (SameIgnoringCase(entry.extension().string(), File::Extention::JSON)) {
            FileSystemManager::EncryptStringToFile(file, content);
        } else {
            Files::WriteIfRoom(file, content);
        }
    }
    return !entries.empty();
} catch (const std::exception& error) {
    Log::Warn("A level pack is of no use, or only in part: {}", error.what());
    return false;
}
