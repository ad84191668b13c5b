#include "game/events/stamps/StampCollectionEventController.h"

#include "engine/content/Strings.h"
#include "engine/data/Preferences.h"
#include "game/events/EventIcons.h"
#include "game/events/EventManager.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionDownloadManager.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/LazyTemplateCacheRegistry.h"
#include "game/store/StoreConfig.h"
#include "game/widgets/HomeIcon.h"

using Controller = StampCollectionEventController;
using LocalizationData::GetLocalizedString;

COMPONENT(StampCollectionEventController);
ENLIST(EventIcons, {Constants::Event::StampCollection::Id, SetUpIcon<StampCollectionEventController>,
                    "StampCollectionEventController is failed"});
COMPONENT(StampPackThemes);

static constexpr int DefaultMinDaysForGrandCollectionStart = 3;
static constexpr auto UnnamedCollection = "Collection";

// ---- Seasons that the server doesn't have yet ----

void Controller::StorePendingStampData() {
    const auto progress = stampCollectionEvent ? GetUserStampCollectionEventProgress() : nullptr;
    if (!progress || progress->CollectionName.empty()) return;
    auto& pending = ServerDataConfig::Data()->PendingStampHistories;
    if (pending.Find([&](const auto& history) { return history->CollectionName == progress->CollectionName; })) return;
    pending.Add(progress);
    ServerConfig::Instance->SaveLocalData();
}

static Task<> CheckAndSavePendingStampHistory() try {
    const auto record = ServerDataConfig::Data();
    if (!record) co_return;
    const auto sent = record->PendingStampHistories;
    if (sent.empty() || !NetworkData::CanReachServer()) co_return;
    if (!co_await ServerConfig::Instance->SaveStampHistory(sent)) co_return;
    ServerDataConfig::Data()->PendingStampHistories.RemoveWhere([&](const auto& history) { return sent.Contains(history); });
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController.CheckAndSavePendingStampHistory");
}

// ---- Its life ----

void Controller::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    LazyTemplateCacheRegistry::Register(LazyTemplateCacheRegistry::Of<&Controller::CleanupLazyPopups>(this));
    UnbiasedTime::OnTimeUpdate.Add(this, &Controller::OnTimeUpdate);
}

// The task is the player's: who signs out meanwhile ends it, and it is done again at their next return.
void Controller::OnDisable() {
    if (ServerConfig::Instance) ServerConfig::Instance->Run(CheckAndSavePendingStampHistory());
}

void Controller::OnDestroy() {
    LazyTemplateCacheRegistry::Unregister(LazyTemplateCacheRegistry::Of<&Controller::CleanupLazyPopups>(this));
    ReleaseStampCollectionAssets();
}

// ---- The event and its album ----

Task<> Controller::BindEvent() try {
    stampCollectionEvent = EventManager::Instance ? EventManager::Instance->GetStampCollectionEvent() : nullptr;
    if (stampCollectionEvent) currentStampCollectionPack = co_await LoadCurrentStampCollectionPack();
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController");
}

Task<Shared<StampCollectionPack>> Controller::LoadCurrentStampCollectionPack() try {
    const std::string name = stampCollectionEvent->GetCollectionNameInEnglish();
    if (name.empty()) throw std::runtime_error("StampCollectionEvent bundleName is null or empty.");
    co_return co_await StampCollectionDownloadManager::Instance->DownloadAndLoadBundleAsync(name, nullptr, true);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController.GetCurrentCollectionPackFromResources");
    co_return nullptr;
}

void Controller::ReleaseStampCollectionAssets() {
    const auto album = std::exchange(currentStampCollectionPack, nullptr);
    if (const auto& downloads = StampCollectionDownloadManager::Instance; album && downloads)
        downloads->ReleaseDownloadedAsset(album->CollectionName.en);
}

void Controller::SetEventUI() { Run(SetUpEvent()); }

Task<> Controller::SetUpEvent() try {
    co_await BindEvent();
    ToggleEventIconVisibilty(bool(stampCollectionEvent));
    if (!stampCollectionEvent) co_return;
    SetHUDJewelIconVisibility();

    const auto progress = GetUserStampCollectionEventProgress();
    const bool isTimeOver = IsEventTimerCompleted();
    if (isTimeOver || (progress->HasCompletedAllPacks && progress->HasCollectedCollectionRewards)) {
        if (isTimeOver) StampAnalytics::LogEventEnd(true);
        isEventTimerOn = false;
        SetTimerText(GetLocalizedString(isTimeOver ? Localize::FINISHED_TEXT : Localize::EVENT_ICON_COMPLETED_TEXT));
        StorePendingStampData();
    } else {
        StartTimer();
        SetPacksInUserProgress();
        PreWarmPopupTemplate();
    }
    StoreConfig::ResetStoreUI();  // it may have been filled before the events were known
    co_await QueueWhatWaitedForAlbum();
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController.SetupEventUI");
}

void Controller::SetPacksInUserProgress() {
    if (!currentStampCollectionPack || !stampCollectionEvent) return;
    const auto progress = GetUserStampCollectionEventProgress();
    if (progress->CollectionName.empty()) progress->CollectionName = currentStampCollectionPack->CollectionName.en;
    if (!progress->CurrentCollectionProgress.empty()) return;

    const List<CollectionPack>& packs = currentStampCollectionPack->Packs;
    for (int i = 0; i < std::min(packs.Count(), stampCollectionEvent->Collections.Count()); i++) {
        StampPackProgress pack{.PackId = packs[i].PackId};
        for (const StampDetails& stamp : packs[i].Stamps) pack.StampCollection.Add({.Id = stamp.Id});
        progress->CurrentCollectionProgress.Add(std::move(pack));
    }
}

void Controller::ResetEvent() {
    const char* step = "c2";
    try {
        isEventTimerOn = false;
        StorePendingStampData();
        ToggleEventIconVisibilty(false);
        step = "c3";
        EventManager::Instance->VerifyRunningEvents();
        stampCollectionEvent = nullptr;
        step = "c6";
        StoreConfig::ResetStoreUI();
    } catch (...) {
        AnalyticsSDK::LogException("StampCollectionEventController.ResetEvent", step);
    }
}

// ---- The icon ----

void Controller::ToggleEventIconVisibilty(bool visible) {
    EventIcon->Object().SetActive(visible);
    EventIcon->Object().Parent()->SetActive(visible);
}

void Controller::SetHUDJewelIconVisibility() {
    const bool hasNewStamp = GetUserStampCollectionEventProgress() &&
                             Preferences::GetInt(Constants::PlayerPrefsKeys::SHOW_STAMP_COLLECTION_JEWEL_ICON) == 1;
    EventIcon->SetBadge(!currentStampCollectionPack || hasNewStamp);
}

bool Controller::IsEventTimerCompleted() const {
    if (!stampCollectionEvent) return true;
    return EventTimer::HasRunOut(*GetUserStampCollectionEventProgress());
}

void Controller::StartTimer() {
    const auto progress = GetUserStampCollectionEventProgress();
    if (progress->IsGrandCollectionRunning && progress->HasCompletedAllPacks) return OnCompletingAllStamps();
    if (progress->JoinTime() == DateTime::Min) {
        stampCollectionEvent->UserProgress = progress;
        stampCollectionEvent->BeginRun();
        StampAnalytics::LogEventStart(true);
    }
    isEventTimerOn = true;
    SetTimerText(Extensions::FormatTimeSpan(progress->RemainingPlayableEventTime()));
}

void Controller::OnTimeUpdate() try {
    if (!isEventTimerOn || !EventTimer::MayTick()) return;
    if (!IsEventTimerCompleted())
        return SetTimerText(Extensions::FormatTimeSpan(GetUserStampCollectionEventProgress()->RemainingPlayableEventTime()));
    isEventTimerOn = false;
    SetTimerText(EventTimer::FinishedText());
    StampAnalytics::LogEventEnd(true);
    StorePendingStampData();  // the end popup may come before the next visit does
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController.OnTimeUpdate");
}

void Controller::OnCompletingAllStamps() {
    isEventTimerOn = false;
    SetTimerText(GetLocalizedString(Localize::EVENT_ICON_COMPLETED_TEXT));
}

void Controller::SetTimerText(std::string text) {
    timerText_ = std::move(text);
    EventIcon->SetLabel(timerText_);
    OnTimerUpdate(isEventTimerOn, timerText_);
}

void Controller::NotifyTimerTo(const TimerUpdateHandler& handler) const {
    if (handler) handler(isEventTimerOn, timerText_);
}

// ---- What the screens ask ----

Shared<StampCollectionEventUserProgress> Controller::GetUserStampCollectionEventProgress() const {
    return stampCollectionEvent ? stampCollectionEvent->StampCollectionProgress() : EventManager::AllProgress().StampCollection;
}

bool Controller::IsGrandCollectionRunning() const {
    const auto progress = GetUserStampCollectionEventProgress();
    return progress && progress->IsGrandCollectionRunning;
}

bool Controller::CanStartGrandCollection() const try {
    const auto progress = GetUserStampCollectionEventProgress();
    if (!progress || progress->IsGrandCollectionRunning) return false;
    return progress->RemainingPlayableEventTime().Days() >
           (stampCollectionEvent ? stampCollectionEvent->MinDaysForGrandCollectionStart : DefaultMinDaysForGrandCollectionStart);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController.CanStartGrandCollection");
    return false;
}

std::string Controller::GetCurrentCollectionName() const {
    const auto progress = GetUserStampCollectionEventProgress();
    if (!progress) return UnnamedCollection;
    const auto& album = currentStampCollectionPack;
    if (!album) return progress->CollectionName.empty() ? UnnamedCollection : progress->CollectionName;
    return (IsGrandCollectionRunning() ? album->GrandCollectionName : album->CollectionName).GetLocalizedString();
}

std::string Controller::GetCurrentCollectionBadgeId() const {
    if (!currentStampCollectionPack || !GetUserStampCollectionEventProgress()) return "";
    return IsGrandCollectionRunning() ? currentStampCollectionPack->GrandBadgeId : currentStampCollectionPack->BadgeId;
}

std::string Controller::GetCurrentCollectionBadgeName() const {
    const std::string id = GetCurrentCollectionBadgeId();
    if (id.empty()) return UnnamedCollection;
    return Strings::Has("badges/" + id) ? Strings::Find("badges/" + id) : "";
}

const PackReward* Controller::GetCurrentCollectionCompletionReward() const {
    return stampCollectionEvent ? &stampCollectionEvent->GrandPrize.For(IsGrandCollectionRunning()) : nullptr;
}

const StampCollectionThemeAsset& Controller::GetStampPackTheme(PackTheme theme) const {
    const List<StampCollectionThemeAsset>& all = themes_->All;
    return all[int(all.Has(int(theme)) ? theme : PackTheme::RED)];
}

int Controller::GetAvailableStars() const {
    const auto progress = GetUserStampCollectionEventProgress();
    return progress ? progress->StampStars + progress->PreviousStampStars : 0;
}

bool Controller::CanAnyStarChestBeOpened() const {
    return stampCollectionEvent && GetAvailableStars() >= stampCollectionEvent->MinimumStarsForChestUnlock();
}

int Controller::GetCurrentCollectedStampsCount() const {
    const auto progress = GetUserStampCollectionEventProgress();
    return progress ? progress->CurrentCollectedStamps : 0;
}

int Controller::GetTotalStampsCount() const {
    if (!currentStampCollectionPack || currentStampCollectionPack->Packs.empty()) return 0;
    return currentStampCollectionPack->Packs.Count() * currentStampCollectionPack->Packs[0].Stamps.Count();
}
