#pragma once

#include <string_view>

#include "game/analytics/EventProperties.h"

namespace HM::Tessary {
struct IEventBaseParams;
}

// Mirrors chosen events to the store's own analytics.
namespace GameAnalyticsConfig {

// Under its plain name and without a level. `baseParams` and `iid` tie it to the same event in the game's own analytics.
// Dropped until the phone maker's services are up.
void LogActivityEvent(std::string_view eventName, const EventProperties& properties = {},
                      const HM::Tessary::IEventBaseParams* baseParams = nullptr, const std::string& iid = "");

}
