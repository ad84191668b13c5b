#include <fmt/format.h>

#include <set>

#include "backend/MergePatch.h"
#include "game/events/EventHelper.h"
#include "game/events/EventKind.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/skydash/SkyDashEvent.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/events/trainrace/TrainRaceEventUserProgress.h"
#include "game/events/trainrace/TrainRaceLogic.h"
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

Json Shipped(const std::string& slug) {
    return Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/" + slug + "_control"));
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
    const Json shipped = Shipped(slug);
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
        GetParam().make(game.Backend());
        const Challenger me(game);
        StartAgain(me, Monday.AddDays(2));
        EXPECT_EQ(TotalTrophies(), 501);
        EXPECT_TRUE(game.Sees("VozudChallengeIcon/RankText")) << game.Seen();
        me.Win(1);
        EXPECT_EQ(TotalTrophies(), 502);
    });
    Game::Live([](Game& game) {
        Problems::Expect("EventManager.CalculateHoursSinceLastOccurrence");  // of the next one, with the unreadable start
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

namespace {

// Wherever a member of this name stands in the definition, it has this value.
Json With(const char* member, const Json& value, const Json& definition) {
    if (definition.IsList()) {
        Json items = Json::List();
        for (const Json& item : definition.Items()) items.Add(With(member, value, item));
        return items;
    }
    Json changed = definition;
    for (const auto& [name, now] : definition.Members()) changed.Set(name, name == member ? value : With(member, value, now));
    return changed;
}

const DateTime Wednesday(2027, 3, 3, 7, 0, 0, DateTime::Kind::Utc);  // every weekly event runs

}

TEST(KeptRuns, PayWhatWasMendedWithoutANewVersion) {
    Game::Live([](Game& game) {
        Device::SetClock(Wednesday);
        const Visitor me{game};
        me.Await(Words::BecomePlayer(60));
        me.ComeHome();
        me.Rest();
        for (const Shared<IEvent>& event : EventManager::Instance->AllEvents) {
            event->SetUserProgress();
            if (!event->HasJoined()) event->BeginRun();
        }
        ServerConfig::Instance->SaveLocalData();
    });
    Game::Live([](Game& game) {
        constexpr auto quantity = "MilestoneRewardQuantity";
        for (const EventKind& kind : EventKinds)
            if (const std::string id = kind.Id; id != "002" && id != "010")
                game.Backend().PatchPayload(kind.Slug, With(quantity, 777, Shipped(kind.Slug)));
        Serve(game.Backend(), With(quantity, 777, Json::List(EventsOfRemoteConfig())).Items());
        const Challenger me(game);
        StartAgain(me, Wednesday.AddHours(0.5));
        std::set<std::string> mended;
        for (const Shared<IEvent>& event : EventManager::Instance->AllEvents)
            if (EventKinds.WithId(event->Id)->Write(event).Text().find(":777") != std::string::npos) mended.insert(event->Id);
        EXPECT_EQ(mended, std::set<std::string>({"003", "004", "006", "007", "008", "009", "010", "011", "013"}));
    });
}

// Also when the next one has come under the same version
TEST(KeptRuns, PayWhatTheyPromisedWhenTheyAreOver) {
    Game::Live([](Game& game) {
        Device::SetClock(DateTime(2027, 3, 31, 10, 0, 0, DateTime::Kind::Utc));
        Words::OnlyEvents(game.Backend(), "monthly_pass_v2");
        const Visitor me{game};
        me.Await(Words::BecomePlayer(60));
        me.ComeHome();
        me.Rest();
        MonthlyPassEventUserProgress& march = *EventManager::AllProgress().MonthlyPass;
        march.HasPurchasedPass = true;
        march.CurrentMilestoneOrder = 2;
        march.FreeRewardsStatus[0] = march.VIPRewardsStatus[0] = MilestoneRewardStatus::ACHIEVED;
        Challenger::Record().TotolCoins = 0;
        ServerConfig::Instance->SaveLocalData();
    });
    Game::Live([](Game& game) {
        constexpr auto slug = "monthly_pass_v2";
        game.Backend().PatchPayload(slug, With("MilestoneRewardQuantity", 777, Shipped(slug)));
        const Challenger me(game);
        StartAgain(me, DateTime(2027, 4, 1, 10, 0, 0, DateTime::Kind::Utc));
        EXPECT_EQ(RewardKind::Of("coins").Balance(), 200 + 1000);
        me.ComeHome();
        me.Rest();
        EXPECT_EQ(EventManager::Instance->GetMonthlyPassEvent()->GetFreeMilestones()[0].MilestoneRewardQuantity, 777);
    });
}

TEST(KeptRuns, AreNotMendedAtThePlayersCost) {
    using namespace TrainRaceLogic;
    Game::Live([](Game& game) {
        Device::SetClock(Wednesday);
        Words::OnlyEvents(game.Backend(), "sky_dash monthly_pass_v2 jigsaw_puzzle train_race");
        const Visitor me{game};
        me.Await(Words::BecomePlayer(60));
        me.ComeHome();
        me.Rest();
        EventSlots& runs = EventManager::AllProgress();
        runs.MonthlyPass->HasPurchasedPass = true;
        runs.SkyDash->CurrentMilestoneIndex = 10;
        runs.SkyDash->CurrentMilestoneRequirementAchieved = 5;
        EnterStage(0);
        runs.TrainRace->TicketsInStage = 5;
        ServerConfig::Instance->SaveLocalData();
    });
    Game::Live([](Game& game) {
        Server& server = game.Backend();
        std::vector<Json> steps = Shipped("sky_dash")["Milestones"].Items();
        steps.push_back(steps.back());
        server.PatchPayload("sky_dash", Json::Object({{"Milestones", Json::List(steps)}}));
        server.PatchPayload("monthly_pass_v2", Json::Parse(R"({"LevelStart": 70})"));
        server.PatchPayload("jigsaw_puzzle",
                            With("PieceRequirements", Json::Parse("[[1, 1], [1, 1]]"), Shipped("jigsaw_puzzle")));
        server.PatchPayload("train_race", With("TicketTarget", 4, Shipped("train_race")));
        const Challenger me(game);
        StartAgain(me, Wednesday.AddHours(0.5));
        const EventManager& events = *EventManager::Instance;
        EXPECT_TRUE(events.GetMonthlyPassEvent()) << "the pass is paid for";
        EXPECT_EQ(events.GetSkyDashEvent()->GetMilestonesCount(),
                  events.GetSkyDashEvent()->SkyDashProgress()->MilestoneRewardsStatus.Count());
        EXPECT_TRUE(PuzzleMatrixHelper::AreSameShape(events.GetJigsawPuzzleEvent()->GetCurrentPuzzlePieceRequirements(),
                                                     events.GetJigsawPuzzleEvent()->GetCurrentPuzzleProgress()))
            << "the uncovered pieces would be covered again";
        EXPECT_TRUE(IsRaceActive());
    });
}
