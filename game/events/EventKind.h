#pragma once

#include "engine/data/Json.h"
#include "game/events/EventBase.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

using EventSlots = FirebaseData::EventUserProgressCollection;

// What a kind of live event is, told by each in its own folder:
//   ENLIST(EventKinds, EventKind::Of<MovieNightEvent, &EventSlots::MovieNight>(MovieNight::Id, MovieNight::Slug));
struct EventKind {
    const char* Id;
    const char* Slug;  // of the experiment that serves its definition
    Shared<EventBase> (*Read)(const Json& definition);
    Json (*Write)(const Shared<IEvent>& definition);
    Shared<IEventUserProgress> (*Run)(const EventSlots& player);
    void (*SetRun)(EventSlots& player, const Shared<IEventUserProgress>& run);  // throws std::bad_cast

    template <class Definition, auto Slot>
    static EventKind Of(const char* id, const char* slug) {
        return {
            id,
            slug,
            [](const Json& definition) -> Shared<EventBase> { return MakeShared<Definition>(FromJson<Definition>(definition)); },
            [](const Shared<IEvent>& definition) {
                const auto typed = definition.As<Definition>();
                return typed ? ToDocument(typed) : ToDocument(definition.As<EventBase>());
            },
            [](const EventSlots& player) -> Shared<IEventUserProgress> { return player.*Slot; },
            [](EventSlots& player, const Shared<IEventUserProgress>& run) { Put(player.*Slot, run); }};
    }

private:
    template <class Progress>
    static void Put(Shared<Progress>& slot, const Shared<IEventUserProgress>& run) {
        const Shared<Progress> typed = run.As<Progress>();
        if (run && !typed) throw std::bad_cast();
        slot = typed;
    }
};

struct EventKindList : List<EventKind> {
    const EventKind* WithId(const std::string& id) const {
        return Find([&](const EventKind& kind) { return kind.Id == id; });
    }
};
inline EventKindList EventKinds;
