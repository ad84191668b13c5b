#pragma once

#include <string>

namespace HM::Tessary {

// Who this installation is to the analytics service. The game carries it across a wipe of the preferences.
struct PlayerPrefsData {
    bool IsFirstAppOpen = false;
    std::string UniqueInstanceId;
    int LastSessionId = 0;
    bool HasServerSetIId = false;
    std::string OperatingSystem;
    std::string AdvertisingId;
    std::string IsLimitAdTrackingEnabled;
    std::string Token;

    bool operator==(const PlayerPrefsData&) const = default;
};

}
