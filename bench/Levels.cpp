#include <benchmark/benchmark.h>

#include "tools/levels/workshop/RealGame.h"

// Plays whole levels without a window. "faster" is how much faster than a player's time; it should stay above 300.
static void PlayLevels(benchmark::State& state) {
    RealGame game;
    double seconds = 0;
    int deal = 0;
    for (auto _ : state) seconds += game.Play(static_cast<int>(state.range(0)), ++deal).seconds;
    state.counters["faster"] = benchmark::Counter(seconds, benchmark::Counter::kIsRate);
}
BENCHMARK(PlayLevels)->Arg(1)->Arg(12)->Arg(40)->Unit(benchmark::kMillisecond)->UseRealTime();
