#include "game/content/DownloadConfig.h"

#include <optional>

#include "engine/content/Bundle.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "game/areas/Area.h"
#include "game/content/DownloadReports.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/AssetBundles.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"

namespace LifeCycle = Constants::AnalyticsEvents::DownloadLifeCycle;
using ServerDataConfig::CurrentAreaUnlockedIndex;

// Where a castle area's bundle is.
struct AreaSource {
    int Number = 0;
    std::string Name;     // of the bundle, and of the area's record in it
    std::string Address;  // empty for one that comes with the game
    int Version = 0;

    bool IsCached() const { return Address.empty() || Bundle::IsCached(Address, Version); }
};

namespace {

const List<FirebaseData::Bundle>& Offered() { return FirebaseConfig::Instance->AssetBundleData->Areas; }
List<Shared<Area>>& Loaded() { return ServerConfig::Instance->AreaScriptable; }

AreaSource SourceOf(const FirebaseData::Bundle& entry) {
    return {entry.BundleData.BundleIndex, entry.BundleData.BundleName, entry.BundleURL, entry.BundleVersion};
}

// The record knows it once the player has begun to build there. Throws for an area that isn't offered.
AreaSource SourceOfCurrentArea() {
    ServerDataConfig::Areas& own = *ServerDataConfig::GetAreaData();
    const int number = own.CurrentAreaUnlockedIndex;
    const auto& byNumber = Constants::AssetBundles::areaNumberBundleMapping();
    if (own.AreaId == 0 && byNumber.contains(number)) own.AreaId = byNumber.at(number).areaId;
    if (const auto& progress = own.AreaProgressData; progress && !progress->AreaBundleUrl.empty())
        return {number, progress->BundleName, progress->AreaBundleUrl, progress->AreaBundleVersion};

    if (own.AreaId == 0) own.AreaId = Offered()[number - 1].BundleData.AreaId;
    const auto* entry = Offered().Find([&](const FirebaseData::Bundle& one) { return one.BundleData.AreaId == own.AreaId; });
    if (!entry) throw std::runtime_error("No castle area has the id " + std::to_string(own.AreaId));
    return {number, entry->BundleData.BundleName, entry->BundleURL, entry->BundleVersion};
}

template <class Test>
void UnloadWhere(Test test) {
    for (const Shared<Area>& area : Loaded())
        if (test(*area)) area->AreaBundle = nullptr;
    Loaded().RemoveWhere([&](const Shared<Area>& area) { return test(*area); });
}
void Unload(const FirebaseData::Bundle& entry) {
    UnloadWhere([id = entry.BundleData.AreaId](const Area& area) { return area.AreaID == id; });
}

// Brings the bundle onto the device, and tells analytics.
Task<bool> Fetch(AreaSource source, int currentArea, bool startsAsCached, bool endsAsCached,
                 DownloadConfig::Progress onProgress) {
    const auto log = [&, id = AnalyticsSDK::NowText()](const char* eventName, bool isCached) {
        AnalyticsSDK::LogActivityEvent(eventName, {.kingdom = Constants::AnalyticsConstants::ScreenName::AREA,
                                                   .phylum = std::to_string(currentArea),
                                                   .analyticsClass = std::to_string(source.Number),
                                                   .order = isCached ? "1" : "0",
                                                   .family = id});
    };
    log(LifeCycle::STARTED, startsAsCached);
    HttpAnswer answer;
    if (!source.Address.empty()) {
        HttpRequest request{.TimeoutSeconds = Constants::API::ADDRESSABLES_TIMEOUT_IN_SECONDS};
        Bundle::Source bundle{source.Address, source.Version};
        answer = co_await Bundle::Download(std::move(bundle), std::move(request), std::move(onProgress));
    }
    if (!answer) Log::Warn("The area {} didn't arrive: {}", source.Name, answer.Error);
    log(answer ? LifeCycle::COMPLETED : LifeCycle::FAILED, endsAsCached);
    co_return bool(answer);
}

Task<> Read(AreaSource source) {
    const auto area = MakeShared<Area>();
    if (source.Address.empty())
        area->AreaBundle = Bundle::BuiltIn(source.Name);
    else
        area->AreaBundle = co_await Bundle::Open(Bundle::FileOf(source.Address, source.Version));
    const std::optional<std::string> record = area->AreaBundle ? area->AreaBundle->Record(source.Name) : std::nullopt;
    if (!record) throw std::runtime_error("The bundle " + source.Name + " holds no castle area");
    FromJson(*record, *area);
    if (!Loaded().Find([&](const Shared<Area>& other) { return other->AreaID == area->AreaID; })) Loaded().Add(area);
}

// Puts the area among the loaded ones. A bundle without it is forgotten, so that the next try fetches it anew.
Task<bool> Open(AreaSource source) try {
    co_await Read(source);
    co_return true;
} catch (...) {
    AnalyticsSDK::LogException("DownloadConfig.OpenArea", source.Name);
    if (!source.Address.empty()) Bundle::Forget(source.Address, source.Version);
    co_return false;
}

Task<> Store(Task<bool> task, bool* result) { *result = co_await std::move(task); }

}

// ---- The player's castle area ----

bool DownloadConfig::IsCurrentAreaLoaded() {
    return bool(Loaded().Find([](const Shared<Area>& area) { return area->AreaID == ServerDataConfig::CurrentAreaId(); }));
}

bool DownloadConfig::CheckIfAreaDownloadRequired() try {
    return !IsCurrentAreaLoaded() && !SourceOfCurrentArea().IsCached();
} catch (...) {
    AnalyticsSDK::LogException("DownloadConfig.CheckIfAreaDownloadRequired");
    return false;
}

static bool IsCachedAt(int index) {
    return index < DownloadConfig::LocalCacheAreaCount || (Offered().Has(index) && SourceOf(Offered()[index]).IsCached());
}
bool DownloadConfig::IsCachedCurrentArea() { return IsCachedAt(CurrentAreaUnlockedIndex() - 1); }
bool DownloadConfig::IsCachedNextArea() { return IsCachedAt(CurrentAreaUnlockedIndex()); }

void DownloadConfig::DownloadCurrentArea() {
    if (!currentAreaLoad_) currentAreaLoad_ = Run(LoadCurrentArea());  // the running one answers for both
}

Task<> DownloadConfig::LoadCurrentArea() {
    std::optional<AreaSource> source;
    try {
        AdvanceFromFinishedArea();
        if (!IsCurrentAreaLoaded()) source = SourceOfCurrentArea();
    } catch (...) {
        AnalyticsSDK::LogException("DownloadConfig.DownloadCurrentArea");  // no download would help: the player gets the levels
    }
    if (source && !source->IsCached() && Launch::Current.IsUnderWay) {
        co_await NextFrame();
        co_return OnAreaNeeded();
    }
    if (source && !co_await LoadArea(*source, source->Number, source->IsCached())) co_return OnAreaFailed();
    shouldAreaDownloadRequired = false;
    Action();
}

Task<bool> DownloadConfig::LoadArea(AreaSource source, int currentArea, bool startsAsCached) {
    const Gate::Pass pass = co_await areaLoads_.Enter();
    areaRequest_ = {};
    bool isFetched = false;
    const Progress inPercent = [](float progress) { DownloadingAction(progress * 100); };
    co_await Unless(areaRequest_, Store(Fetch(source, currentArea, startsAsCached, source.IsCached(), inPercent), &isFetched));
    if (!isFetched) co_return false;
    co_return co_await Open(source);
}

void DownloadConfig::AbortRequest() { areaRequest_.Now(); }

void DownloadConfig::AdvanceFromFinishedArea() {
    const auto own = ServerDataConfig::GetAreaData();
    if (!own->IsAreaCompleted) return;
    if (!own->IsAreaCompleteRewardsCollected) {
        ShouldRestoreAreaRewards = true;
        RestoreAreaRewardIndex = own->CurrentAreaUnlockedIndex - 1;
        // What the chest holds depends on the experiments; until they are in force, it waits, and the player with it.
        if (Launch::Current.isExperimentFetched) RestoreRewards();
    }
    const bool isNextAtHand =
        ServerDataConfig::IsNextAreaAvailable(own->CurrentAreaUnlockedIndex) && (IsCachedNextArea() || !IsCachedCurrentArea());
    if (!ShouldRestoreAreaRewards && isNextAtHand && ServerDataConfig::CanMoveToNextArea()) return NextAreaUnlocked();
    if (!own->AreaProgressData) return;
    for (auto& task : own->AreaProgressData->TaskData)
        task.IsTaskShownCompleted = task.IsTaskCompleted = task.IsTaskLoaded = true;
}

void DownloadConfig::NextAreaUnlocked() {
    ServerDataConfig::Areas& own = *ServerDataConfig::GetAreaData();
    const int number = ++own.CurrentAreaUnlockedIndex;
    own.IsAreaCompleted = own.IsAreaCompleteRewardsCollected = false;
    const auto* next = Offered().Find([&](const FirebaseData::Bundle& one) { return one.BundleData.BundleIndex == number; });
    own.AreaId = next ? next->BundleData.AreaId : 0;
    own.AreaProgressData = MakeShared<ServerDataConfig::AreaData>();
}

void DownloadConfig::UnloadPreviousAssetBundle() {
    if (Loaded().Count() < 2) return;
    UnloadWhere([current = ServerDataConfig::CurrentAreaId()](const Area& area) { return area.AreaID != current; });
}

// ---- Other areas ----

static int PlaceOf(int index) { return index == -1 ? CurrentAreaUnlockedIndex() : index; }

void DownloadConfig::DownloadSpecificArea(Done action, int Index) { Run(DownloadNextAreaInBackground(std::move(action), Index)); }

Task<> DownloadConfig::DownloadNextAreaInBackground(Done action, int Index) {
    const int place = PlaceOf(Index);
    bool isLoaded = false;
    if (Offered().Has(place)) {
        Unload(Offered()[place]);
        AreaSource source = SourceOf(Offered()[place]);
        if (place < LocalCacheAreaCount) source.Address.clear();
        isLoaded = co_await LoadArea(source, AreaOnScreen().Number, false);
    }
    co_await NextFrame();  // callers count on being answered later
    if (isLoaded) OnDownloadComplete(100);
    if (action) action(isLoaded);
}

void DownloadConfig::CacheNextArea(int Index, CacheAction action) {
    Run(AsTask(CacheNextAreaRoutine(Index, AreaOnScreen(), std::move(action), nullptr, false)));
}

// Tells whether the area is on the device, and loaded if that is asked for. Past the last one there is nothing to miss.
Task<bool> DownloadConfig::CacheNextAreaRoutine(int Index, ShownArea shown, CacheAction action, Progress onProgress,
                                                bool shouldSetToCurrentArea) {
    struct Watch {
        const char* Step = nullptr;  // none while nothing can be left undone
        ~Watch() {
            if (!Step) return;
            DownloadReports::DevException({.kingdom = "DownloadConfig.CacheNextAreaRoutine",
                                           .phylum = "Finally",
                                           .order = Step,
                                           .family = AnalyticsSDK::NowText()});
        }
    } watch;

    const bool hasJoined = IsAreaCaching;
    while (IsAreaCaching) {
        if (onProgress) onProgress(cachingProgress_);
        co_await NextFrame();
    }
    const int place = PlaceOf(Index);
    if (!Offered().Has(place) || Offered()[place].BundleURL.empty()) co_return true;
    const AreaSource source = SourceOf(Offered()[place]);
    if (source.IsCached() && !shouldSetToCurrentArea) {
        if (hasJoined && action) action(true, shown.ScreenName, shown.Number);
        co_return true;
    }
    if (!source.IsCached() && !NetworkData::IsInternetConnection()) co_return false;

    Hold busy(IsAreaCaching);
    watch.Step = "c11";
    Unload(Offered()[place]);
    const Progress tell = [&](float progress) {
        cachingProgress_ = progress;
        if (onProgress) onProgress(progress);
    };
    const bool isFetched = co_await Fetch(source, shown.Number, false, false, tell);
    watch.Step = isFetched ? "c20" : "c16";
    if (action) action(isFetched, shown.ScreenName, shown.Number);
    watch.Step = "c23";
    if (isFetched && shouldSetToCurrentArea && !co_await Open(source)) co_return false;
    watch.Step = nullptr;
    co_return isFetched;
}
