/*
 * Builds an id from the device's id and a random GUID of version 4, with a generator for each
 * thread, so threads need no lock.
 */
#include "game/foundation/sdk/UniqueId.h"

#include <random>

static std::mt19937_64 NewSource() {
    std::random_device device;
    std::seed_seq seed{device(), device(), device(), device()};
    return std::mt19937_64(seed);
}

std::string NewUniqueId(std::string_view deviceId) {
    constexpr std::string_view Form = "-xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    thread_local std::mt19937_64 source = NewSource();

    std::string id;
    id.reserve(deviceId.size() + Form.size());
    id += deviceId;
    uint64_t bits = 0;
    for (int digits = 0; char place : Form) {
        if (place == 'x' || place == 'y') {
            // One draw of 64 bits serves 16 hex digits, 4 bits each; the 31 places take two draws.
            bits = digits++ % 16 == 0 ? source() : bits >> 4;
            // The y place must be 8, 9, a or b: 8 | 3 is 11, which gives b.
            place = "0123456789abcdef"[place == 'y' ? 8 | (bits & 3) : bits & 15];
        }
        id += place;
    }
    return id;
}
