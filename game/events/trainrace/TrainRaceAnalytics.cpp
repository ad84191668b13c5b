#include "game/events/trainrace/TrainRaceAnalytics.h"

#include <fmt/format.h>

#include "game/events/trainrace/Guarded.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"

namespace TrainRaceAnalytics {

using namespace Constants::AnalyticsEvents;
namespace Home = Constants::AnalyticsConstants::Home;
using AnalyticsSDK::Text, TrainRaceLogic::FinalStageIndex, TrainRaceLogic::Progress, TrainRaceLogic::WithRace;

namespace {

constexpr auto KingdomEventIntro = Home::EVENT_INTRO, KingdomProgressPopup = "progress_popup", KingdomEndPopup = "end_popup",
               KingdomStageEnd = "stage_end", CurrencyTrainTicket = "train_ticket";

struct Values {
    std::optional<int> value;
    std::optional<float> value2;
    Text value3;
};

std::string EventStart(const TrainRaceEvent& race) {
    const std::string& stamped = race.TrainRaceProgress()->EventStartTimeInUTCString;
    return stamped.empty() ? race.StartInUtc() : stamped;
}

std::string RunAndStage(const Progress& progress, int stageIndex) {
    return fmt::format("n_{}_s{}", progress.RunNumber, stageIndex + 1);
}

void Log(const TrainRaceEvent& race, const char* name, const char* kingdom, const std::string& analyticsClass, Values values) {
    const std::string run = fmt::format("n_{}", race.TrainRaceProgress()->RunNumber);
    AnalyticsSDK::LogActivityEvent(name, {.kingdom = kingdom,
                                          .phylum = race.Id,
                                          .analyticsClass = analyticsClass,
                                          .order = run,
                                          .family = EventStart(race),
                                          .value = values.value,
                                          .value2 = values.value2,
                                          .value3 = values.value3});
}

void LogPopup(const char* tag, const char* name, const char* kingdom, int stageIndex, Values values) {
    WithRace(tag, [&](TrainRaceEvent& race, Progress&) {
        Log(race, name, kingdom, std::to_string(std::clamp(stageIndex, 0, FinalStageIndex) + 1), values);
    });
}

// ---- The end of a station, and of a run ----

const char* LossReasonToClass(LossReason reason) {
    if (reason == LossReason::WinBudgetExhausted) return "loss_win_budget";
    return reason == LossReason::IdleTimeout ? "loss_idle_timeout" : "loss_loss_budget";
}

bool IsFinalStage(const TrainRaceEvent& race, int stageIndex) {
    return stageIndex >= (race.Stages.empty() ? FinalStageIndex : race.StageCount() - 1);
}

void LogStageEnd(const TrainRaceEvent& race, const Progress& progress, const char* outcomeClass) {
    Log(race, Home::EVENT, KingdomStageEnd, outcomeClass,
        {progress.CurrentStageIndex + 1, float(progress.TicketsInStage),
         fmt::format("{}W{}L", progress.WinCount, progress.LossCount)});
}

void LogEventEnd(const TrainRaceEvent& race, Progress& progress) {
    if (std::exchange(progress.HasLoggedEventEnd, true)) return;
    Log(race, EVENT_END, Home::PLAYER, "won_all",
        {std::max(progress.HighestStageReached, progress.CurrentStageIndex) + 1, float(progress.RunNumber)});
}

void HandleStageOutcome(StageOutcome outcome, LossReason lossReason) {
    WithRace("TrainRaceAnalytics.HandleStageOutcome", [&](TrainRaceEvent& race, Progress& progress) {
        if (outcome == StageOutcome::Loss) LogStageEnd(race, progress, LossReasonToClass(lossReason));
        if (outcome != StageOutcome::Win) return;
        LogStageEnd(race, progress, "win");
        if (IsFinalStage(race, progress.CurrentStageIndex)) LogEventEnd(race, progress);
    });
}

}

ENLIST(TrainRaceLogic::OnStageOutcome, HandleStageOutcome);

// ---- Popups ----

void LogEntryPopupViewed(int stageIndex, EntryTrigger trigger) {
    LogPopup("TrainRaceAnalytics.LogEntryPopupViewed", UI_VIEWED, KingdomEventIntro, stageIndex, {.value = int(trigger)});
}

void LogEntryPopupAction(int stageIndex, float secondsToTap, bool accepted) {
    LogPopup("TrainRaceAnalytics.LogEntryPopupAction", UI_ACTION, KingdomEventIntro, stageIndex,
             {.value2 = secondsToTap, .value3 = accepted ? "accept" : "dismiss"});
}

void LogProgressPopupViewed(int stageIndex, ProgressTrigger trigger, const std::string& scoreSnapshot) {
    LogPopup("TrainRaceAnalytics.LogProgressPopupViewed", UI_VIEWED, KingdomProgressPopup, stageIndex,
             {.value = int(trigger), .value3 = scoreSnapshot});
}

void LogEndPopupViewed(int stageIndex, bool isWin) {
    LogPopup("TrainRaceAnalytics.LogEndPopupViewed", UI_VIEWED, KingdomEndPopup, stageIndex, {.value3 = isWin ? "win" : "loss"});
}

// ---- What the player earns ----

void LogTicketDoober(int ticketsThisLevel, int cumulativeInStage) {
    if (ticketsThisLevel < 1) return;
    WithRace("TrainRaceAnalytics.LogTicketDoober", [&](TrainRaceEvent& race, Progress& progress) {
        AnalyticsSDK::LogEconomyEvent(DOOBER_COLLECTED, CurrencyTrainTicket, Home::EARN,
                                      {.kingdom = Home::EVENT,
                                       .phylum = race.Id,
                                       .analyticsClass = EventStart(race),
                                       .family = RunAndStage(progress, progress.CurrentStageIndex),
                                       .value = ticketsThisLevel,
                                       .totalValue = cumulativeInStage});
    });
}

void LogRewardGranted(const std::string& rewardName, int quantity, int balanceAfter, int stageIndex) {
    if (quantity < 1 || rewardName.empty()) return;
    WithRace("TrainRaceAnalytics.LogRewardGranted", [&](TrainRaceEvent& race, Progress& progress) {
        AnalyticsSDK::LogEconomyEvent(REWARD_GRANTED, rewardName, Home::EARN,
                                      {.kingdom = Home::EVENT,
                                       .phylum = race.Id,
                                       .analyticsClass = EventStart(race),
                                       .order = race.Id,
                                       .family = RunAndStage(progress, stageIndex),
                                       .value = quantity,
                                       .totalValue = balanceAfter});
    });
}

// ---- The runs of a window ----

void EnsureRunWindow(const TrainRaceEvent& race) {
    Progress& progress = *race.TrainRaceProgress();
    const std::string start = EventStart(race);
    if (std::exchange(progress.RunWindowUtcString, start) == start) return;
    progress.HighestStageReached = 0;
    progress.RunNumber = 1;
    progress.HasLoggedEventEnd = false;
}

void NoteStageReached(const TrainRaceEvent& race, int stageIndex) {
    int& highest = race.TrainRaceProgress()->HighestStageReached;
    highest = std::max(highest, stageIndex);
}

void IncrementRunAfterLossCooldown(const TrainRaceEvent& race) { ++race.TrainRaceProgress()->RunNumber; }

}
