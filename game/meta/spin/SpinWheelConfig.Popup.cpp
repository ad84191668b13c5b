#include "game/meta/spin/SpinWheelConfig.h"

#include <algorithm>
#include <array>

#include "engine/data/Preferences.h"
#include "engine/ui/Canvas.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/meta/spin/SpinWheelUI.h"
#include "game/screens/Closing.h"
#include "game/screens/PopupLazyLoader.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

static SpinWheelUI& View() { return *SpinWheelUI::Instance; }

// ---- The introduction ----

static bool IsIntroductionDue() {
    return !LapserGiftV2Helper::ShouldSuppressPopup(PopupName::SPIN_WHEEL_FTUE) && SpinWheelConfig::IsSpinIntroductionEnable();
}

static void Introduce() { SpinWheelConfig::Instance->OnSpinButtonClick(false); }

ENLIST(PopupCatalogue, {PopupName::SPIN_WHEEL_FTUE, IsIntroductionDue, Introduce});

static void LogFreeSpinIntro() {
    AnalyticsSDK::LogActivityEvent(
        Events::FTUE, AnalyticsSDK::BeforeAttempt({.kingdom = Words::ScreenName::HOME,
                                                   .phylum = Words::Home::FREE_SPIN,
                                                   .analyticsClass = Words::AUTO,
                                                   .value2 = DashboardAutoOpen::GetPopupScore(PopupName::SPIN_WHEEL_FTUE)}));
}

// ---- Opening ----

static bool IsAnotherPopupsTurn() {
    const Ref<DashboardAutoOpen>& queue = DashboardAutoOpen::Instance;
    if (!queue || !queue->CheckAnyEventPending() || !queue->CurrentEvent) return false;
    return std::ranges::none_of(std::array{PopupName::SPIN_WHEEL_FTUE, PopupName::W2E_RECOVERY, PopupName::PROCESS_PURCHASE},
                                DashboardAutoOpen::IsCurrent);
}

static void LogClick(const SceneObject& where, const std::string& button) {
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION, {.kingdom = Extensions::GetCurrentScreenName(where), .phylum = button, .value3 = Words::BUTTON_CLICK});
}

void SpinWheelConfig::OnSpinButtonClick(bool isButtonClick) {
    const Stopwatch opening;
    if (isButtonClick) LogClick(Object(), SpinWheelUI::ScreenName());
    if (!IsSpinUnlocked() || IsSpinOn || ProcessConfig::IsBusy() || IsAnotherPopupsTurn()) return;
    SetSpinSlotData();

    const bool wasLoaded = bool(View().Popup);
    const Stopwatch loading;
    if (!View().GetOrCreateSpinWheelPopup()) return;
    const int64_t load = loading.Milliseconds();

    IsSpinOn = true;
    View().Popup->TouchBtnIcon->SetActive(IsSpinIntroductionEnable());
    if (IsSpinIntroductionEnable()) LogFreeSpinIntro();
    View().OpenSpin(!isButtonClick);
    View().ShowSpin(SpinSlotData);

    const int64_t total = opening.Milliseconds();
    PopupLazyLoader::LogPopupLoadPerf(wasLoaded ? "spinner_reopen" : "spinner", total, load, 0,
                                      "setup:" + std::to_string(total - load), "SpinWheelConfig");
}

bool SpinWheelConfig::IsIdle() const { return IsSpinOn && !IsSpinning && !View().Popup->InfoScreen->IsActive(); }

// ---- Closing ----

void SpinWheelConfig::OnCloseButtonClick() {
    if (!ProcessConfig::IsBusy()) OnSpinClosed(true, true);
}

Running SpinWheelConfig::OnSpinClosed(bool IsNeedSound, bool isButtonClick) {
    if (!IsIdle()) return {};
    Preferences::SetInt(StaticData::IsSpinIntroduce, 1);
    IsSpinOn = false;
    if (IsNeedSound) {
        SpinWheelTimeHandle::Instance->CheckFreeSpinTime();
        AudioManager::Instance->OnButtonClick();
    }
    AudioManager::Instance->OnPopupCloseSound(0.15f);
    DashboardUI::Instance->OverlayHUD->SetOrder(Constants::SortingOrder::DashboardOverlayHUDSortingOrder);
    return View().CloseSpin([wheel = Ref(*this), isButtonClick] {
        if (isButtonClick) wheel->OnSpinClosedComplete();
    });
}

void SpinWheelConfig::OnSpinClosedComplete() { View().DestroySpinWheelPopup(); }

ENLIST(Closing::Ways, {"SpinWheelScreen", Closing::WhenShown, [](const Ref<SceneObject>&) {
                           if (!SpinWheelConfig::Instance->IsIdle()) return;
                           SpinWheelConfig::Instance->OnSpinClosed(false, false);
                       }});

// ---- The odds ----

void SpinWheelConfig::OnInfoButtonClick() {
    const Ref<SceneObject> odds = View().Popup->InfoScreen;
    LogClick(*View().Popup->SpinWheel, Words::Spin::SPIN_ODDS);
    if (!IsIdle() || ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->OnPopupOpenSound(0.15f);
    View().SetInfoData(SpinSlotData);
    Extends::OpenPopup(odds, [odds] { AnalyticsSDK::LogUIViewedEvent(*odds); });
}

void SpinWheelConfig::CloseInfoButtonClick(bool IsNeedSound) {
    if (ProcessConfig::IsBusy()) return;
    if (IsNeedSound) AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->OnPopupCloseSound(0.15f);
    Extends::ClosePopup(View().Popup->InfoScreen);
}

ENLIST(Closing::Ways, {"PossibilityScreen", Closing::WhenShown, Closing::By<&SpinWheelConfig::CloseInfoButtonClick, false>});
