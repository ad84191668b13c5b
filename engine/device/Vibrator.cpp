#include "engine/device/Vibrator.h"

#include <SDL.h>

#include <stdexcept>

#include "engine/time/Wait.h"

namespace Vibrator {

static bool hasDevice = false;

State& TheDevice() {
    static State state;
    return state;
}

static SDL_GameController* Controller() {
    static SDL_GameController* controller = nullptr;
    if (controller && !SDL_GameControllerGetAttached(controller)) SDL_GameControllerClose(std::exchange(controller, nullptr));
    for (int i = 0; !controller && i < SDL_NumJoysticks(); ++i)
        if (SDL_IsGameController(i)) controller = SDL_GameControllerOpen(i);
    return controller;
}

void UseDevice() {
    hasDevice = true;
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);  // when it fails there are no controllers
    TheDevice().HasAmplitudeControl = Controller() != nullptr;
}

static Task<> Rumble(Waveform waveform) {
    for (const auto [milliseconds, amplitude] : waveform) {
        if (milliseconds == 0) continue;
        const auto strength = Uint16((amplitude == DevicesOwn ? Strongest / 2 : amplitude) * (0xffff / Strongest));
        SDL_GameControllerRumble(Controller(), strength, strength, Uint32(milliseconds));
        co_await RealSeconds(double(milliseconds) / 1000);
    }
}

void Play(const Waveform& waveform) {
    for (const auto [milliseconds, amplitude] : waveform)
        if (milliseconds < 0 || amplitude < DevicesOwn || amplitude > Strongest)
            throw std::invalid_argument("No vibrator can do that.");
    if (!hasDevice) return TheDevice().Felt.push_back(waveform);
    static Running rumbling;
    rumbling.Stop();
    if (Controller()) rumbling = Start(Rumble(waveform));
}

void Buzz(int64_t milliseconds) { Play({{milliseconds, DevicesOwn}}); }

}
