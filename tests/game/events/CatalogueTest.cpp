#include <gtest/gtest.h>

#include <set>

#include "backend/Server.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/events/EventHelper.h"
#include "game/events/EventManager.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/Files.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/game/events/Visitor.h"
#include "tests/game/experiments/Configured.h"

using namespace Configured;

namespace {

constexpr auto Slug = "zuziruz_uzazu_v3";
std::string EventsFile() { return Constants::File::GetFilePath(Constants::File::EventsPath); }

// A top-bar event that runs all week and whose one step needs so many cards
std::string Needing(int cards, const char* id = "011") {
    return R"({"IsEnabled": true, "Id": ")" + std::string(id) +
           R"(", "LevelStart": 1, "StartTime": "00:00", "StartTz": "UTC", "Duration": 168,
        "PlayableDuration": 168, "Instances": [], "OptionalMilestones": [], "MilestonesV2": [{"MilestoneOrder": 1, "MilestoneRequirement": )" +
           std::to_string(cards) +
           R"(, "RewardByUserType": {"Default": {"RewardName": "undo", "MilestoneRewardQuantity": 1}}}]})";
}

Shared<Zadivavor::Event> PrepareTopBar(Game& game) {
    std::optional<bool> isPrepared;
    EventManager::Instance->FetchAndPrepareEvents([&](bool isSuccessful) { isPrepared = isSuccessful; });
    game.Until([&] { return isPrepared.has_value(); });
    EXPECT_EQ(isPrepared, true);
    game.Pass(0.1);
    return EventManager::Instance->GetProgressBarEvent().As<Zadivavor::Event>();
}

int CardsNeeded(Game& game) {
    const auto event = PrepareTopBar(game);
    return event ? event->GetCurrentMilestone()->MilestoneRequirement : 0;
}

void JoinFirstVersion(int nextVersion = 102, int cardsThen = 20) {
    Live([&](Game& game) {
        Publish(game, Slug, 101, Needing(10));
        Start(game);
        PrepareTopBar(game)->JoinEvent();
        ServerConfig::Instance->SaveLocalData();
        Json definition = Definition(Slug);
        const Json first = Json::Object({{"id", definition["variants"][0]["id"]}, {"value", Json::Parse(Needing(10))}});
        definition.Set("older", Json::List({Json::Object({{"version", 101}, {"variants", Json::List({first})}})}));
        definition.Set("version", nextVersion);
        game.Backend().AddExperiment(Slug, definition);
        game.Backend().PatchPayload(Slug, Json::Parse(Needing(cardsThen)));
    });
}

}

TEST(EventCatalogue, ARunEndsUnderTheRulesWithWhichItBegan) {
    for (const int nextVersion : {102, 101}) {  // other rules under the same version are other rules too
        JoinFirstVersion(nextVersion);
        Live([](Game& game) {
            InstallVersion("99.0.0");  // so that it fetches all anew
            Start(game);
            EXPECT_EQ(CardsNeeded(game), 10);
            EXPECT_EQ(CardsNeeded(game), 10);
            GameClock::SetTime(GameClock::UtcNow().AddDays(7));
            EXPECT_EQ(CardsNeeded(game), 20);
            EXPECT_FALSE(EventManager::AllProgress().ZuziruzUzazu->IsEventStarted);
        });
    }
}

TEST(EventCatalogue, AStepMayAskForLessInTheMiddleOfARun) {
    for (const auto& [served, needed] : {std::pair(0, 10), std::pair(5, 5)}) {  // 0 is a forgotten number
        JoinFirstVersion(101, served);
        Live([&](Game& game) {
            InstallVersion("99.0.0");
            Start(game);
            EXPECT_EQ(CardsNeeded(game), needed);
        });
    }
}

TEST(EventCatalogue, WhatTheDeviceKeptForAnEarlierRunIsNotPutUnderOneThatBeganElsewhere) {
    JoinFirstVersion(101);
    Live([](Game& game) {
        InstallVersion("99.0.0");
        Start(game);
        Preferences::SetText("eventRulesKeptAt", GameClock::UtcNow().AddDays(-8).ToText("yyyy-MM-dd HH:mm:ss"));
        EXPECT_EQ(CardsNeeded(game), 20);
    });
}

TEST(EventCatalogue, WithoutItsFileADeviceAsksTheServiceForTheBegunVersion) {
    JoinFirstVersion();
    Live([](Game& game) {
        InstallVersion("99.0.0");
        Start(game);
        game.Pass(0.1);
        EventHelper::DeleteEventsFile(EventsFile());
        EXPECT_EQ(CardsNeeded(game), 10);
        EXPECT_EQ(EventManager::Instance->GetProgressBarEvent()->Version, 101);
        EXPECT_EQ(EventHelper::ReadEventsFromFile(EventsFile()).Find([](auto& event) { return event->Id == "011"; })->Version,
                  101);
    });
}

TEST(EventCatalogue, TheOlderTopBarRunsOnlyForThoseWhoAreInIt) {
    Live([](Game& game) {
        Publish(game, "zuziruz_uzazu", 101, Needing(10, "001"));
        Publish(game, Slug, 101, Needing(20));
        Start(game);
        EXPECT_EQ(CardsNeeded(game), 20);
        PrepareTopBar(game)->JoinEvent();
        EventManager::Instance->Reset();
        EXPECT_EQ(CardsNeeded(game), 20);
        EXPECT_EQ(std::ranges::count(EventManager::Instance->AllEvents, "011", [](auto& event) { return event->Id; }), 1);

        const auto older = EventHelper::DeserilizeEventBySlug(Needing(10, "001"), "zuziruz_uzazu");
        older->Version = 101;
        older->Variant = Definition("zuziruz_uzazu")["variants"][0]["id"].AsInt();
        older->ExperimentId = Definition("zuziruz_uzazu")["id"].AsInt();
        EventManager::AllProgress().ZuziruzUzazu = nullptr;
        older->JoinEvent();
        EventManager::Instance->Reset();
        EXPECT_EQ(CardsNeeded(game), 10);
    });
}

TEST(EventCatalogue, NothingRunsOnAClockThatCannotBeTrusted) {
    Live([](Game& game) {
        Publish(game, Slug, 101, Needing(10));
        Start(game);
        TimeManager::Instance->SetTestingMode(false);
        EXPECT_EQ(CardsNeeded(game), 0);
        EXPECT_EQ(EventManager::Instance->GetEventUnlockLevel("011"), 1);
    });
}

// ---- The events of the remote config, and those who are at a late level ----

static std::set<std::string> RunningNow(Game& game) {
    PrepareTopBar(game);
    std::set<std::string> ids;
    for (const auto& event : EventManager::Instance->CurrentRunningEvents) ids.insert(event->Id);
    return ids;
}

static void ServeStampsAndChallenge(Game& game, int version, bool areOn) {
    std::vector<Json> events =
        Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/remote_config"))["EventsV2"].Items();
    for (Json& event : events) event.Set("Version", version), event.Set("IsEnabled", areOn);
    game.Backend().PatchPayload("remote_config_v3", Json::Parse(R"({"EventsV2": )" + Json::List(std::move(events)).Text() + "}"));
}

// No service keeps older versions of these, and the device may have none either.
TEST(EventCatalogue, ARunWhoseRulesAreNowhereIsPlayedByThoseServed) {
    enum Loss { AnotherPhone, AVisitWithTheEventsOff };
    for (const Loss loss : {AnotherPhone, AVisitWithTheEventsOff}) {
        const int version = 10 * loss;
        Live([&](Game& game) {
            ServeStampsAndChallenge(game, version + 1, true);
            InstallVersion(std::to_string(version + 1).c_str());
            Start(game);
            ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = 50;
            EventManager::AllProgress() = {};
            ASSERT_TRUE(RunningNow(game).contains("010"));
            for (const auto& event : EventManager::Instance->CurrentRunningEvents)
                if (event->Id == "002" || event->Id == "010") event->BeginRun();
            ServerConfig::Instance->SaveLocalData();
        });
        Live([&](Game& game) {
            if (loss == AnotherPhone) return EventHelper::DeleteEventsFile(EventsFile());
            ServeStampsAndChallenge(game, version + 2, false);
            InstallVersion(std::to_string(version + 2).c_str());
            Start(game);
            EXPECT_FALSE(RunningNow(game).contains("010"));
        });
        Live([&](Game& game) {
            ServeStampsAndChallenge(game, version + 3, true);
            InstallVersion(std::to_string(version + 3).c_str());
            Start(game);
            const auto running = RunningNow(game);
            EXPECT_TRUE(running.contains("002") && running.contains("010")) << loss;
            for (const char* id : {"002", "010"}) EXPECT_TRUE(EventManager::StoredProgress(id)->IsEventStarted) << id;
        });
    }
}

TEST(EventCatalogue, AnUnreadableStartCostsThatEventAlone) {
    Live([](Game& game) {
        Start(game);
        ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = 50;
        const auto all = RunningNow(game);
        EXPECT_GE(all.size(), 7u);
        for (const char* problem : {"EventManager.FetchAndPrepareEvents", "EventManager.CalculateHoursSinceLastOccurrence",
                                    "TrainRaceEvent.EnsureEventWindowStamped", "TrainRaceLogic.CurrentWindowMarker"})
            Problems::Expect(problem);
        for (const std::string& id : all) {
            EventManager::AllProgress() = {};
            const auto event = EventManager::Instance->AllEvents.Find([&](const auto& one) { return one->Id == id; });
            const std::string readable = std::exchange(event->StartTime, "8:00");
            for (const std::string& other : all)
                if (other != id) EXPECT_TRUE(RunningNow(game).contains(other)) << id << " costs " << other;
            event->StartTime = readable;
        }
    });
}

TEST(EventCatalogue, AnUnknownEventDoesNotCostTheOthers) {
    const auto events = EventHelper::DeserilizeEventsFromResponse(R"({"data": [{"Id": "099"}, {}, )" + Needing(5) + "]}");
    ASSERT_EQ(events.Count(), 1);
    EXPECT_EQ(events[0].As<ZuziruzUzazuEvent>()->MilestonesV2[0].MilestoneRequirement, 5);
}

// The puzzle and the album begin at home, after the other events were prepared.
TEST(EventCatalogue, TheTopBarGivesPiecesAndEnvelopesFromTheFirstSessionOn) {
    Game game;
    const Visitor me{game};
    me.Await(Words::BecomePlayer(45));
    me.ComeHome();
    me.Rest();
    me.Await(Words::Win(2, true));
    const auto event = EventManager::Instance->GetProgressBarEvent().As<Zadivavor::Event>();
    ASSERT_TRUE(event);
    EXPECT_EQ(event->GetOptionalMilestones().Count(), 6);
}
