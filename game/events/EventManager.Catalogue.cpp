#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventHelper.h"
#include "game/events/EventKind.h"
#include "game/events/EventManager.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/LiveEvents.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Experiments.h"
#include "game/foundation/constants/Files.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

// How the catalogue is built from what the services send and what the player has begun. A player finishes a run under the rules
// with which it began, also when others are served under the same version: only when it is over do those take their place. But
// they are mended where that costs the player no progress (IsMendOf).

using Zadivavor::EventVersionDetails;
namespace Kind = Constants::Event;

namespace {

std::string EventsFile() { return Constants::File::GetFilePath(Constants::File::EventsPath); }
bool IsTimeReliable() { return TimeManager::Instance && TimeManager::Instance->IsTimeReliable(); }

auto HasId(const std::string& id) {
    return [id](const auto& event) { return event->Id == id; };
}

void RemoveFirst(EventManager::Events& events, const std::string& id) { events.Remove(events.Find(HasId(id))); }

// None also for a record without an id
Shared<IEventUserProgress> BegunRun(const std::string& id) {
    const Shared<IEventUserProgress> progress = EventManager::StoredProgress(id);
    return progress && !progress->Id.empty() ? progress : nullptr;
}

void SetEventProperties(IEvent& event) {
    event.SetRewardsForUser(CurrentUserType);
    event.SetInstanceDetails();
}

// A pass from before the envelopes moves to the new rules in the middle of its month.
bool TryUpgradePass(const IEvent& event, IEventUserProgress& run) {
    const bool isOldPass = event.Id == Kind::MonthlyPass::Id && run.Version < Kind::MonthlyPass::EventVersionWithEnvelopeRewards;
    if (!isOldPass || run.IsEventTimeOver()) return false;
    run.Version = event.Version;
    if (ServerDataConfig::Player().hasSeenStampFTUI)
        EventManager::AllProgress().MonthlyPass->ShouldShowPendingEnvelopeRewardsFromNextLoad = true;
    return true;
}

// Whether somebody in the middle of the first definition can go on by the second: the steps may pay otherwise and ask for less,
// and all else is the same. Progress is known by a step's place, and by what that asked for.
bool LeadsTheSameWay(const Json& before, const Json& now, const std::string& name = "") {
    const auto contains = [&](const char* word) { return name.find(word) != std::string::npos; };
    if (contains("Reward") && !before[0].IsObject() /* a ladder, such as the chests for stars */) return true;
    if (contains("Requirement") && before.IsNumber() && now.AsDouble() > 0 /* else it was forgotten */)
        return now.AsDouble() <= before.AsDouble();
    if (before.IsList())
        return std::ranges::equal(before.Items(), now.Items(),
                                  [&](const Json& a, const Json& b) { return LeadsTheSameWay(a, b, name); });
    if (before.IsObject())
        return std::ranges::equal(before.Members(), now.Members(), [](const JsonMember& a, const JsonMember& b) {
            return a.Name == b.Name && LeadsTheSameWay(a.Value, b.Value, a.Name);
        });
    return before == now;
}

void Stamp(IEvent& event, const EventVersionDetails& version) {
    event.Version = version.version;
    event.Variant = version.variantId;
    event.ExperimentId = version.experimentId;
    event.VariantStatus = Constants::ABTestStatus::Assigned;
    event.SegmentId = version.segmentId;
    event.SegmentVariantId = version.segmentVariantId;
    event.SegmentVersion = version.segmentVersion;
}

}

// One run of FetchAndPrepareEvents.
struct EventManager::Preparation {
    EventManager& catalogue;
    const char* mark = "cp1";  // how far it came, for the report of a failure
    Events remote;
    bool shouldSetOptionalRewards = false, haveSetPropertiesForAllEvents = false;

    Task<> Do() {
        catalogue.CurrentRunningEvents.clear();
        remote = co_await ExperimentHelper::LoadEventsRemoteData(false);
        mark = "cp2";
        if (catalogue.AllEvents.empty())
            co_await Build();
        else
            Refresh();
        catalogue.hardRefreshEventIds.clear();
        ExperimentHelper::GetEndlessTreasuresEventValue(catalogue.AllEvents);  // the store sells what the player's trail holds
        ChooseTopBarEvent();
        if (IsTimeReliable()) Admit();
        mark = "cp25";
        UpdateOptionalRewards();
        catalogue.UpdatePreviousRunningEvents();
    }

    // Two experiments may serve the same event; the one that is switched on counts.
    Shared<IEvent> Served(const std::string& id) const {
        const Shared<IEvent> on = remote.Find([&](const Shared<IEvent>& event) { return event->Id == id && event->IsEnabled; });
        return on ? on : remote.Find(HasId(id));
    }

    // A definition that can't be used costs nobody the other events.
    void ForEach(const Events& events, auto use) {
        for (const Shared<IEvent>& event : events) try {
                use(event);
            } catch (...) {
                AnalyticsSDK::LogException("EventManager.FetchAndPrepareEvents", mark);
            }
    }

    // ---- The first time ----

    // Without a new version, so that it is for those who are in the run as well. What the end pays, and what a run that is over
    // still owes, stays as it was promised.
    bool IsMendOf(const Shared<IEvent>& kept, const Shared<IEvent>& served) {
        const Shared<IEventUserProgress> run = BegunRun(kept->Id);
        const bool isPromised = kept->IsEventReward || kept->PaysByRank() || (run && run->IsEventTimeOver());
        if (!served || isPromised || !EventVersionDetails::Of(*kept).IsVersionOf(*served)) return false;
        ForEach({kept, served}, [](const auto& event) { SetEventProperties(*event); });
        const EventKind& kind = *EventKinds.WithId(kept->Id);
        return LeadsTheSameWay(kind.Write(kept), kind.Write(served));
    }

    Task<> Build() {
        shouldSetOptionalRewards = true;
        const Events begun = co_await RulesOf(RunsThatGoOn());
        catalogue.AllEvents = remote;
        for (const Shared<IEvent>& event : begun) {
            const Shared<IEvent> served = Served(event->Id);
            event->IsEnabled = served && served->IsEnabled;  // for a next run
            if (served) event->VariantStatus = served->VariantStatus, event->VariantName = served->VariantName;
            catalogue.AllEvents.RemoveWhere(HasId(event->Id));
            catalogue.AllEvents.Add(IsMendOf(event, served) ? served : event);
        }
        ForEach(catalogue.AllEvents, [](const auto& event) { SetEventProperties(*event); });
        haveSetPropertiesForAllEvents = true;
        catalogue.KeepDefinitions();
        mark = "cp18";
    }

    bool IsServed(const EventVersionDetails& version) const {
        const Shared<IEvent> served = Served(version.id);
        return served && version.IsVersionOf(*served);
    }

    // The device's rules are of an earlier run when this one began after it kept them, on another device.
    static bool IsNewerThanRulesOfDevice(const IEventUserProgress& run) {
        return run.EventStartTimeInUTCString > Preferences::GetText(Constants::File::EventsKeptAt);
    }

    // The version under which each of them began. Those that are over make way.
    List<EventVersionDetails> RunsThatGoOn() {
        List<EventVersionDetails> versions;
        for (const EventKind& kind : EventKinds) {
            const std::string id = kind.Id;
            const Shared<IEventUserProgress> run = BegunRun(id);
            if (!run || run->Id != id) continue;  // the two forms of the top bar share one record
            mark = "cp5";
            const Shared<IEvent> served = Served(id);
            if (run->IsEventOver()) {
                if (served && !ShouldShowEventAfterTimeOver(*served)) AllProgress().RemoveDetailsForEvent(id);
            } else if (const auto version = EventVersionDetails::Of(*run); IsServed(version)) {
                if (!IsNewerThanRulesOfDevice(*run)) versions.Add(version);
            } else if (!served || !TryUpgradePass(*served, *run)) {
                versions.Add(version);
            }
        }
        mark = "cp12";
        return versions;
    }

    // From the device's file, else from the service. What neither has any more is played by the served rules.
    Task<Events> RulesOf(List<EventVersionDetails> versions) {
        if (versions.empty()) co_return Events();
        mark = "cp13";
        Events rules = co_await OnWorker([] { return EventHelper::ReadEventsFromFile(EventsFile()); }, Workers::DoInOrder);
        rules.RemoveWhere([&](const auto& event) {
            return !versions.RemoveWhere(
                [&](const auto& version) { return version.id == event->Id && version.IsVersionOf(*event); });
        });
        mark = "c16";
        versions.RemoveWhere(
            [this](const auto& version) { return version.experimentId == 0 /* of the remote config */ || IsServed(version); });
        if (versions.empty()) co_return rules;
        try {
            for (const Shared<IEvent>& event : co_await ExperimentHelper::GetExperimentsOfVersion(versions))
                if (const auto* version = versions.Find([&](const auto& one) { return one.id == event->Id; })) {
                    Stamp(*event, *version);
                    rules.Add(event);
                }
        } catch (...) {
            AnalyticsSDK::LogException("EventManager.FetchAndPrepareEvents", mark);
        }
        mark = "cp17";
        co_return rules;
    }

    // ---- Every later time ----

    void Refresh() {
        mark = "cp19";
        bool isAnyNew = false;
        for (Shared<IEvent>& event : catalogue.AllEvents) {
            const std::string id = event->Id;
            const Shared<IEventUserProgress> run = BegunRun(id);
            const bool isOver = run && run->IsEventOver();
            if (!isOver && !catalogue.hardRefreshEventIds.Contains(id)) continue;
            mark = "cp20";
            const Shared<IEvent> latest = Served(id);
            // The next challenge may have begun at once: it goes on, by the latest rules.
            const bool hasNextBegun = run && !isOver && run->JoinTime() != DateTime::Min;
            if (!hasNextBegun)
                AllProgress().RemoveDetailsForEvent(id);
            else if (latest)
                EventVersionDetails::Of(*latest).WriteTo(*run);
            RemoveFirst(catalogue.CurrentRunningEvents, id);
            if (latest) {
                event = latest;
                shouldSetOptionalRewards = isAnyNew = true;
                ForEach({latest}, [](const auto& one) { SetEventProperties(*one); });
            }
        }
        if (isAnyNew) catalogue.KeepDefinitions();
    }

    // ---- Both ----

    // The older form is only for those who are still in a run of it.
    void ChooseTopBarEvent() {
        const auto& run = AllProgress().ZuziruzUzazu;
        const bool isInOlderForm = run && run->JoinTime() != DateTime::Min && run->Id == Kind::ZuziruzUzazu::Id;
        if (!isInOlderForm) catalogue.AllEvents.RemoveWhere(HasId(Kind::ZuziruzUzazu::Id));
        if (const auto newer = catalogue.AllEvents.Find(HasId(Kind::ZuziruzUzazuV3::Id))) {
            const Shared<IEvent> served = Served(newer->Id);
            newer->IsEnabled = !isInOlderForm && (served ? served : newer)->IsEnabled;
        }
        mark = "cp21";
    }

    void Admit() {
        mark = "cp22";
        ForEach(catalogue.AllEvents, [this](const Shared<IEvent>& event) {
            if (catalogue.FindRunning(event->Id) || !(IsUnlocked(*event) || OwesReward(*event))) return;
            event->SetUserProgress();
            if (MayEnter(*event)) catalogue.CurrentRunningEvents.Add(event);
        });
        // An event whose reminders can't be planned runs all the same.
        ForEach(catalogue.AllEvents, [](const Shared<IEvent>& event) { ScheduleEventNotification(*event); });
    }

    const PreviousRunningEvent* Before(const std::string& id) const {
        return catalogue.previousRunningEvents.Find([&](const PreviousRunningEvent& event) { return event.Id == id; });
    }

    // Other events give pieces and envelopes only while the jigsaw and the stamps run.
    bool HasReceiverChanged(const std::string& id) const {
        const PreviousRunningEvent* before = Before(id);
        if (!catalogue.FindRunning(id)) return before;
        return catalogue.IsEventRunning(id) != (before && before->IsRunning);
    }

    void UpdateOptionalRewards() {
        shouldSetOptionalRewards |= std::ranges::any_of(Kind::EventsThatReceiveOptionalRewards,
                                                        [this](const char* id) { return HasReceiverChanged(id); });
        ForEach(catalogue.CurrentRunningEvents, [this](const Shared<IEvent>& event) {
            if (!shouldSetOptionalRewards && Before(event->Id)) return;
            if (!haveSetPropertiesForAllEvents) SetEventProperties(*event);
            event->UpdateDataForEvent();
        });
    }
};

void EventManager::FetchAndPrepareEvents(std::function<void(bool)> onComplete) { Run(Prepare(std::move(onComplete))); }

Task<> EventManager::Prepare(std::function<void(bool)> onComplete) {
    Preparation preparation{*this};
    bool isPrepared = true;
    try {
        const Gate::Pass alone = co_await preparing_.Enter();
        co_await preparation.Do();
    } catch (...) {
        AnalyticsSDK::LogException("EventManager.FetchAndPrepareEvents", preparation.mark);
        isPrepared = false;
    }
    onComplete(isPrepared);
}

static Task<> Keep(EventManager::Events events) {
    const std::string now = EventClock::UtcNow().ToText(Constants::Time::Format::DATE_TIME);
    if (co_await EventHelper::WriteEventsToFile(EventsFile(), std::move(events)))
        Preferences::SetText(Constants::File::EventsKeptAt, now);
}

void EventManager::KeepDefinitions() const { Start(Keep(AllEvents)); }

void EventManager::UpdatePreviousRunningEvents() {
    previousRunningEvents.clear();
    for (const Shared<IEvent>& event : CurrentRunningEvents) previousRunningEvents.Add({event->Id, IsEventRunning(event->Id)});
}

// ---- One event anew, when its run has ended on the home screen ----

void EventManager::VerfiyVozudChallengeEvent() try {
    const Shared<IEvent> latest = FirebaseData::GetVozudChallengeEvent(), known = AllEvents.Find(HasId(Kind::VozudChallenge::Id));
    if (latest && known && latest != known) {
        AllEvents.Remove(known);
        AllEvents.Add(latest);
        SetEventProperties(*latest);
        KeepDefinitions();
    }
    hardRefreshEventIds.Add(Kind::VozudChallengeV2::Id);
} catch (...) {
    AnalyticsSDK::LogException("VerfiyVozudChallengeEvent");
}

Task<Shared<VezavOrerezEvent>> EventManager::RefreshVezavOrerezEventFromAbTest() try {
    const auto league = (co_await ExperimentHelper::RefreshEventFromAbTest("vezav_orerez")).As<VezavOrerezEvent>();
    if (!league) co_return nullptr;
    for (Events* events : {&AllEvents, &CurrentRunningEvents}) {
        RemoveFirst(*events, Kind::VezavOrerez::Id);
        events->Add(league);
    }
    league->SetUserProgress();
    league->SetRewardsForUser(CurrentUserType);
    league->UpdateDataForEvent();
    KeepDefinitions();
    co_return league;
} catch (...) {
    AnalyticsSDK::LogException("EventManager.RefreshVezavOrerezEventFromAbTest");
    co_return nullptr;
}
