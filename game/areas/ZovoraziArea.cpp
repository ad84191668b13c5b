#include "game/areas/ZovoraziArea.h"

#include <fmt/format.h>

#include "engine/ui/Canvas.h"
#include "engine/ui/Choice.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/areas/TaskController.h"
#include "game/areas/ZovoraziAreaContent.h"
#include "game/content/DownloadConfig.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/Layers.h"
#include "game/localization/AreaTexts.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(ZovoraziArea, OnViewButton, OnClickLockedButton);

void ZovoraziArea::UpdateData() {
    HeaderText->SetText(LocalizationData::GetAreaName(Data.AreaId));
    const int current = ServerDataConfig::CurrentAreaUnlockedIndex();
    const int placed = std::min(TaskController::Instance->TotalCompleteTaskCounts, Data.TotalTasks);
    if (Data.BundleIndex > current) return Show("Locked", Data.GetDisableSprite());
    if (Data.BundleIndex < current || placed == Data.TotalTasks) return Show("Finished", Data.GetCompleteSprite());
    Show("Begun", Data.GetEnableSprite());
    TaskBar->SetRange(0, static_cast<float>(Data.TotalTasks));
    TaskBar->SetValue(static_cast<float>(placed));
    TaskText->SetText(fmt::format("{} / {}", placed, Data.TotalTasks));
}

void ZovoraziArea::Show(const char* state, const std::string& icon) {
    const bool isLocked = std::string_view(state) == "Locked";
    Background->Show(isLocked ? "Disabled" : "Enabled");
    HeaderText->SetStyle(isLocked ? "heading off" : "heading");
    AreaIcon->SetSprite(icon);
    Footer->Show(state);
}

void ZovoraziArea::OnViewButton() { ZovoraziAreaContent::Instance->OnViewButton(*this); }

void ZovoraziArea::OnClickLockedButton() {
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    AudioManager::Instance->Play_AreaLockButtonClip();
}

// ---- Its download ----

static Canvas& Dimming() { return *Extends::GetOverlays()->Get<Canvas>(); }

void ZovoraziArea::SetProcess(const std::string& text) {
    Show("Process", Data.GetEnableSprite());
    ProcessText->SetText(text);
}

void ZovoraziArea::ShowPercent(float percent) {
    ProcessText->SetText(LocalizationData::GetLocalizedString(Localize::DOWNLOAD_TEXT) + "\n" +
                         Extensions::InPercent(fmt::format("{:05.2f}", percent)));
}

void ZovoraziArea::StartDownload() {
    if (SortingIndex) return;
    Show("Process", Data.GetEnableSprite());
    SortingIndex = {Dimming().Layer(), Dimming().Order()};
    Dimming().SetLayer(Constants::Layers::UI);
    Dimming().SetOrder(Get<Canvas>()->Order() - 1);
    Get<Canvas>()->SetLifts(true);
    DownloadConfig::DownloadingAction.Add(this, &ZovoraziArea::ShowPercent);
    DownloadConfig::OnDownloadComplete.Add(this, [this](int percent) {
        ShowPercent(static_cast<float>(percent));
        EndDownload();
    });
}

void ZovoraziArea::OnDownloadFailed() {
    ProcessConfig::Instance->IsViewing = ProcessConfig::Instance->IsAreaViewLoading = false;
    ProcessText->SetText(LocalizationData::GetLocalizedString(Localize::POPUP_NO_CONNECTION_HEADER));
    EndDownload();
}

void ZovoraziArea::EndDownload() {
    DownloadConfig::DownloadingAction.RemoveOf(this);
    DownloadConfig::OnDownloadComplete.RemoveOf(this);
    Get<Canvas>()->SetLifts(false);
    if (const auto before = std::exchange(SortingIndex, std::nullopt)) {
        Dimming().SetLayer(before->layer);
        Dimming().SetOrder(before->order);
    }
}
