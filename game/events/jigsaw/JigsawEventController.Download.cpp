#include "game/events/jigsaw/JigsawEventController.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/NewContentUI.h"
#include "game/content/RemoteAddressablesLayer.h"
#include "game/content/VersionedAddressablesController.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/jigsaw/content/PuzzleThemeManager.h"
#include "game/events/jigsaw/content/PuzzleThemePack.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"

using OnProgress = std::function<void(float)>;

static Ref<NewContentUI> DownloadView() {
    const Ref<SceneObject>& popup = HomeNotices::Instance->NewContent;
    return popup && popup->IsActiveInScene() ? popup->Get<NewContentUI>() : nullptr;
}

static Task<Shared<PuzzleThemePack>> LoadAssetWithProgressAsync(std::string bundleName, std::string version,
                                                                OnProgress onProgress) {
    co_await RemoteAddressablesLayer::EnsureInitializedAsync();
    if (bundleName.empty()) throw std::invalid_argument("bundleName");
    if (onProgress) onProgress(0.1f);
    const auto pack = co_await VersionedAddressablesController::Instance->LoadPuzzleHandleByVersion(bundleName, version);
    if (!pack.HasSucceeded()) throw std::runtime_error("LoadAsset failed for " + bundleName + ": " + pack.Error());
    if (onProgress) onProgress(1);
    co_return pack.Result();
}

// ---- While the player waits ----

void JigsawEventController::ShowDownloadContent(bool isAutoOpen) {
    LogJigsawEventStartFail(isAutoOpen);
    LogJigsawEventIconClick(false);
    StartPuzzlePackDownload();
}

void JigsawEventController::StartPuzzlePackDownload() {
    if (!download_) download_ = Run(HandlePuzzlePackDownload());
}

void JigsawEventController::ShowDownloadPopup(bool isFailure) {
    HomeNotices::Instance->ShowNewContentPopup([self = Ref(this)] { self->StartPuzzlePackDownload(); },
                                               [self = Ref(this)] { self->CloseDownloadPopup(); }, isFailure, false);
    if (isFailure && DownloadView()) DownloadView()->PrepareFailedNewContentPopup();
}

Task<> JigsawEventController::HandlePuzzlePackDownload() try {
    if (!IsOnline()) co_return ShowDownloadPopup(false);
    if (!DownloadView()) ShowDownloadPopup(false);
    DownloadView()->PrepareCheckingPopup();
    if (!co_await NetworkData::CheckInternetConnection()) co_return ShowDownloadPopup(true);

    DownloadView()->PrepareDownloadingContentPopup();
    const OnProgress onProgress = [](float share) {
        if (DownloadView()) DownloadView()->OnUpdateDownloadProgress(0.9f * share);
    };
    if (!co_await SavePendingPuzzleHistoryFirst(onProgress)) co_return ShowDownloadPopup(true);
    co_await DownloadPuzzlePackWithProgress(onProgress);
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.HandlePuzzlePackDownload");
    ShowDownloadPopup(true);
}

Task<> JigsawEventController::DownloadPuzzlePackWithProgress(OnProgress onProgress) try {
    if (!jigsawEvent) throw std::runtime_error("Bundle name is null");
    const auto progress = jigsawEvent->JigsawPuzzleProgress();
    const auto pack = co_await LoadAssetWithProgressAsync(progress->BundleName, progress->GetBundleVersion(), onProgress);
    PuzzleThemeManager::Instance->SetCurrentPuzzlePack(pack, progress->BundleName);
    co_await JigsawThemeDownloadManager::Instance->Run(JigsawThemeDownloadManager::Instance->GetInitialThemesUserDataAsync());

    if (DownloadView()) co_await Extends::ClosePopup(HomeNotices::Instance->NewContent);
    OpenJigsawEventPopupAction(IsJigsawPopupEvent());
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.DownloadPuzzlePackWithProgress");
    ShowDownloadPopup(true);
}

// A player who gives up waiting must not find the puzzle opening later, over whatever they do then.
void JigsawEventController::CloseDownloadPopup() {
    if (StackManager::Instance->PeekScreen() != HomeNotices::Instance->NewContent) return;
    download_.Stop();
    Extends::ClosePopup(HomeNotices::Instance->NewContent);
}

// ---- Ahead of time, once a visit ----

bool JigsawEventController::MayCachePack() const {
    return !isBundleCaching && !isPackCachedByLevel && !isPackCachedByEvent && IsOnline();
}

Task<> JigsawEventController::CachePuzzleThemePackByEvent() try {
    if (!MayCachePack()) co_return;
    isPackCachedByEvent = true;
    const auto next = jigsawEvent->GetNextRunningEventInstance();
    if (!next) co_return;
    co_await RemoteAddressablesLayer::EnsureInitializedAsync();
    const Ref<VersionedAddressablesController> catalogs = VersionedAddressablesController::Instance;
    if (co_await catalogs->IsVersionCachedAsync(next->BundleIdentifier, next->GetBundleVersion())) co_return;
    co_await catalogs->LoadPuzzleHandleByVersion(next->BundleIdentifier, next->GetBundleVersion());
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.CachePuzzleThemePackByEvent");
}

Task<> JigsawEventController::CachePuzzleThemePackByLevel() {
    const EventManager& events = *EventManager::Instance;
    const std::string name = events.GetNextJigsawPuzzleEventBundleName(),
                      version = events.GetNextJigsawPuzzleEventBundleVersion();
    const int levelsToGo = events.GetEventUnlockLevel(Constants::Event::JigsawPuzzle::Id) - ServerDataConfig::CurrentLevelIndex();
    // An event that is open to the player runs as soon as the home screen has looked; then it is the next week's turn.
    const bool isAhead = levelsToGo > 0 && levelsToGo <= JigsawEventThemeDownloadLevelDifference;
    if (!MayCachePack() || !isAhead || name.empty() || version.empty()) co_return;
    isPackCachedByLevel = true;
    if (co_await VersionedAddressablesController::Instance->IsVersionCachedAsync(name, version)) co_return;
    PuzzleThemeManager::Instance->SetCurrentPuzzlePack(co_await LoadAssetWithProgressAsync(name, version, nullptr), name);
}
