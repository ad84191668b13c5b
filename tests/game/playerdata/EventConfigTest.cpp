#include "game/playerdata/EventConfig.h"

#include "game/events/EventBase.h"
#include "tests/game/playerdata/StartTest.h"

TEST_F(StartTest, TheServerTellsHowAnEventIsDefined) {
    Begin();
    EventConfig& config = *SceneObject::Create("Events")->Add<EventConfig>();
    ASSERT_FALSE(Config().EventsV2.empty());
    const EventBase& known = *Config().EventsV2[0];

    EventConfig::Definitions found;
    auto ask = [&](int version) {
        auto note = [](EventConfig* events, std::string id, int version, EventConfig::Definitions* to) -> Task<> {
            *to = co_await events->FetchEvents({{.id = id, .version = version}});
        };
        Finish(::Start(note(&config, known.Id, version, &found)));
    };
    ask(known.Version);
    ASSERT_TRUE(found && found->Count() == 1);
    EXPECT_EQ((*found)[0]->Name, known.Name);
    ask(known.Version + 1000);
    EXPECT_TRUE(found && found->empty());
    server.Misbehave({.Status = 500});
    ask(known.Version);
    EXPECT_FALSE(found);
    EXPECT_EQ(Reported("dev_api_event", "EventConfig.CreateWebRequest", "failure"), 1);
}
