#include "game/events/EventHelper.h"

#include <algorithm>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventBase.h"
#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/movienight/MovieNightEvent.h"
#include "game/events/royalchallenge/VozudChallengeEvent.h"
#include "game/events/skydash/SkyDashEvent.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/constants/Events.h"

namespace EventHelper {

namespace {

struct Kind {
    const char* Id;
    const char* Slug;
    Shared<EventBase> (*Read)(const Json& object);
    Json (*Write)(const Shared<IEvent>& event);
};

template <class Class>
constexpr Kind KindOf(const char* id, const char* slug) {
    return {id, slug, [](const Json& object) -> Shared<EventBase> { return MakeShared<Class>(FromJson<Class>(object)); },
            [](const Shared<IEvent>& event) {
                return event.As<Class>() ? ToDocument(event.As<Class>()) : ToDocument(event.As<EventBase>());
            }};
}

namespace Of = Constants::Event;
constexpr Kind Kinds[] = {
    KindOf<Zadivavor::Event>(Of::ZuziruzUzazu::Id, "zuziruz_uzazu"),
    KindOf<VozudChallengeEvent>(Of::VozudChallenge::Id, "vozud_challenge"),
    KindOf<MonthlyPassEvent>(Of::MonthlyPass::Id, "monthly_pass_v2"),
    KindOf<ZerirarCastleEvent>(Of::ZerirarCastle::Id, "zerirar_castle"),
    KindOf<VozudChallengeEvent>(Of::VozudChallengeV2::Id, "vozud_challenge_v2"),
    KindOf<SkyDashEvent>(Of::SkyDash::Id, "sky_dash"),
    KindOf<EndlessTreasuresEvent>(Of::EndlessTreasures::Id, "endless_treasures"),
    KindOf<JigsawPuzzleEvent>(Of::JigsawPuzzle::Id, "jigsaw_puzzle"),
    KindOf<MovieNightEvent>(Of::MovieNight::Id, "movie_night"),
    KindOf<StampCollectionEvent>(Of::StampCollection::Id, "stamp_collection"),
    KindOf<ZuziruzUzazuEvent>(Of::ZuziruzUzazuV3::Id, "zuziruz_uzazu_v3"),
    KindOf<VezavOrerezEvent>(Of::VezavOrerez::Id, "vezav_orerez"),
    KindOf<TrainRaceEvent>(Of::TrainRace::Id, "train_race"),
};

const Kind* KindWithId(const std::string& id) {
    const Kind* kind = std::ranges::find(Kinds, id, &Kind::Id);
    return kind == std::end(Kinds) ? nullptr : kind;
}

const Kind* KindOf(const Json& object) { return object["Id"].IsText() ? KindWithId(object["Id"].AsText()) : nullptr; }

}

Shared<IEvent> DeserilizeEventBySlug(const std::string& json, const std::string& slug) {
    const Json object = json.empty() ? Json() : Json::Parse(json);
    if (!object.IsObject()) return nullptr;
    const Kind* kind = std::ranges::find(Kinds, slug, &Kind::Slug);
    return (kind == std::end(Kinds) ? Kinds[0] : *kind).Read(object);
}

List<Shared<IEvent>> ConvertObjectsToEventBaseParams(const Json& objects) {
    List<Shared<IEvent>> events;
    for (const Json& object : objects.Items())
        if (const Kind* kind = KindOf(object)) events.Add(kind->Read(object));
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
    for (const Shared<IEvent>& event : events)
        if (const Kind* kind = KindWithId(event->Id)) objects.Add(kind->Write(event));
    co_await FileSystemManager::WriteObjectsToBinaryFileAsync(filePath, objects);
} catch (...) {
    AnalyticsSDK::LogException("EventHelper.WriteEventsToFile");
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
        const Kind* kind = KindOf(object);
        const bool isPlain = !kind || kind == KindWithId(Of::ZuziruzUzazu::Id) || kind == KindWithId(Of::ZuziruzUzazuV3::Id);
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
