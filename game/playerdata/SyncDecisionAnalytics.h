#pragma once

#include <optional>
#include <string>

// Records how much of the player's record goes to the server each time, and why.
namespace SyncDecisionAnalytics {

inline constexpr auto KINGDOM = "SyncDecision";

// A version below 0 means that there is none.
void Log(const std::string& decision, const std::string& reason, int sentBytes, int version, std::optional<int> fullBytes = {},
         std::optional<float> percent = {}, std::optional<std::string> detail = {});

}
