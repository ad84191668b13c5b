#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"

struct IEventUserProgress;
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

namespace FirebaseData {

struct EventUserProgress;

// The player's progress in every kind of live event, one slot each. An empty slot: the player hasn't met that event.
struct EventUserProgressCollection {
    Shared<EventUserProgress> ZuziruzUzazu;
    Shared<VozudChallengeEventUserProgress> VozudChallenge;
    Shared<VozudChallengeEventUserProgress> VozudChallengeV2;
    Shared<MonthlyPassEventUserProgress> MonthlyPass;
    Shared<ZerirarCastleEventUserProgress> ZerirarCastle;
    Shared<SkyDashEventUserProgress> SkyDash;
    Shared<EndlessTreasuresEventUserProgress> EndlessTreasures;
    Shared<JigsawPuzzleEventUserProgress> JigsawPuzzle;
    Shared<MovieNightEventUserProgress> MovieNight;
    Shared<StampCollectionEventUserProgress> StampCollection;
    Shared<VezavOrerezEventUserProgress> VezavOrerez;
    Shared<TrainRaceEventUserProgress> TrainRace;

    // By event type id, "001" to "013". An id without a slot finds nothing and changes nothing.
    Shared<IEventUserProgress> GetDetailsForEvent(const std::string& id) const;
    void SetDetailsForEvent(const std::string& id, const Shared<IEventUserProgress>& progress);  // throws std::bad_cast
    void RemoveDetailsForEvent(const std::string& id);

    Shared<EventUserProgress> GetDetailsForZuziruzUzazu() const { return ZuziruzUzazu; }
    void SetDetailsForZuziruzUzazu(Shared<EventUserProgress> progress) { ZuziruzUzazu = std::move(progress); }

    Shared<VozudChallengeEventUserProgress> GetRunningVozudChallengeProgress() const;

    Shared<EventUserProgressCollection> DeepCopy() const;

    FIELDS(ZuziruzUzazu, VozudChallenge, VozudChallengeV2, MonthlyPass, ZerirarCastle, SkyDash, EndlessTreasures, JigsawPuzzle,
           MovieNight, StampCollection, VezavOrerez, TrainRace)
};

}

// Files that read or write the whole record need none of the headers of its parts.
template <>
const ValueType& TypeOf<FirebaseData::EventUserProgressCollection>();
