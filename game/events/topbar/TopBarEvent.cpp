#include "game/events/topbar/TopBarEvent.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventIcons.h"
#include "game/events/EventManager.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/shared/MilestoneTooltip.h"
#include "game/events/topbar/MilestoneBar.h"
#include "game/events/topbar/Popups.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/screens/Closing.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(TopBarEvent, OnRewardButtonClick);
ENLIST(EventIcons, {Constants::Event::ZuziruzUzazu::Id, SetUpIcon<TopBarEvent>, "TopBarEvent failed"});

ENLIST(EventManager::OnTopBarEnabled, Closing::Call<&TopBarEvent::EnableEvent>);
ENLIST(EventManager::OnTopBarDisabled, Closing::Call<&TopBarEvent::DisableEvent>);

void TopBarEvent::OnCreate() {
    Instance = this;
    UnbiasedTime::OnTimeUpdate.Add(this, &TopBarEvent::TimeHandle);
}

void TopBarEvent::SetEventUI() {
    const char* step = "1";
    try {
        const Shared<IEvent> running = EventManager::Instance->GetProgressBarEvent();
        progressBarEvent = running.As<Zadivavor::Event>();
        if (!running) return DisableEvent();
        step = "3";
        UpdateEventUI(*Bar);
        step = "4";
        StartTimer();
        step = "5";
        EventUI->SetActive(true);
    } catch (...) {
        AnalyticsSDK::LogException("TopBarEvent.SetEventUI", step);
    }
}

void TopBarEvent::EnableEvent() {
    isDisabledMeanwhile_ = false;
    progressBarEvent ? EventUI->SetActive(true) : SetEventUI();
}

void TopBarEvent::DisableEvent() {
    isDisabledMeanwhile_ = isReplaying_;
    if (isReplaying_ || !EventUI->IsActive()) return;
    EventUI->SetActive(false);
    progressBarEvent = nullptr;
    isEventTimerOn = false;
    EventManager::Instance->VerifyRunningEvents();
}

void TopBarEvent::UpdateEventUI(MilestoneBar& bar) const {
    bar.Show(*progressBarEvent->GetCurrentMilestone(), progressBarEvent->GetCurrentMilestoneRequirementAchieved());
    bar.EventTimerText->SetText(Bar->EventTimerText->Content());
}

int TopBarEvent::CurrentMilestoneOrder() const { return progressBarEvent->ZuziruzUzazuProgresss()->CurrentMilestoneOrder; }

void TopBarEvent::OnRewardButtonClick() {
    AudioManager::Instance->OnButtonClick();
    if (ProcessConfig::IsBusy() || DashboardAutoOpen::Instance->CheckPendingPopup(false)) return;
    RewardTooltip->Show(*progressBarEvent->GetCurrentMilestone(), MilestoneRewardAnimator->Object());
}

// ---- The countdown ----

void TopBarEvent::StartTimer() {
    if (progressBarEvent->ZuziruzUzazuProgresss()->JoinTime() == DateTime::Min) {
        progressBarEvent->JoinEvent();
        EventAnalytics::LogEventStart(*progressBarEvent, 1);
    }
    isEventTimerOn = true;
    isShownAsFinished_ = false;
    SetTimerText(Extensions::FormatTimeSpan(TimeLeft()));
}

// The schedule alone can't tell: in the second in which one run ends, the next may begin.
TimeSpan TopBarEvent::TimeLeft() const {
    return std::clamp(progressBarEvent->UserProgress->EndTime() - EventClock::UtcNow(), TimeSpan(),
                      progressBarEvent->RemainingPlayableEventTime());
}

bool TopBarEvent::IsEventTimerCompleted() const { return !progressBarEvent || TimeLeft() == TimeSpan(); }

void TopBarEvent::TimeHandle() {
    if (!isEventTimerOn || !EventTimer::MayTick()) return;
    if (!IsEventTimerCompleted()) return SetTimerText(Extensions::FormatTimeSpan(TimeLeft()));
    if (std::exchange(isShownAsFinished_, true)) return DisableEvent();
    SetTimerText(EventTimer::FinishedText());
    EventAnalytics::LogEventEndWithoutLevel(*progressBarEvent, Constants::AnalyticsConstants::Home::TIME_COMPLETE,
                                            CurrentMilestoneOrder() - 1);
}

void TopBarEvent::SetTimerText(const std::string& text) {
    for (const Ref<MilestoneBar>& bar : {Bar, MOTDPopup ? MOTDPopup->Bar : nullptr, SBPopup ? SBPopup->Bar : nullptr})
        if (bar) bar->EventTimerText->SetText(text);
}
