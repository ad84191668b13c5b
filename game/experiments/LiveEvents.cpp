#include "game/experiments/LiveEvents.h"

#include <algorithm>

#include "engine/time/Running.h"
#include "engine/time/Workers.h"
#include "game/abtest/Experiment.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventBase.h"
#include "game/events/EventHelper.h"
#include "game/experiments/ABTestHelper.h"
#include "game/experiments/loading/ExperimentAnalyticsTracker.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Files.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"

using ABTestSDK::VariableDetails;

namespace ExperimentHelper {

using Events = List<Shared<IEvent>>;

// Throws when the variable holds no definition.
static Shared<IEvent> DefinitionOf(const Shared<VariableDetails>& latest, const std::string& slug) {
    const auto event = latest && latest->Value ? EventHelper::DeserilizeEventBySlug(*latest->Value, slug) : nullptr;
    if (!event) throw std::runtime_error("The variable " + slug + " holds no event");
    event->Version = latest->Version;
    event->Variant = latest->VariantId.value_or(-1);
    event->ExperimentId = latest->Id;
    event->VariantName = latest->VariantName;
    event->VariantStatus = latest->Status;
    event->SegmentId = latest->SegmentId.value_or(0);
    event->SegmentVariantId = latest->SegmentVariantId.value_or(0);
    event->SegmentVersion = latest->SegmentVersion.value_or(0);
    return event;
}

// What the device knew of the event's assignment stands in its file of events.
static void ReportAssignment(const IEvent& event, const std::string& slug, const VariableDetails& latest, const Events& local) {
    const auto& variants = Constants::ABTestVariables::experimentData.at(slug).VariantIds;
    ExperimentVariableDetails current;
    if (const auto known = local.Find(
            [&](const Shared<IEvent>& one) { return one->Id == event.Id && std::ranges::count(variants, one->Variant); })) {
        current.Status = known->VariantStatus;
        current.VariantName = known->VariantName;
    }
    SendAnalyticsEvents(Constants::AnalyticsEvents::EXPERIMENT, current, latest, false);
}

// One that is switched off may still owe something to those who are in it.
static bool IsWanted(const IEvent& event) {
    const auto record = ServerDataConfig::Data();
    const auto runs = record && record->ConstantData ? record->ConstantData->UserEventProgressList : nullptr;
    const auto run = runs ? runs->GetDetailsForEvent(event.Id) : nullptr;
    return event.IsEnabled || (run && run->Id == event.Id && run->IsEventStarted);
}

static void AddEventsOfRemoteConfig(Events& events) {
    const auto challenge = FirebaseData::GetVozudChallengeEvent();
    if (challenge && IsWanted(*challenge)) events.Add(challenge);
    if (const auto stamps = FirebaseData::GetStampCollectionEvent()) events.Add(stamps);
}

Task<Events> LoadEventsRemoteData(bool shouldLogEvent) {
    static constexpr auto step = "LoadEventsRemoteData";
    const int64_t startTime = AnalyticsSDK::Now();
    const std::string file = Constants::File::GetFilePath(Constants::File::EventsPath);
    Events local;
    if (shouldLogEvent) local = co_await OnWorker([file] { return EventHelper::ReadEventsFromFile(file); }, Workers::DoInOrder);

    Events events;
    for (const char* slug : Constants::Event::Slugs) try {
            const auto latest = co_await ABTestHelper::GetLocalVariable(slug);
            const auto event = DefinitionOf(latest, slug);
            if (shouldLogEvent) ReportAssignment(*event, slug, *latest, local);
            if (IsWanted(*event)) events.Add(event);
        } catch (const std::exception& problem) {
            LogFailure(step, problem, startTime);  // the other events can run without this one
        }

    try {
        AddEventsOfRemoteConfig(events);
    } catch (const std::exception& problem) {
        LogFailure(step, problem, startTime);
        co_return events;
    }
    if (shouldLogEvent && local.empty()) co_await EventHelper::WriteEventsToFile(file, events);
    co_return events;
}

Task<Shared<IEvent>> RefreshEventFromAbTest(std::string eventSlug) try {
    const auto event = DefinitionOf(co_await ABTestHelper::GetLocalVariable(eventSlug), eventSlug);
    co_return event->IsEnabled ? event : nullptr;
} catch (...) {
    AnalyticsSDK::LogException("ExperimentHelper.RefreshEventFromAbTest");
    co_return nullptr;
}

Task<Events> GetExperimentsOfVersion(List<Zadivavor::EventVersionDetails> EventVersionDetailsList) {
    const int64_t startTime = AnalyticsSDK::Now();
    try {
        std::vector<ABTestSDK::EventVersionDetails> wanted;
        for (const auto& joined : EventVersionDetailsList)
            wanted.push_back({joined.experimentId, joined.variantId, joined.version, joined.segmentId, joined.segmentVariantId,
                              joined.segmentVersion});
        const auto answers = co_await ABTestSDK::ABTestManager::Instance().GetAllVariablesOfVersionAsync(std::move(wanted));
        if (!answers) throw std::runtime_error("The service gave no versions");
        Json definitions = Json::List();
        for (const auto& answer : *answers) try {
                definitions.Add(Json::Parse(answer->Value.value_or("")));
            } catch (const BadJson& problem) {
                LogFailure("GetExperimentsOfVersion", problem, startTime);  // the others can be had without this one
            }
        co_return EventHelper::ConvertObjectsToEventBaseParams(definitions);
    } catch (const std::exception& problem) {
        LogFailure("GetExperimentsOfVersion", problem, startTime);
        if (IsServiceMandatory()) throw std::runtime_error("GetExperimentsOfVersion failed");
        co_return Events();
    }
}

}
