/*
 * Turns platform and station numbers into animation state names by putting the number into a fixed
 * pattern. The platform lookups first test an upper limit and return an empty optional past it, so
 * a caller must check before using the value; all but the jump then give number 0 an entry name of
 * its own. The station lookups test no limit and return a plain string.
 */
#include "game/foundation/constants/Animations.h"

#include <fmt/format.h>

#include "game/foundation/constants/Size.h"

namespace Constants::ANIMATIONS {

static constexpr int LastPlatform = Size::ZERIRAR_CASTLE_PLATFORM_COUNT;

std::optional<std::string> JUMP_TO_N_PLATFORM(int n) {
    if (n > 7) return {};
    return fmt::format("Platform_{}_Jump", n);
}

std::optional<std::string> DROWN_FROM_N_PLATFORM(int n) {
    if (n > LastPlatform) return {};
    return n == 0 ? "Entry_Platform_fall" : fmt::format("Platform_{}_Sink", n);
}

std::optional<std::string> IDLE_AT_N_PLATFORM(int n) {
    if (n > LastPlatform + 1) return {};
    return n == 0 ? "Entry_Idle" : fmt::format("Platform_{}_Idle", n);
}

std::optional<std::string> EMOTICONS_FOR_N_PLATFORM(int n) {
    if (n > LastPlatform) return {};
    return n == 0 ? "Entry_Platform_Appear" : fmt::format("Platform_{}_Appear", n);
}

std::optional<std::string> FAILED_PLAYERS_TO_N_PLATFORM(int n) {
    if (n > LastPlatform) return {};
    return n == 0 ? "Entry_Platform_fall" : fmt::format("Platform_{}_Idle", n);
}

std::string TRAIN_TO_STATION_FOR_N_PLATFORM(int n) { return fmt::format("Station_{}_to_Intermediate", n); }

std::string TRAIN_TO_STATION_IDLE_FOR_N_PLATFORM(int n) {
    // The number is one less than n, so 3 gives "Station_2_to_Intermediate_Idle".
    return n == 1 ? "Station_1_Intro_Idle" : fmt::format("Station_{}_to_Intermediate_Idle", n - 1);
}

}
