#include "game/events/stamps/StampCollectionEventController.h"
#include "game/content/NewContentUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/events/stamps/StampCollectionDownloadManager.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampScreens.h"
#include "game/playerdata/NetworkData.h"
#include "game/screens/Popups.h"

// The player taps the icon, and the season's album isn't on the device.

using Controller = StampCollectionEventController;

static Ref<SceneObject> Popup() { return HomeNotices::Instance->NewContent; }

void Controller::ShowDownloadPopup(bool isFailure) {
    const Ref self(this);
    HomeNotices::Instance->ShowNewContentPopup([self] { self->HandleCollectionPackDownload(); },
                                               [self] { self->CloseDownloadPopup(); }, isFailure, false);
}

void Controller::CloseDownloadPopup() {
    download_.Stop();
    Extends::ClosePopup(Popup());
}

void Controller::HandleCollectionPackDownload() {
    if (!download_) download_ = Run(CheckAndDownload());
}

Task<> Controller::CheckAndDownload() try {
    ShowDownloadPopup(false);
    if (!NetworkData::CanReachServer()) co_return;
    const Ref<NewContentUI> view = Popup()->Get<NewContentUI>();
    view->PrepareCheckingPopup();
    if (!co_await NetworkData::CheckInternetConnection()) co_return ShowDownloadPopup(true);
    view->PrepareDownloadingContentPopup();
    co_await DownloadCollectionPackWithProgress([view](float share) {
        if (view) view->OnUpdateDownloadProgress(share);
    });
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController.HandleCollectionPackDownload");
}

Task<> Controller::DownloadCollectionPackWithProgress(std::function<void(float)> progress) try {
    if (!stampCollectionEvent) throw std::runtime_error("StampCollectionEvent is null");
    const std::string name = stampCollectionEvent->GetCollectionNameInEnglish();
    if (name.empty()) throw std::runtime_error("Bundle name is null or empty");
    currentStampCollectionPack =
        co_await StampCollectionDownloadManager::Instance->DownloadAndLoadBundleAsync(name, progress, true);
    if (!currentStampCollectionPack) throw std::runtime_error("Downloaded collection pack is null");

    co_await Extends::ClosePopup(Popup());
    SetPacksInUserProgress();
    SetHUDJewelIconVisibility();
    if (ShouldShowStartPopup())
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::STAMP_COLLECTION_START);
    else
        OpenStampCollectionLobby();
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionEventController.DownloadCollectionPackWithProgress");
    ShowDownloadPopup(true);
}
