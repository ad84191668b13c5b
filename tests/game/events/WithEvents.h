#pragma once

#include "game/events/EventHelper.h"
#include "game/events/EventManager.h"
#include "game/events/IEvent.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/Events.h"
#include "tests/game/dashboard/AtHome.h"

// A home screen without the start of the game has no events. This one gets those that the game ships switched on.
inline void WithEvents(AtHome& home) {
    TimeManager::Instance->SetTestingMode(true);
    for (const std::string slug : Constants::Event::Slugs) {
        const auto event =
            EventHelper::DeserilizeEventBySlug(FileHandler::ReadFileFromResources("ABTestDefaults/" + slug + "_control"), slug);
        if (event->IsEnabled) EventManager::Instance->AllEvents.Add(event);
    }
    home.Arrive(AtHome::Quiet);
}
