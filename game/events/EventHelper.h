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
// Each in the class of its id. One whose id this version of the game doesn't know is left out.
List<Shared<IEvent>> ConvertObjectsToEventBaseParams(const Json& objects);
// The device's copy of all definitions. It reads as empty when anything is wrong with it.
List<Shared<IEvent>> ReadEventsFromFile(const std::string& filePath);
Task<bool> WriteEventsToFile(std::string filePath, List<Shared<IEvent>> events);  // tells whether it went well
void DeleteEventsFile(const std::string& filePath);

// Those of the remote config, which has no place for the top bar's event: it and unknown ones stay plain definitions.
List<Shared<EventBase>> ConvertObjectsToEventBaseParamsV2(const Json& objects);
// From the server's answer. Empty when it holds none that can be read.
List<Shared<IEvent>> DeserilizeEventsFromResponse(const std::string& jsonData);

}
