#include "game/events/skydash/SkyDashEventController.h"

#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/skydash/SkyDashEventPopup.h"
#include "game/events/skydash/SkyDashPopupMappers.h"
#include "game/events/skydash/SkyDashRules.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"

COMPONENT(SkyDashEventPopupMapper);
COMPONENT(SkyDashXLEventPopupMapper);
COMPONENT(SkyDashHTPPopupMapper);

using Constants::PlayerPrefsKeys::SKY_DASH_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME;
namespace Words = Constants::AnalyticsConstants;
using Controller = SkyDashEventController;
using enum PopupName;

namespace {

constexpr auto RES_EVENT_POPUP = "Popups/SkyDash/SkyDashEventPopup", RES_XL_EVENT_POPUP = "Popups/SkyDash/XLEventStartPopup",
               RES_HTP_POPUP = "Popups/SkyDash/HowToPlayPopup";

// ---- In the home screen's queue ----

bool IsRunning() { return Controller::Instance && Controller::Instance->IsEventSetUp(); }
bool IsAnnounced() { return IsRunning() && !LapserGiftV2Helper::WasLapserV2Session; }

bool IsStartDue() { return IsRunning() && !SkyDashRules::HasSeenTutorial() && !Controller::Instance->ShouldShowXLStartPopup(); }
bool IsXLStartDue() { return IsAnnounced() && Controller::Instance->ShouldShowXLStartPopup(); }
bool IsProgressionDue() {
    return IsRunning() && DashboardAutoOpen::IsAfterLevel() && Controller::Instance->ShouldShowEventProgressPopup();
}
bool IsEndDue() { return IsAnnounced() && Controller::Instance->ShouldShowEventEndPopup(); }

void OpenRide() { Controller::Instance->OnSkyDashIconClick(true); }

// ---- The pause between two rides that open by themselves ----

void StartCooldownTimerAfterSkyDashAutoPopup(const SkyDashEvent& dash) {
    const DateTime end = EventClock::UtcNow() + TimeSpan::FromSeconds(dash.GetCooldownPeriodForAutoPopupInSeconds());
    Preferences::SetFloat(SKY_DASH_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME, float(end.ToUnixSeconds()));
}

bool IsCoolDownTimerCompleted() {
    const float end = Preferences::GetFloat(SKY_DASH_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME);
    return DateTime::FromUnixSeconds(int64_t(end)) <= EventClock::UtcNow();
}

// A failure is reported.
Task<PopupLazyLoader::Result> Load(const char* path, Ref<SceneObject> fallbackParent, const char* context) {
    const auto loaded = co_await PopupLazyLoader::LoadWhileBusy(path, fallbackParent, context);
    if (loaded.Success) loaded.Content->Get<OverlayPopupMapper>()->FixOverlayCanvas("SkyDashPopupMapperBase");
    co_return loaded;
}

}

ENLIST(PopupCatalogue, {SKY_DASH_STARTED, IsStartDue, OpenRide});
ENLIST(PopupCatalogue, {SKY_DASH_XL_STARTED, IsXLStartDue, [] {
                            if (IsXLStartDue()) Controller::Instance->ShowXLStartPopup();
                        }});
ENLIST(PopupCatalogue, {SKY_DASH_PROGRESSION, IsProgressionDue, [] {
                            if (IsProgressionDue()) OpenRide();
                        }});
ENLIST(PopupCatalogue,
       {SKY_DASH_ENDED, IsEndDue, [] { Controller::Instance->Run(Controller::Instance->OpenUnclaimedRewardsPopup()); }});

ENLIST(Closing::Ways, {Constants::Tags::SKYDASH, Closing::WhenShown, Closing::By<&SkyDashEventPopup::OnCloseIconClick>});
ENLIST(Closing::Ways, {"SkyDashXLStart", Closing::WhenShown, Closing::By<&Controller::OnXLContinueButtonClick>});
ENLIST(Closing::Ways, {"SkyDashHowToPlay", Closing::WhenShown, Closing::By<&Controller::OnCloseHowToPlayPopup, true>});

void Controller::DestroySkyDashPopups() try {
    loading_.Stop();
    for (const Ref<SceneObject>& popup :
         std::initializer_list<Ref<SceneObject>>{SkyDashEventPopup_, XLEventPopup, HowToPlayPopup})
        if (popup) SceneObject::Destroy(popup);
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.DestroySkyDashPopups");
}

// ---- The ride ----

Task<> Controller::PreWarmEventPopupPrefab() {
    return PopupLazyLoader::PreWarm(RES_EVENT_POPUP, "SkyDashEventController.PreWarmEventPopupPrefab");
}

bool Controller::ShouldShowEventProgressPopup() const try {
    if (IsEventTimerCompleted()) return false;
    if (SkyDashRules::IsXLDue(*skyDashEvent)) return true;
    return GetNumberOfUnclaimedRewardMilestones() >= skyDashEvent->GetMinimumUnclaimedRewardsForAutoPopup() &&
           IsCoolDownTimerCompleted();
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.ShouldShowEventProgressPopup");
    return false;
}

void Controller::OnSkyDashIconClick(bool isAutoOpen) {
    if (!skyDashEvent) return;
    if (!isAutoOpen) {
        if (DashboardAutoOpen::IsHomeBusy()) return;
        Closing::Click();
    }
    if (!std::exchange(isCooldownTimerRunning, true)) StartCooldownTimerAfterSkyDashAutoPopup(*skyDashEvent);
    if (SkyDashEventPopup_)
        OpenEventPopup(isAutoOpen);
    else if (!loading_)
        loading_ = Run(LoadAndOpenEventPopupAsync(isAutoOpen));
}

Task<> Controller::LoadAndOpenEventPopupAsync(bool isAutoOpen) {
    constexpr auto context = "SkyDashEventController.EventPopup";
    const Stopwatch total;
    const auto loaded = co_await Load(RES_EVENT_POPUP, Object(), context);
    const Stopwatch wiring;
    SkyDashEventPopup_ = loaded.Get<SkyDashEventPopup>();
    if (!SkyDashEventPopup_) co_return;
    OnTimerUpdate.Add(SkyDashEventPopup_.Get(), &SkyDashEventPopup::TimerHandler);
    const std::string breakdown = fmt::format("setup:{}", wiring.Milliseconds());
    OpenEventPopup(isAutoOpen);
    PopupLazyLoader::LogPopupLoadPerf("sky_dash", total.Milliseconds(), loaded.ResourceLoadMs, loaded.InstantiateMs, breakdown,
                                      context);
}

void Controller::OpenEventPopup(bool isAutoOpen) try {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Words::ScreenName::HOME,
                                    .phylum = Words::Home::SKYDASH,
                                    .analyticsClass = isAutoOpen ? Words::AUTO : Words::MANUAL,
                                    .order = std::to_string(ServerDataConfig::CurrentLevelIndex()),
                                    .family = std::to_string(ServerDataConfig::Data()->CurrentData->AttemptNumber),
                                    .value2 = float(GetNumberOfUnclaimedRewardMilestones()),
                                    .value3 = Words::BUTTON_CLICK});
    AudioManager::Instance->OnPopupOpenSound(0);
    SkyDashEventPopup_->Open(skyDashEvent);
    SkyDashEventPopup_->TimerHandler(isEventTimerOn, timerText_);
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.OpenEventPopup");
}

void Controller::OnEventPopupClosed() {
    RefreshEventIconProgress();
    ServerConfig::Instance->SaveLocalData();
    if (skyDashEvent && SkyDashRules::IsXLDue(*skyDashEvent))
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(SKY_DASH_ENDED);
}

// ---- The start of XL ----

bool Controller::ShouldShowXLStartPopup() const try { return GetUserEventProgress()->ShouldShowXLFtue; } catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.ShouldShowXLStartPopup");
    return false;
}

void Controller::StartXLSequence() {
    ShowIcon();
    ShouldShowXLStartPopup() ? ShowXLStartPopup() : OnSkyDashIconClick(true);
}

// Only the first XL ride of a run is announced.
void Controller::ShowXLStartPopup() try {
    SkyDashEventUserProgress& run = *GetUserEventProgress();
    if (run.ShouldShowXLMotd) return void(Run(LoadAndOpenXLStartPopupAsync()));
    OnSkyDashIconClick(true);
    run.ShouldShowXLFtue = false;
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.ShowXlEventStartPopup");
}

Task<> Controller::LoadAndOpenXLStartPopupAsync() try {
    if (!XLEventPopup)
        XLEventPopup = (co_await Load(RES_XL_EVENT_POPUP, Object(), "SkyDashEventController.InstantiateLazyPopup"))
                           .Get<SkyDashXLEventPopupMapper>();
    if (!XLEventPopup) co_return;
    XLEventPopup->TimerText->SetText(timerText_);
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(XLEventPopup->Object());
    EventAnalytics::LogXLEventStartViewed(*skyDashEvent);
    GetUserEventProgress()->ShouldShowXLFtue = false;
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.ShowXlEventStartPopup");
}

void Controller::OnXLContinueButtonClick() {
    if (!Closing::Pop(XLEventPopup->Object())) return;
    Closing::Click();
    Closing::CloseSound(0);
    Extends::ClosePopup(XLEventPopup->Object(), Closing::Call<&Controller::OnSkyDashIconClick, true>);
}

// ---- How to play ----

void Controller::ShowHowToPlayPopup() try {
    if (HowToPlayPopup)
        OpenHtpPopup();
    else if (!loading_)
        loading_ = Run(LoadAndOpenHtpPopupAsync());
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.ShowHowToPlayPopup");
}

Task<> Controller::LoadAndOpenHtpPopupAsync() {
    HowToPlayPopup = (co_await Load(RES_HTP_POPUP, Object(), "SkyDashEventController.HtpPopup")).Get<SkyDashHTPPopupMapper>();
    if (HowToPlayPopup) OpenHtpPopup();
}

void Controller::OpenHtpPopup() try {
    namespace Skins = Constants::SKINS::SKY_DASH_DOG;
    const bool isXL = IsXLVersionRunning();
    const SkyDashHTPPopupMapper& popup = *HowToPlayPopup;
    popup.Object().SetActive(true);
    StackManager::Instance->PushScreen(popup.Object());
    popup.HTPDogSkeleton->SetSkin(isXL ? Skins::XL_JACKET : Skins::DEFAULT);
    popup.HTPTowerXLBadge->SetActive(isXL);
    popup.HTPTowerText->SetText(fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(Localize::POPUP_UNLOCK_REWARDS)),
                                            isXL ? "<color=#FFCB00>XL</color> " : ""));

    const SkyDashEventUserProgress& run = *GetUserEventProgress();
    const Milestone* current = skyDashEvent->GetCurrentMilestone();
    AnalyticsSDK::LogUIViewedEvent(
        popup.Object(),
        {.phylum = run.GetEventId(), .family = run.EventStartTimeInUTCString, .value = current ? current->MilestoneOrder : 0});
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.OpenHtpPopup");
}

void Controller::OnCloseHowToPlayPopup(bool isCloseClick) try {
    Closing::Click();
    HowToPlayPopup->Object().SetActive(false);
    Closing::Pop(HowToPlayPopup->Object());
    if (!SkyDashEventPopup_) return;
    if (!SkyDashRules::HasSeenTutorial()) SkyDashEventPopup_->EnableContinueButton();
    if (!isCloseClick) SkyDashEventPopup_->LogTapToContinueClick();
} catch (...) {
    AnalyticsSDK::LogException("SkyDashEventController.OnCloseHowToPlayPopup");
}
