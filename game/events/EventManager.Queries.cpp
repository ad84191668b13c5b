#include <algorithm>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/IEventUserProgress.h"
#include "game/events/IsOneOf.h"
#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleInstance.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/movienight/MovieNightEvent.h"
#include "game/events/royalchallenge/VozudChallengeEvent.h"
#include "game/events/skydash/SkyDashEvent.h"
#include "game/events/stamps/StampCollectionEvent.h"
#include "game/events/stamps/StampCollectionInstance.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/TimedPeriod.h"

using namespace Constants::Event;

namespace {

template <class Kind>
Shared<Kind> Typed(const Shared<IEvent>& event) {
    const Shared<Kind> typed = event.As<Kind>();
    if (event && !typed) throw std::bad_cast();
    return typed;
}

// None also when looking for it fails, which is reported.
template <class Look>
auto OrNone(const char* tag, Look look) -> decltype(look()) try {
    return look();
} catch (...) {
    AnalyticsSDK::LogException(tag);
    return nullptr;
}

}

// ---- Running ----

Shared<MonthlyPassEvent> EventManager::GetMonthlyPassEvent() const { return FindRunning<MonthlyPassEvent>(); }
Shared<SkyDashEvent> EventManager::GetSkyDashEvent() const { return FindRunning<SkyDashEvent>(); }
Shared<EndlessTreasuresEvent> EventManager::GetEndlessTreasuresEvent() const { return FindRunning<EndlessTreasuresEvent>(); }
Shared<JigsawPuzzleEvent> EventManager::GetJigsawPuzzleEvent() const {
    return OrNone("GetJigsawPuzzleEvent", [this] { return FindRunning<JigsawPuzzleEvent>(); });
}
Shared<MovieNightEvent> EventManager::GetMovieNightEvent() const { return FindRunning<MovieNightEvent>(); }
Shared<StampCollectionEvent> EventManager::GetStampCollectionEvent() const {
    return OrNone("GetStampCollectionEvent", [this] { return FindRunning<StampCollectionEvent>(); });
}

// These ask for the player's record each time: another run's may have taken its place.
template <class Kind>
static Shared<Kind> UpToDate(Shared<Kind> event) {
    if (event) event->SetUserProgress();
    return event;
}

Shared<VezavOrerezEvent> EventManager::GetVezavOrerezEvent() const {
    return OrNone("GetVezavOrerezEvent", [this] { return UpToDate(FindRunning<VezavOrerezEvent>()); });
}
Shared<TrainRaceEvent> EventManager::GetTrainRaceEvent() const {
    return OrNone("GetTrainRaceEvent", [this] { return UpToDate(FindRunning<TrainRaceEvent>()); });
}
Shared<IEvent> EventManager::GetProgressBarEvent() const {
    return UpToDate(CurrentRunningEvents.Find([](const auto& event) { return event->IconSide == IconSide::Top; }));
}

// Both of its forms can run for a while; then the one that the player has begun counts.
Shared<VozudChallengeEvent> EventManager::GetVozudChallengeEvent() const try {
    Events forms = CurrentRunningEvents;
    forms.RemoveWhere([](const auto& event) { return !IsOneOf(event->Id, {VozudChallenge::Id, VozudChallengeV2::Id}); });
    if (forms.empty()) return nullptr;
    const Shared<IEvent> begun = forms.Find([](const Shared<IEvent>& event) {
        event->SetUserProgress();
        return event->UserProgress && event->UserProgress->IsEventStarted;
    });
    return Typed<VozudChallengeEvent>(begun ? begun : forms.front());
} catch (...) {
    AnalyticsSDK::LogException("GetVozudChallengeEvent");
    return nullptr;
}

Shared<ZerirarCastleEvent> EventManager::GetZerirarCastleEvent() const {
    const auto isOpen = [](const Shared<IEvent>& event) {
        return event->Id == ZerirarCastle::Id && IsUnlocked(*event) &&
               (IsWithinTimeRange(*event) || ShouldShowEventAfterTimeOver(*event));
    };
    const auto castle = Typed<ZerirarCastleEvent>(AllEvents.Find(isOpen));
    if (castle && !castle->UserProgress) castle->SetUserProgress();
    return castle;
}

bool EventManager::IsJigsawPuzzlePlayed() const {
    const auto jigsaw = GetJigsawPuzzleEvent();
    return jigsaw && jigsaw->UserProgress;
}

// ---- Switched on ----

Shared<VezavOrerezEvent> EventManager::GetVezavOrerezEventFromAllEvents() const {
    return FindEnabled(VezavOrerez::Id).As<VezavOrerezEvent>();
}

int EventManager::GetEventUnlockLevel(const std::string& id) const {
    const auto event = FindEnabled(id);
    return event ? event->LevelStart : -1;
}

int EventManager::GetJigsawEventForeshadowUnlockLevel() const {
    const auto jigsaw = OrNone("EventManager.GetJigsawEventForeshadowUnlockLevel",
                               [this] { return Typed<JigsawPuzzleEvent>(FindEnabled(JigsawPuzzle::Id)); });
    return jigsaw ? jigsaw->EventForeshadowLevel : -1;
}

int EventManager::GetStampCollectionEventForeshadowUnlockLevel() const {
    const auto stamps = OrNone("EventManager.GetStampCollectionEventForeshadowUnlockLevel",
                               [this] { return Typed<StampCollectionEvent>(FindEnabled(StampCollection::Id)); });
    return stamps ? stamps->EventForeshadowLevel : -1;
}

template <class Kind>
static auto NextInstance(const Shared<IEvent>& event) {
    return event ? Typed<Kind>(event)->GetRunningOrNearestEvent() : nullptr;
}

std::string EventManager::GetNextJigsawPuzzleEventBundleName() const {
    const auto week = NextInstance<JigsawPuzzleEvent>(FindEnabled(JigsawPuzzle::Id));
    return week ? week->BundleIdentifier : "";
}

std::string EventManager::GetNextJigsawPuzzleEventBundleVersion() const {
    const auto week = NextInstance<JigsawPuzzleEvent>(FindEnabled(JigsawPuzzle::Id));
    return week ? week->GetBundleVersion() : "";
}

std::string EventManager::GetNextStampCollectionEventBundleName() const {
    const auto season = NextInstance<StampCollectionEvent>(FindEnabled(StampCollection::Id));
    return season ? season->CollectionName : "";
}

std::string EventManager::GetEventName(const std::string& id) const {
    const auto event = FindEnabled(id);
    return event && !event->Name.empty() ? event->Name : id;
}

bool EventManager::IsEventActiveAsPerTimer(const std::string& id) const {
    return std::ranges::any_of(
        AllEvents, [&](const auto& event) { return event->Id == id && event->IsEnabled && IsActiveAsPerTimer(*event); });
}

// ---- What a level means to them ----

namespace {

constexpr size_t MostOnQuitScreen = 3;

EventManager::Events Those(bool (IEvent::*which)() const, EventManager::Events events) {
    events.RemoveWhere([which](const Shared<IEvent>& event) { return !((*event).*which)(); });
    std::ranges::stable_sort(events, std::greater(), [](const auto& event) { return event->LevelQuitMessagePriorityScore; });
    return events;
}

}

EventManager::Events EventManager::GetQuitScreenEvents() const {
    Events events = Those(&IEvent::LosesByQuitting, CurrentRunningEvents);
    events.resize(std::min(events.size(), MostOnQuitScreen));
    return events;
}

EventManager::Events EventManager::Get2xApplicableEvents() const { return Those(&IEvent::IsHelpedBy2x, CurrentRunningEvents); }

ENLIST(TimedPeriod::HasNothingToDouble, [] {
    const Ref<EventManager>& events = EventManager::Instance;
    return events && !events->AllEvents.empty() &&
           std::ranges::none_of(events->AllEvents, [](const auto& event) { return EventManager::IsUnlocked(*event); });
});

bool EventManager::ShouldGrantJigsawPieces(const Shared<IEventUserProgress>& currentEventUserProgress) try {
    if (!currentEventUserProgress) return true;
    if (!Instance || !Instance->IsJigsawPuzzlePlayed()) return false;
    const IEventUserProgress &run = *currentEventUserProgress, &week = *Instance->GetJigsawPuzzleEvent()->UserProgress;
    const auto read = [](const std::string& text) { return DateTime::Parse(text, Constants::Time::Format::DATE_TIME); };
    const auto start = read(run.EventStartTimeInUTCString), end = read(run.EventEndTimeInUTCString);
    const auto weekStart = read(week.EventStartTimeInUTCString), weekEnd = read(week.EventEndTimeInUTCString);
    return start && end && weekStart && weekEnd && *start < *weekEnd && *weekStart < *end;
} catch (...) {
    AnalyticsSDK::LogException("EventManager.ShouldGrantJigsawPieces");
    return false;
}
