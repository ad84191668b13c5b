#include "game/playerdata/sync/ServerDataSyncLayer.h"

#include <gtest/gtest.h>

#include <functional>

#include "backend/Server.h"
#include "engine/data/Files.h"
#include "engine/time/Running.h"
#include "game/playerdata/sync/MergePatchGenerator.h"
#include "game/playerdata/sync/SyncSnapshotStore.h"
#include "tests/backend/GameClient.h"

using namespace Dozarodev::Sync;

namespace {

struct SyncTimeoutException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What the layer says to its host, and what the host answers.
struct Talk {
    std::function<SyncHttpResponse(const std::string& body)> Server;
    std::vector<Json> Requests;
    std::vector<std::string> Decisions;
};

struct Http : ISyncHttpClient {
    explicit Http(Talk& talk) : talk(talk) {}
    Task<SyncHttpResponse> PostJsonAsync(std::string, std::string body, int, std::string) override {
        talk.Requests.push_back(Json::Parse(body));
        co_return talk.Server(body);
    }
    Talk& talk;
};

struct Identity : ISyncEnvironment {
    explicit Identity(std::string device) : device(std::move(device)) {}
    std::string UserId() const override { return device; }
    std::string SaveUrl() const override { return "http://server/users/v2/syncSave"; }
    std::string AuthToken() const override { return ""; }
    std::string device;
};

struct Decisions : ISyncAnalytics {
    explicit Decisions(Talk& talk) : talk(talk) {}
    void LogSyncDecision(const std::string& decision, const std::string& reason, int, int version, std::optional<int>,
                         std::optional<float>, std::optional<std::string> detail) override {
        talk.Decisions.push_back(decision + "/" + reason + "/" + std::to_string(version) + (detail ? "/" + *detail : ""));
    }
    Talk& talk;
};

Task<> Keep(Task<PushResult> push, PushResult* result) { *result = co_await std::move(push); }

struct Phone {
    explicit Phone(std::string device = "phone")
        : layer(std::make_unique<Http>(talk), std::make_unique<Identity>(std::move(device)), std::make_unique<Decisions>(talk)) {}

    PushResult Push(const Json& record) {
        PushResult result;
        Start(Keep(layer.PushAsync(record, 15), &result));
        return result;
    }
    void Answer(int status, std::string body) {
        talk.Server = [=](const std::string&) { return SyncHttpResponse{status, body}; };
    }
    // The server took this record as its version 5.
    void Seed(const Json& record) { layer.SeedSnapshot(record, 5); }

    Talk talk;
    ServerDataSyncLayer layer;
};

}

class ServerDataSyncLayerTest : public testing::Test {
protected:
    void SetUp() override {
        folder = std::filesystem::temp_directory_path() / ("sync-test-" + std::to_string(getpid()));
        std::filesystem::remove_all(folder);
        SyncSnapshotStore::OverrideRootPath = folder;
        SyncSnapshotStore::KEY = std::string(32, 'k');
        SyncSnapshotStore::IV = std::string(16, 'i');
    }
    void TearDown() override { std::filesystem::remove_all(folder); }
    std::filesystem::path folder;
};

TEST_F(ServerDataSyncLayerTest, SendsTheWholeRecordFirstAndPatchesAfterwards) {
    Phone phone;
    phone.Answer(200, R"({"version":42})");
    PushResult result = phone.Push(RecordAt(3, 10));
    EXPECT_TRUE(result.Ok);
    EXPECT_EQ(result.Mode, "full");
    EXPECT_EQ(result.Version, 42);
    EXPECT_EQ(phone.talk.Requests[0], Json::Object({{"userId", "phone"}, {"baseVersion", 0}, {"gameData", RecordAt(3, 10)}}));

    phone.Answer(200, R"({"version":43})");
    EXPECT_EQ(phone.Push(RecordAt(3, 20)).Version, 43);
    EXPECT_EQ(phone.talk.Requests[1], Json::Object({{"userId", "phone"}, {"baseVersion", 42}, {"patch", RecordAt(3, 20)}}));

    result = phone.Push(RecordAt(3, 20));
    EXPECT_TRUE(result.Ok && result.Skipped);
    EXPECT_EQ(result.Reason, "NoChange");
    EXPECT_EQ(phone.Push(nullptr).Reason, "NullData");
    EXPECT_EQ(phone.talk.Requests.size(), 2u);
    EXPECT_EQ(phone.talk.Decisions,
              (std::vector<std::string>{"Full/noSnapshot/0", "Patch/patchOfFull/42", "NoChange/snapshotDeepEqualsCurrent/43",
                                        "NullData/currentJNull/43"}));
}

TEST_F(ServerDataSyncLayerTest, SendsTheWholeRecordAgainAfterFiftyPatches) {
    Phone phone;
    phone.Seed(RecordAt(3));
    for (int coins = 1; coins <= 52; ++coins) {
        phone.Answer(200, Json::Object({{"version", 5 + coins}}).Text());
        phone.Push(RecordAt(3, coins));
    }
    for (int i = 0; i < 52; ++i) EXPECT_EQ(phone.talk.Requests[i].Has("gameData"), i == 50) << i;
    EXPECT_EQ(phone.talk.Decisions[50], "Full/periodic/55/pushesSinceFullSave=50;max=50");
}

TEST_F(ServerDataSyncLayerTest, EveryAnswerHasItsOutcome) {
    struct Case {
        int status;
        const char* body;
        const char* reason;
        size_t requests;
    };
    const Case cases[] = {
        {200, "<html>", "Unexpected", 1},  // a hotel's sign-in page took the record
        {503, "", "ServerError", 1},
        {404, "", "Unexpected", 1},
        {302, "", "Unexpected", 1},
        {409, "<html>", "Unexpected", 1},
        {409, R"({"reason":"OTHER"})", "Unexpected", 1},
        {409, R"({"reason":"LEVEL_PRIORITY"})", "Unexpected", 2},
        {409, R"({"reason":"IGNORED"})", "Ignored", 1},
        {409, R"({"reason":"IGNORED","serverVersion":5})", "Ignored", 1},
    };
    for (const Case& one : cases) {
        Phone phone;
        phone.Seed(RecordAt(3));
        phone.Answer(one.status, one.body);
        PushResult result = phone.Push(RecordAt(3, 1));
        EXPECT_FALSE(result.Ok);
        EXPECT_EQ(result.Reason, one.reason) << one.body;
        EXPECT_EQ(result.Status, one.status);
        EXPECT_EQ(phone.talk.Requests.size(), one.requests) << one.body;

        // Nothing has changed in the layer: the same changes go out again, against the same baseline.
        phone.Answer(200, "");
        EXPECT_EQ(phone.Push(RecordAt(3, 1)).Version, 6);
        EXPECT_EQ(phone.talk.Requests.back()["patch"], RecordAt(3, 1));
    }
}

TEST_F(ServerDataSyncLayerTest, TellsWhyNoAnswerCame) {
    Phone phone;
    phone.talk.Server = [](const std::string&) -> SyncHttpResponse { throw SyncTimeoutException("Timeout after 15s"); };
    PushResult result = phone.Push(RecordAt(3));
    EXPECT_EQ(result.Reason, "Timeout");
    EXPECT_EQ(result.Status, 0);
    phone.talk.Server = [](const std::string&) -> SyncHttpResponse { throw std::runtime_error("Network error: "); };
    EXPECT_EQ(phone.Push(RecordAt(3)).Reason, "NetworkError");
}

TEST_F(ServerDataSyncLayerTest, HoldsSavesBackWhileTheServerIsAhead) {
    Phone phone;
    phone.Seed(RecordAt(100));
    phone.Answer(409, R"({"reason":"IGNORED","serverLevel":120,"serverVersion":9})");
    PushResult result = phone.Push(RecordAt(101));
    EXPECT_EQ(result.ServerLevel, 120);
    EXPECT_EQ(result.ServerVersion, 9);
    result = phone.Push(RecordAt(119));
    EXPECT_TRUE(result.Skipped && !result.Ok);
    EXPECT_EQ(phone.talk.Decisions.back(), "BypassedAfterIgnored/belowBypassLevel/5/currentLevel=119;bypassUntil=120");
    phone.Answer(200, "");
    EXPECT_TRUE(phone.Push(RecordAt(120)).Ok);
    EXPECT_TRUE(phone.Push(RecordAt(90)).Ok) << "an accepted push ends the hold";
}

TEST_F(ServerDataSyncLayerTest, NoPatchBuildsOnAGuessedVersion) {
    for (const char* body : {"", "{}", R"({"version":"6"})"}) {
        Phone phone;
        phone.Seed(RecordAt(3, 10));
        phone.Answer(200, body);
        const PushResult result = phone.Push(RecordAt(3, 20));
        EXPECT_TRUE(result.Ok) << body;
        EXPECT_EQ(result.Version, 6);
        EXPECT_FALSE(Phone().layer.LoadPersistedSnapshot()) << "nor after a restart";
        EXPECT_EQ(phone.Push(RecordAt(3, 30)).Mode, "full") << body;
    }
}

TEST_F(ServerDataSyncLayerTest, StartsAfreshWhenTheServerLostItsNewerVersions) {
    Phone phone;
    phone.Seed(RecordAt(3));
    phone.Answer(409, R"({"reason":"IGNORED","serverLevel":3,"serverVersion":3})");
    EXPECT_EQ(phone.Push(RecordAt(3, 1)).Reason, "Ignored");
    EXPECT_EQ(phone.talk.Decisions.back(), "Ignored/409Ignored/5/serverLevel=3;serverVersion=3;reset=True");
    phone.Answer(200, "");
    phone.Push(RecordAt(3, 1));
    EXPECT_TRUE(phone.talk.Requests.back().Has("gameData"));
    EXPECT_EQ(phone.talk.Requests.back()["baseVersion"].AsInt(), 0);
}

TEST_F(ServerDataSyncLayerTest, SendsEverythingWhenThePatchFails) {
    Phone phone;
    phone.Seed(RecordAt(3));
    phone.Answer(200, "");
    auto paths = MergePatchGenerator::AlwaysIncludePaths;
    MergePatchGenerator::AlwaysIncludePaths = {{}};
    PushResult result = phone.Push(RecordAt(3, 1));
    MergePatchGenerator::AlwaysIncludePaths = paths;
    EXPECT_TRUE(result.Ok);
    EXPECT_EQ(phone.talk.Requests.back()["gameData"], RecordAt(3, 1));
}

TEST_F(ServerDataSyncLayerTest, AnAnswerAboutAnotherAccountChangesNothing) {
    Phone phone;
    phone.Seed(RecordAt(50));
    phone.talk.Server = [&](const std::string&) {
        phone.layer.SeedSnapshot(RecordAt(1), 1);  // the player signs in elsewhere while the answer is on its way
        return SyncHttpResponse{200, R"({"version":6})"};
    };
    EXPECT_FALSE(phone.Push(RecordAt(51)).Ok);
    phone.Answer(200, "");
    phone.Push(RecordAt(1, 5));
    EXPECT_EQ(phone.talk.Requests.back(), Json::Object({{"userId", "phone"}, {"baseVersion", 1}, {"patch", RecordAt(1, 5)}}));
}

TEST_F(ServerDataSyncLayerTest, GoesOnWithPatchesAfterARestart) {
    {
        Phone phone;
        phone.Answer(200, R"({"version":8})");
        phone.Push(RecordAt(3));
    }
    Phone phone;
    EXPECT_TRUE(phone.layer.LoadPersistedSnapshot());
    phone.Answer(200, "");
    phone.Push(RecordAt(4));
    EXPECT_EQ(phone.talk.Requests.back()["baseVersion"].AsInt(), 8);
    EXPECT_TRUE(phone.talk.Requests.back().Has("patch"));
    phone.layer.Reset();
    EXPECT_FALSE(phone.layer.LoadPersistedSnapshot());
}

TEST_F(ServerDataSyncLayerTest, TwoDevicesOnOneAccountAgreeInTheEnd) {
    Server server(folder / "server");
    const int port = server.Start();
    GameClient annsPhone{port, "phone"}, annsTablet{port, "tablet"};
    Phone phone("phone"), tablet("tablet");
    auto connect = [](Phone& device, GameClient& client) {
        Json data = client.Login(RecordAt(10), "gmail", "ann");
        device.layer.SeedSnapshot(data["gameData"], data["dataVersion"].AsInt());
        device.talk.Server = [&](const std::string& body) {
            auto reply = client.Post("/users/v2/syncSave", body);
            if (!reply.Status) throw SyncTimeoutException("no answer");
            return SyncHttpResponse{reply.Status, reply.Body};
        };
    };
    connect(phone, annsPhone);
    connect(tablet, annsTablet);

    EXPECT_TRUE(phone.Push(RecordAt(12)).Ok);
    EXPECT_EQ(tablet.Push(RecordAt(11)).Reason, "Ignored");
    EXPECT_EQ(tablet.Push(RecordAt(11, 5)).Reason, "Ignored") << "what it holds may have been paid for";

    PushResult further = tablet.Push(RecordAt(13));
    EXPECT_TRUE(further.Ok);
    EXPECT_EQ(further.Mode, "full") << "the server wanted everything";
    EXPECT_EQ(annsPhone.Login(RecordAt(12), "gmail", "ann")["gameData"], RecordAt(13));

    server.Misbehave({.Connection = Server::Cut::After});
    EXPECT_EQ(tablet.Push(RecordAt(14)).Reason, "Timeout");
    EXPECT_TRUE(tablet.Push(RecordAt(14, 7)).Ok) << "a lost answer must not shut out the device that saved";
    EXPECT_EQ(annsPhone.Login(RecordAt(12), "gmail", "ann")["gameData"], RecordAt(14, 7));
}
