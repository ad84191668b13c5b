#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Problem.h"
#include "game/foundation/Extends.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/Launch.h"
#include "game/playerdata/PaidOrders.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerRequests.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/sync/SyncSnapshotStore.h"
#include "tests/game/playerdata/StartTest.h"

using namespace Dozarodev::Sync;

class ServerConfigLoginTest : public StartTest {
protected:
    static void WriteSave(int level, int coins) {
        auto record = SavedRecord::New();
        record->ConstantData->CurrentLevelIndex = level;
        record->ConstantData->TotolCoins = coins;
        FileHandler::SaveToJSON(*record, "ServerData", "ServerData");
    }
    static Json Answer(Json data) { return Json::Object({{"status", "Success"}, {"data", std::move(data)}}); }
    static Json Record(int level, int coins) {
        auto record = SavedRecord::New();
        record->ConstantData->CurrentLevelIndex = level;
        record->ConstantData->TotolCoins = coins;
        return ToDocument(*record);
    }
    // The server says this to every login.
    static void AnswerLogins(int status, std::string body) {
        Http::AnswerWith([=](const HttpRequest& request) -> std::optional<Http::Reply> {
            if (!request.Url.ends_with("/auth/v2/login")) return {};
            HttpAnswer answer{
                .Result = status < 400 ? HttpResult::Success : HttpResult::HttpError, .Status = status, .Text = body};
            return Http::Reply{answer};
        });
    }
};

TEST_F(ServerConfigLoginTest, WhoeverGotFurtherGoesOn) {
    constexpr int none = -1, device = 1, server = 2;
    struct Case {
        int local, remote, version, known, winner, baseline;
    } cases[] = {
        {none, 5, 7, none, server, 7},                              // a new device
        {9, 5, 7, none, device, 7},                                 // the next save tells the server what it lacks
        {9, 5, 7, 7, device, 7},       {5, 5, none, 7, device, 7},  // the server doesn't tell its version
        {5, 5, 7, none, device, 7},    {5, 5, 7, 7, device, 7},    {5, 5, 8, 7, server, 8},  // another device played meanwhile
        {5, 9, 8, 7, server, 8},       {5, 9, none, 7, server, 7},
    };
    Open();
    for (const Case& one : cases) {
        SCOPED_TRACE(testing::PrintToString(std::vector{one.local, one.remote, one.version, one.known}));
        Files::DeleteFolder("ServerData");
        Player().ClearSyncBaseline();
        if (one.local != none) WriteSave(one.local, device);
        if (one.known != none) SyncSnapshotStore::Save(Record(1, 0), one.known);
        Json data = Json::Object({{"gameData", Record(one.remote, server)}});
        if (one.version != none) data.Set("dataVersion", one.version);
        Player().ReceiveData(Answer(data));
        EXPECT_EQ(Constant().TotolCoins, one.winner);
        auto snapshot = SyncSnapshotStore::Load();
        EXPECT_EQ(snapshot ? snapshot->Version : none, one.baseline);
        // Ended right now, the next login with the same server decides alike.
        Player().ReceiveData(Answer(data));
        EXPECT_EQ(Constant().TotolCoins, one.winner) << "after a restart";
    }
    EXPECT_EQ(Reported("dev_event", "SaveSyncArbitration", "ServerWonEqualLevelVersionTieBreak"), 1);
}

TEST_F(ServerConfigLoginTest, WhatWasPaidForGoesOnWhicheverRecordWins) {
    Open();
    for (const int serverLevel : {5, 9}) {
        const auto local = SavedRecord::New(), remote = SavedRecord::New();
        local->ConstantData->CurrentLevelIndex = 7;
        remote->ConstantData->CurrentLevelIndex = serverLevel;
        PaidOrders::Add(*local, {"both", 1, "coins"});
        PaidOrders::Add(*remote, {"both", 1, "coins"});
        PaidOrders::Add(serverLevel < 7 ? *remote : *local, {"one", 2, "pack"});
        FileHandler::SaveToJSON(*local, "ServerData", "ServerData");
        for (int start = 0; start < 3; ++start) {  // ended before anything was sent
            Player().ReceiveData(Answer(Json::Object({{"gameData", ToDocument(*remote)}, {"dataVersion", 7}})));
            ASSERT_EQ(Constant().PendingPurchasePack.Count(), 1) << "at the server's level " << serverLevel;
            EXPECT_EQ(Constant().PendingPurchasePack[0]->id, "pack");
        }
    }
}

TEST_F(ServerConfigLoginTest, AnotherAccountsRecordIsNoneOfThisOnes) {
    using ServerDataConfig::LoginType;
    Open();
    // A guest who moved to a new phone keeps the save that came along. After a sign-in that ended halfway, it is the guest's.
    for (const auto& [login, level] : {std::pair(LoginType::Guest, 30), std::pair(LoginType::Google, 5)}) {
        WriteSave(30, 1);
        SyncSnapshotStore::Save(Record(30, 1), 7);
        Preferences::SetText("user_unique_id", "ANN");
        Player().LoginData.LoginMedium = login;
        for (int start = 0; start < 2; ++start) {  // the second ends before anything was sent
            Player().ReceiveData(Answer(Json::Object({{"uniqueId", "BOB"}, {"gameData", Record(5, 2)}, {"dataVersion", 7}})));
            EXPECT_EQ(Constant().CurrentLevelIndex, level);
            int version;
            EXPECT_EQ(SyncSnapshotStore::LoadSnapshotJObject(version), Record(5, 2)) << "the next save builds on it";
        }
    }
}

TEST_F(ServerConfigLoginTest, AGuestKeepsTheirGameWhenTheServerHasNone) {
    WriteSave(42, 777);
    Preferences::SetInt("user_data_store_once", 1);
    Open();
    AnswerLogins(200, Backend::Enciphered(Answer(Json::Object({{"token", "t"}, {"gameData", Json::Object()}})).Text()));
    EXPECT_EQ(LogIn(), "");
    EXPECT_EQ(Constant().CurrentLevelIndex, 42);
    EXPECT_EQ(Constant().TotolCoins, 777);
    EXPECT_EQ(Preferences::GetInt("user_data_need_to_upload_on_server"), 1);
    DateTime before = GameClock::UtcNow();
    Pass(4.1);
    EXPECT_GE((GameClock::UtcNow() - before).Seconds(), 3) << "time goes on";
    Player().SaveLocalData();
    EXPECT_EQ(SavedRecord::ReadLocal()->ConstantData->CurrentLevelIndex, 42);
}

TEST_F(ServerConfigLoginTest, ANewPlayerStartsAndIsKnownFromThenOn) {
    Begin();
    EXPECT_EQ(Constant().CurrentLevelIndex, 1);
    EXPECT_EQ(Constant().TotolCoins, Config().ConstantData->InitialCoins);
    EXPECT_FALSE(Player().IsLoginFailed());
    const std::string id = Preferences::GetText("user_unique_id");
    EXPECT_NE(id, "");
    Constant().CurrentLevelIndex = 8;
    Player().SaveGlobalData();
    FinishSaves();
    Kill();

    // A new phone in the old one's name: nothing of the game is left.
    Preferences::DeleteAll();
    Files::DeleteFolder("");
    Begin();
    EXPECT_EQ(Constant().CurrentLevelIndex, 8);
    EXPECT_EQ(Preferences::GetText("user_unique_id"), id);
}

TEST_F(ServerConfigLoginTest, WithoutTheServerTheGameGoesOnFromTheDevice) {
    Begin();
    Constant().CurrentLevelIndex = 30;
    Player().SaveLocalData();
    Kill();
    Begin(false);
    EXPECT_EQ(Constant().CurrentLevelIndex, 30);
    EXPECT_TRUE(Player().IsLoginFailed());
    Kill();
    server.Stop();  // the device has a connection, but the server is gone
    Begin();
    EXPECT_EQ(Constant().CurrentLevelIndex, 30);
    EXPECT_TRUE(Player().IsLoginFailed());
}

TEST_F(ServerConfigLoginTest, WhateverAnswersTheGameGoesOnFromTheDevice) {
    Problems::Expect("Exception: Decrypt");
    Problems::Expect("ServerConfig.ReadAnswer");
    const std::string refusal = Backend::Enciphered(R"({"status":"Error"})");
    const std::pair<int, std::string> answers[] = {
        {200, ""},
        {200, "<html>Please sign in to the hotel's network</html>"},
        {200, R"({"status":"Success","data":{}})"},  // not enciphered
        {200, Backend::Enciphered("no JSON at all")},
        {200, Backend::Enciphered(R"([1,2])")},
        {200, refusal},
        {200, refusal.substr(0, refusal.size() / 2)},
        {401, ""},
        {409, "{}"},
        {500, "oh"},
        {503, ""},
    };
    Begin();
    Constant().CurrentLevelIndex = 30;
    Player().SaveLocalData();
    for (const auto& [status, body] : answers) {
        Kill();
        AnswerLogins(status, body);
        Begin();
        EXPECT_EQ(Constant().CurrentLevelIndex, 30) << status << " " << body;
        EXPECT_TRUE(Player().IsLoginFailed());
    }
    // A first launch has nothing to go on with.
    Kill();
    Open();
    Launch::Current.isFirstOpen = true;
    EXPECT_NE(LogIn(), "");
    EXPECT_FALSE(Launch::Current.CanStartPlay);
}

TEST_F(ServerConfigLoginTest, AServersDamagedRecordDoesntReplaceTheDevices) {
    Problems::Expect("ServerConfig.ReceiveData");
    Problems::Expect("SavedRecord");
    WriteSave(42, 777);
    Preferences::SetInt("user_data_store_once", 1);
    for (Json record : {Json(nullptr), Json("text"), Json::Object({{"ConstantData", 5}}), Json::List({1, 2})}) {
        Open();
        AnswerLogins(200, Backend::Enciphered(Answer(Json::Object({{"gameData", record}, {"dataVersion", 90}})).Text()));
        EXPECT_EQ(LogIn(), "");
        EXPECT_EQ(Constant().TotolCoins, 777) << record.Text();
        Kill();
    }
    // Its sections may be damaged: then they begin anew.
    Json record = Record(50, 888);
    record.Set("SpinData", 5);
    record.Set("Area", "none");
    Open();
    AnswerLogins(200, Backend::Enciphered(Answer(Json::Object({{"gameData", record}})).Text()));
    EXPECT_EQ(LogIn(), "");
    EXPECT_EQ(Constant().TotolCoins, 888);
    EXPECT_EQ(Player().ServerData->SpinData->FreeSpinLostTimes, "None");
    EXPECT_EQ(Player().ServerData->Area->AreaProgressData->TotalLoadedObjects, 0);
}

TEST_F(ServerConfigLoginTest, NoFlippedBitReadsAsAnotherRecord) {
    Begin();
    const std::string good = FromBase64(*Files::Read(SavePath()));
    for (size_t at = 0; at < good.size(); ++at) {
        std::string damaged = good;
        damaged[at] ^= 1 << at % 8;
        EXPECT_ANY_THROW(Json::Parse(Extends::Decipher(ToBase64(damaged)))) << "byte " << at;
    }
}

TEST_F(ServerConfigLoginTest, ADamagedSaveGivesTheLastGoodOne) {
    Problems::Expect("its last good copy is used");
    Problems::Expect("SavedRecord");
    Begin();
    Constant().CurrentLevelIndex = 30;
    Player().SaveLocalData();
    Files::Flush();
    Constant().CurrentLevelIndex = 31;
    Player().SaveLocalData();
    const std::string good = *Files::Read(SavePath());
    server.Stop();
    for (const std::string& damaged : {std::string(), std::string("{}"), good.substr(0, 1000), Extends::Encrypt("{}"),
                                       Extends::Encrypt(R"({"ConstantData":{"CurrentLevelIndex":"far"}})")}) {
        Kill();
        std::ofstream(SavePath(), std::ios::trunc) << damaged;
        const std::string copy = *Files::Read(SavePath() + "~");
        Begin(false);
        EXPECT_EQ(Constant().CurrentLevelIndex, 30) << damaged.substr(0, 40);
        std::ofstream(SavePath() + "~", std::ios::trunc) << copy;
    }
    // With neither of them there is still a game, and the server's record wins as soon as it is reached.
    Kill();
    std::ofstream(SavePath(), std::ios::trunc) << "x";
    std::ofstream(SavePath() + "~", std::ios::trunc) << "x";
    Begin(false);
    EXPECT_EQ(Constant().CurrentLevelIndex, 1);
}

TEST_F(ServerConfigLoginTest, ALostPreferenceCostsNoSave) {
    Begin();
    Constant().CurrentLevelIndex = 30;
    Player().SaveLocalData();
    Files::Write("ABTestData/old", "what an older install left");
    Kill();
    Preferences::Delete("user_data_store_once");
    Begin(false);
    EXPECT_EQ(Constant().CurrentLevelIndex, 30);
    EXPECT_FALSE(Files::Exists("ABTestData/old"));
}

TEST_F(ServerConfigLoginTest, ADeletedAccountLeavesNothingBehind) {
    Problems::Expect("Finally: ProcessConfig");
    Problems::Expect("A task of SplashScreen");
    Begin();
    Constant().CurrentLevelIndex = 30;
    Player().SignIn(ServerDataConfig::LoginType::Google, "Ann", "https://pictures/ann", "77");
    Player().SaveGlobalData();
    FinishSaves();
    bool isDeleted = false;
    auto remove = [](bool* result) -> Task<> { *result = co_await ServerConfig::Instance->DeleteAccountV2("ann@example.com"); };
    SceneObject::Create("Process")->Add<ProcessConfig>();
    Finish(::Start(remove(&isDeleted)));
    EXPECT_TRUE(isDeleted);
    Kill();

    // The server tells a device that was ended before it cleared itself.
    Open();
    LogIn();
    EXPECT_TRUE(Launch::Current.isUserDeleted);
    server.Misbehave({.Status = 503});
    EXPECT_NE(LogIn(), "");  // the start-up runs again, and asks for the network as on a first launch
    EXPECT_EQ(LogIn(), "");
    EXPECT_FALSE(Launch::Current.isUserDeleted);
    EXPECT_EQ(Constant().CurrentLevelIndex, 1);
    EXPECT_EQ(ServerDataConfig::GetLoginMode(), ServerDataConfig::LoginType::Guest);
    Kill();
    Begin();
    EXPECT_EQ(Constant().CurrentLevelIndex, 1);
}

TEST_F(ServerConfigLoginTest, TakesWhatTheServerKnowsOfTheAccount) {
    Open();
    std::vector<std::string> asked;
    Http::AnswerWith([&](const HttpRequest& request) -> std::optional<Http::Reply> {
        asked.push_back(request.Url.substr(request.Url.rfind('/')));
        return {};
    });
    auto receive = [&](const char* data) {
        asked.clear();
        Player().ReceiveData(Answer(Json::Parse(data)));
        Pass(0.1);
    };
    receive(R"({"baseAppVersion":"1.70","hasSeenNoAdsOffer":true,"userName":"\"Jo\"","isNewUser":true,
                "rewardGrant":[{"Id":"g1","Rewards":[{"rewardName":"coins","rewardQuantity":500}]}]})");
    EXPECT_EQ(std::count(asked.begin(), asked.end(), "/addDeviceId"), 1)
        << "an account from before 1.71 is known by its device now";
    EXPECT_TRUE(Player().HasSeenNoAdsOffer);
    EXPECT_EQ(Player().LoginData.Name, "Jo");
    EXPECT_EQ(Preferences::GetInt("is_campaign_name_validation_pending"), 1);
    ASSERT_EQ(Player().RewardGrant.Count(), 1);
    EXPECT_EQ(Player().RewardGrant[0]->Rewards[0].rewardQuantity, 500);
    receive(R"({"baseAppVersion":"1.71","rewardGrant":null})");
    EXPECT_EQ(std::count(asked.begin(), asked.end(), "/addDeviceId"), 0);
    EXPECT_EQ(Player().RewardGrant.Count(), 1);
    receive(R"({"baseAppVersion":"1"})");
    EXPECT_EQ(std::count(asked.begin(), asked.end(), "/addDeviceId"), 0) << "that is no version";
}

TEST_F(ServerConfigLoginTest, SaysWhoPlaysAndWhatTheyHave) {
    WriteSave(42, 777);
    Preferences::SetInt("user_data_store_once", 1);
    Preferences::SetText("user_login_credentials_data", R"({"LoginMedium":3,"Name":"Ann","LoginID":"a b"})");
    Open();
    Json body;
    Http::AnswerWith([&](const HttpRequest& request) -> std::optional<Http::Reply> {
        if (request.Url.ends_with("/auth/v2/login")) body = Json::Parse(request.Body);
        return {};
    });
    LogIn();
    const Json record = Json::Parse(body["gameData"].AsText());
    EXPECT_EQ(record["ConstantData"]["TotolCoins"].AsInt(), 777) << "not a new player's";
    body.Remove("gameData");
    EXPECT_EQ(body, Json::Object({{"deviceId", Device::Facts().Id},
                                  {"loginType", "apple"},
                                  {"gid", ""},
                                  {"fbid", ""},
                                  {"appleid", "a b"},
                                  {"isGameDataChanged", "True"}}));
    const auto form = Player().CreateForm(ServerDataConfig::LoginType::Apple, "a b", false, "");
    EXPECT_EQ(ServerConfig::FormRequest("", form, 0).Body, "deviceId=" + Device::Facts().Id + "&appleid=a%20b&loginType=apple");
    EXPECT_EQ(ToJson(AcknowledgeOfferSeenRequest()), "{}");
}

TEST_F(ServerConfigLoginTest, TheGameStartsAgainForAnotherAccount) {
    Begin();
    Constant().CurrentLevelIndex = 30;
    Http::AnswerWith([](const HttpRequest&) { return Http::Reply{{.Status = 200, .Text = "{}"}, 3}; });
    Player().SaveGlobalData();
    // Back at the first scene with that save still on its way: what lives as long as the app is partly new.
    SceneObject::Destroy(*ServerConfig::Instance);
    SceneObject::Create("SignIn")->Add<ServerConfig>();
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    Player().SaveGlobalData();
    Launch::Current.IsDataFetchMandatory = false;
    EXPECT_EQ(LogIn(), "");
    EXPECT_EQ(Constant().CurrentLevelIndex, 30);

    // The same with everything in place.
    Player().SaveGlobalData();
    Constant().TotolCoins = 55;
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    EXPECT_EQ(LogIn(), "");
    EXPECT_EQ(Constant().CurrentLevelIndex, 30);
}
