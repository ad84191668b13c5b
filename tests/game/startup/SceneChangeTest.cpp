#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/outside/Question.h"
#include "engine/scene/Stage.h"
#include "engine/time/Wait.h"
#include "engine/ui/Taps.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/SceneManagerHelper.h"
#include "tests/game/startup/FirstScreenTest.h"

namespace {

struct SceneChange : FirstScreenTest {
    ProcessConfig& process = *ProcessConfig::Instance;
};

}

TEST_F(SceneChange, HappensBehindTheLeaves) {
    const Ref<SceneObject> old = Stage::Scene().Child(0);
    process.LoadScene("splashscreen", false);  // in any case of letters
    EXPECT_TRUE(process.InProcess(true));
    EXPECT_FALSE(InputController::CanInput);
    game.Pass(0.5);
    EXPECT_TRUE(old && process.Leaves->IsActiveInScene());
    ASSERT_TRUE(game.Until([&] { return !old; }));
    SplashScreen::Instance->StopTasks();
    game.Pass(0.2);
    EXPECT_EQ(ProcessConfig::ActiveScene(), "SplashScreen");
    EXPECT_TRUE(process.IsSceneUpdating && process.Leaves->IsActiveInScene());  // the new scene takes over

    bool open = false;
    process.CloseLoading([&] { open = true; });
    game.Pass(1);
    EXPECT_TRUE(open);
    EXPECT_FALSE(process.Leaves->IsActiveInScene() || process.LoadingElements->IsActiveInScene());
    EXPECT_TRUE(AnalyticsSDK::Reported("dev_exception_event").empty());
}

TEST_F(SceneChange, AMissingSceneGivesTheOldOneBack) {
    Problems::Expect("NullAsyncLoad");
    Problems::Expect("Template Scenes/Nowhere");
    const Ref<SceneObject> old = Stage::Scene().Child(0);
    process.LoadScene("Nowhere", false);
    game.Pass(2);
    EXPECT_TRUE(old);
    EXPECT_TRUE(InputController::CanInput);
    EXPECT_FALSE(process.InProcess(false) || process.Leaves->IsActiveInScene());
    ASSERT_EQ(AnalyticsSDK::Reported("dev_exception_event").size(), 1u);
    EXPECT_EQ(AnalyticsSDK::Reported("dev_exception_event")[0].Properties.phylum, "NullAsyncLoad");
}

TEST_F(SceneChange, OnlyTheLatestActionRuns) {
    std::string log;
    EXPECT_TRUE(game.Sees("SplashScreenLoader"));
    process.OpenLoading([&] { log += "open "; });
    game.Pass(0.2);
    process.CloseLoading([&] { log += "closed "; });
    game.Pass(2);
    EXPECT_EQ(log, "closed ");
    process.OpenLoading();
    game.Pass(1);
    EXPECT_TRUE(game.Sees("LoadingText"));
    EXPECT_FALSE(game.Sees("SplashScreenLoader"));  // the bar belongs to the start alone
}

TEST_F(SceneChange, ARestartClearsWhatIsKept) {
    Problems::Expect("Finally: ProcessConfig");
    const Ref<SceneObject> account = process.Object(), helper = SceneManagerHelper::Instance->Object();
    const Ref<SceneObject> input = InputController::Instance->Object();
    Start([]() -> Task<> { co_await Question::Ask("Privacy options", "", {"Consent", "Decline"}); }());
    const Ref<SceneObject> window = Taps::Cover();
    SceneManagerHelper::Instance->RemoveUnwantedObjectsForSignIn();
    EXPECT_TRUE(account && helper);
    EXPECT_FALSE(input);
    SceneManagerHelper::Instance->RemoveUnwantedObjectsForReboot();
    EXPECT_FALSE(account);
    EXPECT_TRUE(window) << "another maker's";
    Templates::MakeScene("Scenes/SplashScreen");
    game.Pass(0.2);
    EXPECT_TRUE(ProcessConfig::Instance && InputController::Instance);
    EXPECT_TRUE(helper && SceneManagerHelper::Instance->Object().Id() == helper->Id());
}
