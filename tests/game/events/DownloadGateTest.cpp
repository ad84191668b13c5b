#include "game/events/shared/DownloadGate.h"

#include <gtest/gtest.h>

#include "game/playerdata/NetworkData.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/dashboard/AtHome.h"

TEST(DownloadGate, TheGameIsBusyUntilTheLastBlockIsGone) {
    AtHome home(12);
    DownloadGate::InputBlock first;
    {
        DownloadGate::InputBlock second;
        first.Set(true);
        second.Set(true);
        first.Set(false);
        first.Set(false);
        EXPECT_TRUE(ProcessConfig::Instance->InProcess(false));
    }
    EXPECT_FALSE(ProcessConfig::Instance->InProcess(false));
}

TEST(DownloadGate, WaitsFifteenSecondsAtMostForALabel) {
    AtHome home(12);
    EXPECT_FALSE(Start(DownloadGate::UntilResolved()));
    const Running waiting = Start(DownloadGate::UntilResolved("NeverAskedFor"));
    home.game.Pass(14.5);
    EXPECT_TRUE(waiting);
    home.game.Pass(1);
    EXPECT_FALSE(waiting);
}

TEST(DownloadGate, WhoStopsWaitingIsAnsweredWhileTheDownloadGoesOn) {
    AtHome home(12);
    static bool isThere = false, hasPassed = true;
    const auto fetch = [](std::function<void(float)> onProgress) -> Task<> {
        onProgress(0.5f);
        co_await Seconds(5);
        onProgress(1);
        isThere = true;
    };
    const auto pass = [](DownloadGate::Download download) -> Task<> { hasPassed = co_await DownloadGate::Pass(download); };
    NetworkData::SetIsOnline(true);
    const Running passing = Start(pass({[] { return isThere; }, fetch, "Test"}));
    home.game.Pass(1);
    home.game.Tap("NewContent/CloseBtn");
    home.game.Pass(1);
    EXPECT_FALSE(passing);
    EXPECT_FALSE(hasPassed);
    EXPECT_TRUE(home.game.Until([] { return isThere; }));
    EXPECT_FALSE(home.game.Sees("NewContent"));
}
