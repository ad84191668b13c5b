/*
 * Plain values that a caller fills in and EventLoggingManager turns into stamped events; the
 * social, economy and device forms wrap the common EventDetails and add what only their kind
 * carries.
 */
#pragma once

#include <map>
#include <string>

#include "game/analytics/EventProperties.h"

// An event as its caller describes it.
namespace HM::Tessary {

using DeviceDetails = std::map<std::string, std::string>;

struct EventDetails {
    std::string EventName;
    EventProperties Properties;
    int level = 0;
    int attemptNumber = 0;
};

struct SocialEventDetails {
    EventDetails BaseEventDetails;
    std::string UId;  // of the other player
};

struct EconomyEventDetails {
    EventDetails BaseEventDetails;
    std::string Currency;
    std::string Transaction;
};

struct DeviceUpdateEventDetails {
    EventDetails BaseEventDetails;
    DeviceDetails DeviceInfo;
};

}
