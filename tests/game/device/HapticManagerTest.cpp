/*
 * Sends haptic requests and reads from the simulated vibrator the waveforms that arrive, each a
 * list of steps with milliseconds and strength. The same requests are tried in silent mode, with
 * the player's switch off and too close together, and then on devices that know only taps or can't
 * vary their strength.
 */
#include "game/device/HapticManager.h"

#include "engine/data/Preferences.h"
#include "engine/device/Vibrator.h"
#include "game/device/IOSHapticsManager.h"
#include "tests/game/startup/FirstScreenTest.h"

using namespace HapticManager;
using Waveforms = std::vector<Vibrator::Waveform>;

namespace {

struct Haptics : FirstScreenTest {
    // Since the last time; then the vibrator has its rest.
    Waveforms Felt() {
        game.Pass(0.1);
        return std::exchange(Vibrator::TheDevice().Felt, {});
    }
};

}

TEST_F(Haptics, EachRequestHasItsWaveformOrInSilentModeOnlyItsLength) {
    // Each row has a request, its steps and their total length. A build-up divides its time evenly
    // and moves in equal stages from 50 to the given strength: 1 second in 5 steps is 200 ms each,
    // rising by (255 - 50) / 5 = 41 from 91 to 255. A target below 50 makes it fall: with 15 in 2
    // steps, 32.5 is cut to 32, then comes 15.
    const std::tuple<void (*)(), Vibrator::Waveform, int> cases[] = {
        {[] { TriggerHaptic(HapticType::Light); }, {{30, 60}}, 30},
        {[] { TriggerHaptic(HapticType::Medium); }, {{50, 120}}, 50},
        {[] { TriggerHaptic(HapticType::Heavy); }, {{80, 255}}, 80},
        {[] { TriggerHaptic(HapticType(7)); }, {{30, 255}}, 30},
        {[] { PlayBuildUpBuzz(1, 5, 255); }, {{0, 0}, {200, 91}, {200, 132}, {200, 173}, {200, 214}, {200, 255}}, 1000},
        {[] { PlayBuildUpBuzz(0.5f, 2, 15); }, {{0, 0}, {250, 32}, {250, 15}}, 500},
        {[] { PlayMultipleBuzz({0, 20, 20, 20}, {0, 120, 0, 120}); }, {{0, 0}, {20, 120}, {20, 0}, {20, 120}}, 60},
    };
    for (const auto& [request, waveform, milliseconds] : cases) {
        Vibrator::TheDevice().IsSilentModeOn = false;
        request();
        EXPECT_EQ(Felt(), Waveforms{waveform});
        // In silent mode the steps shrink to a single one of the same total length, at the
        // device's own strength.
        Vibrator::TheDevice().IsSilentModeOn = true;
        request();
        EXPECT_EQ(Felt(), (Waveforms{{{milliseconds, Vibrator::DevicesOwn}}}));
        Preferences::SetInt("is_haptics_on", 0);
        request();
        EXPECT_EQ(Felt(), Waveforms{});
        // Without the key haptics are on, which the next row needs.
        Preferences::Delete("is_haptics_on");
    }
}

TEST_F(Haptics, WhatFollowsTooCloselyIsDropped) {
    TriggerHaptic(HapticType::Light);
    game.Pass(0.05);
    PlayBuildUpBuzz(1, 5, 255);
    game.Pass(0.05);
    // This comes 0.1 seconds after the first request and is felt, so the dropped one in between
    // didn't start the wait anew.
    TriggerHaptic(HapticType::Heavy);
    EXPECT_EQ(Felt(), (Waveforms{{{30, 60}}, {{80, 255}}}));
}

TEST_F(Haptics, WhereThereAreOnlyTapsABuzzIsARowOfThem) {
    ::Start(IOSHapticsManager::BuildUpBuzzRoutine(0.6f, 3));
    // Three taps in 0.6 seconds: the first comes at once, the other two within the next second.
    EXPECT_EQ(Felt().size(), 1u);
    game.Pass(1);
    EXPECT_EQ(Felt().size(), 2u);
    ::Start(IOSHapticsManager::MultipleBuzzRoutine({200, 20, 20}, {100, 200}));
    // Three lengths but only two strengths make two taps, one now and one later.
    EXPECT_EQ(Felt().size(), 1u);
    game.Pass(1);
    EXPECT_EQ(Felt().size(), 1u);
}

TEST(HapticsOfASimpleDevice, AreNotOfferedAndNeverPlay) {
    // Set before the game is made, so that it starts on such a device.
    Vibrator::TheDevice().HasAmplitudeControl = false;
    Game game("Startup/Persistent");
    game.Pass(0.1);
    TriggerHaptic(HapticType::Heavy);
    EXPECT_FALSE(isHapticsAllowed());
    EXPECT_TRUE(Vibrator::TheDevice().Felt.empty());
}
