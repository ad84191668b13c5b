/*
 * Checks movements of objects, pictures and numbers, the sequences built from them and the curves
 * they follow. A test starts movements on the card, lets frames pass and compares places with the
 * values expected at that moment. Calls and waiting tasks write into the shared text heard, so one
 * comparison shows both what happened and in which order. The fixture empties that text before
 * each test and expects at the end that no problem is left unreported or uncleared.
 */
#include "engine/motion/Tween.h"

#include <gtest/gtest.h>

#include "engine/data/Problem.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/ui/Graphic.h"

namespace {

std::string heard;

// A card that does what the test tells it.
class Mover : public Component {
public:
    Task<> Wait(Tween tween, std::string name) {
        // Waiting gives true when the movement reached its end and false when it was stopped or
        // lost its target, heard as + or -.
        const bool reached = co_await tween;
        heard += name + (reached ? "+" : "-");
    }
};

class Picture : public Graphic {
    void Draw(DrawList&, float) override {}
};

struct Movements : testing::Test {
    Ref<SceneObject> card = SceneObject::Create("card");
    Ref<Mover> mover = card->Add<Mover>();

    void SetUp() override { heard.clear(); }
    void TearDown() override {
        Stage::ClearAll();
        // With the stage empty, one more step makes the movements left over meet their missing
        // targets, so that a problem raised by this is caught below.
        Motion::Advance();
        EXPECT_TRUE(Problems::All().empty());
    }

    // Time moves first, so tasks and movements see the same moment; what was destroyed is freed
    // last, when nobody is using it any more.
    void Frame(double seconds = 0.1) {
        Clock::Step(seconds);
        Routine::RunDue();
        Motion::Advance();
        Stage::FreeDestroyed();
    }
    void Pass(double seconds) {
        for (int frames = static_cast<int>(seconds * 10 + 0.5); frames > 0; --frames) Frame();
    }
    float X() const { return card->Position().x; }
};

}

TEST_F(Movements, RunFromWhereTheyStartToTheirEnd) {
    card->SetPosition({100, 50, 7});
    MoveTo(card, {200, 50}, 1, Ease::Linear);
    // Without a step of the clock the movement stays at its start.
    Motion::Advance();
    EXPECT_EQ(X(), 100);
    Pass(0.5);
    EXPECT_NEAR(X(), 150, 0.01);
    EXPECT_TRUE(IsMoving(card));
    Pass(0.5);
    // The target has only x and y, so z keeps its 7.
    EXPECT_EQ(card->Position(), Vector3(200, 50, 7));
    EXPECT_FALSE(IsMoving(card));

    // The start is set by the call itself, and a delay reads the place only when it is over.
    ScaleTo(card, 2, 1).From(0.5f).After(1);
    EXPECT_EQ(card->Scale(), Vector3(0.5f, 0.5f, 0.5f));
    // At the start of the movement, half a second from now, the card is at 400 and not at 200, so
    // halfway it is at 200. Keep leaves y to whatever it is, here 10.
    MoveTo(card, {0, Keep}, 1, Ease::Linear).After(0.5);
    card->SetPosition({400, 10, 0});
    Pass(1);
    EXPECT_NEAR(X(), 200, 0.01);
    EXPECT_EQ(card->Position().y, 10);
    // The scale is still waiting at its start, as its delay of 1 second is just over.
    EXPECT_EQ(card->Scale().x, 0.5f);
    Pass(1);
    EXPECT_EQ(card->Scale(), Vector3(2, 2, 2));
}

TEST_F(Movements, RelativeOnesAndPunchesAddUp) {
    // Relative movements each add their own share, so overlapping ones sum up: x gets 100 and y
    // gets -50 + 80 = 30. The punches swing out and add nothing in the end, even two of different
    // length on one scale.
    MoveBy(card, {100, -50}, 1);
    MoveBy(card, {0, 80}, 0.4);
    PunchMove(card, {30, 30, 0}, 0.7);
    PunchScale(card, {0.1f, 0.1f, 0}, 0.2, 5, 0.2f);
    PunchScale(card, {0.1f, 0.1f, 0}, 0.5, 5, 0.2f);
    PunchRotate(card, {0, 0, 15}, 0.5);
    Frame();
    EXPECT_NE(card->Scale().x, 1);
    EXPECT_NE(card->Angles().z, 0);
    Pass(1);
    EXPECT_NEAR(X(), 100, 0.001);
    EXPECT_NEAR(card->Position().y, 30, 0.001);
    EXPECT_NEAR(card->Scale().x, 1, 1e-5);
    // The remainder folds the angle around 0, so that 359.9999 counts as close to it.
    EXPECT_NEAR(std::remainder(card->Angles().z, 360), 0, 0.001);
}

TEST_F(Movements, TurnsTakeTheShorterWayOrGoFullyAround) {
    struct Case {
        float from, to, half, end;
    };
    // Less than a full turn takes the shorter way: 0 to 270 goes back by 90, through 315. A full
    // turn or more is run as given: 10 to 1120 is 1110 degrees, so halfway it is at 10 + 555 =
    // 565, which reads as 205.
    for (const Case& turn : {Case{0, 270, 315, 270},
                             {90, 0, 45, 0},
                             {350, 10, 0, 10},
                             {0, 360, 180, 0},
                             {0, -180, 270, 180},
                             {10, 360 * 3 + 40, 205, 40},
                             {0, -360, 180, 0}}) {
        card->SetAngles({0, 0, turn.from});
        RotateTo(card, turn.to, 0.2, Ease::Linear);
        Frame();
        EXPECT_NEAR(card->Angles().z, turn.half, 0.01) << turn.from << " to " << turn.to;
        Frame();
        EXPECT_NEAR(card->Angles().z, turn.end, 0.001) << turn.from << " to " << turn.to;
    }
    RotateBy(card, 400, 0.5);
    RotateBy(card, 10, 0.5);
    Pass(0.5);
    // The last case left the card at 0, and 400 + 10 = 410 reads as 50.
    EXPECT_NEAR(card->Angles().z, 50, 0.001);
}

TEST_F(Movements, EndInOrderAndWakeWhoWaits) {
    mover->Run(mover->Wait(MoveTo(card, {1, 1}, 0.2).Then([] { heard += "a"; }), "A"));
    mover->Run(mover->Wait(ScaleTo(card, 2, 0.2).Then([] { heard += "b"; }), "B"));
    mover->Run(mover->Wait(ScaleTo(card, 2, 0), "now"));
    // A movement of no length ends without any time passing.
    Motion::Advance();
    EXPECT_EQ(heard, "now+");
    heard.clear();
    Pass(0.2);
    // Each movement makes its own call, then wakes its waiter, and only then does the next one
    // end.
    EXPECT_EQ(heard, "aA+bB+");
}

TEST_F(Movements, FinishJumpsToTheEndBeforeItReturns) {
    // Still in its delay of 2 seconds when Finish comes, which skips the delay as well. By the
    // time of this call the finished movement no longer counts, hence the ! and not the ?.
    mover->Run(mover->Wait(MoveTo(card, {100, 0}, 1).After(2).Then([this] {
        heard += IsMoving(card) ? "?" : "!";
        MoveTo(card, {500, 0}, 1);  // begins anew and is left alone
    }),
                           "A"));
    Finish(card);
    // The waiter has been woken before Finish returned, without a frame in between.
    EXPECT_EQ(heard, "!A+");
    EXPECT_EQ(X(), 100);
    EXPECT_TRUE(IsMoving(card));
    Stop(card);
    EXPECT_FALSE(IsMoving(card));
    EXPECT_EQ(X(), 100);
}

TEST_F(Movements, StopLeavesItAndWakesWithTheNextFrame) {
    mover->Run(mover->Wait(MoveTo(card, {100, 0}, 1, Ease::Linear).Then([] { heard += "never"; }), "A"));
    Pass(0.5);
    Stop(card);
    // Stop itself makes no call and wakes nobody; the waiter hears of it in the next frame, while
    // the Then call is dropped.
    EXPECT_EQ(heard, "");
    Frame();
    EXPECT_EQ(heard, "A-");
    EXPECT_NEAR(X(), 50, 0.01);

    // From its own calls as well.
    Tween tween = CountTo(mover, 0, 10, 1, [&](double) { tween.Stop(); });
    Tween other = MoveTo(card, {0, 0}, 1).Each([&] { Finish(card); }).Then([] { heard += "over"; });
    Pass(0.2);
    EXPECT_FALSE(tween || other);
    // Finishing from its own Each still makes the Then call, and makes it once.
    EXPECT_EQ(heard, "A-over");
}

TEST_F(Movements, EndQuietlyWithTheirTarget) {
    Ref<SceneObject> other = SceneObject::Create("other");
    mover->Run(mover->Wait(MoveTo(other, {100, 0}, 1).Then([] { heard += "never"; }), "A"));
    // With ties the card's movement to the other object too, so it ends along with it, short of
    // 100 and without its call.
    MoveTo(card, {100, 0}, 1).With(other.Get()).Then([] { heard += "never"; });
    Frame();
    SceneObject::Destroy(other);
    Pass(1.5);
    EXPECT_EQ(heard, "A-");
    EXPECT_LT(X(), 100);
    // Starting anew on a destroyed target throws, unlike a running movement, which just ends.
    EXPECT_THROW(MoveTo(other, {0, 0}, 1), MissingReference);
}

TEST_F(Movements, BelongToWhatTheyChange) {
    Ref<Picture> image = card->Add<Picture>();
    Ref<FadeGroup> group = card->Add<FadeGroup>();
    MoveTo(image, {10, 0}, 1);
    FadeTo(image, 0, 1);
    FadeTo(group, 0, 1).From(0.5f);
    EXPECT_EQ(group->Alpha(), 0.5f);
    // Ends the fade, which changes the picture itself. The move was started through the picture
    // but changes the object, so it belongs to the card and goes on.
    Finish(image);
    EXPECT_EQ(image->Alpha(), 0);
    EXPECT_FALSE(IsMoving(image));
    EXPECT_TRUE(IsMoving(card));
    EXPECT_TRUE(IsMoving(mover));  // a card stands for its object
    EXPECT_TRUE(IsMoving(group));
    // Reaches the movements of the card's components as well, such as the fade of the group.
    StopAllBelow(*card);
    EXPECT_FALSE(IsMoving(card) || IsMoving(group));
    ColorTo(image, Color{1, 0, 0, 1}, 0.1);
    Frame();
    EXPECT_EQ(image->Color(), (Color{1, 0, 0, 1}));
}

TEST_F(Movements, GoBackAndForth) {
    // With no count it goes on until it is stopped: at 1.5 seconds it is halfway back, at 2 at its
    // start, at 2.5 halfway out again.
    Tween there = MoveTo(card, {100, 0}, 1, Ease::Linear).BackAndForth();
    ScaleTo(card, 2, 1, Ease::Linear).Loops(2).Then([] { heard += "2"; });
    Pass(1.5);
    EXPECT_NEAR(X(), 50, 0.01);
    // The second loop starts over from 1, so after half of it the scale is 1.5. Then is called
    // once, after the last loop.
    EXPECT_NEAR(card->Scale().x, 1.5f, 0.001);
    Pass(0.5);
    EXPECT_EQ(heard, "2");
    EXPECT_NEAR(X(), 0, 0.01);
    Pass(0.5);
    EXPECT_NEAR(X(), 50, 0.01);

    there.Stop();
    card->SetPosition({});
    // The count is of single ways, so 2 means there and back, 2 seconds in all.
    MoveTo(card, {100, 0}, 1, Ease::Linear).BackAndForth(2);
    Pass(1);
    EXPECT_NEAR(X(), 100, 0.01);
    Pass(1);
    EXPECT_NEAR(X(), 0, 0.01);
    EXPECT_FALSE(IsMoving(card));
}

TEST_F(Movements, RealTimeGoesOnWhileTheGameStandsStill) {
    Clock::SetScale(0);
    MoveTo(card, {100, 0}, 0.5);
    ScaleTo(card, 2, 0.5).RealTime();
    Pass(0.5);
    EXPECT_EQ(X(), 0);
    EXPECT_EQ(card->Scale().x, 2);
    // The clock is shared by all tests, and one left standing would stop the next ones.
    Clock::SetScale(1);
}

TEST_F(Movements, JumpsAndPaths) {
    Jump(card, {100, 0}, 50, 2, 1);
    Pass(0.2);
    EXPECT_NEAR(X(), 20, 0.01);
    // Two hops in 1 second last 0.5 each, so 0.2 seconds are 0.4 of a hop: the arc gives 4 * 0.4 *
    // 0.6 = 0.96 of the height.
    EXPECT_NEAR(card->Position().y, 50 * 0.96f, 0.01);
    Pass(0.3);
    EXPECT_NEAR(card->Position().y, 0, 0.01);
    Pass(0.5);
    EXPECT_EQ(card->Position(), Vector3(100, 0, 0));

    Path corner = Path::Lines({{0, 0, 0}, {10, 0, 0}, {10, 30, 0}});
    EXPECT_NEAR(corner.Length(), 40, 0.01);
    Ref<SceneObject> parent = SceneObject::Create("parent");
    parent->SetPosition({1000, 0, 0});
    card->SetParent(parent);
    Follow(card, InWorld(corner), 1, Ease::Linear);
    Pass(0.5);
    // Half the length of 40 is 20: 10 along the first leg and 10 up the second. The way is shared
    // out by length, not by legs.
    EXPECT_NEAR(card->WorldPosition().x, 10, 0.01);
    EXPECT_NEAR(card->WorldPosition().y, 10, 0.01);
    // The path is in world places, so under a parent at 1000 the card's own x is 10 - 1000.
    EXPECT_NEAR(card->Position().x, -990, 0.01);
}

TEST_F(Movements, ASequenceRunsItsPartsAtTheirTimes) {
    // Builds a new sequence at each call. Its times: the move from 0 to 1, the scale beside it
    // from 0 to 0.5, the fade from 0.2 to 0.3, a gap until 1.5, the move back until 2, and then
    // the call.
    auto start = [&] {
        return Sequence()
            .Append(MoveTo(card, {100, 0}, 1, Ease::Linear).Then([] { heard += "a"; }))
            .Join(ScaleTo(card, 2, 0.5, Ease::Linear))
            .Gap(0.5)
            .Append(MoveTo(card, {0, 0}, 0.5, Ease::Linear))
            .Call([] { heard += "c"; })
            .Insert(0.2, FadeTo(card->Add<FadeGroup>(), 0, 0.1).Then([] { heard += "f"; }));
    };
    Tween all = start().Then([] { heard += "!"; });
    mover->Run(mover->Wait(all, "S"));
    Pass(0.5);
    EXPECT_NEAR(X(), 50, 0.01);
    EXPECT_EQ(card->Scale().x, 2);
    EXPECT_EQ(heard, "f");
    // At 1.2 seconds it is inside the gap: nothing moves, yet the card still counts as moving.
    Pass(0.7);
    EXPECT_EQ(X(), 100);
    EXPECT_EQ(heard, "fa");
    EXPECT_TRUE(IsMoving(card));
    Pass(0.8);
    EXPECT_EQ(X(), 0);
    // The calls of the parts come first, then the one of the whole, then its waiter.
    EXPECT_EQ(heard, "fac!S+");

    heard.clear();
    start();
    Frame();
    Finish(card);
    // Only 0.1 seconds have passed, but finishing makes the calls still due, in the order of their
    // times.
    EXPECT_EQ(heard, "fac");
    EXPECT_FALSE(IsMoving(card));

    heard.clear();
    card->SetScale(1);
    start().Loops(2);
    Pass(2.5);
    // At 2.5 seconds the second round is at its 0.5, so only its fade has been heard again.
    EXPECT_EQ(heard, "facf");
    EXPECT_NEAR(X(), 50, 0.01);
    EXPECT_EQ(card->Scale().x, 2);
    Pass(1.5);
    EXPECT_EQ(heard, "facfac");
    EXPECT_FALSE(IsMoving(card));
}

TEST_F(Movements, ASequenceCanBePartOfAnother) {
    // The inner sequence runs beside the move and takes 1 second in all, so the scale starts only
    // after it.
    Sequence()
        .Append(MoveTo(card, {100, 0}, 1, Ease::Linear))
        .Join(Sequence().Append(RotateTo(card, 40, 0.5, Ease::Linear)).Append(RotateTo(card, 10, 0.5, Ease::Linear)))
        .Append(ScaleTo(card, 2, 0.5));
    Pass(0.5);
    EXPECT_NEAR(card->Angles().z, 40, 0.001);
    Pass(0.5);
    EXPECT_NEAR(card->Angles().z, 10, 0.001);
    EXPECT_EQ(card->Scale().x, 1);
    // Comes just when the scale would begin, which therefore stays at 1.
    Motion::StopAll();
    Pass(0.5);
    EXPECT_EQ(card->Scale().x, 1);
}

TEST_F(Movements, AFailingCallIsReportedAndTheRestGoesOn) {
    MoveTo(card, {100, 0}, 0.1).Then([] { throw std::runtime_error("oh"); });
    MoveTo(card, {Keep, 100}, 0.1);
    Frame();
    // The report names the function that started the movement. That is the class GoogleTest makes
    // from the names of the suite and the test, so renaming either changes this text.
    EXPECT_EQ(Problems::All(),
              std::vector<std::string>{"A movement, Movements_AFailingCallIsReportedAndTheRestGoesOn_Test.TestBody: oh"});
    // Otherwise TearDown would find the problem and fail the test.
    Problems::Clear();
    EXPECT_EQ(card->Position(), Vector3(100, 100, 0));
}

TEST(Ease, GoesFromTheStartToTheEndInItsOwnWay) {
    struct Case {
        const char* name;
        float quarter, half;
    };
    // InBack 2 has the overshoot 2: at a quarter, 0.0625 * (3 * 0.25 - 2) = -0.0781. An overshoot
    // of 0 gives the usual one. Points with the word line are joined straight, others smoothly: 3
    // * 0.0625 - 2 * 0.015625 = 0.15625.
    for (const Case& c : {Case{"Linear", 0.25f, 0.5f},
                          {"InQuad", 0.0625f, 0.25f},
                          {"OutQuad", 0.4375f, 0.75f},
                          {"InOutSine", 0.1464f, 0.5f},
                          {"OutBack", 0.8174f, 1.0877f},
                          {"OutBack 0", 0.8174f, 1.0877f},
                          {"InBack 2", -0.0781f, -0.125f},
                          {"OutElastic 1 1", 1, 1.0313f},
                          {"OutBounce", 0.4727f, 0.7656f},
                          {"0:0 0.5:1 1:0 line", 0.5f, 1},
                          {"0:0 1:1", 0.15625f, 0.5f}}) {
        std::optional<Ease> ease = Ease::Parse(c.name);
        ASSERT_TRUE(ease) << c.name;
        EXPECT_NEAR((*ease)(0.25f), c.quarter, 0.001) << c.name;
        EXPECT_NEAR((*ease)(0.5f), c.half, 0.001) << c.name;
        // What an ease writes as its text must be read back as the same ease.
        EXPECT_EQ(Ease::Parse(ease->ToText())->ToText(), ease->ToText());
    }
    // All of them meet both ends without a jump, and the springy ones go beyond.
    for (const char* shape : {"Sine", "Quad", "Cubic", "Quart", "Quint", "Expo", "Circ", "Back", "Elastic", "Bounce"})
        for (const char* side : {"In", "Out", "InOut"}) {
            const Ease ease = *Ease::Parse(std::string(side) + shape);
            EXPECT_NEAR(ease(0.0001f), 0, 0.02) << side << shape;
            EXPECT_NEAR(ease(0.9999f), 1, 0.02) << side << shape;
        }
    EXPECT_FALSE(Ease::Parse("OutNothing"));
    // One bad point makes the whole text invalid.
    EXPECT_FALSE(Ease::Parse("0:0 x"));
}
