/*
 * Answers questions about the device from Linux's own sources, and lets its owner or a test change
 * the answers. Open sets the folders, loads the remembered identity and counts a new start when
 * the system's boot name has changed; until then Id and BootCount have nothing to go by. Both
 * clocks follow the system or, after GoByEngineClock, the engine, and clockShift moves only the
 * time of day. The facts are read once into a single copy, which Change and Open then alter.
 */
#include "engine/device/Device.h"

#include <SDL_messagebox.h>
#include <SDL_video.h>
#include <fmt/format.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <atomic>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <thread>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "engine/time/Clock.h"

namespace {

// What the device remembers, apart from the app's data: deleting that doesn't make it another device.
struct Memory {
    std::string Id;
    std::string Boot;  // the system's own name for the current start
    int BootCount = 0;
    FIELDS(Id, Boot, BootCount)
};

Memory memory;
bool connected = true;

bool byEngineClock = false;
double engineStart = 0;
DateTime start;                    // at engineStart
std::atomic<TimeSpan> clockShift;  // by how much the owner has moved the clock, which the server's threads read too
double bootTime = 0;               // when the device was started, on the engine's clock

std::string FirstLine(const char* path) {
    std::ifstream file(path);
    std::string line;
    std::getline(file, line);
    return line;
}

// The value behind "name  : value" in one of the system's tables.
std::string Entry(const char* path, std::string_view name) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        // "MemTotal:   2048 kB" yields "2048 kB". In a line without a colon, npos + 1 wraps to 0
        // and the search begins at the front.
        size_t value = line.find_first_not_of(" \t", line.find(':') + 1);
        if (line.starts_with(name) && value != std::string::npos) return line.substr(value);
    }
    return "";
}

int MegabytesOf(std::string_view name) {
    std::string kilobytes = Entry("/proc/meminfo", name);
    // atoi stops at the unit: "2048 kB" becomes 2048, and so 2 MB.
    return kilobytes.empty() ? -1 : std::atoi(kilobytes.c_str()) / 1024;
}

std::string SystemLanguage() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        std::string value = std::getenv(name) ? std::getenv(name) : "";
        // Cuts off the encoding, and the underscore becomes a hyphen below: "de_DE.UTF-8" ends as
        // "de-DE". Without a dot, the minimum keeps the whole value.
        value.resize(std::min(value.find('.'), value.size()));
        if (value.empty() || value == "C" || value == "POSIX") continue;
        if (size_t line = value.find('_'); line != std::string::npos) value[line] = '-';
        return value;
    }
    return "en-US";
}

DeviceFacts ReadFacts() {
    DeviceFacts facts;
    char host[256] = "";
    // The last byte is held back and stays zero, so a name that is cut short still ends properly.
    gethostname(host, sizeof host - 1);
    utsname system{};
    uname(&system);
    facts.Id = memory.Id;
    facts.Name = host;
    facts.Model = FirstLine("/sys/devices/virtual/dmi/id/product_name");
    if (facts.Model.empty()) facts.Model = system.machine;
    facts.OperatingSystem = fmt::format("{} {}", system.sysname, system.release);
    facts.Processor = Entry("/proc/cpuinfo", "model name");
    facts.ProcessorCount = static_cast<int>(std::thread::hardware_concurrency());
    facts.MemoryInMB = MegabytesOf("MemTotal");
    facts.Language = SystemLanguage();
    return facts;
}

DeviceFacts& OwnFacts() {
    static DeviceFacts facts = ReadFacts();
    return facts;
}

TimeSpan Now(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return TimeSpan(now.tv_sec * TimeSpan::TicksPerSecond + now.tv_nsec / 100);
}

}

const DeviceFacts& Device::Facts() { return OwnFacts(); }

DateTime Device::UtcNow() {
    if (byEngineClock) return start + TimeSpan::FromSeconds(Clock::RealNow() - engineStart) + clockShift.load();
    return DateTime::FromUnixSeconds(0) + Now(CLOCK_REALTIME) + clockShift.load();
}

int64_t Device::MillisecondsSinceBoot() {
    if (byEngineClock) return static_cast<int64_t>((Clock::RealNow() - bootTime) * 1000);
    // CLOCK_BOOTTIME also counts the time the machine was suspended, which CLOCK_MONOTONIC leaves
    // out on Linux.
    return Now(CLOCK_BOOTTIME).Ticks / TimeSpan::TicksPerMillisecond;
}

int Device::BootCount() { return memory.BootCount > 0 ? memory.BootCount : -1; }

int Device::AvailableMemoryInMB() { return MegabytesOf("MemAvailable"); }

bool Device::HasInternet() { return connected; }

void Device::KeepScreenOn(bool on) { on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

void Device::ShowFailure(const std::string& title, const std::string& why) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), why.c_str(), nullptr);
}

void Device::Open(std::string_view folder) {
    Files::SetFolder(std::string(folder) + "/files");
    // Cuts the last part off the folder as Files reports it, so that preferences and the device's
    // memory lie beside the app's files and not among them.
    std::string root = Files::Folder().substr(0, Files::Folder().rfind('/'));
    Preferences::Open(root + "/preferences");

    std::string path = root + "/device";
    std::string fault;
    Files::Read(path, [&](const std::string& text) {
        try {
            FromJson(text, memory);
            // Forgets what an earlier call of this function noted, so that `fault` speaks only of
            // the last text tried.
            fault.clear();
        } catch (const BadJson& error) {
            fault = error.what();
        }
        return fault.empty();
    });
    if (!fault.empty()) ReportProblem("Device", path + " is damaged, and this counts as a new device: " + fault);
    std::string boot = FirstLine("/proc/sys/kernel/random/boot_id");
    // Within one boot, a second start of the program changes and writes nothing. The count rises
    // for a new boot name, for a memory never counted, or when the identifier is missing.
    if (memory.Boot != boot || memory.BootCount == 0 || memory.Id.empty()) {
        if (memory.Id.empty()) memory.Id = Random::Guid();
        memory.Boot = boot;
        ++memory.BootCount;
        Files::TryWrite(path, ToJson(memory));
    }
    // The facts may have been read before the memory was loaded, so the identifier is put in
    // afterwards.
    OwnFacts().Id = memory.Id;
}

void Device::Change(DeviceFacts facts) { OwnFacts() = std::move(facts); }

// UtcNow already contains the present shift, so the difference comes on top of it: with a shift of
// 1 hour, setting the clock 2 hours ahead of what it shows makes 3.
void Device::SetClock(DateTime utc) { clockShift = clockShift.load() + (utc - UtcNow()); }

void Device::SetTimeZone(const char* zone) {
    setenv("TZ", zone, 1);
    // Makes the C library take up the new TZ.
    tzset();
}

void Device::SetInternet(bool has) { connected = has; }

void Device::Restart() {
    ++memory.BootCount;
    bootTime = Clock::RealNow();
}

void Device::PassBy(TimeSpan time) {
    clockShift = clockShift.load() + time;
    // Moving the start back makes the time since boot grow: 60 seconds passed by add 60,000 ms on
    // the engine's clock. The time of day moves by the shift instead.
    bootTime -= time.TotalSeconds();
}

void Device::GoByEngineClock(DateTime from, int64_t millisecondsSinceBoot) {
    byEngineClock = true;
    engineStart = Clock::RealNow();
    start = from;
    clockShift = TimeSpan();
    // Puts the boot into the past: 3,600,000 ms place it 3600 seconds before now, which may be
    // below zero on the engine's clock.
    bootTime = engineStart - static_cast<double>(millisecondsSinceBoot) / 1000;
}
