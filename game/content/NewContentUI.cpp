#include "game/content/NewContentUI.h"

#include <fmt/format.h>

#include <utility>

#include "engine/ui/Button.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/Closing.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"

COMPONENT(NewContentUI);

using LocalizationData::GetLocalizedString;

static NewContentUI::Action WithClick(NewContentUI::Action action) {
    return [action = std::move(action)] {
        if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
        if (action) action();
    };
}

// The screen that called for the content may be gone by now.
static bool IsTooLate() { return ProcessConfig::IsGameSceneActive() || ProcessConfig::Instance->IsSceneUpdating; }

void NewContentUI::Show(bool hasButton, bool hasProgress, bool hasDescription) {
    PrimaryButton->Object().SetActive(hasButton);
    DownloadProgress->SetActive(hasProgress);
    DescriptionText->Object().SetActive(hasDescription);
}

void NewContentUI::SetPrimaryAction(Action action) {
    PrimaryButton->Tap.Clear();
    PrimaryButton->Tap.Add(WithClick(std::move(action)));
}

void NewContentUI::PrepareNewContentPopup(Action action, bool shouldShowCloseButton) {
    CloseButton->Object().SetActive(shouldShowCloseButton);
    Show(true, false, true);
    PrimaryButtonText->SetText(GetLocalizedString(Localize::TRY_NOW_BTN));
    DescriptionText->SetText(GetLocalizedString(Localize::NEW_CONTENT_PROMPT));
    SetPrimaryAction(std::move(action));
}

void NewContentUI::SetCloseAction(Action action) { Get<ZovoraziPopup>()->BtnEvents.Add(std::move(action)); }

// The back key does what the close button does, where there is one. That goes back itself, and then nothing is left to do here.
static void Close(const Ref<SceneObject>& popup) {
    const bool isBackKey = std::exchange(StackManager::Instance->IsBackButtonClicked, false);
    if (isBackKey && popup->Get<NewContentUI>()->CloseButton->Object().IsActive()) popup->Get<ZovoraziPopup>()->BtnEvents();
}
ENLIST(Closing::Ways, {"NewContent", Closing::WhenShown, Close});

void NewContentUI::PrepareCheckingPopup() {
    Show(false, false, true);
    DescriptionText->SetText(GetLocalizedString(Localize::CHECKING_TEXT));
}

void NewContentUI::PrepareDownloadingContentPopup() {
    if (IsTooLate()) return;
    Show(false, true, false);
    SetProgressText(Extensions::InPercent("0"));
    Slider->SetShare(0);
}

void NewContentUI::OnUpdateDownloadProgress(float value) {
    if (!Object().IsActiveInScene()) return;
    Slider->SetShare(value);
    SetProgressText(Extensions::InPercent(fmt::format("{:.2f}", value * 100)));
}

void NewContentUI::SetProgressText(const std::string& progress) {
    DownloadPercenetageText->SetText(GetLocalizedString(Localize::POPUP_DOWNLOAD_PROGRESS) + " " + progress);
}

void NewContentUI::PrepareFailedNewContentPopup(Action action) try {
    if (IsTooLate()) return;
    Show(true, false, true);
    PrimaryButtonText->SetText(GetLocalizedString(Localize::RETRY_BTN));
    DescriptionText->SetText(GetLocalizedString(Localize::FAILED_CONTENT_PROMPT));
    if (action) SetPrimaryAction(std::move(action));
} catch (...) {
    AnalyticsSDK::LogException("PrepareFailedNewContentPopup");
}
