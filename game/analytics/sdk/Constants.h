#pragma once

#include <string>

#include "game/foundation/Settings.h"

// Settings of the analytics SDK.
namespace HM::Tessary::Constants {

namespace API {

inline int TIMEOUT_IN_SECONDS = 30;  // of a request

inline const std::string& GetBaseUrl() { return Settings::Text("analytics_address"); }

// Each follows the base address.
namespace Path {
inline constexpr auto InitializeUser = "/user/initialize";
inline constexpr auto LogoutUser = "/user/logout";
inline constexpr auto SendEventV2 = "/event/add-v2";
inline constexpr auto Auth = "/auth";
}

}

namespace File {
inline constexpr auto EventsFolder = "Events";
// As Base64. They stay the same in every version, or the events of an older one can no longer be read.
inline const std::string& Key() { return Settings::Text("event_file_key"); }
inline const std::string& Iv() { return Settings::Text("event_file_iv"); }
}

}
