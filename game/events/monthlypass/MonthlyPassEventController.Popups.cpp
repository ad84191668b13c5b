#include "game/events/monthlypass/MonthlyPassEventController.h"

#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassIcon.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/events/monthlypass/MonthlyPassTrack.h"
#include "game/events/monthlypass/Popups.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/Closing.h"
#include "game/screens/InputController.h"
#include "game/screens/StackManager.h"

using enum PopupName;
using AnalyticsSDK::LogActivityEvent;
using Constants::AnalyticsConstants::BUTTON_CLICK, Constants::AnalyticsConstants::Home::SEASON_PASS;
using Constants::AnalyticsEvents::UI_ACTION;
namespace Words = Constants::AnalyticsConstants;
using Controller = MonthlyPassEventController;
using EventPopup = MonthlyPassEventPopupMapper;

COMPONENT(MonthlyPassEventController, OnMonthlyPassIconClick, OnMonthlyPassCloseIconClick,
          OnMonthlyPassStartPopupContinueButtonClick, OnMonthlyPassStartPopupCloseIconClick, OnHowToPlayButtonClicked,
          OnCloseHowToPlayPopup);

namespace {

bool HasSeenSlides() { return ServerDataConfig::Player().hasSeenMonthlyPassFTUI; }
void LogSlide(int number) { LogActivityEvent(Constants::AnalyticsEvents::FTUE, {.kingdom = SEASON_PASS, .value = number}); }

// How long the player waited for the pass, in milliseconds
struct OpeningTimes {
    Stopwatch total;
    bool isFirstOpen = false;
    int64_t resource = 0, instantiate = 0, bind = 0, setUp = 0, bank = 0;
    int64_t lapped = 0;

    int64_t Lap() {
        const int64_t before = std::exchange(lapped, total.Milliseconds());
        return lapped - before;
    }
    void Log(const std::string& open) const {
        PopupLazyLoader::LogPopupLoadPerf(isFirstOpen ? "monthly_pass" : "monthly_pass_reopen", total.Milliseconds(), resource,
                                          instantiate, fmt::format("bind:{},setup:{},bb:{},open:{}", bind, setUp, bank, open),
                                          "MonthlyPassEventController");
    }
};

}

// ---- The pass ----

void Controller::OnMonthlyPassIconClick() {
    const int waiting = monthlyPassEvent ? GetUserEventProgress()->GetNumberOfPendingRewardsToBeClaimed() : 0;
    LogActivityEvent(UI_ACTION, {.kingdom = Words::ScreenName::HOME,
                                 .phylum = SEASON_PASS,
                                 .value = GetRemainingSecondsForEvent(),
                                 .value2 = waiting,
                                 .value3 = BUTTON_CLICK});
    OnMonthlyPassIconClickAction(false);
}

void Controller::OnMonthlyPassIconClickAction(bool isAutoOpen) {
    OpeningTimes times;
    const bool mustWait = !isAutoOpen && DashboardAutoOpen::IsHomeBusy();
    if (mustWait || !monthlyPassEvent) return times.Log("err");
    try {
        times.isFirstOpen = !Loaded<EventPopup>();
        PopupLazyLoader::GetOrLoadTemplate(EventPopup::Path);
        times.resource = times.Lap();
        const Ref<EventPopup> popup = InstantiateLazyPopup<EventPopup>();
        times.instantiate = times.Lap();
        if (!popup) return times.Log("err");
        if (!HasSeenSlides()) ShowFirstTimeSlides();
        times.bind = times.Lap();
        popup->Track->SetupEventPopup(monthlyPassEvent);
        times.setUp = times.Lap();
        popup->Track->UpdateEventBonusBank();
        times.bank = times.Lap();

        if (!std::exchange(isCooldownTimerRunning, true))
            MonthlyPassRules::StartCooldownTimerAfterMonthlyPassAutoPopup(*monthlyPassEvent);
        if (!isAutoOpen) {
            Closing::Click();
            AudioManager::Instance->OnPopupOpenSound(0.1f);
        }
        popup->Open([popup, self = Ref(this), times]() mutable {
            times.Log(std::to_string(times.Lap()));
            if (popup && popup->IsOpen()) popup->Run(self->OnEventPopupOpened());
        });
        popup->Track->ScrollToCurrentReward();
        EventAnalytics::LogEventProgressUIViewedWithMilestone(*monthlyPassEvent,
                                                              monthlyPassEvent->CurrentMilestone().MilestoneOrder, true);
    } catch (...) {
        AnalyticsSDK::LogException("OnMonthlyPassIconClickAction");
        times.Log("err");
    }
}

// It ends with the popup.
Task<> Controller::OnEventPopupOpened() {
    co_await Loaded<EventPopup>()->Track->AnimateEventProgressInPopup();
    Run(ShowBonusBankPopup());
    if (GetUserEventProgress()->HasPendingEnvelopeRewards) GrantPendingEnvelopeRewards();
    EventIcon->UpdateEventUI(false);
}

void Controller::OnMonthlyPassCloseIconClick() {
    const Ref<EventPopup> popup = Loaded<EventPopup>();
    const bool isOnTop = popup && StackManager::Instance->PeekScreen() == Ref(popup->Object());
    if (!isOnTop || popup->Track->IsClaiming() || !InputController::CanInput) return;
    Closing::Click();
    CloseEventPopup();
    EventIcon->UpdateEventIconProgress(true);
    EventIcon->ShowDashboardVault();
}

// The rules lie over the pass without being on the stack.
void Controller::GoBackFromEventPopup() {
    const auto rules = Loaded<MonthlyPassHTPPopupMapper>();
    rules && rules->IsOpen() ? OnCloseHowToPlayPopup() : OnMonthlyPassCloseIconClick();
}

void Controller::CloseEventPopup() {
    const Ref<EventPopup> popup = Loaded<EventPopup>();
    if (!popup || !popup->IsOpen()) return;
    if (const auto rules = Loaded<MonthlyPassHTPPopupMapper>()) rules->Object().SetActive(false);
    Closing::CloseSound();
    popup->Close();
}

// ---- The first time ----

void Controller::ShowFirstTimeSlides() {
    if (!Loaded<MonthlyPassFTUIMapper>()) Instantiate(MonthlyPassFTUIMapper::Path, Loaded<EventPopup>()->Slides);
    const auto slides = Loaded<MonthlyPassFTUIMapper>();
    if (!slides) return;
    slides->WelcomeSlide->SetActive(true);
    slides->VIPSlide->SetActive(false);
    LogSlide(1);
}

// Whichever way the player has left the first slide, gems count from now on.
void Controller::ShowVIPPassAccessMonthlyPassRewardFTUISlide() {
    const auto slides = Loaded<MonthlyPassFTUIMapper>();
    if (!slides) return;
    slides->VIPSlide->SetActive(true);
    LogSlide(2);
    MarkEventStartPopupSeen();
    ServerConfig::Instance->SaveLocalData();
}

// ---- A new month ----

Task<> Controller::ShowMonthlyPassStartPopup() try {
    if (!HasSeenSlides()) co_return OnMonthlyPassIconClickAction(true);
    const auto popup = co_await LoadLazyPopup<MonthlyPassStartPopupMapper>();
    if (!popup) co_return;
    AudioManager::Instance->PlayHarpRevealSound();
    co_await popup->Open();
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.ShowMonthlyPassStartPopup");
}

void Controller::OnMonthlyPassStartPopupContinueButtonClick() {
    OnMonthlyPassStartPopupCloseIconClick();
    if (!monthlyPassEvent) return;
    const std::string &id = monthlyPassEvent->Id, &start = GetUserEventProgress()->EventStartTimeInUTCString;
    LogActivityEvent(UI_ACTION, {.kingdom = Words::Home::EVENT_INTRO,
                                 .phylum = id,
                                 .analyticsClass = Words::Home::CONTINUE,
                                 .order = std::to_string(ServerDataConfig::CurrentLevelIndex()),
                                 .family = start,
                                 .value3 = BUTTON_CLICK});
    AnalyticsSDK::LogUIViewedEvent(Words::Home::EVENT_INTRO, {.phylum = id, .analyticsClass = Words::MANUAL, .family = start});
}

void Controller::OnMonthlyPassStartPopupCloseIconClick() {
    Closing::ClickAndCloseSound();
    Loaded<MonthlyPassStartPopupMapper>()->Close();
    MarkEventStartPopupSeen();
}

void Controller::MarkEventStartPopupSeen() {
    if (const auto run = GetUserEventProgress()) run->HasSeenEventStartPopup = true;
}

// ---- How to play ----

void Controller::OnHowToPlayButtonClicked() {
    Closing::Click();
    Run(ShowHowToPlayPopup());
    EventAnalytics::LogEventInfoViewCTAClickedWithMilestone(*monthlyPassEvent, Words::MANUAL,
                                                            monthlyPassEvent->CurrentMilestone().MilestoneOrder, true);
}

Task<> Controller::ShowHowToPlayPopup() {
    const auto rules = co_await LoadLazyPopup<MonthlyPassHTPPopupMapper>();
    if (!rules || !Loaded<EventPopup>()->IsOpen()) co_return;
    rules->ApplyTheme();
    rules->Object().SetActive(true);
    EventAnalytics::LogEventInfoViewViewedWithMilestone(*monthlyPassEvent, monthlyPassEvent->CurrentMilestone().MilestoneOrder);
}

void Controller::OnCloseHowToPlayPopup() {
    Closing::Click();
    Loaded<MonthlyPassHTPPopupMapper>()->Object().SetActive(false);
    if (!HasSeenSlides()) ShowVIPPassAccessMonthlyPassRewardFTUISlide();
}
