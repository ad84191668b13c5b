#include "game/events/EventHelper.h"

#include <algorithm>

#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventBase.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/zirazascastle/EndlessTreasuresEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/constants/Events.h"

namespace EventHelper {

namespace {

struct Kind {
    const char* Id;
    const char* Slug;
    Shared<IEvent> (*Read)(const Json& object);
    Json (*Write)(const Shared<IEvent>& event);
};

// An event without a class of its own keeps its further members as they came.
template <class Class = EventBase>
constexpr Kind KindOf(const char* id, const char* slug) {
    return {id, slug, [](const Json& object) -> Shared<IEvent> { return MakeShared<Class>(FromJson<Class>(object)); },
            [](const Shared<IEvent>& event) {
                return event.As<Class>() ? ToDocument(event.As<Class>()) : ToDocument(event.As<EventBase>());
            }};
}

namespace Of = Constants::Event;
constexpr Kind Kinds[] = {
    KindOf(Of::ZuziruzUzazu::Id, "zuziruz_uzazu"),
    KindOf(Of::VozudChallenge::Id, "vozud_challenge"),
    KindOf(Of::MonthlyPass::Id, "monthly_pass_v2"),
    KindOf<ZerirarCastleEvent>(Of::ZerirarCastle::Id, "zerirar_castle"),
    KindOf(Of::VozudChallengeV2::Id, "vozud_challenge_v2"),
    KindOf(Of::SkyDash::Id, "sky_dash"),
    KindOf<EndlessTreasuresEvent>(Of::EndlessTreasures::Id, "endless_treasures"),
    KindOf<JigsawPuzzleEvent>(Of::JigsawPuzzle::Id, "jigsaw_puzzle"),
    KindOf(Of::MovieNight::Id, "movie_night"),
    KindOf(Of::StampCollection::Id, "stamp_collection"),
    KindOf(Of::ZuziruzUzazuV3::Id, "zuziruz_uzazu_v3"),
    KindOf<VezavOrerezEvent>(Of::VezavOrerez::Id, "vezav_orerez"),
    KindOf(Of::TrainRace::Id, "train_race"),
};

const Kind& KindWithId(const std::string& id) {
    const Kind* kind = std::ranges::find(Kinds, id, &Kind::Id);
    if (kind == std::end(Kinds)) throw BadJson("No event has the id " + id);
    return *kind;
}

}

Shared<IEvent> DeserilizeEventBySlug(const std::string& json, const std::string& slug) {
    const Json object = json.empty() ? Json() : Json::Parse(json);
    if (!object.IsObject()) return nullptr;
    const Kind* kind = std::ranges::find(Kinds, slug, &Kind::Slug);
    return (kind == std::end(Kinds) ? Kinds[0] : *kind).Read(object);
}

List<Shared<IEvent>> ConvertObjectsToEventBaseParams(const Json& objects) {
    List<Shared<IEvent>> events;
    for (const Json& object : objects.Items()) events.Add(KindWithId(object["Id"].AsText()).Read(object));
    return events;
}

List<Shared<IEvent>> ReadEventsFromFile(const std::string& filePath) try {
    const std::string text = FileSystemManager::DecryptFile(filePath);
    if (text.empty()) return {};
    return ConvertObjectsToEventBaseParams(Json::Parse(text));
} catch (const std::exception&) {
    return {};
}

Task<> WriteEventsToFile(std::string filePath, List<Shared<IEvent>> events) try {
    Json objects = Json::List();
    for (const Shared<IEvent>& event : events) objects.Add(KindWithId(event->Id).Write(event));
    co_await FileSystemManager::WriteObjectsToBinaryFileAsync(filePath, objects);
} catch (...) {
    AnalyticsSDK::LogException("EventHelper.WriteEventsToFile");
}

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
