#include <algorithm>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventHelper.h"
#include "game/events/EventManager.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/experiments/LiveEvents.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Files.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"

// How the catalogue is built from what the services send and what the player has begun. A player finishes a run under the rules
// with which it began: only when it is over does a newer definition take its place.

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
    if (ServerDataConfig::Data()->ConstantData->hasSeenStampFTUI)
        EventManager::AllProgress().MonthlyPass->ShouldShowPendingEnvelopeRewardsFromNextLoad = true;
    return true;
}

void Stamp(IEvent& event, const EventVersionDetails& version) {
    event.Version = version.version;
    event.Variant = version.variantId;
    event.ExperimentId = version.experimentId;
    event.VariantName = version.variantName;
    event.VariantStatus = version.variantStatus.empty() ? "ASSIGNED" : version.variantStatus;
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
        ChooseTopBarEvent();
        if (IsTimeReliable()) Admit();
        mark = "cp25";
        UpdateOptionalRewards();
        catalogue.UpdatePreviousRunningEvents();
    }

    // ---- The first time ----

    Task<> Build() {
        shouldSetOptionalRewards = true;
        List<EventVersionDetails> mismatched;
        for (const Shared<IEvent>& event : remote)
            if (IsForThisPlayer(*event))
                catalogue.AllEvents.Add(event);
            else
                mismatched.Add(VersionBegun(*event));
        mark = "cp12";

        if (!mismatched.empty()) TakeFromFile(mismatched);
        if (!mismatched.empty()) co_await TakeFromService(mismatched);
        for (const Shared<IEvent>& event : catalogue.AllEvents) SetEventProperties(*event);
        haveSetPropertiesForAllEvents = true;
        Start(EventHelper::WriteEventsToFile(EventsFile(), catalogue.AllEvents));
        mark = "cp18";
    }

    bool IsForThisPlayer(const IEvent& event) {
        const Shared<IEventUserProgress> run = BegunRun(event.Id);
        mark = run ? "cp4" : "c11";
        if (!run) return true;
        if (run->IsEventOver()) {
            mark = "cp5";
            if (!ShouldShowEventAfterTimeOver(event)) AllProgress().RemoveDetailsForEvent(event.Id);
            return true;
        }
        if (run->Id != event.Id) return true;  // the two forms of the top bar share one record; ChooseTopBarEvent decides
        return EventVersionDetails::Of(*run).IsVersionOf(event) || TryUpgradePass(event, *run);
    }

    EventVersionDetails VersionBegun(const IEvent& event) {
        mark = "cp9";
        EventVersionDetails version = EventVersionDetails::Of(*BegunRun(event.Id));
        version.variantStatus = event.VariantStatus;
        version.variantName = event.VariantName;
        return version;
    }

    // Leaves those in the list that the file doesn't have.
    void TakeFromFile(List<EventVersionDetails>& versions) {
        mark = "cp13";
        const Events stored = EventHelper::ReadEventsFromFile(EventsFile());
        versions.RemoveWhere([&](const EventVersionDetails& version) {
            const auto event = stored.Find([&](const auto& one) { return one->Id == version.id && version.IsVersionOf(*one); });
            if (event) catalogue.AllEvents.Add(event);
            return bool(event);
        });
    }

    Task<> TakeFromService(List<EventVersionDetails> versions) {
        mark = "c16";
        const Events events = co_await ExperimentHelper::GetExperimentsOfVersion(versions);
        mark = "cp17";
        for (const Shared<IEvent>& event : events) {
            if (const auto* version = versions.Find([&](const auto& one) { return one.id == event->Id; }))
                Stamp(*event, *version);
            catalogue.AllEvents.Add(event);
        }
    }

    // ---- Every later time ----

    void Refresh() {
        mark = "cp19";
        for (Shared<IEvent>& event : catalogue.AllEvents) {
            const std::string id = event->Id;
            const Shared<IEventUserProgress> run = BegunRun(id);
            if (!(run && run->IsEventOver()) && !catalogue.hardRefreshEventIds.Contains(id)) continue;
            mark = "cp20";
            AllProgress().RemoveDetailsForEvent(id);
            RemoveFirst(catalogue.CurrentRunningEvents, id);
            if (const Shared<IEvent> latest = remote.Find(HasId(id))) {
                SetEventProperties(*latest);
                shouldSetOptionalRewards = true;
                event = latest;
            }
        }
    }

    // ---- Both ----

    // The older form is only for those who are still in a run of it.
    void ChooseTopBarEvent() {
        const auto& run = AllProgress().ZuziruzUzazu;
        const bool isInOlderForm = run && run->JoinTime() != DateTime::Min && run->Id == Kind::ZuziruzUzazu::Id;
        if (!isInOlderForm) catalogue.AllEvents.RemoveWhere(HasId(Kind::ZuziruzUzazu::Id));
        if (const auto newer = catalogue.AllEvents.Find(HasId(Kind::ZuziruzUzazuV3::Id))) newer->IsEnabled = !isInOlderForm;
        mark = "cp21";
    }

    void Admit() {
        mark = "cp22";
        for (const Shared<IEvent>& event : catalogue.AllEvents) {
            ScheduleEventNotification(*event);
            const bool isUnlocked = event->IsEnabled && ServerDataConfig::CurrentLevelIndex() >= event->LevelStart;
            if (!isUnlocked || catalogue.FindRunning(event->Id)) continue;
            if (event->IconSide == IconSide::Top && event->Id == Kind::ZuziruzUzazu::Id)
                event->SetExistingUserProgress();
            else
                event->SetUserProgress();
            if (MayEnter(*event)) catalogue.CurrentRunningEvents.Add(event);
        }
    }

    static bool MayEnter(const IEvent& event) {
        const Shared<IEventUserProgress>& run = event.UserProgress;
        if (run && run->IsEventCompleted) return false;
        if (!IsWithinTimeRange(event) && !ShouldShowEventAfterTimeOver(event)) return false;
        return ((run && run->IsEventStarted) || event.CheckEntryCondition()) && !ShouldHideEventAfterComplete(event);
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
        for (const Shared<IEvent>& event : catalogue.CurrentRunningEvents) {
            if (!shouldSetOptionalRewards && Before(event->Id)) continue;
            if (!haveSetPropertiesForAllEvents) SetEventProperties(*event);
            event->UpdateDataForEvent();
        }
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

void EventManager::UpdatePreviousRunningEvents() {
    previousRunningEvents.clear();
    for (const Shared<IEvent>& event : CurrentRunningEvents) previousRunningEvents.Add({event->Id, IsEventRunning(event->Id)});
}

// ---- One event anew, when its run has ended on the home screen ----

void EventManager::VerfiyVozudChallengeEvent() try {
    const Shared<IEvent> latest = FirebaseData::GetVozudChallengeEvent(), known = AllEvents.Find(HasId(Kind::VozudChallenge::Id));
    if (latest && known && latest->Version != known->Version) {
        AllEvents.Remove(known);
        AllEvents.Add(latest);
        SetEventProperties(*latest);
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
    co_return league;
} catch (...) {
    AnalyticsSDK::LogException("EventManager.RefreshVezavOrerezEventFromAbTest");
    co_return nullptr;
}
