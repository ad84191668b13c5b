#pragma once

#include "engine/data/List.h"
#include "engine/data/Shared.h"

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

namespace Zadivavor {
struct EventVersionDetails;
}

// The player's progress in a live event: the record that is there, or a new one for an event they meet for the first time, which
// is put into the player record at once. Saving it is the caller's.
namespace FirebaseData {

struct EventUserProgress;
using Zadivavor::EventVersionDetails;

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
