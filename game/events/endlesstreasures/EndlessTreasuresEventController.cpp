#include "game/events/endlesstreasures/EndlessTreasuresEventController.h"

#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventIcons.h"
#include "game/events/EventManager.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/events/endlesstreasures/EndlessTreasuresPopupMapper.h"
#include "game/events/endlesstreasures/EndlessTreasuresPopupPack.h"
#include "game/events/endlesstreasures/EndlessTreasuresThemeManager.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/store/StoreConfig.h"
#include "game/widgets/Tooltip.h"

COMPONENT(EndlessTreasuresEventController, OnEndlessTreasuresButtonClicked, OnCloseButtonClick);
ENLIST(EventIcons, {Constants::Event::EndlessTreasures::Id, SetUpIcon<EndlessTreasuresEventController>,
                    "EndlessTreasuresEventController is failed"});
COMPONENT(EndlessTreasuresPopupMapper);

namespace {

using Controller = EndlessTreasuresEventController;
using AnalyticsSDK::LogActivityEvent;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

constexpr auto RES_POPUP = "Popups/EndlessTreasures/TreasureTrailPopup";
constexpr auto CooldownEnd = Constants::PlayerPrefsKeys::ENDLESS_TREASURES_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME;
constexpr auto Feature = Words::Home::ENDLESS_TREASURE, ByTap = Words::BUTTON_CLICK;

bool IsStartDue() {
    if (!DashboardAutoOpen::IsAfterLevel() || DashboardAutoOpen::Suppressed.Any(PopupName::ENDLESS_TREASURES_PROGRESSION))
        return false;
    return Controller::Instance && Controller::Instance->ShouldShowEventStartPopup();
}

void OpenStart() {
    if (!IsStartDue()) return;
    Controller::Instance->OpenByItself();
}

bool IsATreasureBeingBought() {
    const Shared<StorePack> product = StoreConfig::Instance ? StoreConfig::Instance->CurrentPurchasingProduct : nullptr;
    return product && StoreConfig::IsTreasure(product->id);
}

}

ENLIST(PopupCatalogue, {PopupName::ENDLESS_TREASURES_PROGRESSION, IsStartDue, OpenStart});
ENLIST(Closing::Ways, {Constants::Tags::ENDLESS_TREASURES, Closing::WhenShown, Closing::By<&Controller::OnCloseButtonClick>});

EndlessTreasuresEventController::EndlessTreasuresEventController()
    : PackTrail("EndlessTreasuresController", Constants::PlayerPrefsKeys::SHOW_ENDLESS_TREASURES_JEWEL_ICON) {}

EndlessTreasuresEvent& EndlessTreasuresEventController::Treasures() const { return *event_.As<EndlessTreasuresEvent>(); }
EndlessTreasuresPopupMapper& EndlessTreasuresEventController::View() const {
    return *mapper_->Get<EndlessTreasuresPopupMapper>();
}

// ---- The event's life ----

// A pack that was paid for outlasts the event's end.
void EndlessTreasuresEventController::SetEventUI() try {
    event_ = EventManager::Instance->GetEndlessTreasuresEvent();
    if (!event_) return ToggleEventIconVisibilty(false);
    if (IsEventTimerCompleted() && !Treasures().Progress().HasPendingReward) return ResetEvent();
    ShowEvent();
    StoreConfig::FetchTreasures();
    EndlessTreasuresThemeManager::Instance->SetTheme(Treasures(), *EventIcon);
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresEventController.SetEventUI");
}

void EndlessTreasuresEventController::OnTimeOver() {
    EventAnalytics::LogEventEndWithoutLevel(Treasures(), Words::Home::TIME_COMPLETE, Treasures().Progress().CurrentRewardOrder,
                                            {}, true);
    if (IsPopupShown() && View().PopupPacks[0]->Pack.IsPaid() && !IsATreasureBeingBought()) View().PopupPacks[0]->SpawnLock();
}

void EndlessTreasuresEventController::ResetEvent() {
    EventAnalytics::LogEventEndWithoutLevel(Treasures(), Words::Home::TIME_COMPLETE, Treasures().Progress().CurrentRewardOrder);
    HideEvent();
}

// ---- Opening and closing ----

bool EndlessTreasuresEventController::ShouldShowEventStartPopup() const {
    if (IsEventTimerCompleted() || !EventManager::Instance->GetEndlessTreasuresEvent()) return false;
    const EndlessTreasuresEventUserProgress& run = Treasures().Progress();
    return !run.HasSeenEndlessTreasuresEventStart && run.LevelAttemptsCount >= Treasures().LevelAttemptsBeforePopup();
}

void EndlessTreasuresEventController::OnEndlessTreasuresButtonClicked() {
    const EndlessTreasuresEventUserProgress& run = Treasures().Progress();
    LogActivityEvent(Events::UI_ACTION,
                     {.kingdom = Words::ScreenName::HOME, .phylum = Feature, .value = RemainingSeconds(), .value3 = ByTap});
    LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::ScreenName::EVENT_PROGRESS,
                                         .phylum = event_->Id,
                                         .family = run.EventEndTimeInUTCString,
                                         .value = run.CurrentRewardOrder,
                                         .value3 = ByTap});
    if (DashboardAutoOpen::IsHomeBusy()) return;
    AudioManager::Instance->OnButtonClick();
    LogPopupViewedEvent(false);
    OpenEndlessTreasuresPopup();
}

void EndlessTreasuresEventController::OpenByItself() {
    if (!event_ || IsPopupShown()) return;
    LogPopupViewedEvent(true);
    OpenEndlessTreasuresPopup();
}

bool EndlessTreasuresEventController::OpenEndlessTreasuresPopupIfEventRunning() {
    if (IsEventTimerCompleted()) return false;
    OpenEndlessTreasuresPopup();
    return true;
}

void EndlessTreasuresEventController::OpenEndlessTreasuresPopup() {
    if (!opening_ && !IsPopupShown()) opening_ = Run(Open());
}

Task<> EndlessTreasuresEventController::Open() try {
    if (!mapper_) {
        if (!co_await LoadPopup(RES_POPUP, "EndlessTreasuresEventController.InstantiateLazyPopup")) co_return;
        EndlessTreasuresThemeManager::Instance->ApplyPopupTheme(View());
    }
    EndlessTreasuresEventUserProgress& run = Treasures().Progress();
    LogActivityEvent(Events::UI_VIEWED,
                     {.kingdom = Feature, .value = RemainingSeconds(), .value2 = float(run.CurrentRewardOrder - 1)});
    ShowPopup();
    View().RewardAnimator->Object().SetActive(false);
    PopulatePackData(run.CurrentRewardOrder);
    if (!IsCooldownTimerRunning) StartCooldownOnPopupShown();
    if (!std::exchange(run.HasSeenEndlessTreasuresEventStart, true)) LogActivityEvent(Events::FTUE, {.kingdom = Feature});
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresEventController.OpenEndlessTreasuresPopup");
}

void EndlessTreasuresEventController::OnCloseButtonClick() try {
    if (!IsPopupShown()) return;
    View().RewardAnimator->Object().SetActive(false);
    View().EventEndToastMessage->Hide();
    if (IsMoving()) {
        claim_.Stop();
        StopShuffle();
        PopulatePackData(Treasures().Progress().CurrentRewardOrder);
    }
    AudioManager::Instance->OnButtonClick();
    ClosePopup();
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresEventController.OnCloseButtonClick");
}

void EndlessTreasuresEventController::PopulatePackData(int order) try {
    for (int ahead = 0; const Ref<EndlessTreasuresPopupPack>& view : View().PopupPacks) {
        view->Show(Treasures().GetNthEndlessTreasureReward(order + ahead), ahead == 0);
        ++ahead;
    }
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresEventController.PopulatePackData");
}

void EndlessTreasuresEventController::ShowEventEndToast(const SceneObject& pack) {
    View().EventEndToastMessage->PointAt(pack);
    View().EventEndToastMessage->Show();
}

// ---- The pause after it was shown ----

void EndlessTreasuresEventController::StartCooldownOnPopupShown() {
    IsCooldownTimerRunning = true;
    Preferences::SetFloat(CooldownEnd,
                          float(EventClock::UtcNow().ToUnixSeconds() + Treasures().CooldownPeriodForAutoPopupInSeconds));
}

TimeSpan EndlessTreasuresEventController::EndlessTreasuresAutoPopupRemainingCooldownTime() {
    return std::max(DateTime::FromUnixSeconds(int64_t(Preferences::GetFloat(CooldownEnd))) - EventClock::UtcNow(), TimeSpan());
}

// ---- What analytics hear ----

// After its end the schedule already counts towards that of next week.
int EndlessTreasuresEventController::RemainingSeconds() const {
    return IsEventTimerCompleted() ? 0 : int(event_->RemainingPlayableEventTime().TotalSeconds());
}

void EndlessTreasuresEventController::LogPopupViewedEvent(bool isAutoOpen) const {
    const EndlessTreasuresEventUserProgress& run = Treasures().Progress();
    LogActivityEvent(Events::UI_VIEWED, {.kingdom = Words::ScreenName::EVENT_PROGRESS,
                                         .phylum = event_->Id,
                                         .analyticsClass = isAutoOpen ? Words::AUTO : Words::MANUAL,
                                         .family = run.EventStartTimeInUTCString,
                                         .value = run.CurrentRewardOrder,
                                         .value3 = ByTap});
}

void EndlessTreasuresEventController::LogFTUISkippedEvent() const {
    LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::Home::EVENT_INTRO,
                                         .phylum = event_->Id,
                                         .analyticsClass = Words::Home::CONTINUE,
                                         .order = std::to_string(ServerDataConfig::CurrentLevelIndex()),
                                         .family = Treasures().Progress().EventStartTimeInUTCString,
                                         .value3 = ByTap});
}
