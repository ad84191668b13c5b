#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/time/Task.h"

class Json;
struct EventBase;
struct IEvent;

// Reads the definitions of live events.
namespace EventHelper {

// The payload of an event's experiment; nothing when it is empty or holds no definition. Throws when it is no JSON.
Shared<IEvent> DeserilizeEventBySlug(const std::string& json, const std::string& slug);
// Each in the class of its id. Throws for an id that no event has.
List<Shared<IEvent>> ConvertObjectsToEventBaseParams(const Json& objects);
// The device's copy of all definitions. It reads as empty when anything is wrong with it.
List<Shared<IEvent>> ReadEventsFromFile(const std::string& filePath);
Task<> WriteEventsToFile(std::string filePath, List<Shared<IEvent>> events);

List<Shared<EventBase>> ConvertObjectsToEventBaseParamsV2(const Json& objects);
// From the server's answer. Empty when it holds none that can be read.
List<Shared<EventBase>> DeserilizeEventsFromResponse(const std::string& jsonData);

}
