/*
 * Starts the game against a test backend and checks which live events come out of the payloads.
 * Each `Live` block is one run of the game, and the second run of the first test goes on from the
 * events file that the first run left. `SwitchOnly` decides what is on, later patches break or
 * change single events, and the expectations compare the loaded list, the file and the reports.
 */
#include "game/experiments/LiveEvents.h"

#include <gtest/gtest.h>

#include "backend/Server.h"
#include "game/events/EventHelper.h"
#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Events.h"
#include "tests/game/experiments/Configured.h"

using namespace Configured;
using namespace ExperimentHelper;

// Every id is followed by a space, the last one too, so an empty list gives "" and the expected
// strings end in a space.
static std::string IdsOf(const List<Shared<IEvent>>& events) {
    std::string ids;
    for (const auto& event : events) ids += event->Id + " ";
    return ids;
}

static void SwitchOnly(Game& game, const List<std::string>& on) {
    for (const char* slug : Constants::Event::Slugs)
        game.Backend().PatchPayload(slug, Json::Object({{"IsEnabled", on.Contains(slug)}}));
    // The two events from the remote config come last in the expected lists. "010" is listed
    // although it has no `IsEnabled`.
    game.Backend().PatchPayload("remote_config_v3",
                                Json::Parse(R"({"EventsV2": [{"Id": "002", "IsEnabled": true}, {"Id": "010"}]})"));
}

TEST(LiveEvents, ThoseThatAreOnAreListedEvenIfOneIsBroken) {
    static constexpr auto file = "PlayableEvents/PlayableEventsDataFile";
    Live([](Game& game) {
        SwitchOnly(game, {"endless_treasures", "vezav_orerez", "sky_dash"});
        // The file keeps all four packs as they were sent, while the list of ids leaves out the
        // one without an id and the second "A".
        game.Backend().PatchPayload("endless_treasures",
                                    Json::Parse(R"({"EndlessPacks": [{"PackId": "A"}, {}, {"PackId": "B"}, {"PackId": "A"}]})"));
        game.Backend().ReplacePayload("sky_dash", "{");
        EXPECT_EQ(Start(game), "");
        EXPECT_TRUE(Reported("dev_event", "LoadEventsRemoteData", "Fail"));
        EXPECT_EQ(GetEndlessTreasuresPackIds(), (List<std::string>{"A", "B"}));
        EXPECT_TRUE(GetVezavOrerezEventValue());
        EXPECT_FALSE(GetJigsawPuzzleEventValue());

        const auto kept = EventHelper::ReadEventsFromFile(file);
        EXPECT_EQ(IdsOf(kept), "007 012 002 010 ");
        EXPECT_EQ(kept[0].As<EndlessTreasuresEvent>()->EndlessPacks.Count(), 4);
        EXPECT_EQ(Definition("endless_treasures")["id"], kept[0]->ExperimentId);
        EXPECT_EQ(Definition("endless_treasures")["variants"][0]["id"], kept[0]->Variant);
    });
    Live([](Game& game) {
        game.Backend().RestoreExperiments();
        SwitchOnly(game, {"sky_dash"});
        Start(game);
        EXPECT_EQ(IdsOf(Await(game, LoadEventsRemoteData(false))), "006 002 010 ");
        EXPECT_TRUE(GetEndlessTreasuresPackIds().empty());
        EXPECT_EQ(IdsOf(EventHelper::ReadEventsFromFile(file)), "007 012 002 010 ") << "from then on the events keep their file";

        // An event that is switched off gives an empty result quietly. An unknown slug is reported
        // too, so that problem has to be expected before the call.
        EXPECT_EQ(Await(game, RefreshEventFromAbTest("sky_dash"))->VariantName, "control");
        EXPECT_FALSE(Await(game, RefreshEventFromAbTest("train_race")));
        Problems::Expect("ExperimentHelper.RefreshEventFromAbTest");
        EXPECT_FALSE(Await(game, RefreshEventFromAbTest("no_such_event")));
    });
}

TEST(LiveEvents, ARunningOneKeepsTheVersionThatItBeganWith) {
    Live([](Game& game) {
        Publish(game, "sky_dash", 2, R"({"LevelStart": 99})");
        Start(game);
        const Json definition = Definition("sky_dash");
        // The player joined version 1, so the answer is its 30 and not the 99 of version 2, which
        // is published by then.
        const List<Zadivavor::EventVersionDetails> joined{
            {.experimentId = definition["id"].AsInt(), .variantId = definition["variants"][0]["id"].AsInt(), .version = 1}};
        EXPECT_EQ(Await(game, GetExperimentsOfVersion(joined))[0]->LevelStart, 30);

        game.Backend().Misbehave({.Path = "/experiments/user-experiment/version-specific/all", .Status = 500});
        EXPECT_TRUE(Await(game, GetExperimentsOfVersion(joined)).empty());
        EXPECT_TRUE(Reported("dev_event", "GetExperimentsOfVersion", "Fail"));
    });
}
