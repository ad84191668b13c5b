/*
 * Gathers facts from SDL, the graphics driver and Linux's files under /sys at the first request,
 * and then keeps them until Change replaces them all. ReadFacts begins with the defaults, and each
 * source fills in what it knows, so without a window or battery those values remain. What is set
 * up after the first request, such as the window or audio, doesn't show in them. TimeZoneName
 * stands apart and is worked out on each call.
 */
#include "engine/device/Hardware.h"

#include <SDL.h>
#include <SDL_opengl.h>
#include <fmt/format.h>

#include <cstdlib>
#include <ctime>
#include <fstream>

#include "engine/draw/Screen.h"

static std::string WordIn(const std::string& path) {
    std::string word;
    std::ifstream(path) >> word;
    return word;
}

// Base 0 lets the text choose its notation: "0x1f" is 31 and "87" is 87. A missing file gives an
// empty word and so 0.
static long long NumberIn(const std::string& path) { return std::strtoll(WordIn(path).c_str(), nullptr, 0); }

// The driver's own words, where the window is drawn through OpenGL.
static void AskDriver(HardwareFacts& facts) {
    // OpenGL answers only for a context that is current on this thread; without one, the values
    // set before stay.
    if (!SDL_GL_GetCurrentContext()) return;
    const auto getString = reinterpret_cast<decltype(&glGetString)>(SDL_GL_GetProcAddress("glGetString"));
    const auto ask = [&](GLenum question, std::string& fact) {
        if (const GLubyte* answer = getString ? getString(question) : nullptr) fact = reinterpret_cast<const char*>(answer);
    };
    ask(GL_RENDERER, facts.GraphicsName);
    ask(GL_VENDOR, facts.GraphicsVendor);
    ask(GL_VERSION, facts.GraphicsVersion);
}

static void ReadGraphics(HardwareFacts& facts) {
    SDL_version version;
    SDL_GetVersion(&version);
    // Stands in for the version until AskDriver finds a better answer.
    facts.GraphicsVersion = fmt::format("SDL {}.{}.{}", version.major, version.minor, version.patch);

    constexpr Uint32 FirstWindow = 1;
    SDL_RendererInfo renderer{};
    if (!Screen::HasWindow() || SDL_GetRendererInfo(SDL_GetRenderer(SDL_GetWindowFromID(FirstWindow)), &renderer) != 0) return;
    facts.GraphicsInterface = renderer.name;
    facts.LargestTexture = renderer.max_texture_width;

    const std::string card = "/sys/class/drm/card0/device/";
    facts.GraphicsId = static_cast<int>(NumberIn(card + "device"));
    facts.GraphicsVendorId = static_cast<int>(NumberIn(card + "vendor"));
    // From bytes to MB: 8,589,934,592 becomes 8192.
    facts.GraphicsMemoryInMB = static_cast<int>(NumberIn(card + "mem_info_vram_total") >> 20);
    AskDriver(facts);
}

static HardwareFacts ReadFacts() {
    HardwareFacts facts;
    ReadGraphics(facts);
    const std::string battery = "/sys/class/power_supply/BAT0/";
    if (std::string status = WordIn(battery + "status"); !status.empty()) {
        // WordIn stops at the first space, so "Not charging" arrives as "Not".
        facts.BatteryStatus = status == "Not" ? "NotCharging" : status;
        facts.BatteryLevel = static_cast<float>(NumberIn(battery + "capacity")) / 100;
    }
    facts.HasAudio = SDL_WasInit(SDL_INIT_AUDIO) != 0;
    facts.ScreenWidth = static_cast<int>(Screen::Size().x);
    facts.ScreenHeight = static_cast<int>(Screen::Size().y);
    facts.IsScreenKeptOn = !SDL_IsScreenSaverEnabled();
    return facts;
}

static HardwareFacts& OwnFacts() {
    static HardwareFacts facts = ReadFacts();
    return facts;
}

const HardwareFacts& Hardware::Facts() { return OwnFacts(); }
void Hardware::Change(HardwareFacts facts) { OwnFacts() = std::move(facts); }

// Not from tzname, which holds nothing for a moment whenever another thread asks for the local time.
std::string Hardware::TimeZoneName() {
    constexpr std::time_t halfAYear = 182 * 24 * 3600;
    std::time_t moment = std::time(nullptr);
    std::tm local{};
    localtime_r(&moment, &local);
    // During summer time, asks again for a moment 182 days later, when standard time is in force:
    // "CEST" in July becomes "CET" in January.
    if (local.tm_isdst > 0) localtime_r(&(moment += halfAYear), &local);
    return local.tm_zone;
}
