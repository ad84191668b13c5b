#include "game/events/EventHelper.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/events/EventKind.h"
#include "game/events/IsOneOf.h"
#include "game/foundation/FileSystemManager.h"

namespace EventHelper {

namespace Of = Constants::Event;

static const EventKind* KindOf(const Json& object) {
    return object["Id"].IsText() ? EventKinds.WithId(object["Id"].AsText()) : nullptr;
}

Shared<IEvent> DeserilizeEventBySlug(const std::string& json, const std::string& slug) {
    const Json object = json.empty() ? Json() : Json::Parse(json);
    if (!object.IsObject()) return nullptr;
    const EventKind* kind = EventKinds.Find([&](const EventKind& one) { return one.Slug == slug; });
    return (kind ? kind : EventKinds.WithId(Of::ZuziruzUzazu::Id))->Read(object);
}

List<Shared<IEvent>> ConvertObjectsToEventBaseParams(const Json& objects) {
    List<Shared<IEvent>> events;
    for (const Json& object : objects.Items())
        if (const EventKind* kind = KindOf(object)) events.Add(kind->Read(object));
    return events;
}

List<Shared<IEvent>> ReadEventsFromFile(const std::string& filePath) try {
    const std::string text = FileSystemManager::DecryptFile(filePath);
    if (text.empty()) return {};
    return ConvertObjectsToEventBaseParams(Json::Parse(text));
} catch (const std::exception&) {
    return {};
}

Task<bool> WriteEventsToFile(std::string filePath, List<Shared<IEvent>> events) {
    Json objects = Json::List();
    for (const Shared<IEvent>& event : events)
        if (const EventKind* kind = EventKinds.WithId(event->Id)) objects.Add(kind->Write(event));
    co_return co_await FileSystemManager::WriteObjectsToBinaryFileAsync(filePath, objects);
}

void DeleteEventsFile(const std::string& filePath) try {
    Files::Delete(filePath);  // with its last good copy, which would bring it back
} catch (const FileError&) {
    // The next fetch replaces it.
}

List<Shared<EventBase>> ConvertObjectsToEventBaseParamsV2(const Json& objects) {
    List<Shared<EventBase>> events;
    for (const Json& object : objects.Items()) {
        if (!object.IsObject()) continue;
        const EventKind* kind = KindOf(object);
        const bool isPlain = !kind || IsOneOf(kind->Id, {Of::ZuziruzUzazu::Id, Of::ZuziruzUzazuV3::Id});
        events.Add(isPlain ? MakeShared<EventBase>(FromJson<EventBase>(object)) : kind->Read(object));
    }
    return events;
}

List<Shared<IEvent>> DeserilizeEventsFromResponse(const std::string& jsonData) try {
    return ConvertObjectsToEventBaseParams(Json::Parse(jsonData)["data"]);
} catch (const BadJson&) {
    return {};
}

}
