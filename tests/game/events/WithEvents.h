#pragma once

#include "game/events/EventHelper.h"
#include "game/events/EventManager.h"
#include "game/events/IEvent.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/TimeManager.h"
#include "tests/game/dashboard/AtHome.h"

// A home screen without the start of the game has no events. This one gets those of these slugs, as the game ships them.
inline void WithEvents(AtHome& home, const List<std::string>& slugs, AtHome::Arrival arrival = AtHome::Quiet) {
    TimeManager::Instance->SetTestingMode(true);
    for (const std::string& slug : slugs) {
        const auto event =
            EventHelper::DeserilizeEventBySlug(FileHandler::ReadFileFromResources("ABTestDefaults/" + slug + "_control"), slug);
        if (event->IsEnabled) EventManager::Instance->AllEvents.Add(event);
    }
    home.Arrive(arrival);
}
