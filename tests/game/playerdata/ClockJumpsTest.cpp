#include <fmt/ranges.h>

#include <map>

#include "backend/Server.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/events/EventKind.h"
#include "game/events/EventManager.h"
#include "game/events/davi/CoinHarvestTimeHandle.h"
#include "game/foundation/Settings.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/AllEventProgress.h"
#include "game/playerdata/record/LivesData.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/TimedPeriod.h"
#include "tests/game/events/Visitor.h"

// A player visits the game three times within half an hour. For the second visit the device's clock is wrong; that of the server
// is right throughout.

namespace {

struct Jump {
    double hours;
    bool isOnline, isRestarted;  // the second visit; the device
};
void PrintTo(const Jump& jump, std::ostream* to) {
    *to << jump.hours << " hours" << (jump.isOnline ? "" : ", offline") << (jump.isRestarted ? ", started anew" : "");
}

constexpr int NoAdsMinutes = 10 * 24 * 60, DiceMinutes = 5 * 60, LifeMinutes = 30, SpinMinutes = 8 * 60, DogMinutes = 4 * 60;

std::vector<int> Things() {
    std::vector<int> all{ServerDataConfig::GetStreakCount()};
    for (const RewardKind& kind : RewardKind::All())
        if (kind.Is != RewardKind::Timed) all.push_back(kind.Balance());
    return all;
}

void UseWhatIsFree() {
    if (SpinWheelTimeHandle::SecondsLeft() <= 0) SpinWheelTimeHandle::Instance->OnResetFreeSpinTime();
    if (CoinHarvestTimeHandle::SecondsLeft() <= 0) CoinHarvestTimeHandle::Instance->ResetHarvestCoins();
    LivesFeature::TimeTillRegenTimeForLives();
    while (ServerDataConfig::GetLivesData()->Lives > 2) LivesFeature::DecrementLives();
}

void Visit(TimeSpan wrong, const std::function<void(const Visitor&)>& play) {
    Game::Live(
        [&](Game& game) {
            Device::SetClock(Device::UtcNow() + wrong);
            Server server(Files::Folder() + "/../right-server", [wrong] { return Device::UtcNow() - wrong; });
            Settings::Set("game_server", fmt::format("http://127.0.0.1:{}", server.Start()));
            EXPECT_TRUE(Templates::MakeScene("Scenes/SplashScreen"));
            const Visitor me{game};
            play(me);
            game.BeAway(0.1);
            Device::SetClock(Device::UtcNow() - wrong);
        },
        "");
}

void ArriveAtHome(const Visitor& me) {
    const auto isThere = [] { return ProcessConfig::IsDashboardSceneActive() && !ProcessConfig::Instance->IsSceneUpdating; };
    EXPECT_TRUE(me.game.Until(isThere, 60)) << me.game.Seen();
    me.Rest();
}

class ClockJumps : public testing::TestWithParam<Jump> {};

}

TEST_P(ClockJumps, CostNothingAndWinNothing) {
    const Jump& jump = GetParam();
    Visit({}, [](const Visitor& me) {
        me.Await(Words::BecomePlayer(30));
        me.ComeHome();
        me.Rest();
        TimedPeriod::NoAds.Grant(NoAdsMinutes * 60);
        TimedPeriod::Dice.Grant(DiceMinutes * 60);
        SpinWheelTimeHandle::Instance->OnResetFreeSpinTime();
        CoinHarvestTimeHandle::Instance->ResetHarvestCoins();
        UseWhatIsFree();
        ServerConfig::Instance->SaveGlobalData();
        Preferences::SetText("things", fmt::format("{}", fmt::join(Things(), " ")));
        Preferences::SetText("since", std::to_string(Device::UtcNow().ToUnixSeconds()));
        me.game.Pass(1);
    });
    Visit(TimeSpan::FromHours(jump.hours), [&](const Visitor& me) {
        if (jump.isRestarted) Device::Restart();
        Device::SetInternet(jump.isOnline);
        ArriveAtHome(me);
        UseWhatIsFree();
        me.game.Pass(60);
        me.Rest();
    });
    Visit({}, [&](const Visitor& me) {
        Device::SetInternet(true);
        ArriveAtHome(me);
        EXPECT_EQ(fmt::format("{}", fmt::join(Things(), " ")), Preferences::GetText("things"));
        const int passed = static_cast<int>(Device::UtcNow().ToUnixSeconds() - std::stoll(Preferences::GetText("since"))) / 60;
        // Without the server, a device that was started anew knows only its own clock: periods that it can't prove to be over
        // stand still meanwhile, and what was free by that clock was used.
        const int unproven = jump.isRestarted && !jump.isOnline ? passed : 0;
        const auto expect = [&](const char* what, int left, int whole) {
            EXPECT_GE(left, whole - passed - 1) << what;
            EXPECT_LE(left, whole - passed + 1 + unproven) << what;
        };
        expect("no ads", TimedPeriod::NoAds.SecondsLeft() / 60, NoAdsMinutes);
        expect("endless dice", TimedPeriod::Dice.SecondsLeft() / 60, DiceMinutes);
        expect("a life", static_cast<int>(LivesFeature::TimeTillRegenTimeForLives().TotalMinutes()), LifeMinutes);
        expect("a free spin", SpinWheelTimeHandle::SecondsLeft() / 60, SpinMinutes);
        expect("the dog", CoinHarvestTimeHandle::SecondsLeft() / 60, DogMinutes);
        EXPECT_EQ(ServerDataConfig::GetLivesData()->Lives, 2);
    });
}

// Whoever is in an event stays in it, with what was won and paid for.
TEST(ClockJumps, AWeekAheadEndsNoEvent) {
    const auto runs = [] {
        std::map<std::string, std::string> all;
        for (const EventKind& kind : EventKinds)
            if (const auto run = kind.Run(EventManager::AllProgress()); run && run->IsEventStarted)
                all[kind.Id] = run->EventEndTimeInUTCString;
        return all;
    };
    const auto tokens = []() -> int& { return EventManager::AllProgress().JigsawPuzzle->AvailablePuzzleTokens; };
    const auto known = [] { return Preferences::GetText("runs"); };
    const auto text = [&] { return fmt::format("{}, {} tokens", fmt::join(runs(), " "), tokens()); };
    Visit({}, [&](const Visitor& me) {
        me.Await(Words::BecomePlayer(46));
        me.ComeHome();
        me.Await(Words::Win(1, true));
        tokens() = 91;
        ServerConfig::Instance->SaveGlobalData();
        EXPECT_GT(runs().size(), 4u);
        Preferences::SetText("runs", text());
    });
    for (const bool isOnline : {false, false, true})
        Visit(TimeSpan::FromDays(isOnline ? 0 : 8), [&](const Visitor& me) {
            if (!isOnline) Device::Restart();
            Device::SetInternet(isOnline);
            ArriveAtHome(me);
            me.game.Pass(5);
            EXPECT_EQ(text(), known());
        });
}

constexpr double Day = 24, Year = 365 * Day;
INSTANTIATE_TEST_SUITE_P(Of, ClockJumps,
                         testing::Values(Jump{Year, true, false}, Jump{-Year, true, true}, Jump{Day, false, false},
                                         Jump{-1, false, false}, Jump{Year, false, true}, Jump{Day, false, true},
                                         Jump{-Year, false, true}));
