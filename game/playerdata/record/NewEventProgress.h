#pragma once

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/IEventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

struct BaseEventUserProgress;
struct EndlessTreasuresEventUserProgress;
struct JigsawPuzzleEventUserProgress;
struct MonthlyPassEventUserProgress;
struct MovieNightEventUserProgress;
struct SkyDashEventUserProgress;
struct StampCollectionEventUserProgress;
struct TrainRaceEventUserProgress;
struct VezavOrerezEventUserProgress;
struct VozudChallengeEventUserProgress;
struct ZerirarCastleEventUserProgress;

// The player's progress in a live event: the record that is there, or a new one for an event they meet for the first time, which
// is put into the player record at once. Saving it is the caller's.
namespace FirebaseData {

struct EventUserProgress;
using Zadivavor::EventVersionDetails;

EventUserProgressCollection& Slots();  // the player's

template <class T>
Shared<T> Identified(const EventVersionDetails& event) {
    auto progress = MakeShared<T>();
    progress->Id = event.id;
    progress->EventInstanceId = event.instanceId;
    progress->ExperimentId = event.experimentId;
    progress->Variant = event.variantId;
    progress->Version = event.version;
    progress->SegmentId = event.segmentId;
    progress->SegmentVariantId = event.segmentVariantId;
    progress->SegmentVersion = event.segmentVersion;
    return progress;
}

// The record in the event's slot; a new one, filled by `begin`, when there is none or it has no id.
template <class T>
Shared<T> FoundOrNew(const EventVersionDetails& event, auto begin) {
    if (auto found = Slots().GetDetailsForEvent(event.id); found && !found->Id.empty()) {
        auto typed = found.As<T>();
        if (!typed) throw std::bad_cast();
        return typed;
    }
    Shared<T> progress = Identified<T>(event);
    begin(*progress);
    Slots().SetDetailsForEvent(event.id, progress);
    return progress;
}

template <class T>
Shared<T> FoundOrNew(const EventVersionDetails& event) {
    return FoundOrNew<T>(event, [](T&) {});
}

Shared<BaseEventUserProgress> GetEventUserProgress(const EventVersionDetails& event);
Shared<EventUserProgress> GetEventUserProgressForZuziruzUzazu(const EventVersionDetails& event);
Shared<VozudChallengeEventUserProgress> GetVozudChallengeEventUserProgress(const EventVersionDetails& event);
Shared<VezavOrerezEventUserProgress> GetVezavOrerezEventUserProgress(const EventVersionDetails& event);
Shared<TrainRaceEventUserProgress> GetTrainRaceEventUserProgress(const EventVersionDetails& event);
Shared<MonthlyPassEventUserProgress> GetEventUserProgressForMonthlyPass(const EventVersionDetails& event, int rewardsCount);
Shared<SkyDashEventUserProgress> GetEventUserProgressForSkyDash(const EventVersionDetails& event, int rewardsCount);
Shared<JigsawPuzzleEventUserProgress> GetEventUserProgressForJigsawPuzzle(const EventVersionDetails& event, int rewardsCount,
                                                                          const List<List<int>>& pieceRequirements);
Shared<EndlessTreasuresEventUserProgress> GetEventUserProgressForEndlessTreasures(const EventVersionDetails& event);
Shared<MovieNightEventUserProgress> GetEventUserProgressForMovieNight(const EventVersionDetails& event);
Shared<ZerirarCastleEventUserProgress> GetEventUserProgressForZerirarCastle(const EventVersionDetails& event);
Shared<StampCollectionEventUserProgress> GetEventUserProgressForStampCollection(const EventVersionDetails& event);

}
