#pragma once

#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

// How the league tells the developers what went wrong, and how things stood.
namespace LeagueReport {

using AnalyticsSDK::Text;

inline const char* Written(bool flag) { return flag ? "True" : "False"; }
const char* Presence(const auto& thing) { return thing ? "present" : "null"; }

// "service=present,event=null"
struct Named {
    Named(const char* name, const auto& thing) : Text(fmt::format("{}={}", name, Presence(thing))) {}
    std::string Text;
};
inline std::string Presences(std::initializer_list<Named> things) {
    std::string text;
    for (const Named& thing : things) text += (text.empty() ? "" : ",") + thing.Text;
    return text;
}

// In a catch block
inline void Failure(std::string_view tag, Text things = {}, Text state = {}, std::optional<int> value = {},
                    std::optional<float> value2 = {}) {
    AnalyticsSDK::LogException(tag, things, state, AnalyticsSDK::NowText(), value, value2);
}

// What is wrong although nothing was thrown
inline void Fault(const char* where, const char* reason, Text analyticsClass = {}, Text order = {}) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = where,
                                                                                     .phylum = reason,
                                                                                     .analyticsClass = analyticsClass,
                                                                                     .order = order,
                                                                                     .family = AnalyticsSDK::NowText()});
}

}
