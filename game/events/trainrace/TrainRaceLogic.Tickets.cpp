/*
 * Turns what happens in a level into tickets for the current station. Completed streaks fill a
 * buffer, and a reverted one is taken out again; a win multiplies the buffer and adds it to the
 * progress, while a loss or quit discards it and counts as a loss. Counted levels end in
 * FinishLevel, which decides the station and saves. The state of the attempt lives in variables
 * here rather than in the progress, so OnLevelStart or RestoreInLevelTicketBuffer has to set it up
 * before streaks come in.
 */
#include <climits>
#include <map>

#include "game/attempt/GameStateManager.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/events/EventManager.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceAnalytics.h"
#include "game/events/trainrace/TrainRaceStreakMeterOverlay.h"
#include "game/foundation/EventClock.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/UserLevelPlayData.h"

namespace TrainRaceLogic {

namespace {

// The level that is being played
std::map<int, int> ticketsOfStreak;  // by its ordinal: each counts once, and an undo takes back just what it gave
// Holds tickets before the reward multiplier. Change it through SetInLevelBuffer, which passes the
// number on to GameStateManager.
int inLevelTicketBuffer = 0;
// -1 until an attempt has begun; GetTicketRewardMultiplier then asks for the level itself.
int currentLevelIndex = -1;
bool hasProcessedLevelWin = false;
Ref<PlayingHandle> lostAttempt;  // gone with its scene, so that another try counts again

void SetInLevelBuffer(int tickets) try {
    // Set first, so that the count here is right even if passing it on throws.
    inLevelTicketBuffer = tickets;
    GameStateManager::SetTrainRaceTicketBuffer(tickets);
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceLogic.SetInLevelBuffer");
}

void BeginAttempt(int tickets) {
    ticketsOfStreak.clear();
    hasProcessedLevelWin = false;
    currentLevelIndex = ServerDataConfig::CurrentLoadLevelIndex();
    SetInLevelBuffer(tickets);
}

// The idle check can itself end the station as lost. A level that finishes after the timeout
// therefore adds neither tickets nor a win or loss.
bool CountsLevel(const TrainRaceEvent& race) { return IsStageActive(race) && !EvaluateIdleAndResolveIfExpired(race); }

// The station is decided before the save, so that the record never holds a last level without what follows from it.
void FinishLevel(const TrainRaceEvent& race, Progress& progress) {
    // Moves the idle anchor, so the timeout starts anew with each counted level.
    progress.LastLevelEventUtcString = EventClock::UtcNow().ToRoundTrip();
    RevealAllBots(progress);
    ResetInLevelBuffer();
    ResolveOutcomeAfterLevel(race, progress);
    SaveLocal();
}

// A level tells of its loss whenever its last popup comes back: after the climb's screen, the store, the lives or an ad.
void HandleNonWinLevelEvent(const char* tag) {
    // The exchange gives back the attempt that was noted before. The first call for an attempt
    // finds none and goes on; a second one, be it a loss or a quit, finds it and stops.
    if (Ask::IsDaviPuzzleLevel() || std::exchange(lostAttempt, PlayingHandle::Instance)) return;
    // Emptied even if there is no race or the level doesn't count.
    ResetInLevelBuffer();
    WithRace(tag, [](TrainRaceEvent& race, Progress& progress) {
        if (!CountsLevel(race)) return;
        ++progress.LossCount;
        FinishLevel(race, progress);
    });
}

void CheckIdleness(const char* tag) {
    WithRace(tag, [](TrainRaceEvent& race, Progress&) { EvaluateIdleAndResolveIfExpired(race); });
}

}

// ---- Is there a race? ----

Shared<TrainRaceEvent> GetActiveTrainRaceEvent() {
    return EventManager::Instance ? EventManager::Instance->GetTrainRaceEvent() : nullptr;
}

Shared<Progress> GetActiveProgress() {
    const Shared<TrainRaceEvent> race = GetActiveTrainRaceEvent();
    return race ? race->TrainRaceProgress() : nullptr;
}

bool IsStageActive(const TrainRaceEvent& race) {
    const Shared<Progress> progress = race.IsEnabled ? race.TrainRaceProgress() : nullptr;
    if (!progress || !progress->IsEventStarted || progress->IsEventOver()) return false;
    // A cooldown's end blocks the station as long as its text is there, not just until its time.
    if (progress->LossPendingContinue || !progress->CooldownEndUtcString.empty()) return false;
    const auto stage = race.GetResolvedStage(progress->CurrentStageIndex);
    // A station whose config can't be resolved counts as active.
    return !stage || progress->TicketsInStage < stage->TicketTarget;
}

bool IsRaceActive() {
    return WithRace("TrainRaceLogic.IsRaceActive", [](TrainRaceEvent& race, Progress&) { return IsStageActive(race); });
}

// ---- A level ----

void OnLevelStart() {
    if (Ask::IsDaviPuzzleLevel()) return;
    BeginAttempt(0);
    LastLevelTicketsAwarded = 0;
    CheckIdleness("TrainRaceLogic.OnLevelStart");
}

void RestoreInLevelTicketBuffer(int restoredBuffer) {
    // Unlike OnLevelStart, this keeps LastLevelTicketsAwarded and doesn't check for idleness.
    BeginAttempt(std::max(0, restoredBuffer));
    TrainRaceLogicExtensions::RaiseInLevelTicketBufferRestored();
}

void OnStreakCompleted(int streakCountAwarded, int streakOrdinal) {
    if (streakCountAwarded < 1 || Ask::IsDaviPuzzleLevel()) return;
    WithRace("TrainRaceLogic.OnStreakCompleted", [&](TrainRaceEvent& race, Progress&) {
        // TicketsPerStreak below 1 counts as 1. A streak count of 2 at 3 tickets per streak gives
        // 6.
        const int ordinal = std::max(0, streakOrdinal), tickets = streakCountAwarded * std::max(1, race.TicketsPerStreak);
        // The stage is checked before emplace, so a streak that doesn't count leaves its ordinal
        // free. An ordinal that is already there is ignored.
        if (!IsStageActive(race) || !ticketsOfStreak.emplace(ordinal, tickets).second) return;
        SetInLevelBuffer(inLevelTicketBuffer + tickets);
        Tell("TrainRaceLogic.OnStreakCompleted.UI", OnStreakAwardedForUI, streakCountAwarded, ordinal);
    });
}

void OnStreakReverted(int streakOrdinal) {
    // Extracting removes the entry as well, so a streak that is completed again after an undo
    // counts again. The ordinal is clamped as in OnStreakCompleted, or the two wouldn't meet.
    const auto streak = ticketsOfStreak.extract(std::max(0, streakOrdinal));
    if (!streak) return;
    SetInLevelBuffer(std::max(0, inLevelTicketBuffer - streak.mapped()));
    Tell("TrainRaceLogic.OnStreakReverted.UI", OnStreakRevertedForUI, streak.mapped(), streak.key());
}

void OnLevelWin() {
    if (Ask::IsDaviPuzzleLevel() || std::exchange(hasProcessedLevelWin, true)) return;
    // Told before the tickets are added and the buffer is emptied, and also when the level doesn't
    // count for a race.
    Tell("TrainRaceLogic.OnLevelWin.UI", OnLevelWonForUI);
    WithRace("TrainRaceLogic.OnLevelWin", [](TrainRaceEvent& race, Progress& progress) {
        if (!CountsLevel(race)) return;
        // A buffer of 6 in a level with multiplier 3 and the 2x power gives 6 * 6 = 36 tickets.
        const int tickets = LastLevelTicketsAwarded = inLevelTicketBuffer * GetTicketRewardMultiplier();
        progress.TicketsInStage = SafeAdd(progress.TicketsInStage, tickets);
        progress.PendingDooberTickets = SafeAdd(progress.PendingDooberTickets, tickets);
        TrainRaceAnalytics::LogTicketDoober(tickets, progress.TicketsInStage);
        ++progress.WinCount;
        // Needs the new TicketsInStage, which the rivals follow, and has to come before
        // FinishLevel, which may give them final positions or reset the run.
        RecomputeBotScoresOnWin(race, progress);
        FinishLevel(race, progress);
    });
    // FinishLevel has done this for a counted level; here it covers the levels that didn't count.
    ResetInLevelBuffer();
}

void OnLevelLose() { HandleNonWinLevelEvent("TrainRaceLogic.OnLevelLose"); }
void OnLevelQuit() { HandleNonWinLevelEvent("TrainRaceLogic.OnLevelQuit"); }
void OnAppForeground() { CheckIdleness("TrainRaceLogic.OnAppForeground"); }
void OnAppColdLaunch() { CheckIdleness("TrainRaceLogic.OnAppColdLaunch"); }

// ---- Its tickets ----

int InLevelTicketsCollected() { return inLevelTicketBuffer; }

std::optional<LostItem> LostOnQuit() {
    const std::string& ticket = TrainRaceStreakMeterOverlay::LastShownTicketSprite;
    // Nothing is listed as lost without tickets, a sprite to show or a race. The amount is the
    // plain buffer, without the multiplier.
    if (inLevelTicketBuffer < 1 || ticket.empty() || !GetActiveTrainRaceEvent()) return {};
    return LostItem{ticket, std::to_string(inLevelTicketBuffer)};
}

int GetTicketRewardMultiplier() try {
    int multiplier = 1;
    if (LevelDifficultyIndicator::Instance) {
        const int level = currentLevelIndex < 0 ? ServerDataConfig::CurrentLoadLevelIndex() : currentLevelIndex;
        multiplier = std::max(1, LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(level));
    }
    // The power doubles the level's multiplier rather than replacing it. If a lookup throws, the
    // result is 1, so the win still pays its plain tickets.
    const Ref<BoardManager>& board = BoardManager::Instance;
    return board && board->LevelPlayData && board->LevelPlayData->Is2xPowerActivated ? 2 * multiplier : multiplier;
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceLogic.GetTicketRewardMultiplier");
    return 1;
}

// Hands the number out once; a second call gets 0.
int ConsumeLastLevelTicketsAwarded() { return std::exchange(LastLevelTicketsAwarded, 0); }

void ResetInLevelBuffer() {
    // Without its entry, a streak reverted later can't take tickets from the next buffer.
    ticketsOfStreak.clear();
    SetInLevelBuffer(0);
}

// Summed in 64 bits and then clamped: INT_MAX + 5 stays INT_MAX, and -3 + 1 gives 0.
int SafeAdd(int a, int b) { return static_cast<int>(std::clamp<int64_t>(int64_t(a) + b, 0, INT_MAX)); }

void SaveLocal() {
    if (ServerConfig::Instance) ServerConfig::Instance->SaveLocalData();
}

void SaveGlobal() {
    if (ServerConfig::Instance) ServerConfig::Instance->SaveGlobalData();
}

}

void TrainRaceLogicExtensions::RaiseTicketArrivedAtWallet(int ticketsArrived) {
    TrainRaceLogic::Tell("TrainRaceLogicExtensions.RaiseTicketArrivedAtWallet", OnTrainRaceTicketArrivedAtWallet, ticketsArrived);
}

void TrainRaceLogicExtensions::RaiseInLevelTicketBufferRestored() {
    TrainRaceLogic::Tell("TrainRaceLogicExtensions.RaiseInLevelTicketBufferRestored", OnInLevelTicketBufferRestored);
}
