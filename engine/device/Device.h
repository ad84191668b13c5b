#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/data/DateTime.h"

// What doesn't change about a device while the game runs.
struct DeviceFacts {
    std::string Id;    // the same for as long as the player has the device
    std::string Name;  // as its owner called it
    std::string Model;
    std::string OperatingSystem;
    std::string Processor;
    int ProcessorCount = 1;
    int MemoryInMB = 0;
    float DotsPerInch = 400;         // of its screen; a computer shows the game as a phone would
    std::string Language = "en-US";  // what the player chose for the device
    std::string AppVersion = "1.80";
};

// The device the game runs on. Its clock, the time since it was started and the count of its starts are three separate sources:
// the player can set the clock, but not the others.
namespace Device {

const DeviceFacts& Facts();

DateTime UtcNow();
int64_t MillisecondsSinceBoot();
int BootCount();  // -1 when it can't be read

int AvailableMemoryInMB();  // -1 when it can't be read
// Whether the device reports any connection; nothing is sent.
bool HasInternet();
void KeepScreenOn(bool on);
// Says in a window of its own why the program can't go on, and waits for the answer. Nothing happens without a screen.
void ShowFailure(const std::string& title, const std::string& why);

// Opens the app's data below this folder: its files, its preferences and what the device remembers about itself.
void Open(std::string_view folder);

// ---- What happens to a device: its owner changes it, or a test does ----

void Change(DeviceFacts facts);
void SetClock(DateTime utc);
void SetTimeZone(const char* zone);  // "UTC-2" is two hours ahead of UTC
void SetInternet(bool connected);
void Restart();

// From now on time passes as the engine's clock is moved, beginning at `start`. For the headless engine.
void GoByEngineClock(DateTime start, int64_t millisecondsSinceBoot = 3'600'000);
// Time that passes on the device while the game stands still.
void PassBy(TimeSpan time);

}
