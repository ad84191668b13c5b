#include "game/screens/ProcessConfig.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/events/trainrace/TrainRaceStreakMeterOverlay.h"
#include "game/foundation/Enlist.h"

bool ProcessConfig::IsTrainRaceTicketAnimationBlocking() {
    return TrainRaceStreakMeterOverlay::IsTicketAnimationInFlight && TrainRaceLogic::IsRaceActive();
}

ENLIST(ProcessConfig::BlockingAnimations, ProcessConfig::IsTrainRaceTicketAnimationBlocking);
