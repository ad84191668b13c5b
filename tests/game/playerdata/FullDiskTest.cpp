#include "tests/FullDisk.h"

#include <fmt/format.h>

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardKind.h"
#include "tests/game/events/Visitor.h"

// The disk fills up while the player is at home, and they play on.

namespace {

std::string Possessions() {
    const ServerDataConfig::ConstantUpdatedData& player = *ServerDataConfig::Data()->ConstantData;
    std::string all = fmt::format("level {}, {} stars", player.CurrentLevelIndex, player.TotolStars);
    for (const RewardKind& kind : RewardKind::All())
        if (kind.Is != RewardKind::Timed && kind.Balance() != 0) all += fmt::format(", {} {}", kind.Balance(), kind.Name);
    return all;
}

void FillDiskAtHome(const Visitor& me, rlim_t bytesLeft) {
    me.Await(Words::BecomePlayer(20));
    me.ComeHome();
    me.Rest();
    Preferences::SetText("possessions", Possessions());
    Problems::Expect("");  // all that can't be written is reported
    FillDisk(bytesLeft);
}

void StartAtHome(Game& game) {
    const auto isThere = [] { return ProcessConfig::IsDashboardSceneActive() && !ProcessConfig::Instance->IsSceneUpdating; };
    EXPECT_TRUE(game.Until(isThere, 60)) << game.Seen();
    Visitor{game}.Rest();
}

void ExpectPossessions(Game& game) {
    StartAtHome(game);
    EXPECT_EQ(Possessions(), Preferences::GetText("possessions"));
}

// In a file: none, some, or enough for all but the servers' own
class FullDisk : public testing::TestWithParam<rlim_t> {};

}

TEST_P(FullDisk, CostsNothingOnceThereIsRoomAgain) {
    Game::Live([](Game& game) {
        const Visitor me{game};
        FillDiskAtHome(me, GetParam());
        me.Await(Words::Win(2));
        game.BeAway(1);
        me.Rest();
        FillDisk();
        game.BeAway(1);
        me.Rest();
        game.BeAway(0.1);
        Preferences::SetText("possessions", Possessions());
    });
    Game::Live(ExpectPossessions);
}
INSTANTIATE_TEST_SUITE_P(With, FullDisk, testing::Values(0, 1000, 60000), testing::PrintToStringParamName());

TEST(FullDiskKill, AGameThatEndsWithoutRoomGoesOnFromItsLastSave) {
    Game::Live([](Game& game) {
        const Visitor me{game};
        FillDiskAtHome(me, 0);
        me.Await(Words::Win(1));
    });
    Game::Live(ExpectPossessions);
}

static void ComeHomeAndLeave(int level) {
    Game::Live([level](Game& game) {
        const Visitor me{game};
        me.Await(Words::BecomePlayer(level));
        me.ComeHome();
        me.Rest();
        game.BeAway(0.1);
    });
}

TEST(ReallyFullDisk, KeepsTheLevelsThatAreWonOnIt) {
    const SmallDisk disk("60m");
    if (!disk) GTEST_SKIP() << "no disk can be made here";
    ComeHomeAndLeave(20);
    SmallDisk::Fill();
    Game::Live([](Game& game) {
        Problems::Expect("");  // all that can wait and isn't written
        StartAtHome(game);
        for (int level = 20; level < 25; ++level) Visitor{game}.Await(Words::Win(1));
        for (const std::string& problem : Problems::All())
            EXPECT_FALSE(problem.find("PlayableEvents") != problem.npos)
                << "no service has the rules of a run that has begun: " << problem;
    });
    Game::Live([](Game& game) {
        Problems::Expect("");
        StartAtHome(game);
        EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 25);
    });
}

TEST(UnsavedProgress, IsToldOnce) {
    Game::Live([](Game& game) {
        const Visitor me{game};
        FillDiskAtHome(me, 0);
        ServerConfig::Instance->SaveGlobalData();
        me.ComeHome();
        const bool isTold = me.Appears("NotSaved");
        FillDisk();  // for the picture, and for what a failure has to say
        ASSERT_TRUE(isTold) << game.Seen();
        game.Pass(0.5);
        game.Picture("not_saved.png");
        game.Tap("btn_okay");
        FillDisk(0);
        ServerConfig::Instance->SaveGlobalData();
        me.ComeHome();
        const bool isToldAgain = me.Appears("NotSaved");
        FillDisk();
        EXPECT_FALSE(isToldAgain);
    });
}

TEST(SmallDiskOfALongPlayer, GoesOnWithNewLevelsAndKeepsItsReserve) {
    const SmallDisk disk("60m");
    if (!disk) GTEST_SKIP() << "no disk can be made here";
    ComeHomeAndLeave(520);
    Game::Live([](Game& game) {
        StartAtHome(game);  // with the castle's area
        game.BeAway(0.1);
    });
    SmallDisk::Fill();
    Game::Live([](Game& game) {
        Problems::Expect("");  // all that can wait and isn't written
        StartAtHome(game);
        ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = 551;  // the first of a pack that has to be fetched
        for (int wins = 0; wins < 8; ++wins) Visitor{game}.Await(Words::Win(1));
        EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 559);
        EXPECT_GT(std::filesystem::file_size(Files::FullPath("~reserve")), 950'000u) << "the servers have taken it";
    });
}
