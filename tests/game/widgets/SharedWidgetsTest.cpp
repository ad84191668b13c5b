#include "engine/draw/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/dashboard/DashboardToast.h"
#include "game/foundation/GameClock.h"
#include "game/screens/Popups.h"
#include "game/widgets/BasePagedView.h"
#include "game/widgets/BezierAnimator.h"
#include "game/widgets/Countdown.h"
#include "game/widgets/HomeIcon.h"
#include "game/widgets/Tooltip.h"
#include "tests/game/widgets/WidgetTest.h"

namespace {

using Kind = InputEvent::Kind;

class TestAlbum : public BasePagedView<std::string, Text> {
    void SetupPackView(int viewIndex, int dataIndex) override { ViewAt(viewIndex)->SetText(DataToShow[dataIndex - 1]); }
};
COMPONENT(TestAlbum);

struct Pager : WidgetTest {
    Ref<TestAlbum> album;

    void Open(int pages, int first) {
        if (album) SceneObject::Destroy(Ref(album->Object()));
        album = Make(R"(<object anchor="fill"> <TestAlbum/>
            <object name="Swipe" anchor="fill"> <SwipeScrollRect move="x"/> <object anchor="fill">
              <object name="Page" size="400 300"> <Text/> </object> <object name="Page" size="400 300"> <Text/> </object>
              <object name="Page" size="400 300"> <Text/> </object> </object> </object>
            <use template="kit/Button" name="ArrowPrevious" at="-700 0"/> <use template="kit/Button" name="ArrowNext" at="700 0"/>
          </object>)")
                    ->Get<TestAlbum>();
        List<std::string> names;
        for (int page = 1; page <= pages; page++) names.Add(std::to_string(page));
        album->TotalPackCount = pages;
        album->Init(names, first);
        Frames();
    }
    // The pages within so many units of the middle, from the left
    std::string Within(float reach) const {
        std::map<float, std::string> pages;
        for (const Ref<SceneObject> page : album->items)
            if (std::abs(page->Position().x) < reach) pages[page->Position().x] += page->Get<Text>()->Content();
        std::string seen;
        for (const auto& [x, name] : pages) seen += name;
        return seen;
    }
};

using Widgets = WidgetTest;

}

TEST_F(Pager, GoesRoundInBothDirectionsWithAnyNumberOfPages) {
    for (int pages = 1; pages <= 7; pages += pages < 5 ? 1 : 2) {
        Open(pages, 0);
        int page = 1, told = 0;
        album->OnPageSwitchCompleted = [&](int shown) { told = shown; };
        for (int direction : {-1, 1, 1, 1, 1, -1, -1, -1}) {
            const std::string from = std::to_string(page);
            page = (page - 1 + direction + pages) % pages + 1;
            const std::string to = std::to_string(page);
            game.Tap(direction > 0 ? "ArrowNext" : "ArrowPrevious");
            game.Pass(0.15);
            EXPECT_EQ(Within(2000), direction > 0 ? from + to : to + from) << pages << " pages";
            album->Next();  // too early
            game.Pass(0.25);
            EXPECT_EQ(Within(2000), to);
            EXPECT_EQ(Within(0.01f), to);
            EXPECT_EQ(told, page);
        }
    }
    Open(5, 9);
    EXPECT_EQ(Within(2000), "5");
}

TEST_F(Pager, AJumpEndsTheSlideThatIsUnderWay) {
    Open(5, 1);
    album->Next();
    game.Pass(0.1);
    album->Init(album->DataToShow, 4);
    game.Pass(0.5);
    EXPECT_EQ(album->CurrentIndex, 4);
    EXPECT_EQ(Within(2000), "4");
}

TEST_F(Pager, KeepsItsWaitingPagesOutOfAWindowThatGrows) {
    Open(5, 2);
    const Vector2 before = Screen::Size();
    Screen::Resize(4000, 500);
    Frames();
    EXPECT_EQ(Within(Screen::GetView().area.width), "2");
    Screen::Resize(int(before.x), int(before.y));
}

TEST_F(Pager, OnlyALongDragAcrossIsASwipe) {
    Open(5, 3);
    const std::pair<Vector2, int> drags[] = {{{-60, 10}, 4}, {{-60, 70}, 4}, {{50, 0}, 4}, {{200, -30}, 3}};
    for (const auto& [way, page] : drags) {
        Finger(Kind::Press, {});
        Finger(Kind::Move, way);
        Finger(Kind::Release, way);
        game.Pass(0.4);
        EXPECT_EQ(album->CurrentIndex, page) << way.x << " " << way.y;
    }
}

TEST_F(Widgets, AFlightWaitsFollowsItsCurveAndEndsOnce) {
    using namespace BezierAnimator;
    const Ref<SceneObject> coin = SceneObject::Create("Coin");
    coin->SetPosition({0, 0, 7});
    coin->SetScale(0.5f);
    std::string heard;
    const std::vector<Vector3> curve{{0, 0, 1}, {0, 400, 1}, {600, 400, 1}, {600, 0, 1}};
    Animate(curve, coin, InterpolationType::Linear, 1, 500, [&] { heard += "start "; }, [&] { heard += "end"; });
    game.Pass(0.45);
    EXPECT_EQ(heard, "");
    game.Pass(0.55);
    EXPECT_EQ(heard, "start ");
    EXPECT_NEAR(coin->Position().y, 300, 3);
    EXPECT_NEAR(coin->Scale().x, 0.75f, 0.02f);
    game.Pass(0.6);
    EXPECT_EQ(heard, "start end");
    EXPECT_EQ(coin->Position(), (Vector3{600, 0, 7}));
    EXPECT_EQ(coin->Scale().x, 1);

    coin->SetScale(2);
    Animate(curve, coin, InterpolationType::EaseOutElastic, 0.2f, 0, nullptr, nullptr, {1, 1, 1}, true);
    AnimateOnPath({{5, 5, 0}}, coin, InterpolationType::Linear, 0, 300);
    game.Pass(0.4);
    EXPECT_EQ(coin->Scale().x, 2);
    EXPECT_EQ(coin->Position(), (Vector3{5, 5, 7}));
    EXPECT_FALSE(Animate({{}, {}}, coin, InterpolationType::Linear, 1));
    EXPECT_ANY_THROW(Animate({{}, {}, {}}, coin, InterpolationType::Linear, 1));
}

TEST(BezierAnimator, Easings) {
    using enum InterpolationType;
    const std::tuple<InterpolationType, float, float> cases[] = {{EaseIn, 0.5f, 0.25f},
                                                                 {EaseOut, 0.5f, 0.75f},
                                                                 {EaseInOut, 0.75f, 0.875f},
                                                                 {EaseInOutCirc, 0.3f, 0.1f},
                                                                 {EaseOutCubic, 0.5f, 0.875f},
                                                                 {EaseInOutQuart, 0.25f, 0.03125f},
                                                                 {EaseInQuint, 0.5f, 0.03125f},
                                                                 {EaseInElastic, 0.8f, -0.25f},
                                                                 {EaseOutElastic, 0.2f, 1.25f},
                                                                 {EaseInOutElastic, 0.4f, -0.125f},
                                                                 {EaseInOutElastic, 0.6f, 1.125f},
                                                                 {InterpolationType(40), 0.3f, 0.3f}};
    for (const auto& [type, t, value] : cases) EXPECT_NEAR(BezierAnimator::ApplyInterpolation(type, t), value, 1e-4) << int(type);
}

TEST_F(Widgets, TheToastStaysThreeSecondsUnlessSomethingTakesItsPlace) {
    const Ref<DashboardToast> toast = Templates::Make("Popups/Notices/Toast")->Get<DashboardToast>();
    int done = 0;
    const auto show = [&](const char* message) { return toast->Run(toast->Show(message, [&] { done++; })); };
    show("First");
    game.Pass(2);
    show("Second");
    game.Pass(2.9);
    EXPECT_TRUE(game.Sees("Second"));
    EXPECT_EQ(done, 1);
    game.Pass(0.2);
    EXPECT_FALSE(game.Sees("Second"));
    EXPECT_EQ(done, 2);

    show("Stopped").Stop();
    game.Pass(0.3);
    EXPECT_FALSE(game.Sees("Stopped"));

    show("Third");
    Extends::OpenPopup(Make(R"(<use template="kit/Popup"/>)"));
    Frames();
    show("Fourth");
    EXPECT_EQ(done, 4);
    toast->Run(toast->ShowAbovePopups("Failed"));
    game.Pass(1);
    EXPECT_TRUE(game.Sees("Failed"));
}

TEST_F(Widgets, ACountdownEndsOnceAndCatchesUpAfterHiding) {
    const Ref<SceneObject> timer = Make(R"(<use template="kit/Timer" over="Over"/>)");
    const Ref<Countdown> countdown = timer->GetBelow<Countdown>();
    int ends = 0;
    countdown->Ended.Add([&] { ends++; });
    countdown->RunTo(GameClock::UtcNow() + TimeSpan(0, 1, 2));
    EXPECT_TRUE(game.Sees("1m 2s"));

    TimeSpan left = TimeSpan::FromSeconds(0.2);
    countdown->Follow([&] { return left; });
    Frames();
    EXPECT_TRUE(game.Sees("1s"));
    timer->SetActive(false);
    left = TimeSpan::FromSeconds(-5);
    Frames();
    EXPECT_EQ(ends, 0);
    timer->SetActive(true);
    Frames(3);
    EXPECT_TRUE(game.Sees("Over"));
    EXPECT_EQ(ends, 1);
}

TEST_F(Widgets, AHomeIconTellsOfWhatWaitsAndForHowLong) {
    const Ref<HomeIcon> icon =
        Make(R"(<use template="kit/HomeIcon" icon="icons/puzzle" at="-600 200" look="purple"/>)")->Get<HomeIcon>();
    icon->SetProgress(0.65f);
    icon->SetBadgeCount(3);
    icon->ShowTimer().RunTo(GameClock::UtcNow() + TimeSpan(52, 30, 0));
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("2d 4h") && game.Sees("3"));
    game.Picture("home-icon.png");
}

TEST_F(Widgets, ATooltipKeepsToTheScreenAndLeavesAtATouchOrInTime) {
    const Ref<SceneObject> button =
        Make(R"(<object name="Chest" at="880 470" size="110 110"> <Button/> <Image sprite="kit/chest"/>
        <use template="kit/Tooltip" text="A prize"/> </object>)");
    const Ref<Tooltip> tip = button->GetBelow<Tooltip>();
    button->Get<Button>()->Tap.Add([&] { tip->Toggle(); });
    tip->PointAt(*button);
    game.Tap("Chest");
    game.Pass(2.8);
    EXPECT_TRUE(game.Sees("A prize"));
    game.Picture("tooltip.png");
    const Rect bubble = tip->Object().World().Flat().Around(tip->Object().Area());
    EXPECT_LE(bubble.Right(), Screen::GetView().area.Right());
    EXPECT_LT(bubble.Top(), 470 - 55);
    game.Pass(0.5);
    EXPECT_FALSE(tip->Object().IsActive());

    for (Vector2 touch : {Vector2(), Vector2(880, 470)}) {
        game.Tap("Chest");
        game.Pass(0.3);
        EXPECT_TRUE(tip->IsShown());
        Finger(Kind::Press, touch);
        Finger(Kind::Release, touch);
        game.Pass(0.6);
        EXPECT_FALSE(tip->Object().IsActive());
    }
}
