#include "game/screens/SplashScreenLoader.h"

#include <gtest/gtest.h>

#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Game.h"

TEST(SplashScreenLoader, ShowsHowFarTheStartHasCome) {
    Problems::Expect("No step for -1");
    Game game;
    game.Pass(0.1);
    SplashScreenLoader& loader = *ProcessConfig::Instance->splashScreenLoader;
    const struct {
        int progress, shown, step;
    } cases[] = {{19, 19, 0}, {84, 84, 80}, {120, 100, 90}};
    for (const auto& one : cases) {
        loader.UpdateProgress(one.progress);
        EXPECT_EQ(loader.slider->Value(), one.shown);
        EXPECT_EQ(loader.progressValueText->Content(), std::to_string(one.shown) + "%");
        EXPECT_EQ(loader.messageText->Content(), SplashScreenLoader::GetLocalizedMessage(one.step));
        EXPECT_FALSE(loader.messageText->Content().empty());
    }
    loader.UpdateProgress(-1);
    EXPECT_EQ(loader.slider->Value(), 100);
    EXPECT_EQ(AnalyticsSDK::Reported("dev_exception_event").size(), 1u);
    EXPECT_TRUE(loader.Object().IsActive());
    game.Pass(1.1);
    EXPECT_FALSE(loader.Object().IsActive());
}
