/*
 * Runs the game's save and network calls against a backend started inside the test. The fixture
 * starts the server, logs a client in, and leaves the address and token where the game's own code
 * picks them up. Finish then turns the engine's frames until a coroutine ends. Outcomes are read
 * back from the analytics events, so a test sees a save as success or failure, full or patch, plus
 * a reason. Where a real server won't do, Http::AnswerWith puts a handler in its place, and the
 * destructor takes it away.
 */
#include "backend/Server.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/net/Http.h"
#include "engine/time/Clock.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Settings.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/SyncAdapters.h"
#include "game/playerdata/SyncDecisionAnalytics.h"
#include "game/playerdata/sync/ServerDataSyncLayer.h"
#include "tests/backend/GameClient.h"
#include "tests/game/playerdata/PlayerDataTest.h"

// The game's own talk with the real server.
class ServerConfigSyncTest : public PlayerDataTest {
protected:
    // The order matters: the port is known once Start returns, and the token once Login does. Both
    // are stored before the sync layer is created.
    ServerConfigSyncTest() : server(folder + "/server") {
        client.Port = server.Start();
        Settings::Set("game_server", "http://127.0.0.1:" + std::to_string(client.Port));
        Config_().API_SYNC_SAVE = Settings::Text("game_server") + "/users/v2/syncSave";
        client.Device = Config_().DeviceID;
        client.Login(RecordAt(0));
        Preferences::SetText("token", client.Token);
        Constant().CurrentLevelIndex = 12;
        Config_().CreateSyncLayer();
    }
    ~ServerConfigSyncTest() override { Http::AnswerWith(nullptr); }

    static ServerConfig& Config_() { return *ServerConfig::Instance; }

    static void Finish(Running running) {
        // 2400 frames of 1/60 second are 40 seconds of engine time, enough to pass the 30-second
        // request timeout. A call that hangs therefore fails the check below instead of blocking
        // the test.
        for (int frame = 0; running && frame < 2400; ++frame) {
            Clock::Step(1 / 60.0);
            Workers::Finish();
            Workers::RunQueued();
            Routine::RunDue();
        }
        EXPECT_FALSE(running);
    }
    // The last event of that kingdom, as "phylum/class/order".
    static std::string Reported(const std::string& kingdom) {
        std::string found;
        for (const auto& event : AnalyticsSDK::Reported("dev_event")) {
            const EventProperties& told = event.Properties;
            // Each match overwrites the one before, so the latest stays. With no event of that
            // kingdom the result is an empty string.
            if (told.kingdom == kingdom) found = *told.phylum + "/" + *told.analyticsClass + "/" + *told.order;
        }
        return found;
    }
    void Save() {
        Finish(Start(Config_().SaveGlobalDataViaSyncLayer(0)));
        EXPECT_FALSE(Config_().IsRequestActive);
    }

    Server server;
    GameClient client{0, ""};
};

TEST_F(ServerConfigSyncTest, SavesThePlayersRecordOnTheServer) {
    // With no snapshot to compare against, the first save sends the full record. The second has
    // one changed level and goes as a patch, and the third finds nothing changed and still counts
    // as a success.
    Save();
    EXPECT_EQ(Reported("SaveGlobalDataViaSyncLayer"), "success/full/");
    EXPECT_EQ(Reported("SyncDecision"), "Full/noSnapshot/0");
    Constant().CurrentLevelIndex = 13;
    Save();
    EXPECT_EQ(Reported("SaveGlobalDataViaSyncLayer"), "success/patch/");
    EXPECT_EQ(client.Login()["gameData"]["ConstantData"]["CurrentLevelIndex"].AsInt(), 13);
    Save();
    EXPECT_EQ(Reported("SaveGlobalDataViaSyncLayer"), "success//NoChange");
}

TEST_F(ServerConfigSyncTest, EveryFailureEndsTheSave) {
    Problems::Expect("ServerDataSyncPush.PushAsync");
    // No save has succeeded in this test yet, so there is no snapshot and the three failed pushes
    // are reported as full.
    server.Misbehave({.Status = 503});
    Save();
    EXPECT_EQ(Reported("SaveGlobalDataViaSyncLayer"), "failure/full/ServerError");
    server.Misbehave({.Connection = Server::Cut::Before});
    Save();
    EXPECT_EQ(Reported("SaveGlobalDataViaSyncLayer"), "failure/full/Network");
    Http::AnswerWith([](const HttpRequest& request) {
        EXPECT_EQ(request.TimeoutSeconds, 30);
        // The reply's 31 exceeds the 30 seconds that the request allows, so the save ends as a
        // timeout.
        return Http::Reply{{}, 31};
    });
    Save();
    EXPECT_EQ(Reported("SaveGlobalDataViaSyncLayer"), "failure/full/Timeout");
    Http::AnswerWith(nullptr);

    Config_().syncLayer = nullptr;
    Save();
    EXPECT_EQ(Reported("SaveGlobalDataViaSyncLayer"), "failure//Unexpected");
    // The sync layer is still null here, yet the reason becomes NullData: the missing record is
    // noticed before the missing layer.
    Config_().ServerData = nullptr;
    Save();
    EXPECT_EQ(Reported("SaveGlobalDataViaSyncLayer"), "failure//NullData");
    SyncDecisionAnalytics::Log("Full", "loginRequest", 5, -1, 5);
    EXPECT_EQ(Reported("SyncDecision"), "Full/loginRequest/n/a");
}

// Turns either outcome into text, so that an exception can be compared like an answer. The string
// behind the pointer must live until the coroutine ends, which is why ask waits in Finish before
// it returns.
static Task<> Note(Task<std::string> call, std::string* to) try {
    *to = co_await std::move(call);
} catch (const std::exception& error) {
    *to = error.what();
}

TEST_F(ServerConfigSyncTest, AsksTheServerWithThePlayersLogin) {
    const std::string address = Settings::Text("game_server");
    auto ask = [](Task<std::string> call) {
        std::string answer;
        Finish(Start(Note(std::move(call), &answer)));
        return answer;
    };
    EXPECT_EQ(ask(NetworkService::PostJsonAsync(address + "/users/v2/acknowledgeNoAdsOfferSeen", "{}")),
              R"({"status":"Success","data":null})");
    // The prefix is 15 characters long, counting its final space. What follows it is left open.
    EXPECT_EQ(ask(NetworkService::GetAsync(address + "/nowhere")).substr(0, 15), "Network Error: ");

    std::vector<HttpRequest> sent;
    Http::AnswerWith([&](const HttpRequest& request) {
        sent.push_back(request);
        return Http::Reply{};
    });
    // The address already has a query, so the JSON field is joined with & and not with a second
    // question mark. In the value, a space becomes %20 and & becomes %26, which keeps the name one
    // parameter.
    ask(NetworkService::GetAsync(address + "/a?b=1", R"({"name":"Ann & Bob"})", {{"X-Extra", "1"}}));
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].Url, address + "/a?b=1&name=Ann%20%26%20Bob");
    EXPECT_EQ(sent[0].Headers, (NetworkService::Headers{{"Authorization", client.Token}, {"X-Extra", "1"}}));
    ask(NetworkService::GetAsync(address, R"({"name":5})"));
    EXPECT_EQ(sent.size(), 1u) << "a parameter that is no text stops the call before it is sent";
}
