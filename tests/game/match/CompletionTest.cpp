#include "game/analytics/AnalyticsSDK.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/screens/InputController.h"
#include "game/specials/davi/DaviPuzzleWin.h"
#include "game/specials/pluscards/Plus.h"
#include "tests/game/match/LevelTest.h"

struct Completion : LevelTest {
    Completion() { Start(11); }
};

TEST_F(Completion, TheWinWaitsForExtraCards) {
    Problems::Expect("plus card animation running");
    const auto faults = [] { return AnalyticsSDK::Reported("dev_exception_event").size(); };
    const size_t before = faults();
    std::optional<Unrest::Work> adding(std::in_place, Plus::IsPlusCardAnimating);
    Running winning = Match().Run(Match().OnBoardComplete(nullptr));
    EXPECT_FALSE(InputController::IsInputEnabled());
    game.Pass(7.9);
    EXPECT_EQ(faults(), before);
    game.Pass(5);
    EXPECT_EQ(faults(), before + 1);
    adding.reset();
    game.Pass(1.6);
    EXPECT_TRUE(winning);
    game.Pass(0.2);
    EXPECT_FALSE(winning);
}

TEST_F(Completion, ADogPuzzleCountsOnceAndItsStreakLastsTwoDays) {
    Problems::Expect("BoardManager.OnDogWalkStart");  // this table has no path
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(true);
    FirebaseData::DaviDailyPuzzleProgress& progress = *ServerDataConfig::Data()->ConstantData->DaviDailyPuzzleProgress;
    progress.FailedAttemptsOnDay = 2;
    for (int i = 0; i < 2; ++i) {
        Match().Run(Match().OnBoardComplete(nullptr));
        game.Pass(2);
    }
    EXPECT_EQ(progress.CurrentStreak, 1);
    EXPECT_EQ(progress.CurrentLevel, 2);
    EXPECT_EQ(progress.FailedAttemptsOnDay, 0);
    EXPECT_EQ(progress.LastLevelWonDate, "2026-03-10");
    EXPECT_EQ(progress.StreakChanceDateLimit, "2026-03-12");

    progress.LevelStartDate = "2026-03-08";  // begun before midnight
    DaviPuzzleWin::Instance->hasDaviLevelWon = false;
    Match().Run(Match().OnBoardComplete(nullptr));
    EXPECT_EQ(progress.LastLevelWonDate, "2026-03-08");
    EXPECT_EQ(progress.LevelStartDate, "");
}
