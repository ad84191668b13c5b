#include "game/events/EventKind.h"

#include <gtest/gtest.h>

#include "game/events/EventHelper.h"
#include "game/foundation/FileHandler.h"

// Without its kind an event is read as another one's, and what the player does in it is lost.
TEST(EventKinds, EveryServedEventIsEnlisted) {
    for (const std::string slug : Constants::Event::Slugs) {
        const auto event =
            EventHelper::DeserilizeEventBySlug(FileHandler::ReadFileFromResources("ABTestDefaults/" + slug + "_control"), slug);
        EXPECT_TRUE(event && EventKinds.WithId(event->Id)) << slug;
    }
}
