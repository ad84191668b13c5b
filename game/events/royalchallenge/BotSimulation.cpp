#include "game/events/royalchallenge/BotSimulation.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <numeric>

#include "engine/data/Random.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/VozudChallengeV3ExperimentHelper.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/VozudChallengeV3VariableValue.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerConfig.h"

using namespace Challenge;
using namespace Constants::AnalyticsConstants::VozudChallengeV3;
using namespace VozudChallengeV3ExperimentHelper;
using Controller = VozudChallengeEventController;

namespace BotSimulation {

namespace {

using AnalyticsSDK::Text;
using Bot = VozudChallengeV3BotState;
using Bots = List<Bot*>;
using enum VozudChallengeV3BotType;

Shared<VozudChallengeV3VariableValue> Tuning() { return V3().IsActive ? GetVozudChallengeV3Value() : nullptr; }
bool CanScore() {
    return Tuning() && !V3().Bots.empty() && Controller::Instance && Controller::Instance->GetVozudChallengeEvent();
}
bool IsTop() { return V3().CurrentPosition >= 1 && V3().CurrentPosition <= Tuning()->ThresholdRank; }
const char* Tier() { return IsTop() ? TOP : LOW; }

// By the player's own challenge: the schedule speaks of the next one as soon as that begins.
bool IsTooLate(int cutoffHours) {
    const Shared<IEventUserProgress> run = RunningProgress();
    const bool knowsEnd = run && run->EndTime() != DateTime::Min;
    return IsPastScoringCutoff(
        knowsEnd ? run->EndTime() : Controller::Instance->GetVozudChallengeEvent()->GetEventEndTime().ToUtc(), cutoffHours);
}

const List<float>* Odds(const char* key) {
    const auto& all = Tuning()->BotScoreProbabilities;
    return all.contains(key) ? &all.at(key) : nullptr;
}

Bots All(VozudChallengeV3BotType type) {
    Bots bots;
    for (Bot& bot : V3().Bots)
        if (bot.botType == type) bots.Add(&bot);
    return bots;
}

Bots WeakestFirst(Bots bots) {
    std::ranges::stable_sort(bots, {}, &Bot::baseTrophies);
    return bots;
}

bool CompareBotStatesForRank(const Bot* a, const Bot* b) {
    return a->baseTrophies != b->baseTrophies ? a->baseTrophies > b->baseTrophies : a->uniqueId < b->uniqueId;
}

int Roll(Bot& bot, const List<float>& odds) {
    const int trophies = RollIncrementIndex(odds);
    bot.baseTrophies += trophies;
    return trophies;
}

void Report(const char* operation) { AnalyticsSDK::LogException(std::string("VozudChallengeEventController.") + operation); }

// ---- Analytics ----

void Log(const char* phylum, const char* analyticsClass, Text order, int value, int value2, Text value3) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(Constants::AnalyticsEvents::GAME_ACTION,
                                                     {.kingdom = Constants::AnalyticsConstants::VOZUD_CHALLENGE,
                                                      .phylum = phylum,
                                                      .analyticsClass = analyticsClass,
                                                      .order = order,
                                                      .value = value,
                                                      .value2 = float(value2),
                                                      .value3 = value3});
}

int Sum(const List<int>& numbers) { return std::accumulate(numbers.begin(), numbers.end(), 0); }
std::string Joined(const auto& entries) { return fmt::to_string(fmt::join(entries, ",")); }

void LogV3BotStep1Event(const char* outcomeClass, const List<int>& perBotDeltas = {}) {
    Log(BOT_STEP1, outcomeClass, {}, Sum(perBotDeltas), TotalTrophies(), perBotDeltas.empty() ? Text() : Joined(perBotDeltas));
}

// Once for each window, when it is found open.
void EmitV3BotOnlineTransitions() try {
    Bots scheduled = All(Competitive);
    scheduled.RemoveWhere([](const Bot* bot) { return bot->onlineStartedAtUnix <= 0; });
    std::ranges::stable_sort(scheduled, {}, &Bot::onlineStartedAtUnix);
    bool hasSent = false;
    for (int slot = 0; slot < scheduled.Count(); slot++) {
        Bot& bot = *scheduled[slot];
        if (bot.onlineEventFired || !IsBotOnlineNow(bot.uniqueId)) continue;
        const int secondsIntoSession = int(std::max<int64_t>(0, bot.onlineStartedAtUnix - V3().SessionStartUnix));
        Log(BOT_ONLINE, slot == 0 ? BOT1 : slot == 1 ? BOT2 : BOT3, Tier(), secondsIntoSession, bot.baseTrophies, {});
        hasSent = bot.onlineEventFired = true;
    }
    if (hasSent) ServerConfig::Instance->SaveLocalData();
} catch (...) {
    AnalyticsSDK::LogException("EmitV3BotOnlineTransitions");
}

}

// ---- When they score ----

void HandleV3SessionResume() try {
    const auto tuning = Tuning();
    if (!tuning) return;
    const int64_t now = GameClockUnixSeconds(), last = std::exchange(V3().LastAppForegroundUnix, now);
    const int64_t secondsAway = last > 0 ? now - last : 0;
    if (secondsAway <= int64_t(tuning->AppLaunchCooldownMins) * 60) return LogV3BotStep1Event(SKIPPED_COOLDOWN);
    AssignBotOnlineSlots(now);
    RunStep1AppLaunchScoring();
    RunBackfillBotScoring(APP_LAUNCH);
    OnBotScoresChanged();
    EmitV3BotOnlineTransitions();
} catch (...) {
    Report("HandleV3SessionResume");
}

void HandleV3Step3Tick() try {
    const auto tuning = Tuning();
    if (!tuning || tuning->BotUpdateIntervalSecs < 1) return;
    const int64_t now = GameClockUnixSeconds();
    if (V3().Step3LastTickUnix <= 0) V3().Step3LastTickUnix = now;
    if (now - V3().Step3LastTickUnix < tuning->BotUpdateIntervalSecs) return;
    RunStep3OnlineTickScoring();
    RunBackfillBotScoring(LEVEL_ATTEMPT);
    V3().Step3LastTickUnix = now;
    OnBotScoresChanged();
    EmitV3BotOnlineTransitions();
} catch (...) {
    Report("HandleV3Step3Tick");
}

// The weakest at once, the next a little later, and last the one who is nearest to the player.
void AssignBotOnlineSlots(int64_t sessionStartUnix) try {
    const auto tuning = Tuning();
    if (!tuning || V3().Bots.empty()) return;
    for (Bot& bot : V3().Bots) bot.onlineStartedAtUnix = 0, bot.onlineEventFired = false;
    V3().SessionStartUnix = sessionStartUnix;

    const Bots bots = WeakestFirst(All(Competitive));
    const auto putOnline = [&](Bot* bot, int minutes) { bot->onlineStartedAtUnix = sessionStartUnix + int64_t(minutes) * 60; };
    const auto distance = [](const Bot* bot) { return std::abs(bot->baseTrophies - TotalTrophies()); };
    if (bots.Has(0)) putOnline(bots[0], 0);
    if (bots.Has(1)) putOnline(bots[1], tuning->BotDelay1Mins);
    if (bots.Has(2)) putOnline(*std::ranges::min_element(bots.begin() + 2, bots.end(), {}, distance), tuning->BotDelay2Mins);
} catch (...) {
    Report("AssignBotOnlineSlots");
}

// ---- How they score ----

// All come close behind the player; when the player is at the top, the leader draws level or passes, and only two more follow.
void RunStep1AppLaunchScoring() try {
    if (!CanScore()) return;
    if (IsTooLate(Tuning()->ScoringCutoffHours)) return LogV3BotStep1Event(SKIPPED_CUTOFF);
    Bots bots = All(Competitive);
    if (bots.empty()) return;
    std::ranges::sort(bots, CompareBotStatesForRank);
    const Bots listed = WeakestFirst(bots);
    const int player = TotalTrophies(), spread = Step1OffsetForPlayerScore(player);
    List<int> deltas(bots.size(), 0);
    for (int place = 0; place < (IsTop() ? std::min(3, bots.Count()) : bots.Count()); place++) {
        const int least = IsTop() && place == 0 ? player : player - spread;
        const int gain = std::max(0, Random::Range(least, least + spread + 1) - bots[place]->baseTrophies);
        bots[place]->baseTrophies += gain;
        deltas[listed.IndexOf(bots[place])] = gain;
    }
    LogV3BotStep1Event(Tier(), deltas);
} catch (...) {
    Report("RunStep1AppLaunchScoring");
}

void RunStep3OnlineTickScoring() try {
    if (!CanScore() || IsTooLate(IsTop() ? Tuning()->ScoringCutoffTopHours : Tuning()->ScoringCutoffLowHours)) return;
    const List<float>* odds = Odds(Tier());
    if (!odds) return;
    List<int> rolls;
    List<std::string> records;
    for (Bot* bot : WeakestFirst(All(Competitive))) {
        const bool isOnline = IsBotOnlineNow(bot->uniqueId);
        if (isOnline) rolls.Add(Roll(*bot, *odds));
        records.Add(isOnline ? std::to_string(rolls.back()) : OFFLINE_DASH);
    }
    if (!rolls.empty()) Log(BOT_STEP3, Tier(), {}, rolls.Count(), Sum(rolls), Joined(records));
} catch (...) {
    Report("RunStep3OnlineTickScoring");
}

void RunBackfillBotScoring(const char* analyticsTriggerClass) try {
    if (!CanScore() || IsTooLate(Tuning()->ScoringCutoffLowHours)) return;
    const List<float>* odds = Odds("bf");
    if (!odds) return;
    List<int> rolls;
    for (Bot* bot : All(Backfill)) rolls.Add(Roll(*bot, *odds));
    if (!rolls.empty()) Log(BOT_BACKFILL, analyticsTriggerClass, {}, rolls.Count(), Sum(rolls), Joined(rolls));
} catch (...) {
    Report("RunBackfillBotScoring");
}

// ---- Into the roster ----

void SyncBotScoresFromV3Progress(VozudChallengeData& data) try {
    if (!V3().IsActive || V3().Bots.empty()) return;
    for (const Bot& bot : V3().Bots)
        if (VozudChallengeUser* entry = data.Find(bot.uniqueId)) entry->baseTrophies = bot.baseTrophies;
    Controller::Rank(data);
} catch (...) {
    Report("SyncBotScoresFromV3Progress");
}

void OnBotScoresChanged() try {
    const Controller::Roster roster = Controller::GetVozudChallengeData();
    if (!roster || roster->users.empty()) return;
    Controller::Rank(*roster);
    V3().CurrentPosition = roster->currentPosition = roster->OwnIndex() + 1;
    Controller::SetRoster(roster);
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    Report("OnBotScoresChanged");
}

}
