#include "backend/MergePatch.h"
#include "game/foundation/FileHandler.h"
#include "game/rewards/RewardKind.h"
#include "tests/game/events/Challenger.h"
#include "tests/game/experiments/Configured.h"

// Designers change an event while players are in it.

namespace {

std::vector<Json> EventsOfRemoteConfig() {
    return Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/remote_config"))["EventsV2"].Items();
}

void Serve(Server& server, std::vector<Json> events) {
    server.PatchPayload("remote_config_v3", Json::Parse(R"({"EventsV2": )" + Json::List(std::move(events)).Text() + "}"));
}

// Of two: the challenge, and the stamps
void ChangeChallenge(Server& server, const char* patch) {
    std::vector<Json> events = EventsOfRemoteConfig();
    ApplyMergePatch(events[0], Json::Parse(patch));
    *events[1].Find("IsEnabled") = false;
    Serve(server, std::move(events));
}
void SwitchOff(Server& server) { ChangeChallenge(server, R"({"IsEnabled": false, "IsEventReward": false})"); }
void RaiseLevel(Server& server) { ChangeChallenge(server, R"({"LevelStart": 99})"); }
void LeaveOut(Server& server) { Serve(server, {}); }
void ChangeOver(Server& server) {
    Json newer = EventsOfRemoteConfig()[0];
    newer.Set("Id", "005");
    server.PatchPayload("vozud_challenge_v2", newer);
    SwitchOff(server);
}

void StartAgain(const Challenger& me, DateTime time) {
    Device::SetClock(time);
    Configured::InstallVersion("99.0.0");  // so that it fetches all anew
    EXPECT_TRUE(me.game.Until([] { return Controller::Instance && !ProcessConfig::Instance->IsSceneUpdating; }, 60));
    me.Rest();
}

struct ChallengeChange {
    const char* name;
    void (*make)(Server& server);
    const char* next;  // what the player meets afterwards
};
struct ChangedChallenge : testing::TestWithParam<ChallengeChange> {};

const DateTime Monday(2027, 3, 1, 10, 0, 0, DateTime::Kind::Utc);

}

TEST_P(ChangedChallenge, IsPlayedOnAndPaysWhoIsInIt) {
    Game::Live([](Game& game) {
        const Challenger me(game, Challenger::Second);
        me.Win(1), me.Win(500);
        ServerConfig::Instance->SaveLocalData();
    });
    Game::Live([](Game& game) {
        GetParam().make(game.Backend());
        const Challenger me(game);
        StartAgain(me, Monday.AddDays(2));
        EXPECT_EQ(TotalTrophies(), 501);
        EXPECT_TRUE(game.Sees("VozudChallengeIcon/RankText")) << game.Seen();
        me.Win(1);
        EXPECT_EQ(TotalTrophies(), 502);
    });
    Game::Live([](Game& game) {
        const Challenger me(game);
        StartAgain(me, Monday.AddDays(8));
        const int coins = RewardKind::Of("coins").Balance();
        me.OpenBoard();
        game.Tap("LeaderBoard/ClaimBtn");
        me.Rest();
        EXPECT_GE(RewardKind::Of("coins").Balance(), coins + 2000) << "the first two get as much";
        me.ComeHome();
        me.Rest();
        me.Win(1);
        EXPECT_EQ(RunningProgress() ? RunningProgress()->Id : "none", GetParam().next);
    });
}
INSTANTIATE_TEST_SUITE_P(, ChangedChallenge,
                         testing::Values(ChallengeChange{"SwitchedOff", SwitchOff, "none"},
                                         ChallengeChange{"ForALaterLevel", RaiseLevel, "none"},
                                         ChallengeChange{"LeftOut", LeaveOut, "none"},
                                         ChallengeChange{"ChangedOver", ChangeOver, "005"}),
                         [](const auto& test) { return test.param.name; });
