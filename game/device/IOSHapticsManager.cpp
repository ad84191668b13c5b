/*
 * Plays a buzz as a row of short taps, each followed by a wait; the lists are taken by value
 * because a suspended coroutine must still be able to read them.
 */
#include "game/device/IOSHapticsManager.h"

#include "engine/device/Vibrator.h"
#include "engine/time/Wait.h"

static void Tap(int amplitude) { Vibrator::Play({{10, amplitude}}); }

Task<> IOSHapticsManager::BuildUpBuzzRoutine(float duration, int steps) {
    for (int i = 1; i <= steps; ++i) {
        Tap(Vibrator::Strongest * i / steps);
        co_await Seconds(duration / float(steps));
    }
}

Task<> IOSHapticsManager::MultipleBuzzRoutine(std::vector<int64_t> timings, std::vector<int> amplitudes) {
    for (size_t i = 0; i < timings.size() && i < amplitudes.size(); ++i) {
        Tap(amplitudes[i]);
        co_await Seconds(double(timings[i]) / 1000);
    }
}
