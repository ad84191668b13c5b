#include <fmt/format.h>

#include "backend/MergePatch.h"
#include "game/events/EventHelper.h"
#include "game/events/EventKind.h"
#include "game/events/EventManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/skydash/SkyDashEvent.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/Files.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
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
void MistypeStart(Server& server) { ChangeChallenge(server, R"({"StartTime": "8:00"})"); }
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

// With the length of each ladder as it is played
std::string Ladders() {
    const EventManager& events = *EventManager::Instance;
    const auto topBar = events.GetProgressBarEvent().As<Zadivavor::Event>();
    const auto dash = events.GetSkyDashEvent();
    const auto pass = events.GetMonthlyPassEvent();
    return fmt::format("top bar {}, sky dash {}, pass {}", topBar ? topBar->GetMilestonesCount() : 0,
                       dash ? dash->GetMilestonesCount() : 0, pass ? pass->GetVIPMilestones().Count() : 0);
}

// Its first three steps, still as the same version
void Shorten(Server& server, const std::string& slug, std::initializer_list<const char*> ladders) {
    const Json shipped = Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/" + slug + "_control"));
    Json patch = Json::Object();
    for (const char* ladder : ladders) {
        const std::vector<Json>& steps = shipped[ladder].Items();
        patch.Set(ladder, Json::List({steps.at(0), steps.at(1), steps.at(2)}));
    }
    server.PatchPayload(slug, patch);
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
        Problems::Expect("EventManager.CalculateHoursSinceLastOccurrence");  // of what is served with the unreadable start
        GetParam().make(game.Backend());
        const Challenger me(game);
        StartAgain(me, Monday.AddDays(2));
        EXPECT_EQ(TotalTrophies(), 501);
        EXPECT_TRUE(game.Sees("VozudChallengeIcon/RankText")) << game.Seen();
        me.Win(1);
        EXPECT_EQ(TotalTrophies(), 502);
    });
    Game::Live([](Game& game) {
        Problems::Expect("EventManager.CalculateHoursSinceLastOccurrence");
        Problems::Expect("EventManager.FetchAndPrepareEvents");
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
                                         ChallengeChange{"WithAnUnreadableStart", MistypeStart, "none"},
                                         ChallengeChange{"ChangedOver", ChangeOver, "005"}),
                         [](const auto& test) { return test.param.name; });

TEST(KeptRuns, GoOnByTheLadderWithWhichTheyBegan) {
    Game::Live([](Game& game) {
        Device::SetClock(Monday);
        Words::OnlyEvents(game.Backend(), "topbar sky_dash monthly_pass_v2");
        const Visitor me{game};
        me.Await(Words::BecomePlayer(45));
        me.ComeHome();
        me.Rest();
        EXPECT_EQ(Ladders(), "top bar 25, sky dash 10, pass 30");
        SkyDashEventUserProgress& dash = *EventManager::AllProgress().SkyDash;
        EXPECT_TRUE(dash.IsEventStarted);
        dash.CurrentMilestoneIndex = dash.LastViewedMilestone = 7;
        EventManager::AllProgress().ZuziruzUzazu->CurrentMilestoneOrder = 5;
        ServerConfig::Instance->SaveLocalData();
    });
    for (const bool isAnotherPhone : {false, true})
        Game::Live([&](Game& game) {
            Shorten(game.Backend(), "sky_dash", {"Milestones", "XLMilestones"});
            Shorten(game.Backend(), "monthly_pass_v2", {"MilestonesV2", "VIPMilestonesV2"});
            Shorten(game.Backend(), "zuziruz_uzazu_v3", {"MilestonesV2"});
            if (isAnotherPhone) EventHelper::DeleteEventsFile(Constants::File::GetFilePath(Constants::File::EventsPath));
            const Challenger me(game);
            StartAgain(me, Monday.AddDays(1));
            EXPECT_EQ(Ladders(), isAnotherPhone ? "top bar 3, sky dash 3, pass 3" : "top bar 25, sky dash 10, pass 30");
            EXPECT_TRUE(game.Sees("EventUI")) << "it is hidden for the rest of the week";
            game.Tap("SkyDashIcon/Button");
            game.Pass(2);
            game.Tap("SkyDashEventPopup/CloseBtn");
            me.Rest();
        });
}

// Also by a definition that its preparation has made longer on the device
TEST(KeptRuns, AreMendedWithoutANewVersion) {
    Game::Live([](Game& game) {
        const Challenger me(game, Challenger::Second);
        me.Win(1);
        EventManager::Instance->KeepDefinitions();
        ServerConfig::Instance->SaveLocalData();
        game.Pass(0.1);
    });
    Game::Live([](Game& game) {
        const Json mend = Json::Parse(R"({"IntroPriorityScore": 77})");
        for (const EventKind& kind : EventKinds)
            if (const std::string id = kind.Id; id != "002" && id != "010") game.Backend().PatchPayload(kind.Slug, mend);
        std::vector<Json> both = EventsOfRemoteConfig();
        for (Json& event : both) ApplyMergePatch(event, mend);
        Serve(game.Backend(), std::move(both));
        const Challenger me(game);
        StartAgain(me, Monday.AddDays(2));
        for (const Shared<IEvent>& event : EventManager::Instance->AllEvents)
            EXPECT_EQ(event->IntroPriorityScore, 77) << event->Id;
    });
}
