#include "game/events/shared/NextRun.h"

#include "game/events/EventManager.h"
#include "game/events/IEvent.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

void NextRun::Begin(const Shared<IEvent>& definition) {
    EventManager& events = *EventManager::Instance;
    EventManager::AllProgress().RemoveDetailsForEvent(definition->Id);
    for (EventManager::Events* list : {&events.AllEvents, &events.CurrentRunningEvents})
        list->RemoveWhere([id = definition->Id](const Shared<IEvent>& event) { return event->Id == id; });
    events.AllEvents.Add(definition);
    definition->SetRewardsForUser(CurrentUserType);
    definition->SetUserProgress();
    events.KeepDefinitions();
    events.VerifyRunningEvents();
}
