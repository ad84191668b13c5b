/*
 * Takes a station from entry to outcome and tells the screens what to show of it. EnterStage joins
 * the race if need be, clears what the last station left and sets the rivals; after a counted
 * level, ResolveOutcomeAfterLevel compares the counters with the station's limits and starts the
 * win or the loss sequence. The outcome isn't stored as such: GetCurrentOutcome derives it from
 * the pending loss, the cooldown and the counters. Winning the last station starts a cooldown that
 * resets the run, so a snapshot is taken first, and the display getters read that.
 */
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceAnalytics.h"
#include "game/foundation/EventClock.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerDataConfig.h"

namespace TrainRaceLogic {

namespace {

void Join(const TrainRaceEvent& race, Progress& progress) {
    progress.IsEventStarted = true;
    progress.SetJoinTime(EventClock::UtcNow());
    race.StampWindow(progress);
    // Ties the record to the window it was joined in; IsCycleBoundToPastWindow compares against
    // this marker later.
    progress.CycleWindowUtcString = CurrentWindowMarker(race);
}

// Must run before StartCooldown, which sets the tickets to 0 and replaces the rivals.
void CaptureWinAllDisplaySnapshot(const TrainRaceEvent& race, Progress& progress) {
    const auto stage = race.GetResolvedStage(progress.CurrentStageIndex);
    progress.WinAllDisplayPlayerTickets = progress.TicketsInStage;
    // At least 1 for a station that resolves, because IsWinAllDisplayActive takes a target above 0
    // as the sign of a snapshot.
    progress.WinAllDisplayTicketTarget = stage ? std::max(1, stage->TicketTarget) : 0;
    progress.WinAllDisplayBots = progress.Bots;
}

void ClearWinAllDisplaySnapshot(Progress& progress) {
    progress.WinAllDisplayBots.clear();
    progress.WinAllDisplayPlayerTickets = progress.WinAllDisplayTicketTarget = 0;
}

// The target tells that there is a snapshot: a station may have had no rivals.
bool IsWinAllDisplayActive(const Progress& progress) {
    const bool hasSnapshot = !progress.WinAllDisplayBots.empty() || progress.WinAllDisplayTicketTarget > 0;
    // The type outlasts the cooldown's time, so the snapshot stays on show until EnterStage clears
    // both.
    return hasSnapshot && progress.CooldownType == CooldownTypeWin;
}

// One save: a last station that is won without its cooldown would end the race for the week.
void StartWinSequence(const TrainRaceEvent& race, Progress& progress) try {
    OneSave::Of([&] {
        const bool isFinal = progress.CurrentStageIndex >= FinalStageIndex;
        if (isFinal) CaptureWinAllDisplaySnapshot(race, progress);
        // The listeners hear of the win while the index and tickets are still those of the won
        // station; StartCooldown sets both to 0. Earlier stations get no cooldown, and their win
        // stays readable from the tickets.
        OnStageOutcome(StageOutcome::Win, LossReason::None);
        if (isFinal) StartCooldown(race, progress, CooldownTypeWin, race.WinCooldownMinutes);
    });
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceLogic.StartWinSequence");
}

}

// ---- The way in ----

void EnterStage(int stageIndex, List<TrainRaceBot> roster) {
    WithRace("TrainRaceLogic.EnterStage", [&](TrainRaceEvent& race, Progress& progress) {
        // An index without a stage leaves the progress as it was.
        if (!race.Stages.Has(stageIndex)) return;
        if (!progress.IsEventStarted) Join(race, progress);
        progress.CurrentStageIndex = stageIndex;
        progress.WinCount = progress.LossCount = progress.TicketsInStage = progress.LastViewedPlayerTickets = 0;
        // Only the first station fixes the run's window and the player's level; later stations of
        // the run keep them.
        if (stageIndex == 0) {
            TrainRaceAnalytics::EnsureRunWindow(race);
            progress.BucketLevel = ServerDataConfig::CurrentLevelIndex();
        }
        TrainRaceAnalytics::NoteStageReached(race, stageIndex);

        // A roster that was passed in goes before the parked one, which counts only for its own
        // station; BuildInitialBots is the last resort. The parked one is dropped in any case.
        if (roster.empty() && progress.PendingBotsStageIndex == stageIndex) roster = progress.PendingBots;
        progress.Bots = roster.empty() ? BuildInitialBots(race.GetResolvedStage(stageIndex)) : roster;
        progress.PendingBots.clear();
        progress.PendingBotsStageIndex = -1;
        progress.FirstLevelBumpConsumed = false;

        progress.HasCollectedStageReward = progress.HasSeenEndPopup = progress.HasSeenFinishedPopup = false;
        progress.HasAutoOpenedWinSequence = progress.HasShownProgressPopup = progress.LossPendingContinue = false;
        progress.HasSeenEntryPopup = true;

        // Idle time counts from the entry. The anchor is the later of this and the last level
        // event, so the old event is emptied below.
        progress.IdleAnchorUtcString = progress.StageEntryUtcString = EventClock::UtcNow().ToRoundTrip();
        // IsStageActive refuses a station as long as a cooldown end is on record, even one that
        // has passed, so it has to go before a level can count.
        progress.LastLevelEventUtcString = progress.CooldownEndUtcString = "";
        progress.CooldownType = CooldownTypeNone;
        ClearWinAllDisplaySnapshot(progress);
        ResetInLevelBuffer();
        SaveLocal();
    });
}

// ---- The end ----

OutcomeEvent::Listener OutcomeEvent::Isolated(Listener listener) {
    // The tag is picked at each call, so one listener is reported under the sequence that it was
    // called for.
    return [listener](StageOutcome outcome, LossReason reason) {
        const bool isWin = outcome == StageOutcome::Win;
        Tell(isWin ? "TrainRaceLogic.StartWinSequence" : "TrainRaceLogic.StartLossSequence", listener, outcome, reason);
    };
}

// The target is checked before the budgets, so the last allowed win can still take the station.
// With a target of 20 and MaxWins 5, a fifth win that brings 20 tickets is a win, and one that
// brings 19 is a loss.
void ResolveOutcomeAfterLevel(const TrainRaceEvent& race, Progress& progress) {
    const auto stage = race.GetResolvedStage(progress.CurrentStageIndex);
    if (!stage) return;
    if (progress.TicketsInStage >= stage->TicketTarget)
        StartWinSequence(race, progress);
    else if (progress.WinCount >= stage->MaxWins)
        StartLossSequence(race, progress, LossReason::WinBudgetExhausted);
    else if (progress.LossCount >= stage->MaxLosses)
        StartLossSequence(race, progress, LossReason::LossBudgetExhausted);
}

void StartLossSequence(const TrainRaceEvent& race, Progress& progress, LossReason reason) {
    if (const auto stage = race.GetResolvedStage(progress.CurrentStageIndex); stage && race.Bot)
        for (int i = 0; i < progress.Bots.Count(); i++) {
            int& score = progress.Bots[i].Score;
            score = ApplyFinalPosition(score, GetArchetypeForBotIndex(*stage, i), stage->TicketTarget, *race.Bot);
        }
    RevealAllBots(progress);
    // The loss stays pending until CommitPendingLossCooldown. Tickets and index are left alone
    // until then, as StartCooldown copies the tickets into TicketsLost.
    progress.LossPendingContinue = true;
    // Remembered because an idle loss gets a cooldown of 0 minutes.
    progress.LossPendingIsIdle = reason == LossReason::IdleTimeout;
    // The next run starts with no ids marked as used.
    progress.UsedBots.clear();
    progress.PendingBots.clear();
    progress.PendingBotsStageIndex = -1;
    SaveLocal();
    OnStageOutcome(StageOutcome::Loss, reason);
}

// The order matters: the counters come last because StartCooldown has reset them, and only the
// cooldown's type still tells how the run ended. An end time that has passed still counts here,
// since just its text is checked.
StageOutcome GetCurrentOutcome(const TrainRaceEvent& race) {
    using enum StageOutcome;
    const Shared<Progress> progress = race.TrainRaceProgress();
    if (!progress) return InProgress;
    if (progress->LossPendingContinue) return Loss;
    if (!progress->CooldownEndUtcString.empty()) return progress->CooldownType == CooldownTypeWin ? Win : Loss;
    const auto stage = race.GetResolvedStage(progress->CurrentStageIndex);
    if (!stage) return InProgress;
    if (progress->TicketsInStage >= stage->TicketTarget) return Win;
    return progress->WinCount < stage->MaxWins && progress->LossCount < stage->MaxLosses ? InProgress : Loss;
}

StageOutcome GetCurrentOutcome() {
    return WithRace("TrainRaceLogic.GetCurrentOutcome", [](TrainRaceEvent& race, Progress&) { return GetCurrentOutcome(race); });
}

bool HasUncollectedStageWin() {
    return WithRace("TrainRaceLogic.HasUncollectedStageWin", [](TrainRaceEvent& race, Progress& progress) {
        return !progress.HasCollectedStageReward && GetCurrentOutcome(race) == StageOutcome::Win;
    });
}

// ---- What the screens show ----

List<TrainRaceBot> GetCurrentBots() {
    return WithRace("TrainRaceLogic.GetCurrentBots", [](TrainRaceEvent&, Progress& progress) {
        return IsWinAllDisplayActive(progress) ? progress.WinAllDisplayBots : progress.Bots;
    });
}

// Goes through GetCurrentBots, so the scores have the same order as the rivals on show, snapshot
// or not.
List<int> GetCurrentBotScores() {
    List<int> scores;
    for (const TrainRaceBot& bot : GetCurrentBots()) scores.Add(bot.Score);
    return scores;
}

int GetDisplayPlayerTickets() {
    return WithRace("TrainRaceLogic.GetDisplayPlayerTickets", [](TrainRaceEvent&, Progress& progress) {
        return IsWinAllDisplayActive(progress) ? progress.WinAllDisplayPlayerTickets : progress.TicketsInStage;
    });
}

int GetDisplayTicketTarget() {
    return WithRace("TrainRaceLogic.GetDisplayTicketTarget", [](TrainRaceEvent&, Progress& progress) {
        // 0 means that there is no snapshot; unlike the player's tickets, the target doesn't fall
        // back to the current station's.
        return IsWinAllDisplayActive(progress) ? progress.WinAllDisplayTicketTarget : 0;
    });
}

int GetDisplayStationIndex() {
    return WithRace("TrainRaceLogic.GetDisplayStationIndex", [](TrainRaceEvent&, Progress& progress) {
        // CurrentStageIndex is back at 0 once the last win's cooldown has started. The last
        // station is shown instead while that cooldown runs or its reward is uncollected.
        const bool showsLastWin =
            progress.CooldownType == CooldownTypeWin && (IsInCooldown() || !progress.HasCollectedStageReward);
        return showsLastWin ? FinalStageIndex : progress.CurrentStageIndex;
    });
}

}
