/*
 * Supplies the rivals of a station and moves their scores. A roster is either parked in the
 * progress with its station index or installed at once for the current station, and both ways note
 * its ids as used. After a won level the scores follow the player's tickets, and when the station
 * is lost they take their final positions. A rival's archetype isn't stored with it but follows
 * from its index, so the order of a roster must not change while it races.
 */
#include <cmath>

#include "engine/data/Random.h"
#include "game/events/trainrace/Guarded.h"

namespace TrainRaceLogic {

namespace {

// A half goes to the even neighbour; what is no whole number of ours counts as none.
int Rounded(float value) { return std::abs(value) < 2e9f ? static_cast<int>(std::nearbyint(value)) : 0; }

// The noise is rounded before it is used: 2.5 becomes 2 and gives Range(-2, 3), while 0.5 or less
// becomes 0 and gives no offset.
int NoiseOffset(float noise) {
    const int most = Rounded(std::max(0.0f, noise));
    return most < 1 ? 0 : Random::Range(-most, most + 1);
}

// The offset is added before the rounding: 10 tickets at 0.75 make 7.5, an offset of 1 makes 8.5,
// and that rounds to 8.
int ComputeTarget(int tickets, float multiplier, float noise) {
    const float share = static_cast<float>(tickets) * multiplier;
    return std::max(0, Rounded(share + static_cast<float>(NoiseOffset(noise))));
}

// Far is the fallback for whatever is neither Near nor Slight.
float GetArchetypeRaceMultiplier(const TrainRaceGlobalBotConfig& rivals, BotArchetype archetype) {
    if (archetype == BotArchetype::Near) return rivals.NearMultiplier;
    return archetype == BotArchetype::Slight ? rivals.SlightMultiplier : rivals.FarMultiplier;
}

// An id is noted once and empty ones are skipped, so noting the same roster again changes nothing.
void AppendUsedBotIds(Progress& progress, const List<TrainRaceBot>& roster) {
    for (const TrainRaceBot& bot : roster)
        if (!bot.BotId.empty() && !progress.UsedBots.Contains(bot.BotId)) progress.UsedBots.Add(bot.BotId);
}

}

// ---- Who they are ----

List<TrainRaceBot> BuildInitialBots(const Shared<TrainRaceStageConfig>& stage) {
    if (!stage || !stage->Bot) return {};
    const TrainRaceStageBotConfig& counts = *stage->Bot;
    // Each count is clamped by itself, so that a negative one can't take away rivals of another
    // archetype.
    return List<TrainRaceBot>(std::max(0, counts.NearCount) + std::max(0, counts.SlightCount) + std::max(0, counts.FarCount));
}

void StorePendingBots(int stageIndex, List<TrainRaceBot> roster) {
    WithRace("TrainRaceLogic.StorePendingBots", [&](TrainRaceEvent&, Progress& progress) {
        // An empty roster leaves the one parked earlier in place.
        if (roster.empty()) return;
        progress.PendingBots = roster;
        progress.PendingBotsStageIndex = stageIndex;
        AppendUsedBotIds(progress, roster);
        SaveLocal();
    });
}

bool HasPendingBotsForStage(int stageIndex) {
    return WithRace("TrainRaceLogic.HasPendingBotsForStage", [&](TrainRaceEvent&, Progress& progress) {
        return !progress.PendingBots.empty() && progress.PendingBotsStageIndex == stageIndex;
    });
}

void InstallBotsForCurrentStage(int stageIndex, List<TrainRaceBot> roster) {
    WithRace("TrainRaceLogic.InstallBotsForCurrentStage", [&](TrainRaceEvent&, Progress& progress) {
        // A roster for any station but the current one is dropped, and an empty one doesn't wipe
        // the rivals that are already racing.
        if (roster.empty() || stageIndex != progress.CurrentStageIndex) return;
        progress.Bots = roster;
        AppendUsedBotIds(progress, roster);
        SaveLocal();
    });
}

List<std::string> GetUsedBotIds() {
    return WithRace("TrainRaceLogic.GetUsedBotIds", [](TrainRaceEvent&, Progress& progress) { return progress.UsedBots; });
}

// ---- How far they are ----

BotArchetype GetArchetypeForBotIndex(const TrainRaceStageConfig& stage, int index) {
    // Near ones come first, then Slight, and the rest are Far. With NearCount 1 and SlightCount 2,
    // index 0 is Near, 1 and 2 are Slight, and 3 is Far.
    const TrainRaceStageBotConfig counts = stage.Bot.value_or(TrainRaceStageBotConfig());
    const int near = std::max(0, counts.NearCount);
    if (index < near) return BotArchetype::Near;
    return index < near + std::max(0, counts.SlightCount) ? BotArchetype::Slight : BotArchetype::Far;
}

// They never fall back, and never arrive while the player can.
void RecomputeBotScoresOnWin(const TrainRaceEvent& race, Progress& progress) {
    const auto stage = race.GetResolvedStage(progress.CurrentStageIndex);
    if (!stage || !race.Bot) return;
    if (progress.Bots.empty()) progress.Bots = BuildInitialBots(stage);
    // The bump counts for the first won level only, until EnterStage or ResetRun clears the flag.
    // With 4 tickets and a bump of 3, the rivals follow 7.
    const int bump = std::exchange(progress.FirstLevelBumpConsumed, true) ? 0 : race.Bot->FirstLevelBump;
    const int followed = SafeAdd(progress.TicketsInStage, bump), cap = std::max(0, stage->TicketTarget - 1);
    for (int i = 0; i < progress.Bots.Count(); i++) {
        const float multiplier = GetArchetypeRaceMultiplier(*race.Bot, GetArchetypeForBotIndex(*stage, i));
        const int before = progress.Bots[i].Score;
        // The cap is applied last. With a target of 20 it is 19: a rival at 8 whose new value is 6
        // stays at 8, and one whose value is 25 stops at 19.
        progress.Bots[i].Score = std::min(std::max(before, ComputeTarget(followed, multiplier, race.Bot->Noise)), cap);
        if (progress.Bots[i].Score > before) Tell("TrainRaceLogic.RecomputeBotScoresOnWin.UI", OnOpponentTicketEarnedFeedback, i);
    }
}

int ApplyFinalPosition(int score, BotArchetype archetype, int ticketTarget, const TrainRaceGlobalBotConfig& rivals) {
    const float share = archetype == BotArchetype::Slight ? rivals.SlightFinalMultiplier : rivals.FarFinalMultiplier;
    // Near lands right on the target, without noise; the others get a share of the target. A score
    // that is already higher is kept, but none ends above the target.
    const int final = archetype == BotArchetype::Near ? ticketTarget : ComputeTarget(ticketTarget, share, rivals.Noise);
    return std::clamp(std::max(score, final), 0, std::max(0, ticketTarget));
}

void RevealAllBots(Progress& progress) {
    for (TrainRaceBot& bot : progress.Bots) bot.IsVisible = true;
}

}
