#include "backend/Content.h"
#include "backend/Database.h"
#include "backend/Server.h"

#include <gtest/gtest.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "tests/backend/GameClient.h"

using namespace std::chrono_literals;

class ServerTest : public testing::Test {
protected:
    ServerTest() : folder(std::filesystem::temp_directory_path() / ("server-test-" + std::to_string(getpid()))) {
        std::filesystem::remove_all(folder);
    }
    ~ServerTest() override {
        server.reset();
        std::filesystem::remove_all(folder);
    }

    void Restart() {
        server.reset();
        server = std::make_unique<Server>(folder, [this] { return now; });
        phone.Port = tablet.Port = server->Start();
    }
    void SetUp() override { Restart(); }

    std::filesystem::path folder;
    DateTime now{2026, 12, 26, 7, 30, 0, DateTime::Kind::Utc};
    std::unique_ptr<Server> server;
    GameClient phone{0, "phone"};
    GameClient tablet{0, "tablet"};
};

TEST_F(ServerTest, StartsAndStopsQuicklyWhateverClientsDo) {
    // The bounds tell a server that sits out its waits from one that doesn't, however slow the machine is.
    auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < 20; ++i) Restart();
    EXPECT_LT(std::chrono::steady_clock::now() - begin, 20s);

    server->Misbehave({.Wait = 120s});
    std::thread waiting([&] { phone.Get("/"); });
    std::this_thread::sleep_for(50ms);
    begin = std::chrono::steady_clock::now();
    server->Stop();
    EXPECT_LT(std::chrono::steady_clock::now() - begin, 4s);
    waiting.join();
    EXPECT_EQ(phone.Get("/").Status, 0);
}

TEST_F(ServerTest, RefusesAPortInUse) {
    Server second(folder / "second");
    EXPECT_THROW(second.Start(phone.Port), std::runtime_error);
}

TEST_F(ServerTest, StartsAnewWhenItsFileIsDamaged) {
    phone.Login(RecordAt(5));
    server.reset();
    for (const char* file : {"server.db", "server.db-wal"}) std::ofstream(folder / file) << std::string(5000, 'x');
    Restart();
    EXPECT_EQ(phone.Login(RecordAt(7))["gameData"], RecordAt(7));
    EXPECT_EQ(std::filesystem::file_size(folder / "server.db.damaged"), 5000);
}

TEST_F(ServerTest, StartsAnewWhenItsTablesAreOfAnotherVersion) {
    phone.Login(RecordAt(5));
    server.reset();
    Backend::Database(folder / "server.db").Execute("PRAGMA user_version = 99");
    Restart();
    EXPECT_EQ(phone.Login(RecordAt(7))["gameData"], RecordAt(7));
    const auto kept = Backend::Database(folder / "server.db.damaged").Ask("SELECT record FROM accounts");
    ASSERT_EQ(kept.size(), 1);
    EXPECT_EQ(Json::Parse(kept[0].Text(0)), RecordAt(5));
}

TEST_F(ServerTest, KeepsItsFilesFromOtherUsersAndSharesThemOnlyAsAProgramOfItsOwn) {
    using enum std::filesystem::perms;
    phone.Login(RecordAt(5));
    for (const char* file : {"server.db", "server.db-wal"})
        EXPECT_EQ(std::filesystem::status(folder / file).permissions(), owner_read | owner_write) << file;
    EXPECT_FALSE(std::filesystem::exists(folder / "server.db-shm")) << "a full disk can end who maps it";
    Backend::Database::IsShared = true;
    Restart();
    EXPECT_EQ(Server(folder).GiveToAll("coins=5"), 1);
}

TEST_F(ServerTest, TellsTheTimeToAnyone) {
    EXPECT_EQ(phone.Get("/event/get-current-time").Document()["data"].AsText(), "2026-12-26 07:30:00");
    EXPECT_EQ(phone.Get("/").Document()["serverTimestamp"].AsLong(), now.ToUnixMilliseconds());
}

TEST_F(ServerTest, ANewPlayerGetsTheirRecordBackAndFindsItAfterARestart) {
    Json data = phone.Login(RecordAt(1, 500));
    EXPECT_TRUE(data["isNewUser"].AsBool());
    EXPECT_EQ(data["gameData"], RecordAt(1, 500));
    EXPECT_EQ(data["dataVersion"].AsInt(), 1);
    EXPECT_EQ(data["currentTime"].AsText(), "2026-12-26 07:30:00");
    std::string id = data["uniqueId"].AsText();

    EXPECT_EQ(phone.SavePatch(1, RecordAt(2, 650)).Document()["version"].AsInt(), 2);
    Restart();
    EXPECT_EQ(phone.SavePatch(2, RecordAt(3, 700)).Document()["version"].AsInt(), 3) << "the login outlives the server";
    data = phone.Login(RecordAt(1));
    EXPECT_FALSE(data["isNewUser"].AsBool());
    EXPECT_EQ(data["uniqueId"].AsText(), id);
    EXPECT_EQ(data["gameData"], RecordAt(3, 700)) << "a login never overwrites what was saved";
}

TEST_F(ServerTest, AnAccountWithoutARecordHasNone) {
    Json data = phone.Login(RecordAt(0));
    EXPECT_FALSE(data.Has("gameData"));
    EXPECT_FALSE(data.Has("dataVersion"));
    EXPECT_EQ(phone.SavePatch(0, RecordAt(1)).Document()["reason"].AsText(), "LEVEL_PRIORITY") << "there is nothing to patch";
    EXPECT_EQ(phone.SaveWhole(0, RecordAt(1)).Document()["version"].AsInt(), 1);
}

TEST_F(ServerTest, TheDeviceThatGotFurtherWins) {
    phone.Login(RecordAt(5), "gmail", "ann");
    tablet.Login(RecordAt(1), "gmail", "ann");
    ASSERT_EQ(tablet.SavePatch(1, RecordAt(7)).Status, 200);

    auto behind = phone.SavePatch(1, RecordAt(6));
    EXPECT_EQ(behind.Status, 409);
    EXPECT_EQ(behind.Document(), Json::Object({{"reason", "IGNORED"}, {"serverVersion", 2}}));
    EXPECT_EQ(phone.SaveWhole(1, RecordAt(7)).Document()["reason"].AsText(), "IGNORED")
        << "at the same level the last one saved stays";

    EXPECT_EQ(phone.SavePatch(1, RecordAt(8)).Document()["reason"].AsText(), "LEVEL_PRIORITY");
    EXPECT_EQ(phone.SaveWhole(1, RecordAt(8)).Document()["version"].AsInt(), 3);
    Json data = tablet.Login(RecordAt(7), "gmail", "ann");
    EXPECT_EQ(data["gameData"], RecordAt(8)) << "both play the same account";
    EXPECT_EQ(data["dataVersion"].AsInt(), 3);
}

// As before a sign-out
static std::string SaveAsForm(const GameClient& device, const Json& record) {
    const Json form = Json::Object({{"deviceId", device.Device}, {"isGameDataChanged", "True"}, {"gameData", record.Text()}});
    return device.Post("/users/v2/saveAdduser", form).Document()["text"].AsText();
}

TEST_F(ServerTest, WhatWasPaidForOnOneDeviceOutlastsTheRecordOfAnother) {
    const auto recordWith = [](int level, const std::vector<int>& orders) {
        std::vector<Json> paid;
        for (const int order : orders)
            paid.push_back(Json::Object({{"TransactionId", std::to_string(order)}, {"TimestampUnix", order}}));
        Json record = RecordAt(level);
        record.Set("InAppPurchaseData", Json::Object({{"PaidOrders", Json::List(std::move(paid))}}));
        return record;
    };
    phone.Login(RecordAt(5), "gmail", "ann");
    tablet.Login(RecordAt(1), "gmail", "ann");
    ASSERT_EQ(phone.SavePatch(1, recordWith(5, {1})).Status, 200);
    ASSERT_EQ(tablet.SaveWhole(1, recordWith(7, {2})).Status, 200);
    ASSERT_EQ(phone.SavePatch(2, recordWith(5, {1, 3})).Status, 409);
    ASSERT_EQ(phone.SaveWhole(2, recordWith(5, {1, 3, 4})).Status, 409);
    ASSERT_EQ(SaveAsForm(phone, recordWith(5, {1, 3, 4, 5})), "Success");
    const Json data = phone.Login(nullptr, "gmail", "ann");
    EXPECT_EQ(data["gameData"], recordWith(7, {2})) << "a record lists only what it has had";
    EXPECT_EQ(data["paidOrders"], recordWith(0, {1, 2, 3, 4, 5})["InAppPurchaseData"]["PaidOrders"]);
}

TEST_F(ServerTest, NobodyIsKeptFromSigningOut) {
    const auto isLetGo = [this](int level) { return SaveAsForm(phone, RecordAt(level)) == "Success"; };
    phone.Login(RecordAt(5), "gmail", "ann");
    tablet.Login(nullptr, "gmail", "ann");
    ASSERT_EQ(tablet.SavePatch(1, RecordAt(7)).Status, 200);
    EXPECT_TRUE(isLetGo(5)) << "while another device is ahead";
    EXPECT_EQ(tablet.Login(nullptr, "gmail", "ann")["gameData"], RecordAt(7));
    EXPECT_EQ(tablet.Post("/users/v2/delete-request-v2", Json::Object({{"email", "ann@example.com"}})).Status, 200);
    EXPECT_TRUE(isLetGo(8)) << "of an account that is gone";
}

TEST_F(ServerTest, ALostAnswerCostsThePlayerNothing) {
    phone.Login(RecordAt(5));
    server->Misbehave({.Path = "/users/v2/syncSave", .Connection = Server::Cut::After});
    EXPECT_EQ(phone.SavePatch(1, RecordAt(5, 10)).Status, 0);
    EXPECT_EQ(phone.SavePatch(1, RecordAt(5, 20)).Document()["reason"].AsText(), "LEVEL_PRIORITY");
    EXPECT_EQ(phone.SaveWhole(1, RecordAt(5, 20)).Status, 200);
    Json data = phone.Login();
    EXPECT_EQ(data["gameData"], RecordAt(5, 20));
    EXPECT_FALSE(data.Has("dataVersion")) << "or the game would take this in place of what was played since";
}

TEST_F(ServerTest, ASocialAccountKeepsTheGuestsProgressOnce) {
    std::string guest = phone.Login(RecordAt(9))["uniqueId"].AsText();
    EXPECT_EQ(phone.Login(RecordAt(1), "gmail", "ann")["uniqueId"].AsText(), guest);
    EXPECT_EQ(tablet.Login(RecordAt(1), "gmail", "ann")["gameData"], RecordAt(9));
    EXPECT_NE(phone.Login(RecordAt(1), "FB", "bob")["uniqueId"].AsText(), guest) << "somebody else on Ann's phone";
}

TEST_F(ServerTest, SignsOutToTheGuestWithAForm) {
    std::string guest = phone.Login(RecordAt(9))["uniqueId"].AsText();
    tablet.Login(RecordAt(20), "FB", "bob");
    phone.Login(RecordAt(1), "FB", "bob");
    std::string old = phone.Token;
    auto reply = phone.Post("/users/v2/signoutAndSwitch",
                            "deviceId=phone&loginType=guest&isGameDataChanged=True&gameData=%7B%22a%22%3A+1%7D&userName=J%C3%"
                            "B6rg&currentDeviceId=phone");
    EXPECT_EQ(reply.Status, 200);
    EXPECT_EQ(phone.Get("/users/v2/userProfile").Status, 401) << "the old login has ended";
    Json data = phone.Login();
    EXPECT_EQ(data["uniqueId"].AsText(), guest);
    EXPECT_EQ(data["userName"].AsText(), "Jörg");
}

TEST_F(ServerTest, ADeletedAccountClearsItsDevicesAndStartsAfresh) {
    std::string id = phone.Login(RecordAt(9), "gmail", "ann")["uniqueId"].AsText();
    tablet.Login(RecordAt(1), "gmail", "ann");
    EXPECT_EQ(phone.Post("/users/v2/delete-request-v2", Json::Object({{"email", "nonsense"}})).Status, 400);
    EXPECT_EQ(phone.Post("/users/v2/delete-request-v2", Json::Object({{"email", "ann@example.com"}})).Status, 200);
    EXPECT_EQ(tablet.SavePatch(1, RecordAt(10)).Status, 401);
    EXPECT_TRUE(tablet.Login(RecordAt(9), "gmail", "ann")["isUserDeleted"].AsBool());
    tablet.Token.clear();
    Json data = tablet.Login(RecordAt(1), "gmail", "ann");
    EXPECT_TRUE(data["isNewUser"].AsBool());
    EXPECT_NE(data["uniqueId"].AsText(), id);
}

TEST_F(ServerTest, KnowsWhoIsAllowed) {
    phone.Login(RecordAt(5));
    tablet.Login(RecordAt(5));
    GameClient stranger{phone.Port, "phone", "made-up"};
    for (const char* path : {"/users/v2/syncSave", "/users/v2/saveAdduser", "/users/v2/saveFCMToken",
                             "/users/v2/acknowledgeReward", "/puzzle-history/get", "/users/v2/delete-request-v2"})
        EXPECT_EQ(stranger.Post(path, "{}").Status, 401) << path;

    GameClient thief{phone.Port, "phone", tablet.Token};
    EXPECT_EQ(thief.SaveWhole(1, RecordAt(99)).Status, 401);
    EXPECT_EQ(thief.Post("/users/v2/saveFCMToken", Json::Object({{"deviceId", "phone"}, {"token", "x"}})).Status, 401);
    EXPECT_EQ(phone.Login()["gameData"], RecordAt(5));
}

TEST_F(ServerTest, NonsenseIsRefusedAndHarmsNothing) {
    phone.Login(RecordAt(5));
    const std::string deep(100'000, '[');
    for (const std::string& body :
         {std::string(), std::string("["), std::string("null"), std::string("\xff\0{", 3), deep,
          std::string(R"({"userId":"phone"})"), std::string(R"({"userId":"phone","baseVersion":"x","patch":{}})"),
          std::string(R"({"userId":"phone","baseVersion":1,"patch":[]})"),
          std::string(R"({"userId":"phone","baseVersion":1,"patch":{"ConstantData":null}})"),
          std::string(R"({"userId":"phone","baseVersion":1,"gameData":{"ConstantData":{"CurrentLevelIndex":"9"}}})"),
          std::string(R"({"userId":"phone","baseVersion":1,"patch":{},"gameData":{}})")}) {
        int status = phone.Post("/users/v2/syncSave", body).Status;
        EXPECT_TRUE(status == 400 || status == 401) << status << " for " << body.substr(0, 80);
    }
    EXPECT_EQ(phone.Post("/users/v2/saveAdduser", "deviceId=phone&isGameDataChanged=True&gameData=%7").Status, 400);
    EXPECT_EQ(phone.Post("/auth/v2/login", R"({"deviceId":"phone","loginType":"root"})").Status, 400);
    EXPECT_EQ(phone.Post("/puzzle-history/save/v2", R"({"puzzleHistories":[{"BundleName":"a"},{}]})").Status, 400);
    EXPECT_EQ(phone.Post("/puzzle-history/get", R"({"puzzles":[{"BundleName":"a"}]})").Document()["data"].Count(), 0)
        << "a refused list leaves nothing behind";
    EXPECT_EQ(phone.Post("/users/v2/syncSave", std::string(9 << 20, ' ')).Status, 413);
    EXPECT_EQ(phone.Get("/nowhere").Status, 404);
    EXPECT_EQ(phone.Login()["gameData"], RecordAt(5));
}

TEST_F(ServerTest, KeepsHistoriesProfilesAndOffers) {
    Json record = RecordAt(5);
    record.Set("CurrentUserProfileInfo", Json::Object({{"AvatarID", "Avatar_03"}}));
    phone.Login(record);
    EXPECT_EQ(phone.Get("/users/v2/userProfile").Document()["data"]["UserProfileInfo"]["AvatarID"].AsText(), "Avatar_03");

    phone.Post("/puzzle-history/save/v2", R"({"puzzleHistories":[{"BundleName":"a","AttemptNumber":1},{"BundleName":"b"}]})");
    phone.Post("/puzzle-history/save/v2", R"({"puzzleHistories":[{"BundleName":"a","AttemptNumber":2}]})");
    EXPECT_EQ(phone.Post("/puzzle-history/get", R"({"puzzles":[{"BundleName":"c"},{"BundleName":"a"}]})").Document()["data"],
              Json::Parse(R"([{"BundleName":"a","AttemptNumber":2}])"));
    EXPECT_EQ(phone.Post("/stamp-history/save", R"({"stampHistories":[{"Id":"010"}]})").Status, 200);

    EXPECT_EQ(phone.Post("/users/v2/acknowledgeNoAdsOfferSeen", "{}").Status, 200);
    Json data = phone.Login();
    EXPECT_TRUE(data["hasSeenNoAdsOffer"].AsBool());
    EXPECT_FALSE(data["hasSeenDynamicVozudOffer"].AsBool());

    phone.Post("/users/v2/acknowledgeDynamicVozudOfferSeen", "{}");
    EXPECT_TRUE(phone.Login()["hasSeenDynamicVozudOffer"].AsBool());
    server->PushOffer("phone");
    EXPECT_FALSE(phone.Login()["hasSeenDynamicVozudOffer"].AsBool());
}

TEST_F(ServerTest, HandsOutTheEventsOfTheRemoteConfig) {
    Json config = Backend::ReadContent("ABTestDefaults/remote_config.json");
    ASSERT_GT(config["EventsV2"].Count(), 0);
    const Json& event = config["EventsV2"][0];
    Json wanted = Json::Object({{"id", event["Id"]}, {"version", event["Version"]}});
    Json unknown = Json::Object({{"id", "999"}, {"version", 1}});
    auto ask = [&](std::vector<Json> events) {
        return phone.Get("/event", Json::Object({{"events", Json::List(std::move(events))}}).Text()).Document()["data"];
    };
    EXPECT_EQ(ask({unknown, wanted}), Json::List({event}));
    EXPECT_EQ(ask({}).Count(), 0);
}

// As older versions of the game do, which remember a gift only until it is acknowledged
TEST_F(ServerTest, OffersAGiftUntilItIsCollected) {
    phone.Login(RecordAt(5));
    Json gift = Json::Parse(
        R"({"Id":"g1","IsRewardCollected":false,"Header":"Sorry!","Description":"","Rewards":[{"rewardName":"coins","rewardQuantity":500}]})");
    server->Give("phone", gift);
    EXPECT_EQ(phone.Login()["rewardGrant"], Json::List({gift}));
    EXPECT_EQ(phone.Post("/users/v2/acknowledgeReward", R"({"rewardId":"g1","gameData":"{}"})").Status, 200);
    EXPECT_EQ(phone.Login()["rewardGrant"].Count(), 0);
}

// Whoever collects it may be gone before the next save.
TEST_F(ServerTest, ACollectedGiftIsInTheRecordWithWhichAnotherDeviceGoesOn) {
    const auto recordWith = [](int level, const char* gift) {
        Json record = RecordAt(level);
        record.Find("ConstantData")->Set("UnacknowledgedGifts", Json::List({gift}));
        return record;
    };
    const auto collect = [](const GameClient& device, const char* gift, const Json& record) {
        return device.Post("/users/v2/acknowledgeReward", Json::Object({{"rewardId", gift}, {"gameData", record.Text()}})).Status;
    };
    phone.Login(RecordAt(5));
    for (const char* gift : {"g1", "g2"}) server->Give("phone", Json::Object({{"Id", gift}}));
    phone.Login(nullptr, "gmail", "ann");
    tablet.Login(nullptr, "gmail", "ann");
    EXPECT_EQ(collect(phone, "g1", recordWith(5, "g1")), 200);
    EXPECT_EQ(tablet.Login(nullptr, "gmail", "ann")["gameData"], recordWith(5, "g1"));

    ASSERT_EQ(tablet.SavePatch(2, RecordAt(6)).Status, 200);
    EXPECT_EQ(collect(phone, "g2", recordWith(5, "g2")), 409);
    EXPECT_EQ(tablet.Login(nullptr, "gmail", "ann")["rewardGrant"].Count(), 1) << "the phone's record will be replaced";
}

// It goes to the record that lacks it: which one that is, the game alone can tell.
TEST_F(ServerTest, ACollectedGiftIsKeptForARecordThatHasNotHadIt) {
    phone.Login(RecordAt(5));
    phone.Login(nullptr, "gmail", "ann");
    server->Give("phone", Json::Object({{"Id", "g1"}, {"IsRewardCollected", false}}));
    Json record = RecordAt(5);
    for (const char* list : {"CollectedGifts", "UnacknowledgedGifts"}) record.Find("ConstantData")->Set(list, Json::List({"g1"}));
    const Json collected = Json::Object({{"rewardId", "g1"}, {"gameData", record.Text()}});
    EXPECT_EQ(phone.Post("/users/v2/acknowledgeReward", collected).Status, 200);
    EXPECT_EQ(tablet.Login(nullptr, "gmail", "ann")["rewardGrant"],
              Json::List({Json::Object({{"Id", "g1"}, {"IsRewardCollected", true}, {"IsForEachRecord", true}})}));
}

TEST_F(ServerTest, MisbehavesAsTold) {
    server->Misbehave({.Times = 2, .Status = 503});
    server->Misbehave({.Nonsense = true});
    server->Misbehave({.Path = "/event/get-current-time", .Connection = Server::Cut::During});
    server->Misbehave({.Connection = Server::Cut::Before});
    EXPECT_EQ(phone.Get("/").Status, 503);
    EXPECT_EQ(phone.Get("/").Status, 503);
    auto nonsense = phone.Get("/");
    EXPECT_EQ(nonsense.Status, 200);
    EXPECT_THROW(nonsense.Document(), BadJson);
    EXPECT_EQ(phone.Get("/").Status, 0) << "the time's trouble is not for this one";
    EXPECT_EQ(phone.Get("/event/get-current-time").Status, 0);
    EXPECT_EQ(phone.Get("/event/get-current-time").Status, 200);
}

TEST_F(ServerTest, TheServicesTakeOnlyTheAppsKeysAndTheirOwnLatestTokens) {
    const struct {
        const char *signIn, *under, *call, *body;
    } services[] = {{"/analytics/user/initialize", "data", "/analytics/event/add-v2", R"({"batchId": "b", "events": []})"},
                    {"/experiments/auth/signIn", "authData", "/experiments/user/setUId", R"({"uId": "ANNA"})"}};
    phone.Login();
    std::vector<std::string> foreign = {"", "Bearer ", "Bearer guess", "Bearer " + phone.Token};
    for (const auto& [signIn, under, call, body] : services) {
        Json request = Json::Object({{"clientAppId", Backend::Setting("ab_test_app_id")}, {"iid", "made up"}});
        EXPECT_EQ(phone.Post(signIn, request).Status, 403) << signIn;
        request.Set("clientId", Backend::Setting("ab_test_client_id"));
        const Json first = phone.Post(signIn, request).Document()[under];
        EXPECT_NE(first["iId"], "made up");
        request.Set("iid", first["iId"]);
        request.Set("hasServerSetIId", true);
        const Json second = phone.Post(signIn, request).Document()[under];
        EXPECT_EQ(second["iId"], first["iId"]);

        foreign.push_back("Bearer " + first["token"].AsText());
        for (const std::string& token : foreign) {
            phone.Token = token;
            EXPECT_EQ(phone.Post(call, body).Status, 401) << call << " " << token;
        }
        phone.Token = "Bearer " + second["token"].AsText();
        EXPECT_EQ(phone.Post(call, body).Status, 200) << call;
        foreign.push_back(phone.Token);
    }
}
