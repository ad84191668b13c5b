#pragma once

#include <optional>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Event.h"
#include "game/events/trainrace/TrainRaceBot.h"
#include "game/match/LostItem.h"

struct TrainRaceEvent;
struct TrainRaceEventUserProgress;
struct TrainRaceGlobalBotConfig;
struct TrainRaceStageConfig;

ENUM(StageOutcome, InProgress, Win, Loss)
ENUM(LossReason, None, WinBudgetExhausted, LossBudgetExhausted, IdleTimeout)
ENUM(BotArchetype, Near, Slight, Far)

// The rules of the train race. They change the record, save it and raise events; they know no screen. What takes no event asks
// about the running one, and answers false, 0 or nothing when there is none.
namespace TrainRaceLogic {

using Progress = TrainRaceEventUserProgress;

inline constexpr int FinalStageIndex = 2;
inline constexpr int CooldownTypeNone = 0, CooldownTypeLoss = 1, CooldownTypeWin = 2;

// A listener that fails is reported, and the others hear of the outcome all the same.
class OutcomeEvent : public Event<StageOutcome, LossReason> {
public:
    int Add(Listener listener) { return Event::Add(Isolated(std::move(listener))); }
    int Add(Referable* owner, Listener listener) { return Event::Add(owner, Isolated(std::move(listener))); }

private:
    static Listener Isolated(Listener listener);
};

inline Event<int, int> OnStreakAwardedForUI;   // streaks, ordinal
inline Event<int, int> OnStreakRevertedForUI;  // tickets, ordinal
inline Event<> OnLevelWonForUI;
inline Event<int> OnOpponentTicketEarnedFeedback;  // which of the rivals
inline OutcomeEvent OnStageOutcome;

// ---- Tickets, and what the level tells: TrainRaceLogic.Tickets.cpp ----

Shared<TrainRaceEvent> GetActiveTrainRaceEvent();
Shared<Progress> GetActiveProgress();
bool IsStageActive(const TrainRaceEvent& race);  // a station is being raced: neither won, lost nor waited for
bool IsRaceActive();

void OnLevelStart();
void RestoreInLevelTicketBuffer(int restoredBuffer);  // an interrupted level goes on
void OnStreakCompleted(int streakCountAwarded, int streakOrdinal);
void OnStreakReverted(int streakOrdinal);
void OnLevelWin();   // banks the level's tickets, once
void OnLevelLose();  // this and the next cost one loss for each try
void OnLevelQuit();
void OnAppForeground();
void OnAppColdLaunch();

int InLevelTicketsCollected();
std::optional<LostItem> LostOnQuit();
int GetTicketRewardMultiplier();
inline int LastLevelTicketsAwarded = 0;
int ConsumeLastLevelTicketsAwarded();
void ResetInLevelBuffer();

int SafeAdd(int a, int b);  // stops at 0 and at the largest number
void SaveLocal();
void SaveGlobal();

// ---- Stations and their ends: TrainRaceLogic.Stages.cpp ----

void EnterStage(int stageIndex, List<TrainRaceBot> roster = {});
void ResolveOutcomeAfterLevel(const TrainRaceEvent& race, Progress& progress);
void StartLossSequence(const TrainRaceEvent& race, Progress& progress, LossReason reason);
StageOutcome GetCurrentOutcome(const TrainRaceEvent& race);
StageOutcome GetCurrentOutcome();
bool HasUncollectedStageWin();

// The last station's win starts the run anew at once; until the next entry the screens show how it ended.
List<TrainRaceBot> GetCurrentBots();
List<int> GetCurrentBotScores();
int GetDisplayPlayerTickets();
int GetDisplayTicketTarget();  // 0: the station's own
int GetDisplayStationIndex();

// ---- The rivals: TrainRaceLogic.Rivals.cpp ----

List<TrainRaceBot> BuildInitialBots(const Shared<TrainRaceStageConfig>& stage);  // nameless, until the server names them
void StorePendingBots(int stageIndex, List<TrainRaceBot> roster);                // for a station that is still to be entered
bool HasPendingBotsForStage(int stageIndex);
void InstallBotsForCurrentStage(int stageIndex, List<TrainRaceBot> roster);
List<std::string> GetUsedBotIds();

BotArchetype GetArchetypeForBotIndex(const TrainRaceStageConfig& stage, int index);
void RecomputeBotScoresOnWin(const TrainRaceEvent& race, Progress& progress);
int ApplyFinalPosition(int score, BotArchetype archetype, int ticketTarget, const TrainRaceGlobalBotConfig& rivals);
void RevealAllBots(Progress& progress);

// ---- Cooldowns, idleness and the weekly window: TrainRaceLogic.Time.cpp ----

void StartCooldown(const TrainRaceEvent& race, Progress& progress, int type, int minutes);  // and the run begins anew
void CommitPendingLossCooldown();                                                           // the player has seen the loss
std::optional<TimeSpan> CooldownLeft();
inline bool IsInCooldown() { return CooldownLeft().has_value(); }
bool HasCooldownRecord();  // it stays until the next station is entered
bool IsWinAllCooldownType();
bool IsLossCooldownType();

// Both tell whether the station was lost just now.
bool EvaluateIdleAndResolveIfExpired(const TrainRaceEvent& race);
bool ResolveIdleIfExpired();
DateTime ParseUtcOrDefault(const std::string& text);  // DateTime::Min for what can't be read

std::string CurrentWindowMarker(const TrainRaceEvent& race);
bool IsCycleBoundToPastWindow(const TrainRaceEvent& race);
void MaybeResetForNewWindow(const TrainRaceEvent& race);
bool IsEventWindowOver(const TrainRaceEvent& race);
bool ShouldKeepEventVisibleAfterTimeOver(const TrainRaceEvent& race);
void ResetProgressFresh(const TrainRaceEvent& race, Progress& progress);  // as before joining; saving is up to the caller

}

// Between the level's ticket in flight and its wallet.
namespace TrainRaceLogicExtensions {

inline Event<int> OnTrainRaceTicketArrivedAtWallet;
inline Event<> OnInLevelTicketBufferRestored;

void RaiseTicketArrivedAtWallet(int ticketsArrived);
void RaiseInLevelTicketBufferRestored();

}
