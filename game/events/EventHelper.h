#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"

class Json;
struct EventBase;

// Reads the definitions of live events.
namespace EventHelper {

List<Shared<EventBase>> ConvertObjectsToEventBaseParamsV2(const Json& objects);
// From the server's answer. Empty when it holds none that can be read.
List<Shared<EventBase>> DeserilizeEventsFromResponse(const std::string& jsonData);

}
