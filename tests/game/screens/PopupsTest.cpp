#include "engine/Journey.h"
#include "engine/data/Problem.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Taps.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"
#include "tests/game/startup/FirstScreenTest.h"

namespace {

struct Popups : FirstScreenTest {
    Ref<SceneObject> popup = SplashScreen::Instance->LeaveGame;
    Ref<SceneObject> panel = popup->Child(0);
    Ref<Image> overlay = SplashScreen::Instance->Overlays;
    int done = 0;
    std::function<void()> count = [this] { ++done; };

    bool IsBusy() const { return ProcessConfig::Instance->IsPopupProcessing; }
    float Alpha() const { return panel->Get<FadeGroup>()->Alpha(); }
};

}

TEST_F(Popups, OpenAndCloseInTime) {
    SceneObject& button = panel->GetBelow<Button>()->Object();
    for (float pace : {1.0f, 0.0f}) {  // also while the game stands still
        Clock::SetScale(pace);
        done = 0;
        Extends::OpenPopup(popup, count);
        EXPECT_TRUE(IsBusy() && popup->IsActiveInScene() && overlay->Object().IsActiveInScene());
        EXPECT_FLOAT_EQ(panel->Scale().x, 0.9f);
        EXPECT_LT(Alpha(), 0.1f);
        EXPECT_EQ(Taps::At(Vector2(button.WorldPosition())), &button);  // at once: what lies behind hears no tap any more
        game.Pass(0.15);
        EXPECT_GT(panel->Scale().x, 1);  // a small overshoot
        EXPECT_FLOAT_EQ(Alpha(), 1);
        EXPECT_FLOAT_EQ(overlay->Alpha(), Extends::BackgroundOverlayMaxOpacity);
        EXPECT_EQ(done, 0);
        game.Pass(0.12);
        EXPECT_EQ(done, 1);
        EXPECT_FALSE(IsBusy());
        EXPECT_FLOAT_EQ(panel->Scale().x, 1);
        EXPECT_EQ(StackManager::Instance->PeekScreen(), popup);

        Extends::ClosePopup(popup, count);
        EXPECT_TRUE(IsBusy() && StackManager::Instance->Stacks.empty());
        game.Pass(0.15);
        EXPECT_EQ(done, 2);
        EXPECT_FALSE(IsBusy() || popup->IsActiveInScene());
        EXPECT_TRUE(overlay->Object().IsActiveInScene());
        game.Pass(0.1);
        EXPECT_FALSE(overlay->Object().IsActiveInScene());
        EXPECT_FLOAT_EQ(overlay->Alpha(), Extends::BackgroundOverlayMaxOpacity);
    }
}

TEST_F(Popups, OneMayFollowAnother) {
    Extends::OpenPopup(popup);
    game.Pass(0.3);
    Extends::ClosePopup(popup, nullptr, false);
    game.Pass(0.3);
    EXPECT_TRUE(overlay->Object().IsActiveInScene());  // still dim for the next one

    // Opened again while the overlay still fades away
    Extends::OpenPopup(popup);
    game.Pass(0.3);
    Extends::ClosePopup(popup);
    game.Pass(0.12);
    Extends::OpenPopup(popup);
    game.Pass(0.3);
    EXPECT_TRUE(overlay->Object().IsActiveInScene());
    EXPECT_FLOAT_EQ(overlay->Alpha(), Extends::BackgroundOverlayMaxOpacity);
}

TEST_F(Popups, AFullScreenOneIsThereAtOnce) {
    popup->Get<ZovoraziPopup>()->PopupType = PopupTypeEnum::FullScreen;
    Extends::OpenPopup(popup, count);
    game.Pass(1 / 60.0);
    EXPECT_FLOAT_EQ(panel->Scale().x, 1);
    EXPECT_FLOAT_EQ(Alpha(), 1);
    game.Pass(0.07);
    EXPECT_EQ(done, 1);
}

TEST_F(Popups, ABrokenOneDoesNotBlockTheGame) {
    Problems::Expect("Extends.ClosePopup.Main");
    Problems::Expect("Extends.OpenPopup");
    const Ref<SceneObject> broken = SceneObject::Create("Broken");
    Extends::OpenPopup(broken, count);
    Extends::ClosePopup(broken, count);
    Extends::OpenPopup(nullptr, count);
    EXPECT_EQ(done, 3);
    EXPECT_FALSE(IsBusy());
    EXPECT_EQ(AnalyticsSDK::Reported("dev_exception_event").size(), 3u);

    // Nor does one that is destroyed while it opens, also at the last moment.
    for (const double opensFor : {0.0, 0.1, 0.21}) {
        const Ref<SceneObject> shortLived = SceneObject::Clone(*popup, popup->Parent());
        Extends::OpenPopup(shortLived, count);
        game.Pass(opensFor);
        EXPECT_TRUE(IsBusy());
        SceneObject::Destroy(shortLived);
        game.Pass(0.5);
        EXPECT_FALSE(IsBusy());
        EXPECT_EQ(done, 3) << opensFor;
    }
}

TEST_F(Popups, TheirButtonsMeanWhatTheScreenSays) {
    const Ref<ZovoraziPopup> frame = popup->Get<ZovoraziPopup>();
    frame->SetButton(count);
    frame->SetButton(count);  // replaces the first
    Extends::OpenPopup(popup);
    game.Pass(0.3);
    game.Tap("LeaveGame/CloseBtn");
    EXPECT_EQ(done, 1);
}

TEST_F(Popups, OneThatIsOpenedAgainWhileItClosesStays) {
    Extends::OpenPopup(popup);
    game.Pass(0.3);
    Extends::ClosePopup(popup);
    game.Pass(0.05);
    Extends::OpenPopup(popup);
    Extends::OpenPopup(SceneObject::Clone(*popup, popup->Parent()));
    game.Pass(0.5);
    EXPECT_TRUE(popup->IsActiveInScene() && overlay->Object().IsActiveInScene());
    EXPECT_FLOAT_EQ(panel->Scale().x, 1);
    EXPECT_FALSE(IsBusy());
}

TEST_F(Popups, OneThatClosesTakesNoTap) {
    int closed = 0;
    StackManager::OnBackButtonComplete.Add([&] { ++closed; });
    for (int opened = 1; opened <= 2; ++opened) {
        Extends::OpenPopup(popup);
        game.Pass(0.3);
        game.Tap("LeaveGame/CloseBtn");
        EXPECT_NE(Journey::TapOn("LeaveGame/CloseBtn"), "");
        game.Pass(0.5);
        EXPECT_EQ(closed, opened);
    }
}
