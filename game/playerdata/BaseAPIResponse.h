#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"

// What the game server says at its bare address.
struct BaseAPIResponse {
    std::optional<bool> success;
    std::optional<int> code;
    std::string message;
    int64_t serverTimestamp = 0;

    FIELDS(success, code, message, serverTimestamp)
};
