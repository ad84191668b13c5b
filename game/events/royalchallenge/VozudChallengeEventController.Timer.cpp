#include <cmath>

#include "engine/content/Strings.h"
#include "engine/data/Json.h"
#include "engine/ui/Text.h"
#include "game/device/NotificationConsole.h"
#include "game/device/NotificationIntentData.h"
#include "game/events/royalchallenge/BotSimulation.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/LeaderboardConfig.h"
#include "game/events/shared/EventTimer.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/Notifications.h"
#include "game/localization/LocalizationData.h"

using namespace Challenge;
using Controller = VozudChallengeEventController;
using LocalizationData::GetLocalizedString;

void Controller::StartTimer() {
    if (!_vozudChallengeEvent) return;
    SetTimerText("");
    isEventTimerOn = true;
    isShownAsFinished_ = false;
    const Shared<IEventUserProgress> progress = Progress();
    if (!progress || progress->JoinTime() == DateTime::Min || progress->EventEndTimeInUTCString.empty())
        _vozudChallengeEvent->JoinEvent();
    ListenToTime();
    TimeHandle();
}

void Controller::ListenToTime() {
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    UnbiasedTime::OnTimeUpdate.Add(this, &Controller::OnTimeUpdate);
}

void Controller::OnTimeUpdate() {
    TimeHandle();
    BotSimulation::HandleV3Step3Tick();
}

TimeSpan Controller::GetRemainingEventTimeForDisplay() const {
    if (!_vozudChallengeEvent) return {};
    const IEvent& event = *_vozudChallengeEvent;
    const Shared<IEventUserProgress> run = RunningProgress();
    if (!run || run->EndTime() == DateTime::Min) return event.RemainingPlayableEventTime();
    const TimeSpan left = run->TimeLeft();
    const TimeSpan allowed = event.PlayableLength();
    return allowed > TimeSpan() ? std::min(left, allowed) : left;
}

bool Controller::IsEventTimerCompleted() const {
    if (const Shared<IEventUserProgress> run = RunningProgress()) return run->IsEventTimeOver();
    if (!_vozudChallengeEvent) return true;
    // The schedule alone can't tell: in the second in which one challenge ends, the next may begin.
    const Shared<IEventUserProgress> offered = Progress();
    return (offered && EventTimer::HasEndedUnplayed(*offered)) ||
           _vozudChallengeEvent->RemainingPlayableEventTime() == TimeSpan();
}

void Controller::TimeHandle() {
    if (!EventTimer::MayTick() || !isEventTimerOn || !_vozudChallengeEvent) return;
    if (!IsEventTimerCompleted()) return SetTimerText(Extensions::FormatTimeSpan(GetRemainingEventTimeForDisplay()));
    if (!std::exchange(isShownAsFinished_, true)) return SetTimerText(EventTimer::FinishedText());

    isEventTimerOn = false;
    SetTimerText(EventTimer::FinishedText());
    const Shared<IEventUserProgress> progress = Progress();
    if (IsCompletionDue(progress))
        Run(AsTask(Complete()));
    else if (progress && EventTimer::HasEndedUnplayed(*progress) && !BeginNext())
        ResetEvent();
}

void Controller::SetTimerText(const std::string& text) {
    const bool isRewardWaiting = text == EventTimer::FinishedText() && !State().IsRewardCollected;
    eventUI->eventTimerText->SetText(isRewardWaiting ? GetLocalizedString(Localize::EVENT_ICON_OPEN_TEXT) : text);
    OnTimerUpdate(isEventTimerOn, text);
}

void Controller::RefreshTimerText() try {
    if (!_vozudChallengeEvent) return;
    const bool isOver = Progress() && Progress()->IsEventTimeOver();
    OnTimerUpdate(isEventTimerOn,
                  isOver ? EventTimer::FinishedText() : Extensions::FormatTimeSpan(GetRemainingEventTimeForDisplay()));
} catch (...) {
    AnalyticsSDK::LogException("VozudChallengeEventController.RefreshTimerText");
}

// ---- Reminders ----

static void Remind(Localize title, const std::string& timeLeft, Localize message, DateTime delivery) {
    const NotificationIntentData intent{.notificationName = NotificationName::VOZUD_CHALLENGE, .titleLocalizeKey = NameOf(title)};
    NotificationConsole::Instance->SendNotificationV2(fmt::format(fmt::runtime(GetLocalizedString(title)), timeLeft),
                                                      GetLocalizedString(message), delivery, std::nullopt, false, "", "",
                                                      Constants::IconIdentifier::APP_ICON, ToJson(intent), true);
}

std::string Controller::MidpointNotifDisplayTime(TimeSpan left) {
    const TimeSpan half(left.Ticks / 2);
    const int hours = int(std::nearbyint(half.TotalHours()));  // halves go to the even neighbour
    const std::string& form = Strings::Find(hours < 1 ? "screen_text/time_in_minutes" : "screen_text/time_in_hours");
    return fmt::format(fmt::runtime(form), hours < 1 ? half.Minutes() : hours);
}

void Controller::VozudChallengeNotificationsScheduledForPlayersAfterJoining() const try {
    using enum Localize;
    const DateTime end = _vozudChallengeEvent->GetEventEndTime().ToUtc(), now = DateTime::UtcNow();
    const TimeSpan left = end - now;
    Remind(VOZUD_CHALLENGE_MIDPOINT_NOTIFICATION_TITLE, MidpointNotifDisplayTime(left),
           VOZUD_CHALLENGE_MIDPOINT_NOTIFICATION_MESSAGE, (now + TimeSpan(left.Ticks / 2)).ToLocal());
    if (const DateTime lastHour = end.AddHours(-1); now <= lastHour)
        Remind(VOZUD_CHALLENGE_ENDING_NOTIFICATION_TITLE, "", VOZUD_CHALLENGE_ENDING_NOTIFICATION_MESSAGE, lastHour.ToLocal());
} catch (...) {
    ReportFailure("ScheduleVozudChallengeTimedNotifications");
}
