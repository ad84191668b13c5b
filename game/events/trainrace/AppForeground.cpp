#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/SessionManager.h"
#include "game/events/EventManager.h"
#include "game/events/trainrace/TrainRaceEvent.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/foundation/Enlist.h"

static void NotifyTrainRaceAppForeground() try {
    const auto race = EventManager::Instance ? EventManager::Instance->GetTrainRaceEvent() : nullptr;
    if (race && race->IsEnabled) TrainRaceLogic::OnAppForeground();
} catch (...) {
    AnalyticsSDK::LogException("SessionManager.NotifyTrainRaceAppForeground");
}
ENLIST(SessionManager::OnAppForeground, NotifyTrainRaceAppForeground);
