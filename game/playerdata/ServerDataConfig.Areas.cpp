#include <fmt/format.h>

#include <limits>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Launch.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"

namespace ServerDataConfig {

namespace {

// Bundles above this hold other things than areas.
constexpr int lastAreaIndex = 10000;

// Filled on first need and not reset here, so both keep describing the config as it was then.
std::optional<FirebaseData::Bundle> cachedLastAreaBundle;
Shared<Areas> cachedAreaData;

bool IsArea(const FirebaseData::Bundle& bundle) { return bundle.BundleData.BundleIndex <= lastAreaIndex; }

Shared<Areas> CompletedArea(const FirebaseData::Bundle& bundle) {
    auto area = MakeShared<Areas>();
    area->CurrentAreaUnlockedIndex = bundle.BundleData.BundleIndex;
    area->AreaId = bundle.BundleData.AreaId;
    area->IsAreaCompleted = area->IsAreaCompleteRewardsCollected = true;
    auto progress = MakeShared<AreaData>();
    progress->TotalObjects = progress->TotalLoadedObjects = std::numeric_limits<int>::max();
    progress->AreaBundleUrl = bundle.BundleURL;
    progress->AreaBundleVersion = bundle.BundleVersion;
    progress->BundleName = bundle.BundleData.BundleName;
    area->AreaProgressData = progress;
    return area;
}

// Here -1 stands for no limit, and callers must test for it before comparing.
int LeagueAreaLimit(const Shared<VezavOrerezEvent>& league) { return league ? league->GetEventUnlockBundleIndex() : -1; }

}

// Compares the index with the number of areas, which fits indexes that count up from 1. With 12
// areas, index 11 has a next one and index 12 has none.
bool IsNextAreaAvailable(int index) {
    const auto& areas = FirebaseConfig::Instance->AssetBundleData->Areas;
    return index < std::count_if(areas.begin(), areas.end(), IsArea);
}

Shared<Areas> GetAreaData() try {
    Shared<Areas> own = Data()->Area;
    if (!own || IsNextAreaAvailable(own->CurrentAreaUnlockedIndex)) return own;
    if (!cachedLastAreaBundle) {
        const auto& areas = FirebaseConfig::Instance->AssetBundleData->Areas;
        // Searches from the back, so the order of the list decides which area is last, not the
        // highest index.
        auto last = std::find_if(areas.rbegin(), areas.rend(), IsArea);
        if (last == areas.rend()) return nullptr;
        cachedLastAreaBundle = *last;
    }
    // Suppose the last area is 12. A player at 12 keeps their own area, and so does one at 15 who
    // has finished it and collected the rewards. One at 15 who hasn't gets area 12 as completed.
    if (cachedLastAreaBundle->BundleData.BundleIndex == own->CurrentAreaUnlockedIndex ||
        (own->IsAreaCompleted && own->IsAreaCompleteRewardsCollected))
        return own;
    if (!cachedAreaData) cachedAreaData = CompletedArea(*cachedLastAreaBundle);
    return cachedAreaData;
} catch (...) {
    AnalyticsSDK::LogException("GetAreaData");
    return Data()->Area;
}

int CurrentAreaUnlockedIndex() { return GetAreaData()->CurrentAreaUnlockedIndex; }
int CurrentAreaId() { return GetAreaData()->AreaId; }
int GetAreaCooldownLevel() { return Data()->Area->AreaCooldownLevel; }
void SetAreaCooldownLevel(int level) { Data()->Area->AreaCooldownLevel = level; }

bool IsActiveAreaCompleted() {
    auto progress = GetAreaData()->AreaProgressData;
    return progress->TotalObjects == progress->TotalLoadedObjects;
}

bool IsAreaCompletedButRewardsNotAdded() {
    auto area = GetAreaData();
    return area->IsAreaCompleted && !area->IsAreaCompleteRewardsCollected;
}

bool IsAreaNeedToUnlocked() {
    auto area = GetAreaData();
    return area->IsAreaCompleted && area->IsAreaCompleteRewardsCollected;
}

bool CanMoveToNextArea() {
    int area = Data()->Area->CurrentAreaUnlockedIndex;
    try {
        if (int limit = LeagueAreaLimit(Ask::RunningLeague()); limit != -1) return area < limit;
        auto assigned = ExperimentHelper::GetVezavOrerezEventValue();
        if (assigned && assigned->IsEnabled && LeagueAreaLimit(assigned) != -1) return area < LeagueAreaLimit(assigned);
        // Until the experiments are fetched the answer is no, because a limit might still arrive
        // with them.
        return Launch::Current.isExperimentFetched && IsNextAreaAvailable(area);
    } catch (...) {
        AnalyticsSDK::LogException(
            "ServerDataConfig.CanMoveToNextArea",
            fmt::format("eventManager={},currentAreaIndex={}", Ask::HasEventManager() ? "present" : "null", area),
            AnalyticsSDK::NowText());
    }
    // Reached after an exception; the config alone decides then, without waiting for the
    // experiments.
    return IsNextAreaAvailable(area);
}

bool CanAreaBeShownInGallery(int index) {
    int limit = LeagueAreaLimit(Ask::RunningLeague());
    // The limit itself is included, which matches CanMoveToNextArea: with 8, area 8 can be reached
    // and is shown, area 9 isn't.
    return limit == -1 || index <= limit;
}

}
