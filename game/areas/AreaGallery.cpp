/*
 * Opens and closes the area gallery and brings the player back to where it was opened from. Each
 * way in first fades the dashboard out and fills the screen's data. Closing by button or back key
 * goes through the back key's handling to CloseAreaScreen and then OnAreaCloseButtonClick.
 * IsFromTaskPopup, kept in the task window, remembers that the tasks popup was closed to make room
 * and has to come back.
 */
#include "game/areas/AreaGallery.h"

#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/AreaManager.h"
#include "game/areas/TaskWindow.h"
#include "game/areas/ZovoraziAreaContent.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(AreaGallery, OnAreaButtonClick, CloseAreaScreenButtonSoundPlay);

// ---- The back key ----

static void CloseAreaScreen(const Ref<SceneObject>&) {
    AreaGallery& gallery = *AreaGallery::Instance;
    // The exchange must stand first: it then clears the flag even when the back key was used. The
    // other way round, || would skip it and leave the flag set for a later close.
    if (std::exchange(gallery.isAreaScreenCloseButtonclick, false) || StackManager::Instance->IsBackButtonClicked)
        Closing::Click();
    gallery.OnAreaCloseButtonClick(nullptr);
    Closing::CloseSound();
}

static void CloseAreaView(const Ref<SceneObject>& view) {
    view->SetActive(false);
    Closing::Pop(view);
    ZovoraziAreaContent::Instance->CloseView();
    Closing::ClickAndCloseSound();
}

ENLIST(Closing::Ways, {"AreaScreen", Closing::Always, CloseAreaScreen});
ENLIST(Closing::Ways, {"ViewArea", Closing::WhenShown, CloseAreaView});

// ---- The way in ----

static void MakeRoomForGallery() {
    DashboardUI::Instance->FadeOut(true);
    ZovoraziAreaContent::Instance->SetAreaScreenData();
}

void AreaGallery::OpenGallery(const char* how, std::function<void()> action) {
    Extends::GetBackgroundButton()->Tap.Clear();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    // The action waits until the popup has opened and the view is logged.
    Extends::OpenPopup(AreaScreen, [gallery = AreaScreen, how, action] {
        AnalyticsSDK::LogUIViewedEvent(*gallery,
                                       {.phylum = std::to_string(AreaManager::Instance->CurrentArea), .analyticsClass = how});
        if (action) action();
    });
}

void AreaGallery::OnAreaButtonClick(bool IsButtonClick) {
    DashboardUI::Instance->LogClick(Words::Home::AREA_GALLERY);
    TaskWindow& window = *TaskWindow::Instance;
    const bool isInTaskPopup = window.TaskPopup->IsActiveInScene();
    // These checks hold back only a tap; a call from code goes ahead. Pending automatic openings
    // don't matter when the tasks popup is already up.
    if (IsButtonClick && (ProcessConfig::IsBusy() || (!isInTaskPopup && DashboardAutoOpen::Instance->CheckAnyEventPending())))
        return;
    if (IsButtonClick) Closing::Click();
    const auto open = [this, IsButtonClick] {
        MakeRoomForGallery();
        OpenGallery(IsButtonClick ? Words::MANUAL : Words::AUTO);
    };
    if (!isInTaskPopup) return open();
    window.IsFromTaskPopup = true;
    // The gallery opens only once the popup has closed, so the two don't overlap.
    window.CloseTasksPopup(open);
}

void AreaGallery::OnAreaButtonClickWithAction(std::function<void()> action) {
    MakeRoomForGallery();
    // When the next area is cached, no gallery opens here and the action isn't run.
    if (!DownloadConfig::IsCachedNextArea()) OpenGallery(Words::MANUAL, std::move(action));
}

void AreaGallery::OnAreaCompleteViewStart() {
    MakeRoomForGallery();
    // Only puts the screen on the stack, without the popup opening, its sound or the logged view.
    StackManager::Instance->PushScreen(AreaScreen);
}

// ---- The way out ----

void AreaGallery::CloseAreaScreenButtonSoundPlay() {
    if (ProcessConfig::IsBusy()) return;
    // Tells CloseAreaScreen that a tap started this, so it must be set before the back key's
    // handling runs.
    isAreaScreenCloseButtonclick = true;
    StackManager::Instance->OnBackButtonPressed();
}

void AreaGallery::OnAreaCloseButtonClick(std::function<void()> action) {
    if (!ProcessConfig::IsBusy()) DashboardUI::Instance->FadeIn(true);
    // Runs after the closing animation, when the window may be gone, hence the test. An action
    // given by the caller replaces the return to the tasks popup.
    const auto closed = [window = TaskWindow::Instance, action] {
        if (!window) return;
        if (action) return action();
        // After a view the gallery comes back first.
        if (!ProcessConfig::Instance->IsViewing && std::exchange(window->IsFromTaskPopup, false))
            window->TaskButtonClickAction(true, true);
    };
    // A screen that isn't showing has no popup to close: it is just taken off the stack, and the
    // rest follows at once.
    if (AreaScreen->IsActiveInScene()) return void(Extends::ClosePopup(AreaScreen, closed));
    Closing::Pop(AreaScreen);
    closed();
}
