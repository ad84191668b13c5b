#pragma once

#include <cstdint>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"
#include "engine/data/JsonDocument.h"
#include "game/analytics/sdk/EventDetails.h"

// An event as it is stamped, stored and sent.
namespace HM::Tessary {

ENUM(EventType, ACTIVITY_EVENT, SOCIAL_EVENT, ECONOMY_EVENT, SERVER_EVENT, INSTALL_EVENT, INSTALL_ATTRIBUTION_EVENT,
     SESSION_EVENT, INITILIZE_EVENT, SET_USER_PROPERTY_EVENT, SET_UID_EVENT, DEVICE_UPDATE_EVENT)

using Text = std::optional<std::string>;
using Attributes = std::map<std::string, Json>;

struct StoredProperties : EventProperties {
    FIELDS(kingdom, phylum, (analyticsClass, Key("class")), order, family, value, value2, value3, totalValue, platform)
};

// What every event has.
struct IEventBaseParams {
    bool online = false;
    int64_t deviceTimeStamp = 0;  // Unix milliseconds
    std::string deviceTimezone;
    int sessionId = 0;
    std::string appVersion;
    Text batchId;  // given when it is written to a file
    std::string platform;
    std::string id;       // by which the service knows one that comes twice
    int clientId = 0;     // the platform's number
    int clientOrder = 0;  // within its session, from 1
    std::string type;     // the name of an EventType
    Text eventName;
    FIELDS(online, deviceTimeStamp, deviceTimezone, sessionId, appVersion, batchId, platform, id, clientId, clientOrder, type,
           eventName)
};

// Has room for an event of any kind; each fills its own members.
struct EventBaseParams : IEventBaseParams {
    Text key;
    Text value;
    Text uId;
    Text uId2;
    Text transaction;
    Text currency;
    std::optional<DeviceDetails> deviceInfo;
    std::optional<Attributes> installAtrributionInfo;
    StoredProperties properties;
    int level = 0;
    int attemptNumber = 0;
    FIELDS_AFTER(IEventBaseParams, key, value, uId, uId2, transaction, currency, deviceInfo, installAtrributionInfo, properties,
                 level, attemptNumber)
};

struct EventLogDetails {
    EventBaseParams eventParams;
    bool isPriority = false;  // it doesn't wait for the next upload
};

// ---- One record for each kind: the form of plain event files, and of economy events in all files ----

struct ActivityEventParams : IEventBaseParams {
    int level = 0;
    int attemptNumber = 0;
    StoredProperties properties;
    FIELDS_AFTER(IEventBaseParams, level, attemptNumber, properties)
};

struct EconomyEventParams : IEventBaseParams {
    Text transaction;
    Text currency;
    int level = 0;
    int attemptNumber = 0;
    StoredProperties properties;
    FIELDS_AFTER(IEventBaseParams, transaction, currency, level, attemptNumber, properties)
};

struct SocialEventParams : IEventBaseParams {
    Text uId2;
    StoredProperties properties;
    FIELDS_AFTER(IEventBaseParams, uId2, properties)
};

struct InstalAttributesEventParams : IEventBaseParams {
    std::optional<Attributes> properties;
    FIELDS_AFTER(IEventBaseParams, properties)
};

struct SetUIdEventParams : IEventBaseParams {
    Text uId;
    FIELDS_AFTER(IEventBaseParams, uId)
};

struct SetUserPropertyEventParams : IEventBaseParams {
    Text key;
    Text value;
    StoredProperties properties;
    FIELDS_AFTER(IEventBaseParams, key, value, properties)
};

struct DeviceUpdateEventParams : IEventBaseParams {
    std::optional<DeviceDetails> properties;
    FIELDS_AFTER(IEventBaseParams, properties)
};

}
