#include "game/areas/ZovoraziAreaContent.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/AreaGallery.h"
#include "game/areas/AreaManager.h"
#include "game/areas/AreaObjectDetails.h"
#include "game/areas/AreaProgress.h"
#include "game/areas/CameraHandler.h"
#include "game/areas/TaskWindow.h"
#include "game/areas/ZovoraziArea.h"
#include "game/content/DownloadConfig.h"
#include "game/content/DownloadReports.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/foundation/ScreenDetails.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/AreaTexts.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(ZovoraziAreaContent, AbortRequest, ViewCurrentIndex, OnViewTap, OnContinueButtonClick);

using namespace ServerDataConfig;
namespace Words = Constants::AnalyticsConstants;

void ZovoraziAreaContent::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

// ---- The gallery ----

void ZovoraziAreaContent::SetAreaScreenData() {
    constexpr int lastAreaIndex = 10000;  // entries beyond it are no areas
    if (AreaParent->ChildCount() == 0) {
        for (const FirebaseData::Bundle& entry : FirebaseConfig::Instance->AssetBundleData->Areas) {
            const int number = entry.BundleData.BundleIndex;
            if (number > lastAreaIndex || !CanAreaBeShownInGallery(number)) continue;
            const Ref<SceneObject> item = Templates::Make("Areas/GalleryItem", AreaParent);
            item->SetName("Area" + std::to_string(number));
            item->Get<ZovoraziArea>()->Data = entry.BundleData;
            AreaData.Add(item->Get<ZovoraziArea>());
        }
        Templates::Make("Areas/ComingSoonItem", AreaParent);
    }
    for (const Ref<ZovoraziArea>& item : AreaData) item->UpdateData();
    Run(UpdatePosition());
}

Task<> ZovoraziAreaContent::UpdatePosition() try {
    co_await EndOfFrame();  // the gallery is open by then, and not yet drawn
    if (AreaData.empty()) co_return;
    const int place = CurrentAreaUnlockedIndex() - (ProcessConfig::Instance->IsDownloading ? 0 : 1);
    Ui::Arrange();
    AreaRect->SetPosition(AreaRect->PositionOf(AreaData[std::clamp(place, 0, AreaData.Count() - 1)]->Object()));
} catch (...) {
    const char* isDownloading = ProcessConfig::Instance->IsDownloading ? "True" : "False";
    DownloadReports::DevException({.kingdom = "RovuvizAreaContent Update",
                                   .phylum = "Exception",
                                   .analyticsClass = MessageOf(),
                                   .order = isDownloading,
                                   .family = isDownloading,
                                   .value = AreaData.Count()});
}

Ref<ZovoraziArea> ZovoraziAreaContent::ItemOf(int areaNumber) const {
    return AreaData.Find([&](const auto& item) { return item->Data.BundleIndex == areaNumber; });
}

// ---- Choosing an area ----

void ZovoraziAreaContent::OnViewButton(ZovoraziArea& item) {
    if (ProcessConfig::IsBusy()) return;
    Closing::Click();
    ViewArea(item);
}

void ZovoraziAreaContent::ViewCurrentIndex() {
    if (const Ref<ZovoraziArea> item = ItemOf(CurrentAreaUnlockedIndex())) OnViewButton(*item);
}

void ZovoraziAreaContent::OnCurrentAreaView() try {
    const Ref<ZovoraziArea> item = ItemOf(CurrentAreaUnlockedIndex());
    if (!item)
        throw std::runtime_error(fmt::format("OnCurrentAreaView: no ZovoraziArea matched BundleIndex {} (AreaData.Count={})",
                                             CurrentAreaUnlockedIndex(), AreaData.Count()));
    IsCurrentAreaViewing = true;
    ViewArea(*item);
} catch (...) {
    AnalyticsSDK::LogException("ZovoraziAreaContent.OnCurrentAreaView");
    IsCurrentAreaViewing = ProcessConfig::Instance->IsViewing = false;
    Closing::Pop(gallery_->Object());
    AreaProgress::Instance->NextArea();
}

void ZovoraziAreaContent::ViewArea(ZovoraziArea& item) {
    ProcessConfig& game = *ProcessConfig::Instance;
    game.IsViewing = game.IsAreaViewLoading = true;
    T = item;
    const int areaId = item.Data.AreaId;
    const bool mustLoad = !AreaManager::LoadedArea(areaId);
    if (areaId != CurrentAreaId()) {
        view_->SetScreenName(Words::ScreenName::AREA);
        AnalyticsSDK::LogUIViewedEvent(view_->Object(), {.phylum = std::to_string(areaId), .value = mustLoad});
    }
    if (!mustLoad) return ViewAreaByAreaId(areaId);

    item.SetProcess(LocalizationData::GetLocalizedString(Localize::LOADING));
    item.StartDownload();
    game.IsDownloading = true;
    DownloadConfig::Instance->DownloadSpecificArea(
        [self = Ref(this), areaId](bool success) {
            if (self) self->OnDownloadComplete(success, areaId);
        },
        item.Data.BundleIndex - 1);
}

void ZovoraziAreaContent::OnDownloadComplete(bool success, int areaId) {
    ProcessConfig::Instance->IsDownloading = false;
    if (!success) {
        T->OnDownloadFailed();
        return AbortRequest();
    }
    AreaGallery::Instance->OnAreaCloseButtonClick(nullptr);
    DashboardConfig::Instance->SetEvent([this, areaId] { ViewAreaByAreaId(areaId); }, 0.5f);
}

void ZovoraziAreaContent::AbortRequest() {
    if (HomeNotices::Instance->NoInternet->IsActiveInScene()) return;
    AreaGallery::Instance->OnAreaCloseButtonClick([this] { OfferRetry(); });
}

void ZovoraziAreaContent::OfferRetry() {
    const auto retry = [] {
        AnalyticsSDK::NoInternetButtonClick(Words::NO_INTERNET, Words::TRY_AGAIN);
        Closing::Click();
        Extends::ClosePopup(HomeNotices::Instance->NoInternet, [] { AreaGallery::Instance->OnAreaButtonClick(false); });
    };
    const auto close = [] {
        Closing::CloseSound(0.15f);
        TaskWindow::Instance->IsFromTaskPopup = false;
        Extends::ClosePopup(HomeNotices::Instance->NoInternet);
    };
    HomeNotices::Instance->ExceptionRaiseNoInternet(retry, close);
}

// ---- The view ----

void ZovoraziAreaContent::ViewAreaByAreaId(int areaId) {
    AreaManager::Instance->ViewArea(areaId);
    AreaGallery::Instance->OnAreaCloseButtonClick([this, areaId] { OnEnableViewScreen(areaId); });
}

void ZovoraziAreaContent::OnEnableViewScreen(int areaId) {
    if (areaId == CurrentAreaId()) {
        view_->SetScreenName(Words::ScreenName::AREA_REVEAL);
        AnalyticsSDK::LogUIViewedEvent(view_->Object(), {.phylum = std::to_string(areaId)});
    }
    viewTitle_->SetText(LocalizationData::GetAreaName(areaId));
    AreaPopupTapButton->SetActive(true);
    skipHint_->SetActive(IsCurrentAreaViewing);
    ViewCloseButton->SetActive(!IsCurrentAreaViewing);
    ViewContinueButton->SetActive(false);
    view_->Object().SetActive(true);
    StackManager::Instance->PushScreen(view_->Object());
}

void ZovoraziAreaContent::OnViewTap() {
    if (CameraHandler::Instance->IsPinched()) return;  // one finger of a pinch may well have stood still
    if (!IsCurrentAreaViewing) return StackManager::Instance->OnBackBtn();
    AreaManager::Instance->FinishReveal();
    OnViewComplete();
}

void ZovoraziAreaContent::OnViewComplete() {
    ProcessConfig::Instance->IsAreaViewLoading = false;
    if (const auto area = AreaManager::Instance->ActiveAreaDetails) area->AreaUnlockCompleted();
    if (!IsCurrentAreaViewing) return;
    AreaPopupTapButton->SetActive(false);
    ViewContinueButton->SetActive(true);
}

void ZovoraziAreaContent::OnContinueButtonClick() {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::AREA_COMPLETE,
                                   {.kingdom = gallery_->GetScreenName(),
                                    .phylum = std::to_string(AreaManager::Instance->CurrentArea),
                                    .analyticsClass = Words::Home::CONTINUE});
    StackManager::Instance->OnBackBtn();
}

void ZovoraziAreaContent::CloseView() {
    ProcessConfig::Instance->IsViewing = ProcessConfig::Instance->IsAreaViewLoading = false;
    AreaManager::Instance->CloseViewArea();
    if (std::exchange(IsCurrentAreaViewing, false))
        AreaProgress::Instance->NextArea();
    else
        AreaGallery::Instance->OnAreaButtonClick(false);
}
