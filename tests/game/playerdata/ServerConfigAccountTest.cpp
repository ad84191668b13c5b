#include "engine/data/Problem.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "tests/game/playerdata/StartTest.h"

class ServerConfigAccountTest : public StartTest {
protected:
    ServerConfigAccountTest() { Begin(); }

    static bool Ask(Task<bool> question) {
        bool answer = false;
        auto note = [](Task<bool> task, bool* to) -> Task<> { *to = co_await std::move(task); };
        Finish(::Start(note(std::move(question), &answer)));
        return answer;
    }
    static auto Puzzles() {
        auto puzzle = MakeShared<JigsawPuzzleEventUserProgress>();
        puzzle->BundleName = "lighthouse";
        return List<Shared<JigsawPuzzleEventUserProgress>>{puzzle};
    }
    static auto Stamps() {
        return List<Shared<StampCollectionEventUserProgress>>{MakeShared<StampCollectionEventUserProgress>()};
    }
};

TEST_F(ServerConfigAccountTest, AHistoryCountsAsStoredWhenTheServerSaysSo) {
    Problems::Expect("ServerConfig.DeleteAccountV2");
    Problems::Expect("ServerConfig.SavePuzzleHistory");
    Problems::Expect("ServerConfig.SaveStampHistory");
    EXPECT_TRUE(Ask(Player().SavePuzzleHistory(Puzzles())));
    EXPECT_TRUE(Ask(Player().SaveStampHistory(Stamps())));
    for (const char* answer : {R"({"status":"Error","message":"try later"})", "<html>", "", "[]"}) {
        Http::AnswerWith([=](const HttpRequest&) { return Http::Reply{{.Status = 200, .Text = answer}}; });
        EXPECT_FALSE(Ask(Player().SavePuzzleHistory(Puzzles()))) << answer;
        EXPECT_FALSE(Ask(Player().SaveStampHistory(Stamps()))) << answer;
        EXPECT_FALSE(Ask(Player().DeleteAccountV2("ann@example.com"))) << answer;
    }
    EXPECT_EQ(Preferences::GetInt("isDeleteAccountReboot"), 0);

    NetworkData::SetIsOnline(false);
    Http::AnswerWith([](const HttpRequest& request) -> std::optional<Http::Reply> {
        ADD_FAILURE() << request.Url;
        return {};
    });
    EXPECT_FALSE(Ask(Player().SavePuzzleHistory(Puzzles())));
}

// Only where the server may have done it all the same, the next start has to ask.
TEST_F(ServerConfigAccountTest, ARefusedDeletionAsksForNoNetworkAtTheNextStart) {
    Problems::Expect("ServerConfig.DeleteAccountV2");
    const auto isNeeded = [this](Server::Trouble trouble) {
        trouble.Path = "/users/v2/delete-request-v2";
        server.Misbehave(trouble);
        EXPECT_FALSE(Ask(Player().DeleteAccountV2("ann@example.com")));
        return Preferences::GetInt("internetMandatoryOnNextLaunch") == 1;
    };
    EXPECT_TRUE(isNeeded({.Connection = Server::Cut::After}));
    EXPECT_FALSE(isNeeded({.Status = 503}));
}

TEST_F(ServerConfigAccountTest, ThePushTokenGoesToTheServerOnce) {
    int sent = 0;
    Http::AnswerWith([&](const HttpRequest& request) -> std::optional<Http::Reply> {
        sent += request.Url.ends_with("/saveFCMToken");
        return {};
    });
    server.Misbehave({.Path = "/users/v2/saveFCMToken", .Status = 503});
    FirebaseConfig::Instance->Init();
    Pass(1);
    EXPECT_EQ(sent, 1);
    EXPECT_EQ(Preferences::GetText("FCMToken"), "");
    Finish(::Start(Player().SaveFCMToken()));  // the next start
    EXPECT_EQ(sent, 2);
    EXPECT_EQ(Preferences::GetText("FCMToken"), FirebaseConfig::Instance->FCMToken);
    Finish(::Start(Player().SaveFCMToken()));
    EXPECT_EQ(sent, 2);
    EXPECT_EQ(Reported("dev_event", "splash_timing", "SaveFCMToken"), 3);
}

TEST_F(ServerConfigAccountTest, AResetMakesANewPlayerWithTheSameName) {
    Constant().CurrentLevelIndex = 50;
    Player().ServerData->UserProfileData->UserName = "Ann";
    Player().SaveGlobalData();
    FinishSaves();
    Player().ServerData->UserProfileData->UpdatedNamePostLogin = true;
    Player().ResetUser();
    EXPECT_FALSE(Player().ServerData->UserProfileData->UpdatedNamePostLogin);
    EXPECT_EQ(Constant().CurrentLevelIndex, 1);
    EXPECT_EQ(Constant().TotolCoins, Config().ConstantData->InitialCoins);
    EXPECT_EQ(Player().ServerData->UserProfileData->UserName, "Ann");
    EXPECT_FALSE(Files::Exists("ServerData/ServerData_Snapshot"));
}
