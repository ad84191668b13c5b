#pragma once

#include <cstdint>
#include <vector>

// The device's vibrator. On a computer a game controller rumbles in its place, if there is one.
namespace Vibrator {

inline constexpr int Strongest = 255;
inline constexpr int DevicesOwn = -1;  // as strong as the device likes

struct Stretch {
    int64_t Milliseconds = 0;
    int Amplitude = 0;  // 0 is a rest
    bool operator==(const Stretch&) const = default;
};
using Waveform = std::vector<Stretch>;

// Each takes the place of what is still running. They throw std::invalid_argument for what no vibrator can do.
void Play(const Waveform& waveform);
void Buzz(int64_t milliseconds);

void UseDevice();  // it is felt from now on

// ---- What the device can do and how its owner has set it; a test may change that ----
struct State {
    bool HasAmplitudeControl = true;
    bool IsVibrateAllowed = true;
    bool IsDndOn = false;  // "do not disturb"
    bool IsSilentModeOn = false;
    std::vector<Waveform> Felt;  // for tests; only kept while there is no device
};
State& TheDevice();

}
