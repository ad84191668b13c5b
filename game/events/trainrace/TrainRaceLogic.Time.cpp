/*
 * Handles what the clock decides: cooldowns, stations left idle and the event's window. A loss
 * takes two steps: StartLossSequence leaves it pending, and CommitPendingLossCooldown turns it
 * into a cooldown or, once the window is over, takes the player out of the race. Starting a
 * cooldown resets the run to the first station, so whatever is needed of the run must be read
 * before. Times are stored as text, and an empty or unreadable one becomes DateTime::Min, which
 * the checks treat as no time at all.
 */
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceAnalytics.h"
#include "game/foundation/EventClock.h"
#include "game/playerdata/OneSave.h"

namespace TrainRaceLogic {

namespace {

// Puts the run back to the first station but leaves the cooldown, the join and the tickets still
// to be shown; ResetProgressFresh clears those too.
void ResetRun(const TrainRaceEvent& race, Progress& progress) {
    progress.WinCount = progress.LossCount = progress.CurrentStageIndex = progress.TicketsInStage = 0;
    progress.FirstLevelBumpConsumed = progress.HasSeenEntryPopup = progress.HasAutoOpenedWinSequence = false;
    progress.Bots = BuildInitialBots(race.GetStageConfig(0, -1));
    progress.UsedBots.clear();
    progress.PendingBots.clear();
    progress.PendingBotsStageIndex = -1;
    progress.IdleAnchorUtcString = EventClock::UtcNow().ToRoundTrip();
    progress.LastLevelEventUtcString = "";
}

void ClearCooldown(Progress& progress) {
    progress.CooldownEndUtcString = "";
    progress.CooldownType = CooldownTypeNone;
}

// Both have to go: IsStageActive looks at IsEventStarted, while IsEventOver keeps a record alive
// past the end as long as it has a join time.
void Leave(Progress& progress) {
    progress.SetJoinTime(DateTime::Min);
    progress.IsEventStarted = false;
}

bool HasCooldownType(const char* tag, int type) {
    return WithRace(tag, [type](TrainRaceEvent&, Progress& progress) { return progress.CooldownType == type; });
}

// Starting a level doesn't move it.
DateTime ResolveIdleAnchor(const Progress& progress) {
    // DateTime::Min loses against any real time, so one readable text is enough. With neither, the
    // result is Min and the station can't idle out.
    return std::max(ParseUtcOrDefault(progress.IdleAnchorUtcString), ParseUtcOrDefault(progress.LastLevelEventUtcString));
}

// Two spellings of the same instant match. An empty marker matches nothing, and two different
// unreadable ones don't match just because both parse to Min.
bool SameWindowMarker(const std::string& a, const std::string& b) {
    return !a.empty() && (a == b || (ParseUtcOrDefault(a) != DateTime::Min && ParseUtcOrDefault(a) == ParseUtcOrDefault(b)));
}

}

DateTime ParseUtcOrDefault(const std::string& text) {
    const DateTime time = DateTime::Parse(text).value_or(DateTime::Min);
    // A time without a zone is taken as UTC as it stands; only a local one is converted.
    return time.GetKind() == DateTime::Kind::Local ? time.ToUtc() : time.As(DateTime::Kind::Utc);
}

// ---- Cooldowns ----

void StartCooldown(const TrainRaceEvent& race, Progress& progress, int type, int minutes) {
    // Negative minutes count as 0: the end is then now, so there is a record of a cooldown but no
    // time left on it.
    progress.CooldownEndUtcString = EventClock::UtcNow().AddMinutes(std::max(0, minutes)).ToRoundTrip();
    progress.CooldownType = type;
    // The last station's chest is still to be paid, and it is the run's bucket that fills it.
    if (type != CooldownTypeWin) progress.BucketLevel = -1;
    // Must come before ResetRun, which sets TicketsInStage to 0.
    if (type == CooldownTypeLoss) progress.TicketsLost = progress.TicketsInStage;
    ResetRun(race, progress);
    SaveGlobal();
}

void CommitPendingLossCooldown() {
    WithRace("TrainRaceLogic.CommitPendingLossCooldown", [](TrainRaceEvent& race, Progress& progress) {
        // Makes a second call harmless: once committed, the loss isn't pending any more.
        if (!progress.LossPendingContinue) return;
        OneSave::Of([&] {
            // Both are read before StartCooldown, and either one makes the cooldown 0 minutes
            // long.
            const bool wasIdle = std::exchange(progress.LossPendingIsIdle, false), isOver = IsEventWindowOver(race);
            progress.LossPendingContinue = false;
            StartCooldown(race, progress, CooldownTypeLoss, wasIdle || isOver ? 0 : race.LossCooldownMinutes);
            // With the window still open, the run count goes up and the cooldown stands. Otherwise
            // StartCooldown has served only to note the lost tickets and reset the run, and its
            // record is removed again.
            if (!isOver) return TrainRaceAnalytics::IncrementRunAfterLossCooldown(race);
            ClearCooldown(progress);
            Leave(progress);
        });
    });
}

std::optional<TimeSpan> CooldownLeft() {
    return WithRace("TrainRaceLogic.IsInCooldown", [](TrainRaceEvent&, Progress& progress) {
        // Without an end on record this is Min minus now, which is negative and so gives no value;
        // at the very moment of the end there is none either.
        const TimeSpan left = ParseUtcOrDefault(progress.CooldownEndUtcString) - EventClock::UtcNow();
        return left > TimeSpan() ? std::optional(left) : std::nullopt;
    });
}

// Stays true after the time has run out, until EnterStage or ClearCooldown empties the text;
// CooldownLeft has no value by then.
bool HasCooldownRecord() {
    return WithRace("TrainRaceLogic.HasCooldownRecord",
                    [](TrainRaceEvent&, Progress& progress) { return !progress.CooldownEndUtcString.empty(); });
}

bool IsWinAllCooldownType() { return HasCooldownType("TrainRaceLogic.IsWinAllCooldownType", CooldownTypeWin); }
bool IsLossCooldownType() { return HasCooldownType("TrainRaceLogic.IsLossCooldownType", CooldownTypeLoss); }

// ---- A station that nobody plays ----

bool EvaluateIdleAndResolveIfExpired(const TrainRaceEvent& race) {
    // A timeout below 1 turns the check off. IsStageActive is false without a progress, so the
    // dereference that follows relies on this line.
    if (!IsStageActive(race) || race.IdleTimeoutMinutes < 1) return false;
    Progress& progress = *race.TrainRaceProgress();
    const DateTime anchor = ResolveIdleAnchor(progress);
    // With an anchor at 10:00 and a timeout of 60 minutes, the station still runs at 10:59 and is
    // lost at 11:00.
    if (anchor == DateTime::Min || EventClock::UtcNow() < anchor.AddMinutes(race.IdleTimeoutMinutes)) return false;
    // Leaves the loss pending, so IsStageActive turns false and the next call doesn't resolve it
    // again.
    StartLossSequence(race, progress, LossReason::IdleTimeout);
    return true;
}

bool ResolveIdleIfExpired() {
    return WithRace("TrainRaceLogic.ResolveIdleIfExpired",
                    [](TrainRaceEvent& race, Progress&) { return EvaluateIdleAndResolveIfExpired(race); });
}

// ---- The weekly window ----

std::string CurrentWindowMarker(const TrainRaceEvent& race) try {
    return race.GetEventStartTime().ToUtc().ToRoundTrip();
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceLogic.CurrentWindowMarker");
    return "";
}

bool IsCycleBoundToPastWindow(const TrainRaceEvent& race) {
    const Shared<Progress> progress = race.TrainRaceProgress();
    // A marker missing on either side proves nothing, so the record isn't taken for an old one.
    if (!progress || progress->CycleWindowUtcString.empty()) return false;
    const std::string marker = CurrentWindowMarker(race);
    return !marker.empty() && !SameWindowMarker(progress->CycleWindowUtcString, marker);
}

// A record that is let go keeps its old marker and so counts as over: the catalogue drops it, and a new one takes its place.
void MaybeResetForNewWindow(const TrainRaceEvent& race) try {
    Progress& progress = *race.TrainRaceProgress();
    // A record without a marker is bound to the current window instead of being judged as old, and
    // saved only if a marker could be made.
    if (progress.CycleWindowUtcString.empty()) {
        progress.CycleWindowUtcString = CurrentWindowMarker(race);
        if (!progress.CycleWindowUtcString.empty()) SaveLocal();
        return;
    }
    const bool isJoined = progress.IsEventStarted || progress.JoinTime() != DateTime::Min;
    // A record from a past window is kept while there is still something to play or show, and let
    // go by a later call.
    if (!isJoined || !IsCycleBoundToPastWindow(race) || ShouldKeepEventVisibleAfterTimeOver(race)) return;
    Leave(progress);
    SaveLocal();
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceLogic.MaybeResetForNewWindow");
}

bool IsEventWindowOver(const TrainRaceEvent& race) { return race.RemainingPlayableEventTime() <= TimeSpan(); }

bool ShouldKeepEventVisibleAfterTimeOver(const TrainRaceEvent& race) try {
    if (IsStageActive(race)) return true;
    const Progress& progress = *race.TrainRaceProgress();
    // These come before the outcome because they hold in any state: tickets not yet shown
    // arriving, or a loss not yet committed.
    if (progress.PendingDooberTickets > 0 || progress.LossPendingContinue) return true;
    const StageOutcome outcome = GetCurrentOutcome(race);
    // A win stays until its reward is collected, a loss until its end popup has been seen; a race
    // in progress that isn't active has nothing left to show.
    return outcome == StageOutcome::Win ? !progress.HasCollectedStageReward
                                        : outcome == StageOutcome::Loss && !progress.HasSeenEndPopup;
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceLogic.ShouldKeepEventVisibleAfterTimeOver");
    return false;
}

// Nothing is saved here, so the caller has to do that. The window marker, the run number and
// HasSeenHowToPlay stay as they are.
void ResetProgressFresh(const TrainRaceEvent& race, Progress& progress) {
    ResetRun(race, progress);
    ClearCooldown(progress);
    Leave(progress);
    progress.BucketLevel = -1;
    progress.PendingDooberTickets = progress.WinAllDisplayPlayerTickets = progress.LastViewedPlayerTickets = 0;
    progress.HasShownProgressPopup = progress.HasCollectedStageReward = progress.HasSeenEndPopup = false;
    progress.LossPendingContinue = progress.LossPendingIsIdle = progress.HasSeenFinishedPopup = false;
    progress.WinAllDisplayBots.clear();
    progress.StageEntryUtcString = "";
    LastLevelTicketsAwarded = 0;
}

}
