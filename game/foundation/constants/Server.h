#pragma once

#include <string>

#include "game/foundation/Settings.h"

// Where the game talks to, how long it waits for an answer, and the accounts of the app.

namespace Constants {
inline const std::string& ABTestAppId() { return Settings::Text("ab_test_app_id"); }
inline const std::string& ABTestId() { return Settings::Text("ab_test_client_id"); }
inline const std::string& AnalyticsKey() { return ABTestAppId(); }
inline const std::string& AnalyticsId() { return ABTestId(); }
}

namespace Constants::API {
// without a "/" at its end; every path of the game server follows it
inline const std::string& BASE_URL() { return Settings::Text("game_server"); }
inline std::string PUZZLE_HISTORY_GET_URL() { return BASE_URL() + "/puzzle-history/get"; }

// How long a request may take in this launch. The start-up flow sets it: a first launch or one after an update may take longer.
inline int TIMEOUT_IN_SECONDS = 30;
inline constexpr auto FIRST_LAUNCH_TIMEOUT_IN_SECONDS = 30;
inline constexpr auto SUBSEQUENT_LAUNCH_TIMEOUT_IN_SECONDS = 15;
inline constexpr auto BACKGROUND_TIMEOUT_IN_SECONDS = 5;      // of the request for the server's time
inline constexpr auto ADDRESSABLES_TIMEOUT_IN_SECONDS = 120;  // of downloaded content

namespace Header {
inline constexpr auto Authorization = "Authorization";
}

namespace Result {
inline constexpr auto SUCCESS = "success";
inline constexpr auto FAILURE = "failure";
inline constexpr auto INITIATED = "initiated";
}
}

namespace Constants::App {
inline constexpr auto DEV_BUNDLE_ID = "com.hollowmint.apps.dev.dozarodev";
inline constexpr auto STAGE_BUNDLE_ID = "com.hollowmint.apps.staging.dozarodev";
inline constexpr auto PROD_BUNDLE_ID = "com.hollowmint.apps.dozarodev";
inline constexpr auto APPLE_APP_ID = "";

namespace Platform {
inline constexpr auto IOS = "ios";
inline constexpr auto ANDROID = "android";
}
}

// Pages that open in the browser or in the store
namespace Constants::URL {
inline std::string PRIVACY_POLICY_URL() { return Settings::Text("web_site") + "/privacy"; }
inline std::string TERMS_AND_CONDITIONS_URL() { return Settings::Text("web_site") + "/terms-of-service"; }
inline std::string APP_STORE() { return Settings::Text("app_store") + "/store/apps/details?id=" + App::PROD_BUNDLE_ID; }
}

namespace Constants::S3 {
inline std::string AvatarUrlPath() { return Settings::Text("avatar_host") + "/avatar/"; }
}

namespace Constants::Login {
inline const std::string& GOOGLE_CLIENT_ID() { return Settings::Text("google_client_id"); }

namespace Facebook {
inline const std::string& DEV() { return Settings::Text("facebook_app_id_dev"); }
inline const std::string& PROD() { return Settings::Text("facebook_app_id_prod"); }
}
}

// Base64 texts of the key and the start vector of the experiment, event and level files. They stay the same in every version, or
// files that players have can no longer be read.
namespace Constants::Encryption {
inline const std::string& key() { return Settings::Text("data_file_key"); }
inline const std::string& iv() { return Settings::Text("data_file_iv"); }
}
