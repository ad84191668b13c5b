#include "game/experiments/LevelPacks.h"

#include <algorithm>
#include <map>

#include "engine/content/Content.h"
#include "engine/data/Files.h"
#include "engine/time/Running.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/NoBuyInEconomyValue.h"
#include "game/experiments/loading/Loader.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/constants/Resources.h"
#include "game/playerdata/ServerDataConfig.h"

using namespace Constants::ABTestVariables::LevelDataManipulation;

namespace ExperimentHelper {

static bool ComesWithTheGame(const std::string& address) { return std::ranges::count(latestZipUrls(), address) > 0; }

// ---- Which pack holds a level ----

// One that has come without a level of the game's own isn't waited for: a number of its range is wrong.
static bool CameWithout(const LevelPack& pack, int level) {
    return pack.isDownloaded && Content::Exists(Constants::Resources::Levels::GetLevelsPath(level) + ".json") &&
           !Files::Exists(GetLevelFilePath(level)) && !FileHandler::FileExits(GetLevelFileName(level), LevelsFolderName);
}

static std::optional<LevelPack> PackOf(int level) {
    const auto economy = GetVariableValue();
    const auto holdsIt = [level](const LevelPack& pack) { return pack.Holds(level) && !CameWithout(pack, level); };
    const LevelPack* pack = economy ? economy->levelData.Find(holdsIt) : nullptr;
    return pack ? std::optional(*pack) : std::nullopt;
}

bool CheckInExperiment(int currentLevel) { return PackOf(currentLevel).has_value(); }

std::string GetLevelZipUrl(int currentLevel) { return PackOf(currentLevel).value_or(LevelPack()).data; }

std::string GetLevelZipUrlForDownload(int currentLevel) {
    const std::string address = GetLevelZipUrl(currentLevel);
    return ComesWithTheGame(address) ? "" : address;
}

std::string GetLevelData(int currentLevel) {
    const std::string layout = FileSystemManager::DecryptFile(GetLevelFilePath(currentLevel));
    return layout.empty() ? FileHandler::ReadFile(GetLevelFileName(currentLevel), LevelsFolderName) : layout;
}

// ---- Downloads ----

// Puts the economy's payload, with its marks of what is downloaded, into the copy on the device.
static Task<> SaveNoBuyInData() try {
    const Loader& loader = LoaderOf(_noBuyInEconomyValue);
    const auto save = [path = loader.CachePath(), payload = loader.Payload->Encoded()] {
        Json record = ParsePayload(FileSystemManager::DecryptFile(path));
        if (!record.IsObject()) return;
        record.Set("variableValue", payload);
        FileSystemManager::EncryptStringToFile(path, record.Text());
    };
    co_await OnWorker(save, Workers::DoInOrder);
} catch (...) {
    AnalyticsSDK::LogException("ExperimentHelper.SaveNoBuyInData");
}

// The payload may have been loaded anew meanwhile, so the pack is found by its address.
static void MarkAsDownloaded(const std::string& address) {
    if (!_noBuyInEconomyValue.Held) return;
    for (LevelPack& pack : _noBuyInEconomyValue.Held->levelData)
        if (pack.data == address) pack.isDownloaded = true;
    Start(SaveNoBuyInData());
}

// A pack is on its way until its downloader answers, or is gone and the callback with it.
static void Download(const std::string& address) {
    static std::map<std::string, std::weak_ptr<const std::string>> onTheirWay;
    if (!onTheirWay[address].expired()) return;
    const auto wanted = std::make_shared<const std::string>(address);
    onTheirWay[address] = wanted;
    OnLevelPackWanted(address, [wanted](bool hasArrived) {
        onTheirWay.erase(*wanted);
        if (hasArrived) MarkAsDownloaded(*wanted);
    });
}

void DownloadAndUpdateVariableValues() try {
    const auto economy = _noBuyInEconomyValue.Held;
    if (!economy) return;
    const int level = ServerDataConfig::CurrentLoadLevelIndex();
    for (const LevelPack& pack : economy->levelData) {
        const bool isNear = level <= pack.endLevel && pack.startLevel <= level + DownloadLevelOffset;
        if (isNear && !pack.isDownloaded && !ComesWithTheGame(pack.data)) Download(pack.data);
    }
} catch (...) {
    AnalyticsSDK::LogException("ExperimentHelper.DownloadAndUpdateVariableValues");
}

}
