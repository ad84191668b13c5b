#pragma once

#include <cstdint>
#include <string>

#include "game/foundation/Settings.h"

// Settings of the A/B-test SDK.
namespace ABTestSDK::Constants {

// How old the last fetch must be before all variables are fetched again; below 1: every time.
inline int64_t FetchIntervalMillis = 3'600'000;

namespace API {

inline int TIMEOUT_IN_SECONDS = 30;  // of a request

inline const std::string& BaseUrl() { return Settings::Text("ab_test_address"); }
inline const std::string& EncryptionKey() { return Settings::Text("ab_test_payload_key"); }

// Each follows the base address.
namespace Path {
inline constexpr auto Auth = "/auth/signIn";
inline constexpr auto SetUId = "/user/setUId";
inline constexpr auto SetIId = "/user/setIId";
inline constexpr auto GetAllVariables = "/user-experiment/v4/all";
inline constexpr auto GetVariable = "/user-experiment/v4";
inline constexpr auto GetAllVariablesOfVersion = "/user-experiment/version-specific/all";
inline constexpr auto ValidateUserInstallCampaign = "/user/validate-campaign";
}

}

}
