#include "backend/Server.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "game/events/EventManager.h"
#include "game/foundation/FileHandler.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "tests/game/events/Visitor.h"

// The challenge and the top bar run from Monday to Monday without a gap. Whoever sits in a level when a week ends sees its prize
// at home, but what they win from then on counts in the next.
struct NextWeek : testing::TestWithParam<const char*> {
    Game game;

    // The challenge has two forms, of which one is served.
    void Serve(const std::string& challenge) {
        Words::OnlyEvents(game.Backend(), challenge + " topbar");
        if (challenge == "vozud_challenge") return;
        Json newer = Json::Parse(FileHandler::ReadFileFromResources("ABTestDefaults/remote_config"))["EventsV2"].Items()[0];
        newer.Set("Id", "005");
        game.Backend().PatchPayload(challenge, newer);
    }
};
INSTANTIATE_TEST_SUITE_P(, NextWeek, testing::Values("vozud_challenge", "vozud_challenge_v2"),
                         [](const auto& test) { return std::string(test.param); });

TEST_P(NextWeek, CountsEveryWinAlsoWhenThePlayerNeverPauses) {
    Device::SetClock(DateTime(2027, 3, 14, 10, 0, 0, DateTime::Kind::Utc));  // a Sunday
    Serve(GetParam());
    const Visitor me{game};
    me.Await(Words::BecomePlayer(30));
    me.ComeHome();
    const auto win = [&] {
        const Running playing = Start(Words::Win(1));
        ASSERT_TRUE(game.Until([&] { return !playing; }, 1800)) << game.Seen();
    };
    const auto ladder = [] { return *EventManager::AllProgress().ZuziruzUzazu; };
    const auto cards = [&] { return std::pair(ladder().CurrentMilestoneOrder, ladder().MilestoneRequirementAchieved); };
    win();
    me.Await(Words::Enter());
    game.BeAway(24);
    for (auto before = std::pair(0, std::pair(1, 0)); const char* level : {"the first", "the second"}) {
        win();
        EXPECT_EQ(ladder().EventEndTimeInUTCString, "2027-03-22 08:00:00");
        EXPECT_GT(ServerDataConfig::TotalTrophies(), before.first) << level;
        EXPECT_GT(cards(), before.second) << level;
        before = {ServerDataConfig::TotalTrophies(), cards()};
        EXPECT_TRUE(EventManager::AllProgress().GetRunningVozudChallengeProgress()) << "else nobody is paid at its end";
    }
}
