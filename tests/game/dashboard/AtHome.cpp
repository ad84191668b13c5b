#include "tests/game/dashboard/AtHome.h"

#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/developer/Words.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"

static bool isQueueHeld = false;
ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return isQueueHeld; });

AtHome::AtHome(int level, const Prepare& prepare, Arrival arrival) : own(std::make_unique<Game>(Persistent)), game(*own) {
    Begin(level, prepare, arrival);
}

AtHome::AtHome(Game& running, int level, const Prepare& prepare, Arrival arrival) : game(running) {
    Begin(level, prepare, arrival);
}

void AtHome::Begin(int level, const Prepare& prepare, Arrival arrival) {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    game.Pass(0.02);  // the areas get their addresses
    UseBuiltInPayloads();
    Words::BringPlayerTo(level);
    if (prepare) prepare();
    DownloadConfig::Instance->DownloadCurrentArea();
    EXPECT_TRUE(game.Until(DownloadConfig::IsCurrentAreaLoaded)) << "the castle never came";
    Arrive(arrival);
}

void AtHome::Arrive(Arrival arrival) {
    isQueueHeld = arrival == Quiet;
    ProcessConfig::Instance->IsSceneUpdating = true;
    Templates::MakeScene("Scenes/Dashboard");
    EXPECT_TRUE(game.Until([] { return !ProcessConfig::Instance->IsSceneUpdating; })) << "the leaves never went";
    if (!std::exchange(isQueueHeld, false)) return;
    DashboardAutoOpen::Instance->ResetEvents();
    DashboardAutoOpen::Instance->DequeEvent();
}

void AtHome::Rest() {
    const Running walk = Start(Words::Home());
    EXPECT_TRUE(game.Until([&] { return !walk; }, 120)) << game.Seen();
}

bool PassHome() {
    isQueueHeld = ProcessConfig::IsDashboardSceneActive();
    if (isQueueHeld && !ProcessConfig::Instance->IsSceneUpdating) {
        RewardController::GrantPendingReward();
        ProcessConfig::Instance->LoadScene("ZovOrazi", false);
    }
    return ProcessConfig::IsGameSceneActive();
}
