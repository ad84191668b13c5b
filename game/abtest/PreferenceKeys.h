#pragma once

#include "game/foundation/sdk/Preference.h"

// What the A/B-test client remembers from one launch to the next, besides its variables.
namespace ABTestSDK::Stored {

inline constexpr Preference<std::string> UniqueInstanceId{"EXPERIMENT_UNIQUE_INSTANCE_ID"};
inline constexpr Preference<bool> HasServerSetIId{"HAS_SERVER_SET_EXPERIMENT_IID"};
inline constexpr Preference<std::string> Token{"EXPERIMENT_TOKEN"};
inline constexpr Preference<std::string> AnalyticsIId{"ANALYTICS_IID"};
inline constexpr Preference<std::string> UId{"EXPERIMENT_UID"};
inline constexpr Preference<bool> ShouldCallSetUIdToServer{"SHOULD_CALL_SET_UID_TO_SERVER"};
inline constexpr Preference<float> LastFetchTimestamp{"LAST_FETCH_TIMESTAMP"};  // Unix milliseconds, true to two minutes
inline constexpr Preference<std::string> RequiredSlugs{"EXPERIMENT_REQUIRED_VARIABLE_SLUGS"};  // with commas between

}
