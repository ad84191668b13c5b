#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/time/Task.h"
#include "game/events/EventVersionDetails.h"

struct IEvent;

// The definitions of live events: most are experiments of their own, two stand in the remote config.
namespace ExperimentHelper {

// Those that are switched on, and those that the player is in. `shouldLogEvent`: their assignments are reported, and a device
// without a file of events gets one.
Task<List<Shared<IEvent>>> LoadEventsRemoteData(bool shouldLogEvent);
// One of them anew; nothing when it is switched off or can't be read.
Task<Shared<IEvent>> RefreshEventFromAbTest(std::string eventSlug);
// The definitions as they were when the player joined.
Task<List<Shared<IEvent>>> GetExperimentsOfVersion(List<Zadivavor::EventVersionDetails> EventVersionDetailsList);

}
