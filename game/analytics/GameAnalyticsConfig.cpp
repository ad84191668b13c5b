/*
 * Flattens an event into a list of named parameters and hands it to the store's analytics. Parts
 * that were not given are left out, so the list varies in length from event to event.
 */
#include "game/analytics/GameAnalyticsConfig.h"

#include "engine/device/Device.h"
#include "engine/outside/StoreAnalytics.h"
#include "game/analytics/sdk/EventParams.h"
#include "game/playerdata/FirebaseConfig.h"

void GameAnalyticsConfig::LogActivityEvent(std::string_view eventName, const EventProperties& properties,
                                           const HM::Tessary::IEventBaseParams* baseParams, const std::string& iid) {
    if (FirebaseConfig::Instance && !FirebaseConfig::Instance->IsFirebaseInitialized) return;

    StoreAnalytics::Parameters parameters;
    const auto addText = [&](const char* name, const std::optional<std::string>& text) {
        // Absent and empty text are treated alike here: neither adds a parameter.
        if (text && !text->empty()) parameters.push_back({name, *text});
    };
    const auto addNumber = [&](const char* name, std::optional<int64_t> number) {
        // A given 0 is sent; only an absent number is left out. An absent optional<int> stays
        // absent when it is widened to int64_t.
        if (number) parameters.push_back({name, *number});
    };
    addText("kingdom", properties.kingdom);
    addText("phylum", properties.phylum);
    addText("class", properties.analyticsClass);
    // The field called order is sent under the name "genus".
    addText("genus", properties.order);
    addText("family", properties.family);
    addNumber("int_value", properties.value);
    if (properties.value2) parameters.push_back({"float_value", double{*properties.value2}});
    addText("str_value", properties.value3);
    addNumber("total_value", properties.totalValue);
    if (baseParams) {
        addNumber("client_order", baseParams->clientOrder);
        addNumber("session_number", baseParams->sessionId);
        addNumber("device_ts", baseParams->deviceTimeStamp);
        // Unlike the texts above, these two are added even when empty.
        parameters.push_back({"device_tz", baseParams->deviceTimezone});
        parameters.push_back({"app_version", baseParams->appVersion});
    }
    parameters.push_back({"device_id", Device::Facts().Id});
    addText("iid", iid);
    StoreAnalytics::LogEvent(eventName, std::move(parameters));
}
