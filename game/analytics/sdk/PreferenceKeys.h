#pragma once

#include "game/foundation/sdk/Preference.h"

// What the analytics SDK remembers from one launch to the next, besides its events.
namespace HM::Tessary::Stored {

inline constexpr Preference<bool> IsFirstAppOpen{"IS_FIRST_APP_OPEN"};
inline constexpr Preference<bool> HasServerSetIId{"HAS_SERVER_SET_IID"};
inline constexpr Preference<std::string> UniqueInstanceId{"UNIQUE_INSTANCE_ID"};
inline constexpr Preference<std::string> Token{"TOKEN"};
inline constexpr Preference<int> LastSessionId{"LAST_SESSION_ID"};

// The device as it was last reported
inline constexpr Preference<std::string> OperatingSystem{"OPERATING_SYSTEM"};
inline constexpr Preference<std::string> AdvertisingId{"ADVERTISING_ID"};
inline constexpr Preference<std::string> IsLimitAdTrackingEnabled{"IS_LIMIT_AD_TRACKING_ENABLED"};

}
