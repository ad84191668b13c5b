#include "game/events/EventHelper.h"

#include "engine/data/Json.h"
#include "game/events/EventBase.h"

namespace EventHelper {

List<Shared<EventBase>> ConvertObjectsToEventBaseParamsV2(const Json& objects) {
    List<Shared<EventBase>> events;
    for (const Json& object : objects.Items()) {
        if (!object.IsObject()) continue;
        auto event = MakeShared<EventBase>();
        FromJson(object, *event);
        events.Add(event);
    }
    return events;
}

List<Shared<EventBase>> DeserilizeEventsFromResponse(const std::string& jsonData) try {
    return ConvertObjectsToEventBaseParamsV2(Json::Parse(jsonData)["data"]);
} catch (const BadJson&) {
    return {};
}

}
