#include "game/dashboard/DashboardConfig.h"

#include "engine/ui/Button.h"
#include "engine/ui/Choice.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/AreaManager.h"
#include "game/areas/ZovoraziAreaContent.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

namespace Words = Constants::AnalyticsConstants;

// The popup that says where stars come from, and the way into the gallery and out of it.

COMPONENT(DashboardConfig, OnStarButtonClick, OnStarContiueButtonClick, OnAreaButtonClick, CloseAreaScreenButtonSoundPlay);

namespace {

bool IsQueueAtWork() { return DashboardAutoOpen::Instance && DashboardAutoOpen::Instance->CheckAnyEventPending(); }

void LogClick(const SceneObject& screen, const char* button) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        {.kingdom = Extensions::GetCurrentScreenName(screen), .phylum = button, .value3 = Words::BUTTON_CLICK});
}

void OpenEarnStars(Localize header, const char* picture) {
    const DashboardUI& view = *DashboardUI::Instance;
    view.EarnStarHeaderText->SetText(LocalizationData::GetLocalizedString(header));
    view.EarnStarCenterImage->Show(picture);
    Extends::OpenPopup(view.EarnStars, [popup = view.EarnStars] { AnalyticsSDK::LogUIViewedEvent(*popup); });
}

void MakeRoomForGallery() {
    DashboardUI::Instance->FadeOut(true);
    ZovoraziAreaContent::Instance->SetAreaScreenData();
}

void OpenGallery(const char* how, std::function<void()> action = nullptr) {
    Extends::GetBackgroundButton()->Tap.Clear();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    const Ref<SceneObject> gallery = DashboardUI::Instance->AreaScreen;
    Extends::OpenPopup(gallery, [gallery, how, action] {
        AnalyticsSDK::LogUIViewedEvent(*gallery,
                                       {.phylum = std::to_string(AreaManager::Instance->CurrentArea), .analyticsClass = how});
        if (action) action();
    });
}

// ---- The back key ----

void CloseEarnStars(const Ref<SceneObject>& screen) {
    Closing::ClickAndCloseSound();
    Extends::ClosePopup(screen);
}

void CloseAreaScreen(const Ref<SceneObject>&) {
    DashboardConfig& dashboard = *DashboardConfig::Instance;
    if (std::exchange(dashboard.isAreaScreenCloseButtonclick, false) || StackManager::Instance->IsBackButtonClicked)
        Closing::Click();
    dashboard.OnAreaCloseButtonClick(nullptr);
    Closing::CloseSound();
}

void CloseAreaView(const Ref<SceneObject>& view) {
    view->SetActive(false);
    Closing::Pop(view);
    ZovoraziAreaContent::Instance->CloseView();
    Closing::ClickAndCloseSound();
}

}

ENLIST(Closing::Ways, {"EarnStar", Closing::WhenShown, CloseEarnStars});
ENLIST(Closing::Ways, {"AreaScreen", Closing::Always, CloseAreaScreen});
ENLIST(Closing::Ways, {"ViewArea", Closing::WhenShown, CloseAreaView});

// ---- Stars ----

void DashboardConfig::OnStarButtonClick() {
    LogClick(Object(), Words::Home::STAR);
    if (ProcessConfig::IsBusy() || !StackExtension::IsNullable() || IsQueueAtWork()) return;
    Closing::Click();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    OpenEarnStars(Localize::POPUP_EARN_STARS_HEADER, "Earn");
}

void DashboardConfig::OnNotEnoughStarButtonClick() {
    AudioManager::Instance->OnPopupOpenSound(0);
    OpenEarnStars(Localize::POPUP_NOT_ENOUGH_STARS_HEADER, "NotEnough");
}

void DashboardConfig::OnStarContiueButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    StackManager::Instance->OnBackButtonPressed();
    SetEvent(
        [this] {
            if (StackExtension::IsNullable()) OnLevelButtonClick(false);  // the queue may have been quicker
        },
        0.5f);
}

// ---- The gallery ----

void DashboardConfig::OnAreaButtonClick(bool IsButtonClick) {
    LogClick(Object(), Words::Home::AREA_GALLERY);
    const bool isInTaskPopup = DashboardUI::Instance->TaskPopup->IsActiveInScene();
    if (IsButtonClick && (ProcessConfig::IsBusy() || (!isInTaskPopup && IsQueueAtWork()))) return;
    if (IsButtonClick) Closing::Click();
    const auto open = [IsButtonClick] {
        MakeRoomForGallery();
        OpenGallery(IsButtonClick ? Words::MANUAL : Words::AUTO);
    };
    if (!isInTaskPopup) return open();
    IsFromTaskPopup = true;
    CloseTasksPopup(open);
}

void DashboardConfig::OnAreaButtonClickWithAction(std::function<void()> action) {
    MakeRoomForGallery();
    if (!DownloadConfig::IsCachedNextArea()) OpenGallery(Words::MANUAL, std::move(action));
}

void DashboardConfig::OnAreaCompleteViewStart() {
    MakeRoomForGallery();
    StackManager::Instance->PushScreen(DashboardUI::Instance->AreaScreen);
}

void DashboardConfig::CloseAreaScreenButtonSoundPlay() {
    if (ProcessConfig::IsBusy()) return;
    isAreaScreenCloseButtonclick = true;
    StackManager::Instance->OnBackButtonPressed();
}

void DashboardConfig::OnAreaCloseButtonClick(std::function<void()> action) {
    if (!ProcessConfig::IsBusy()) DashboardUI::Instance->FadeIn(true);
    const auto closed = [self = Ref(this), action] {
        if (!self) return;
        if (action) return action();
        // After a view the gallery comes back first.
        if (!ProcessConfig::Instance->IsViewing && std::exchange(self->IsFromTaskPopup, false))
            self->TaskButtonClickAction(true, true);
    };
    const Ref<SceneObject> gallery = DashboardUI::Instance->AreaScreen;
    if (gallery->IsActiveInScene()) return void(Extends::ClosePopup(gallery, closed));
    Closing::Pop(gallery);
    closed();
}
