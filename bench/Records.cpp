/*
 * Measures what a large player record costs: writing it as JSON, reading it back, and parsing,
 * comparing and copying it as a document. These cases work on a Player made of its default values,
 * so changing a default or a list length shifts their figures together. The last case stands apart
 * and times the setting of a single preference.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"

// A record of the size and shape of a player's after a year: 100 KB of JSON.
namespace {

struct Reward {
    std::string Name = "coins";
    int Amount = 250;
    float Share = 0.25f;
    bool Claimed = false;
    FIELDS(Name, Amount, Share, Claimed)
};

// Strings, flags, numbers, lists, a shared object and a map are mixed here, so that the conversion
// meets many kinds of value.
struct Progress {
    std::string EventInstanceIdentifier = "event-2026-12-26";
    int CurrentMilestoneOrder = 7;
    int MilestoneRequirementAchieved = 123;
    bool HasSeenEventStartPopup = true;
    bool HasCollectedAllRewards = false;
    std::string JoinTimeString = "2026-12-26 10:11:12";
    // Too large for 32 bits, so it needs the wide type.
    int64_t LastScoreUpdatedAt = 1'798'000'000'000;
    double PersonalModifier = 0.1234567890123;
    List<int> MilestoneRewardsStatus = {0, 1, 2, 2, 1, 0, 0, 0, 0, 0};
    List<Reward> PendingRewards = List<Reward>(4);
    Shared<Reward> GrandPrize = MakeShared<Reward>();
    std::map<std::string, int> DailyWins = {{"2026-12-24", 12}, {"2026-12-25", 3}, {"2026-12-26", 44}};
    FIELDS(EventInstanceIdentifier, CurrentMilestoneOrder, MilestoneRequirementAchieved, HasSeenEventStartPopup,
           HasCollectedAllRewards, JoinTimeString, LastScoreUpdatedAt, PersonalModifier, MilestoneRewardsStatus, PendingRewards,
           GrandPrize, DailyWins)
};

struct Player {
    int CurrentLevelIndex = 1234;
    // At about 100 KB in all, each of the 130 events comes to some 770 bytes.
    List<Progress> Events = List<Progress>(130);
    FIELDS(CurrentLevelIndex, Events)
};

void Serialise(benchmark::State& state) {
    Player player;
    for (auto _ : state) benchmark::DoNotOptimize(ToJson(player));
    // Converted once more outside the timed loop. A KB is 1000 bytes here, not 1024.
    state.counters["KB"] = static_cast<double>(ToJson(player).size()) / 1000;
}
BENCHMARK(Serialise)->Unit(benchmark::kMicrosecond);

void ReadRecord(benchmark::State& state) {
    // Written before the loop, so only the reading is timed. ParseDocument reads the same text,
    // which makes the two figures comparable.
    std::string text = ToJson(Player());
    for (auto _ : state) benchmark::DoNotOptimize(FromJson<Player>(text));
}
BENCHMARK(ReadRecord)->Unit(benchmark::kMicrosecond);

void ParseDocument(benchmark::State& state) {
    std::string text = ToJson(Player());
    for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(text));
}
BENCHMARK(ParseDocument)->Unit(benchmark::kMicrosecond);

void CompareDocuments(benchmark::State& state) {
    // Equal documents offer no early difference at which the comparison could stop.
    Json a = ToDocument(Player()), b = a;
    for (auto _ : state) benchmark::DoNotOptimize(a == b);
}
BENCHMARK(CompareDocuments)->Unit(benchmark::kMicrosecond);

void CopyDocument(benchmark::State& state) {
    Json document = ToDocument(Player());
    // The copy is a temporary, so its destruction is part of the time too.
    for (auto _ : state) benchmark::DoNotOptimize(Json(document));
}
BENCHMARK(CopyDocument)->Unit(benchmark::kMicrosecond);

void SetPreference(benchmark::State& state) {
    std::string folder = std::filesystem::temp_directory_path() / "dozarodev-bench";
    Preferences::Open(folder + "/preferences");
    int value = 0;
    // The value grows with each pass, so no call sets what is already there.
    for (auto _ : state) Preferences::SetInt("coins", ++value);
    Files::DeleteFolder(folder);
}
BENCHMARK(SetPreference)->Unit(benchmark::kMicrosecond);

}
