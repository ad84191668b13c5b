#include <algorithm>
#include <utility>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/JigsawPuzzleInstance.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/AssetBundles.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"
#include "game/startup/SplashScreen.h"

using namespace Constants;
using FirebaseData::Bundle;

// ---- The castle ----

static void Report(const char* kingdom, const char* phylum, const std::string& detail) {
    AnalyticsSDK::LogActivityEvent(
        AnalyticsEvents::DEV_EXCEPTION_EVENT,
        {.kingdom = kingdom, .phylum = phylum, .analyticsClass = detail, .order = AnalyticsSDK::NowText()});
}
static void ReportMissing(const char* what, const char* by, int value) {
    Report("HandleAreaMovement", what, std::string(by) + ": " + std::to_string(value));
}

// Saves from before areas had ids only know the area's number.
static bool FindOutAreaId(ServerDataConfig::Areas& area) {
    const auto& bundles = AssetBundles::areaNumberBundleMapping();
    const auto known = bundles.find(area.CurrentAreaUnlockedIndex);
    if (known == bundles.end()) {
        ReportMissing("BundleMappingNotFound", "CurrentAreaUnlockedIndex", area.CurrentAreaUnlockedIndex);
        return false;
    }
    const AssetBundles::BundleData& bundle = known->second;
    area.AreaId = bundle.areaId;
    area.AreaProgressData->AreaBundleUrl = bundle.bundleUrl;
    area.AreaProgressData->BundleName = bundle.bundleName;
    area.AreaProgressData->AreaBundleVersion = bundle.bundleVersion;
    return true;
}

void SplashScreen::HandleAreaMovement() try {
    FirebaseConfig& config = *FirebaseConfig::Instance;
    config.AssetBundleData = config.GetAssetBundleDataCopy();
    auto& offered = config.AssetBundleData->Areas;
    const auto area = ServerDataConfig::GetAreaData();
    if (area && area->AreaId == 0 && !FindOutAreaId(*area)) return;

    const int id = area ? area->AreaId : 0;
    const auto found = std::ranges::find(offered, id, [](const Bundle& one) { return one.BundleData.AreaId; });
    if (found == offered.end()) return ReportMissing("BundleNotFound", "AreaId", id);
    const Bundle players = *found;
    const int number = area->CurrentAreaUnlockedIndex;
    const auto progress = area->AreaProgressData;
    const bool hasLatest = progress && progress->AreaBundleVersion == players.BundleVersion;
    if (hasLatest && players.BundleData.BundleIndex == number && players.BundleURL == progress->AreaBundleUrl) return;

    // Another area is offered at the player's number now. For this player it stays the one that they build.
    const auto swapped = std::ranges::find(offered, number, [](const Bundle& one) { return one.BundleData.BundleIndex; });
    if (swapped == offered.end()) return ReportMissing("SwappedBundleNotFound", "BundleIndex", number);
    Bundle moved = players;
    if (moved.BundleURL.empty() && progress) moved.BundleURL = progress->AreaBundleUrl;
    moved.BundleData.BundleIndex = number;
    *swapped = moved;

    if (!progress || hasLatest || progress->BundleName.empty()) return;
    progress->AreaBundleVersion = players.BundleVersion;
    progress->AreaBundleUrl = moved.BundleURL;
} catch (const std::exception& problem) {
    Report("FBLogin", "HandleAreaMovement", problem.what());
}

void SplashScreen::FixAreaTaskOrder() try {
    auto& progress = *ServerDataConfig::GetAreaData()->AreaProgressData;
    const auto completed = std::ranges::count_if(progress.TaskData, [](const auto& task) { return task.IsTaskCompleted; });
    progress.TotalLoadedObjects = std::max(progress.TotalLoadedObjects, static_cast<int>(completed));
} catch (...) {
    AnalyticsSDK::LogException("FixAreaTaskOrder");
}

// ---- Live events ----

Shared<JigsawPuzzleInstance> SplashScreen::GetPuzzleInstance(const List<Shared<JigsawPuzzleInstance>>& instances) try {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    const auto progress = events ? events->JigsawPuzzle : nullptr;
    if (!progress) return nullptr;
    for (const auto& instance : instances)
        if (instance->BundleIdentifier == progress->BundleName)
            return instance->BundleVersion != progress->BundleVersion ? instance : nullptr;
    return nullptr;
} catch (...) {
    AnalyticsSDK::LogException("GetPuzzleInstance");
    return nullptr;
}

void SplashScreen::LogJigsawEventUpdate(const std::string& startTime, float newVersion, const std::string& bundleName) try {
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::EVENT_UPDATE, {.kingdom = AnalyticsConstants::Home::SERVER,
                                                                   .phylum = Constants::Event::JigsawPuzzle::Id,
                                                                   .analyticsClass = AnalyticsConstants::AUTO,
                                                                   .family = startTime,
                                                                   .value2 = newVersion,
                                                                   .value3 = bundleName});
} catch (...) {
    AnalyticsSDK::LogException("LogJigsawEventUpdate");
}

void SplashScreen::NotifyTrainRaceColdLaunchOnce() try {
    static bool _trainRaceColdLaunchNotified = false;
    if (std::exchange(_trainRaceColdLaunchNotified, true) || !EventManager::Instance) return;
    const auto race = EventManager::Instance->GetTrainRaceEvent();
    if (race && race->IsEnabled) TrainRaceLogic::OnAppColdLaunch();
} catch (...) {
    AnalyticsSDK::LogException("SplashScreen.NotifyTrainRaceColdLaunchOnce");
}
