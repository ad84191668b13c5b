#include "engine/ui/Ui.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/content/Strings.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"
#include "engine/input/Input.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Styles.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"

namespace {

using Kind = InputEvent::Kind;
std::string heard;

class Tappable : public Component {
private:
    void OnTap() override { heard += Name() + " "; }
};
COMPONENT(Tappable);

// The screen is 1920 by 1080 design units; a picture of it has a pixel for each ten.
struct UiTest : testing::Test {
    UiTest() {
        Styles::Load("content/styles.json");
        heard.clear();
        for (const char* color : {"red", "green", "blue"}) {
            Bitmap plain(4, 4);
            std::fill(plain.pixels.begin(), plain.pixels.end(), Packed(*Color::Parse(color)));
            Sprites::Add(std::string("test/") + color, std::move(plain));
        }
    }
    ~UiTest() override {
        Taps::Allow(true);
        Stage::ClearAll();
    }

    static Ref<SceneObject> Make(const char* name, Vector2 place, Vector2 size, Ref<SceneObject> parent = nullptr) {
        Ref<SceneObject> object = SceneObject::Create(name, parent);
        object->SetPosition(place);
        object->SetSize(size);
        return object;
    }
    static Ref<Image> Picture(const char* color, Vector2 place, Vector2 size, Ref<SceneObject> parent = nullptr) {
        Ref<Image> image = Make(color, place, size, parent)->Add<Image>();
        image->SetSprite(std::string("test/") + color);
        return image;
    }
    static void Frame(int count = 1) {
        for (int i = 0; i < count; ++i) {
            Clock::Step(1 / 60.0);
            Routine::RunDue();
            Ui::Tap([](const InputEvent&) { heard += "other "; });
            Stage::Frame();
            Stage::LateFrame();
            DrawList list;
            list.Start({});
            Ui::Draw(list);
            Stage::FreeDestroyed();
        }
    }
    static void Tap(Vector2 place) {
        Input::Tap(place);
        Frame();
    }
    // Which colour is seen there.
    static std::string At(Vector2 place) {
        DrawList list;
        list.Start({{-960, -540, 1920, 1080}, 0.1f, true});
        Ui::Draw(list);
        const uint32_t pixel = Screen::Paint(list).At(int(96 + place.x / 10), int(54 - place.y / 10));
        for (const char* color : {"red", "green", "blue", "black"})
            if (pixel == Packed(*Color::Parse(color))) return color;
        return "mixed";
    }
};

}

TEST_F(UiTest, ACanvasLiftsWhatIsSeenAndTappedAtOnce) {
    const Ref<Image> back = Picture("red", {0, 0}, {200, 200}), front = Picture("green", {50, 0}, {200, 200});
    const Ref<SceneObject> inner = Picture("blue", {0, 0}, {40, 40}, back->Object())->Object();
    back->Object().Add<Tappable>();
    front->Object().Add<Tappable>();
    EXPECT_EQ(At({50, 0}), "green");
    Tap({50, 0});

    const Ref<Canvas> canvas = back->Object().Add<Canvas>();
    canvas->SetOrder(1);
    EXPECT_EQ(At({50, 0}), "red");
    EXPECT_EQ(At({0, 0}), "blue");  // what is below comes with it
    Tap({50, 0});

    // A lower layer counts more than a higher order.
    canvas->SetLayer("card_layer");
    canvas->SetOrder(1000);
    EXPECT_EQ(At({50, 0}), "green");
    inner->Add<Canvas>()->SetLayer("UI");
    EXPECT_EQ(At({0, 0}), "blue");
    SceneObject::Destroy(*inner->Get<Canvas>());
    EXPECT_EQ(At({10, 0}), "green");
    Tap({50, 0});
    EXPECT_EQ(heard, "green red green ");
}

TEST_F(UiTest, WhateverChangesIsSeenInTheNextFrame) {
    const Ref<SceneObject> room = Make("room", {0, 0}, {400, 400}), corner = Make("corner", {0, 0}, {400, 400}, room);
    const Ref<SceneObject> red = Picture("red", {0, 0}, {200, 200})->Object();
    const Ref<Image> green = Picture("green", {0, 0}, {200, 200}, corner);
    const Ref<FadeGroup> outer = room->Add<FadeGroup>(), inner = corner->Add<FadeGroup>();
    EXPECT_EQ(At({0, 0}), "red");
    room->SetLast();
    EXPECT_EQ(At({0, 0}), "green");
    for (const auto& [all, own, seen] : {std::tuple(0.5f, 1.0f, "mixed"), {1, 0.5f, "mixed"}, {1, 0, "red"}, {1, 1, "green"}}) {
        outer->SetAlpha(all);
        inner->SetAlpha(own);
        EXPECT_EQ(At({0, 0}), seen) << all << " " << own;
    }
    green->SetEnabled(false);
    EXPECT_EQ(At({0, 0}), "red");
    green->SetEnabled(true);
    red->SetParent(corner);
    EXPECT_EQ(At({0, 0}), "red");
    corner->SetActive(false);
    EXPECT_EQ(At({0, 0}), "black");
}

TEST_F(UiTest, ATapReachesTheTopmostThingThatTakesTaps) {
    const Ref<SceneObject> parent = Make("parent", {0, 0}, {300, 300});
    const Ref<Button> button = parent->Add<Button>();
    button->Tap.Add([] { heard += "button "; });
    const Ref<Image> picture = Picture("red", {0, 0}, {100, 100}, parent);  // decoration on the button
    const Ref<Image> cover = Picture("green", {0, 0}, {400, 400});          // and above it
    Tap({0, 0});
    EXPECT_EQ(heard, "button ");

    cover->SetTakesTaps(true);
    Tap({0, 0});
    EXPECT_EQ(heard, "button ");
    EXPECT_FALSE(Taps::At({0, 0}));

    const Ref<FadeGroup> group = cover->Object().Add<FadeGroup>();
    group->SetTakesTaps(false);
    Tap({0, 0});
    group->SetTakesTaps(true);
    group->SetAlpha(0);
    Tap({0, 0});
    EXPECT_EQ(heard, "button button button ");

    // A button that isn't interactable answers nothing, and still lies before what is behind it.
    const Ref<Image> behind = Picture("blue", {0, 0}, {900, 900});
    behind->Object().SetFirst();
    behind->Object().Add<Tappable>();
    parent->Add<FadeGroup>()->SetInteractable(false);
    Tap({0, 0});
    parent->Get<FadeGroup>()->SetInteractable(true);
    button->SetInteractable(false);
    Tap({0, 0});
    EXPECT_EQ(heard, "button button button ");
    Tap({400, 0});
    EXPECT_EQ(heard, "button button button blue ");
}

TEST_F(UiTest, AFrameTakesOneTapAndALockTakesNone) {
    Picture("red", {0, 0}, {200, 200})->Object().Add<Tappable>();
    for (int i = 0; i < 2; ++i) Input::Tap({0, 0});
    Input::Add({Kind::Back});
    Frame();
    EXPECT_EQ(heard, "red ");
    Frame();
    EXPECT_EQ(heard, "red red ");
    Frame();
    EXPECT_EQ(heard, "red red other ");

    // A finger that was down when the lock came doesn't tap.
    Input::Add({Kind::Press, {0, 0}});
    Frame();
    Taps::Allow(false);
    Taps::Allow(true);
    Input::Add({Kind::Release, {0, 0}});
    Frame();
    Taps::Allow(false);
    Tap({0, 0});
    EXPECT_EQ(heard, "red red other ");
}

TEST_F(UiTest, RowsPlaceTheirActiveChildrenOnlyWhenSomethingChanged) {
    const Ref<SceneObject> row = Make("row", {0, 0}, {400, 100});
    row->Add<Row>()->SetGap(20);
    const Ref<SceneObject> a = Make("a", {}, {100, 50}, row), b = Make("b", {}, {60, 50}, row), c = Make("c", {}, {100, 50}, row);
    b->SetActive(false);
    Ui::Arrange();
    EXPECT_EQ(a->LocalPosition(), Vector3(-60, 0, 0));
    EXPECT_EQ(c->LocalPosition(), Vector3(60, 0, 0));
    a->SetPosition({-60, 30, 0});  // an animation may move it
    Ui::Arrange();
    EXPECT_EQ(a->LocalPosition(), Vector3(-60, 30, 0));
    b->SetActive(true);
    Ui::Arrange();
    EXPECT_EQ(a->LocalPosition(), Vector3(-100, 0, 0));
    EXPECT_EQ(b->LocalPosition(), Vector3(0, 0, 0));
}

TEST_F(UiTest, ARowsChildrenMayShareItsLength) {
    const Ref<SceneObject> row = Make("row", {0, 0}, {420, 100});
    row->Add<Row>()->SetGap(20);
    row->Get<Row>()->SetShare(true);
    const Ref<SceneObject> a = Make("a", {}, {50, 50}, row), b = Make("b", {}, {60, 50}, row), c = Make("c", {}, {10, 50}, row);
    c->SetActive(false);
    Ui::Arrange();
    EXPECT_EQ(a->Size(), Vector2(200, 50));
    EXPECT_EQ(b->LocalPosition(), Vector3(110, 0, 0));
    c->SetActive(true);
    Ui::Arrange();
    EXPECT_NEAR(a->Size().x, 126.67f, 0.01f);
}

TEST_F(UiTest, AScrollViewFollowsTheFingerAndItsButtonsStayUntapped) {
    const Ref<SceneObject> window = Make("window", {0, 0}, {400, 300});
    const Ref<ScrollView> view = window->Add<ScrollView>();
    window->Add<Mask>();
    const Ref<SceneObject> content = Make("content", {0, 0}, {400, 1000}, window);
    content->SetAnchors({0.5f, 1}, {0.5f, 1});
    content->SetPivot({0.5f, 1});
    std::vector<Ref<SceneObject>> rows;
    for (int i = 0; i < 10; ++i) {
        rows.push_back(Picture("red", {0, 450.0f - 100 * float(i)}, {400, 100}, content)->Object());
        rows.back()->Add<Tappable>();
    }
    EXPECT_EQ(view->Position(), Vector2(0, 1));
    Tap({0, 200});  // a row, but outside the window
    EXPECT_EQ(heard, "");
    Tap({0, 0});
    EXPECT_EQ(heard, "red ");

    Input::Add({Kind::Press, {0, -100}});
    for (int y = -100; y <= 100; y += 20) {
        Input::Add({Kind::Move, {0, float(y)}});
        Frame();
    }
    EXPECT_NEAR(content->Position().y, 200, 1);
    Input::Add({Kind::Release, {0, 100}});
    Frame(2);
    EXPECT_EQ(heard, "red ");
    EXPECT_GT(content->Position().y, 210);  // it goes on by itself
    Frame(300);
    EXPECT_FALSE(view->IsMoving());

    view->SetPositionY(0);
    EXPECT_NEAR(content->Position().y, 700, 0.01);
    // Just in full view; what is there already stays.
    EXPECT_NEAR(view->PositionShowing(*rows[5]).y, 2 / 7.0, 0.001);
    EXPECT_NEAR(view->PositionShowing(*rows[8]).y, 0, 0.001);
    view->ScrollTo(view->PositionOf(*rows[4]));
    Frame(30);
    EXPECT_NEAR(Vector2(rows[4]->WorldPosition()).y, 0, 0.5);
}

TEST_F(UiTest, AScrollViewSnapsToAChild) {
    const Ref<SceneObject> window = Make("window", {0, 0}, {300, 300});
    const Ref<ScrollView> view = window->Add<ScrollView>();
    view->SetMoves("x");
    view->SetSnaps(true);
    int settled = -1;
    view->Settled.Add([&](int child) { settled = child; });
    const Ref<SceneObject> content = Make("content", {300, 0}, {900, 300}, window);
    for (float x : {-300, 0, 300}) Picture("red", {x, 0}, {300, 300}, content);
    Input::Add({Kind::Press, {100, 0}});
    for (int i = 0; i < 20; ++i) {
        Input::Add({Kind::Move, {100 - 10.0f * float(i), 0}});
        Frame();
    }
    Input::Add({Kind::Release, {-90, 0}});
    Frame(30);
    EXPECT_EQ(settled, 1);
    EXPECT_NEAR(view->Position().x, 0.5, 0.001);
}

TEST_F(UiTest, PicturesAreFilledMaskedAndFaded) {
    const Ref<Image> image = Picture("red", {0, 0}, {400, 400});
    image->SetFill(FillWay::Right);
    image->SetAmount(0.25f);
    EXPECT_EQ(At({-150, 0}), "red");
    EXPECT_EQ(At({-50, 0}), "black");
    image->SetFill(FillWay::Clockwise);
    EXPECT_EQ(At({100, 100}), "red");
    EXPECT_EQ(At({-100, 100}), "black");

    image->SetFill(FillWay::None);
    const Ref<SceneObject> round = Make("round", {0, 0}, {200, 200});
    round->Add<Mask>()->SetRadius(100);
    const Ref<Image> inner = Picture("green", {0, 0}, {800, 800}, round);
    EXPECT_EQ(At({0, 0}), "green");
    EXPECT_EQ(At({90, 90}), "red");
    inner->Object().Add<Canvas>();  // lifted out of its mask
    EXPECT_EQ(At({90, 90}), "green");
    round->Add<FadeGroup>()->SetAlpha(0);
    EXPECT_EQ(At({0, 0}), "red");
}

TEST_F(UiTest, AnchorsReachTheEdgesOfAnyScreen) {
    const Ref<SceneObject> corner = Make("corner", {-10, -10}, {20, 20});
    corner->SetAnchors({1, 1}, {1, 1});
    DrawList list;
    list.Start({{-1200, -540, 2400, 1080}});
    Ui::Draw(list);
    EXPECT_EQ(corner->WorldPosition(), Vector3(1190, 530, 0));
}

TEST_F(UiTest, ABarFillsUpAndShowsTheMarksItReached) {
    const Ref<SceneObject> object = Make("bar", {0, 0}, {400, 40});
    const Ref<SceneObject> fill = Picture("red", {0, 0}, {400, 40}, object)->Object(),
                           marks = Make("Marks", {}, {400, 40}, object);
    fill->SetName("Fill");
    std::vector<Ref<SceneObject>> reached;
    for (int i = 0; i < 4; ++i) reached.push_back(Make("Reached", {}, {}, Make("mark", {}, {}, marks)));
    const Ref<ProgressBar> bar = object->Add<ProgressBar>();
    bar->SetRange(0, 8);
    bar->SetValue(5);
    EXPECT_EQ(fill->Get<Image>()->Amount(), 0.625f);
    EXPECT_TRUE(reached[1]->IsActive());
    EXPECT_FALSE(reached[2]->IsActive());
    bar->SetValue(100);
    EXPECT_EQ(bar->Value(), 8);
    EXPECT_TRUE(reached[3]->IsActive());
}

TEST_F(UiTest, TextsKnowTheirSizeAtOnceAndKeepTheirStyle) {
    const Ref<Text> text = Make("text", {0, 0}, {300, 100})->Add<Text>();
    text->SetText("One two three four");
    const Vector2 size = text->TextSize();
    EXPECT_GT(text->LineCount(), 1);
    text->SetFontSize(20);
    EXPECT_EQ(text->LineCount(), 1);
    EXPECT_LT(text->TextSize().y, size.y);
    EXPECT_EQ(text->Color(), *Color::Parse("ink"));
    text->SetAlpha(0.5f);
    EXPECT_EQ(text->Color(), Color::Parse("ink")->WithAlpha(0.5f));
    EXPECT_EQ(SceneObject::Clone(text->Object())->Get<Text>()->Content(), "One two three four");
}

TEST_F(UiTest, AFieldTakesWhatIsTypedUpToItsLength) {
    const Ref<SceneObject> object = Picture("red", {0, 0}, {300, 60})->Object();
    Make("Text", {}, {300, 60}, object)->Add<Text>();
    const Ref<TextField> field = object->Add<TextField>();
    field->SetLongest(4);
    Input::Add({Kind::Text, {}, {}, "lost"});
    Tap({0, 0});
    ASSERT_TRUE(field->IsTyping());
    Input::Add({Kind::Text, {}, {}, "Zoë\nyx"});
    Input::Add({Kind::Erase});
    Input::Add({Kind::Erase});
    Frame();
    EXPECT_EQ(field->Value(), "Zo");
    field->Accepted.Add([](std::string value) { heard += value; });
    Input::Add({Kind::Accept});
    Frame();
    EXPECT_FALSE(field->IsTyping());
    EXPECT_TRUE(heard.ends_with("Zo")) << heard;
}

TEST_F(UiTest, AKoreanSyllableCountsBeforeItIsFinished) {
    const Ref<SceneObject> object = Picture("red", {0, 0}, {300, 60})->Object();
    Make("Text", {}, {300, 60}, object)->Add<Text>();
    const Ref<TextField> field = object->Add<TextField>();
    Tap({0, 0});
    for (const char* syllable : {"ㄱ", "그", "글"}) Input::Add({Kind::Compose, {}, {}, syllable});
    Input::Add({Kind::Text, {}, {}, "글"});
    Input::Add({Kind::Compose, {}, {}, "니"});
    Input::Add({Kind::Compose, {}, {}, "님"});
    Frame();
    EXPECT_EQ(field->Value(), "글님");
    Tap({0, 200});
    EXPECT_FALSE(field->IsTyping());
    EXPECT_EQ(field->Value(), "글님");
}

TEST_F(UiTest, ASyllableDoesNotComeBackIntoAFieldThatWasCleared) {
    const Ref<SceneObject> object = Picture("red", {0, 0}, {300, 60})->Object();
    Make("Text", {}, {300, 60}, object)->Add<Text>();
    const Ref<TextField> field = object->Add<TextField>();
    Tap({0, 0});
    Input::Add({Kind::Compose, {}, {}, "님"});
    Frame();
    field->SetValue("");
    field->StartTyping();
    Input::Add({Kind::Text, {}, {}, "님"});  // the input method lets go of it
    Frame(10);
    EXPECT_EQ(field->Value(), "");
    EXPECT_TRUE(field->IsTyping());
}

TEST_F(UiTest, ANameLongerThanItsFieldIsCutByNobody) {
    const Ref<SceneObject> object = Picture("red", {0, 0}, {300, 60})->Object();
    const Ref<TextField> field = object->Add<TextField>();
    field->SetLongest(4);
    field->SetValue("Maximilian");
    Tap({0, 0});
    Input::Add({Kind::Compose});  // as another window comes to the front
    Frame();
    EXPECT_EQ(field->Value(), "Maximilian");
}

TEST_F(UiTest, TypedWordsStandStillWhileTheCaretBlinks) {
    const Ref<SceneObject> object = Picture("red", {0, 0}, {300, 60})->Object();
    const Ref<Text> words = Make("Text", {}, {300, 60}, object)->Add<Text>();
    object->Add<TextField>();
    Tap({0, 0});
    Input::Add({Kind::Text, {}, {}, "سلام"});
    std::set<float> places;
    std::set<std::string> shown;
    for (int i = 0; i < 90; ++i) {
        Frame();
        places.insert(words->Letters().front().box.x);
        shown.insert(words->Content());
    }
    EXPECT_EQ(places.size(), 1);
    EXPECT_EQ(shown.size(), 2);
}

TEST_F(UiTest, ThingsAreFoundByNameAndTextAsThePlayerSeesThem) {
    const Ref<SceneObject> popup = Make("Popup", {0, 0}, {500, 500}), hidden = Make("Close", {0, 0}, {50, 50});
    hidden->Add<Button>();
    hidden->SetActive(false);
    const Ref<SceneObject> close = Make("Close", {200, 200}, {50, 50}, popup);
    close->Add<Button>();
    Make("Label", {0, 0}, {40, 40}, close)->Add<Text>()->SetText("Bye");
    EXPECT_EQ(Ui::Find("Close"), close);
    EXPECT_EQ(Ui::Find("Popup/Close"), close);
    EXPECT_EQ(Ui::Find("Bye")->Parent(), close);
    EXPECT_FALSE(Ui::Find("Close/Popup"));
    close->SetPosition({5000, 0, 0});
    EXPECT_FALSE(Ui::Find("Close"));
}
