/*
 * Draws every random value from one 64-bit state that all threads share. Next advances it
 * atomically and mixes the bits, and the ranges, fractions, weighted choices and identifiers are
 * built from that. The state begins with the system's random device until Seed replaces it; from
 * then on results depend on the order of draws, so one draw more or less shifts all that follow.
 */
#include "engine/data/Random.h"

#include <fmt/format.h>

#include <atomic>
#include <random>

namespace {

uint64_t AnySeed() {
    std::random_device device;
    return static_cast<uint64_t>(device()) << 32 | device();
}

std::atomic<uint64_t>& State() {
    static std::atomic<uint64_t> state = AnySeed();
    return state;
}

// SplitMix64: one addition and a mix, good enough for cards and the same on every machine.
uint64_t Next() {
    constexpr uint64_t step = 0x9E3779B97F4A7C15;
    // fetch_add returns the state before the addition, so the step is added again here. Threads
    // that draw at once still get different values.
    uint64_t value = State().fetch_add(step, std::memory_order_relaxed) + step;
    value = (value ^ value >> 30) * 0xBF58476D1CE4E5B9;
    value = (value ^ value >> 27) * 0x94D049BB133111EB;
    return value ^ value >> 31;
}

// At least 0 and below 1.
double Fraction() { return static_cast<double>(Next() >> 11) * 0x1.0p-53; }

}

void Random::Seed(uint64_t seed) { State() = seed; }

int Random::Range(int low, int high) {
    if (high <= low) return low;
    auto span = static_cast<uint64_t>(static_cast<int64_t>(high) - low);
    // Scales 32 random bits to the span without a division: with a span of 6, a draw of 0x80000000
    // gives 3. The result stays below the span, so `high` is never reached.
    return static_cast<int>(low + static_cast<int64_t>((Next() >> 32) * span >> 32));
}

float Random::Between(float low, float high) { return low + static_cast<float>(Fraction() * (static_cast<double>(high) - low)); }

bool Random::Chance(double share) { return Fraction() < share; }

int Random::Weighted(const std::vector<float>& weights) {
    double sum = 0;
    for (float weight : weights) sum += weight > 0 ? weight : 0;
    double left = Fraction() * sum;
    int last = -1;
    for (size_t i = 0; i < weights.size(); ++i) {
        if (!(weights[i] > 0)) continue;
        last = static_cast<int>(i);
        // Weights 1 and 3 with a fraction of 0.5 start at 2, go to 1, then to -2: index 1. If
        // rounding keeps the rest from going below 0, the last positive weight wins.
        if ((left -= weights[i]) < 0) break;
    }
    return last;
}

std::string Random::Guid() {
    constexpr uint64_t version = 0x4000, variant = uint64_t(0x8) << 60;
    uint64_t high = (Next() & ~uint64_t(0xF000)) | version;
    uint64_t low = (Next() & ~(uint64_t(0xC) << 60)) | variant;
    return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:012x}", high >> 32, high >> 16 & 0xFFFF, high & 0xFFFF, low >> 48,
                       low & 0xFFFF'FFFF'FFFF);
}
