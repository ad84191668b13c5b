#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Line.h"
#include "engine/motion/Tween.h"
#include "engine/outside/Browser.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/dashboard/AnimationData.h"
#include "game/screens/ConfirmationPopup.h"
#include "game/screens/ProcessConfig.h"
#include "game/widgets/BtnAnimation.h"
#include "game/widgets/JigsawReward.h"
#include "game/widgets/MessageController.h"
#include "game/widgets/ProgressBars.h"
#include "game/widgets/ScrollRectVisibility.h"
#include "game/widgets/TextEffects.h"
#include "game/widgets/ToastAppear.h"
#include "tests/Heard.h"
#include "tests/game/widgets/WidgetTest.h"

namespace {

using SmallWidgets = WidgetTest;

std::vector<DrawList::Corner> DrawnNear(Vector2 place, float reach) {
    DrawList list;
    list.Start({});
    Ui::Draw(list);
    std::vector<DrawList::Corner> near;
    for (const DrawList::Corner& corner : list.Corners())
        if ((corner.at - place).Length() < reach) near.push_back(corner);
    return near;
}

}

TEST_F(SmallWidgets, AConfirmationKeepsOnlyItsLatestActions) {
    const Ref<SceneObject> popup = Make(R"(<object> <ConfirmationPopup/>
        <use template="kit/Button" name="ConfirmBtn" at="300 0"/> <use template="kit/Button" name="CancelBtn"/> </object>)");
    std::string done;
    popup->Get<ConfirmationPopup>()->Init([&] { done += "old"; }, [&] { done += "old"; }, nullptr);
    popup->Get<ConfirmationPopup>()->Init([&] { done += "new"; }, nullptr, [&] { done += "close"; });
    Heard();
    game.Tap("CancelBtn");
    EXPECT_EQ(Heard().size(), 1u);
    game.Tap("ConfirmBtn");
    EXPECT_EQ(done, "new");
}

TEST_F(SmallWidgets, MessagesComeHalfASecondApartAndTheirToastsServeAgain) {
    MessageController& messages = *MessageController::Instance;
    messages.SetToast("One");
    game.Pass(0.3);
    messages.SetToast("Too soon");
    game.Pass(0.3);
    messages.SetToast("Two");
    game.Pass(0.3);
    EXPECT_TRUE(game.Sees("One") && game.Sees("Two") && !game.Sees("Too soon"));
    game.Pass(2);
    messages.SetToast("Three");
    game.Pass(0.3);
    EXPECT_TRUE(game.Sees("Three") && !game.Sees("Two"));
    EXPECT_EQ(messages.Object().ChildCount(), 2);
}

TEST_F(SmallWidgets, AToastBeginsAnewForASecondMessage) {
    const Ref<SceneObject> toast = Make(R"(<use template="kit/Toast" at="0 100" active="no"> <ToastAppear/> </use>)");
    toast->Get<ToastAppear>()->PlayToast("One", 42);
    game.Pass(1.8);
    toast->Get<ToastAppear>()->PlayToast("Two", -1);
    game.Pass(1.4);
    EXPECT_EQ(toast->Position().y, 100);
    EXPECT_TRUE(game.Sees("Two"));
    game.Pass(0.7);
    EXPECT_FALSE(toast->IsActive());
}

TEST_F(SmallWidgets, APressedButtonSquashesOnceUnlessSomethingForbidsIt) {
    ProcessConfig& busy = *ProcessConfig::Instance;
    const Ref<SceneObject> button = Make(R"(<use template="kit/Button" name="Btn"/>)"), face = button->Find("Face");
    BtnAnimation& animation = *button->Get<BtnAnimation>();
    int squashes = 0;
    animation.Events.Add([&] { squashes++; });
    const auto press = [&] {
        squashes = 0;
        for (int tap = 0; tap < 2; tap++) Input::Tap({}), Frames(4);
        EXPECT_EQ(face->Scale().x < 1.19f, squashes > 0);
        game.Pass(0.3);
        EXPECT_EQ(face->Scale().x, 1.2f);
        return squashes;
    };
    face->SetScale(1.2f);
    Clock::SetScale(0);
    EXPECT_EQ(press(), 1);
    busy.IsSceneUpdating = true;
    EXPECT_EQ(press(), 0);
    animation.IgnoreConditions = true;
    EXPECT_EQ(press(), 1);
    button->SetTag("PrivateButton");
    busy.IsPopupProcessing = true;
    EXPECT_EQ(press(), 0);
    busy.IsPopupProcessing = false;
    button->Get<Button>()->SetInteractable(false);
    EXPECT_EQ(press(), 0);
}

TEST_F(SmallWidgets, APressKeepsTheGameBusyOnlyWhileItLasts) {
    const Ref<SceneObject> button = SceneObject::Create("Button");
    button->SetScale(2);
    int done = 0;
    AnimationData::OnMouseDown(button, [&] { done += ProcessConfig::IsBusy() ? 10 : 1; });
    game.Pass(0.15);
    EXPECT_TRUE(ProcessConfig::IsBusy() && done == 0);
    game.Pass(0.1);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(button->Scale().x, 1);

    AnimationData::OnMouseDown(button, [&] { done++; });
    SceneObject::Destroy(button);
    Frames(3);
    EXPECT_FALSE(ProcessConfig::IsBusy());
    EXPECT_EQ(done, 1);
}

TEST_F(SmallWidgets, ProgressIsShownThreeWays) {
    const Ref<SceneObject> all = Make(R"(<object>
        <object name="Ring"> <Image sprite="kit/ring" fill="Clockwise" amount="0.2"/> <RadialProgressBar/> </object>
        <object name="Heart"> <Image sprite="icons/heart" fill="Up"/> <HeartProgressLoop01_Eased/> </object>
        <object name="Stages"> <Image sprite="icons/gift"/> <StaticProgressBarUpdater> <stage progress="1" progressSprite="icons/star"/>
          <stage progress="0.1" progressSprite="icons/key"/> <stage progress="0.1" progressSprite="icons/gem"/> </StaticProgressBarUpdater> </object> </object>)");
    const auto image = [&](const char* name) { return all->Find(name)->Get<Image>(); };
    RadialProgressBar& ring = *all->GetBelow<RadialProgressBar>();
    ring.StartFillAnimation(1.4f);
    game.Pass(0.5);
    EXPECT_NEAR(image("Ring")->Amount(), 0.7f, 0.02f);
    ring.StartFillAnimation(0.45f);
    game.Pass(0.25);
    EXPECT_NEAR(image("Heart")->Amount(), 0.915f, 0.005f);
    game.Pass(1);
    EXPECT_FLOAT_EQ(image("Ring")->Amount(), 0.45f);
    EXPECT_FLOAT_EQ(image("Heart")->Amount(), 0.83f);
    all->GetBelow<HeartProgressLoop01_Eased>()->Play();
    Frames();
    EXPECT_GT(image("Heart")->Amount(), 0.99f);

    for (const auto& [progress, sprite] : {std::pair(0.05f, "icons/gift"), {0.75f, "icons/key"}, {1, "icons/star"}}) {
        all->GetBelow<StaticProgressBarUpdater>()->UpdateProgress(progress);
        EXPECT_EQ(image("Stages")->Sprite(), sprite);
    }
}

TEST_F(SmallWidgets, TextsFadeShineAndBend) {
    const Ref<SceneObject> words = Make(R"(<object size="400 80"> <Text text="abcd"/> <TextFadeInOut/> <TextSheenEffect/>
        <TextCurved curveRadius="300" curveAngle="-40"/> </object>)");
    Text& text = *words->Get<Text>();
    game.Pass(0.4);
    EXPECT_NEAR(text.Alpha(), 0.4f / 1.5f, 0.02f);
    EXPECT_NEAR(text.CurrentShine().location, 0.5f, 0.08f);
    game.Pass(2);
    EXPECT_EQ(text.Alpha(), 1);
    EXPECT_EQ(text.CurrentShine().location, -10);
    game.Pass(2.7);
    EXPECT_EQ(text.Alpha(), 0);

    EXPECT_LT(text.Letters()[0].moved.Length(), 0.01f);
    const TextLayout::Letter last = text.Letters()[3];
    const Vector2 fromCentre = Vector2(last.box.x, last.box.y) - Vector2(300, 0);
    EXPECT_NEAR((fromCentre + last.moved).Length(), fromCentre.Length(), 0.01f);
    EXPECT_NEAR(last.moved.y, fromCentre.Length() / 2, 10);  // a turn of 30 degrees

    game.Pass(0.8);
    EXPECT_GT(text.CurrentShine().location, -1) << "the third sweep";
    words->SetActive(false);
    EXPECT_EQ(text.CurrentShine().location, -10);
}

TEST_F(SmallWidgets, AListScrollsJustFarEnough) {
    for (const bool isAcross : {false, true}) {
        const Ref<SceneObject> list = Make(isAcross ? R"(<object size="250 100"> <ScrollView move="x"/> <ScrollIntoViewHelper/>
                               <object anchor="left" pivot="left"> <Row fits="yes"/> </object> </object>)"
                                                    : R"(<object size="100 250"> <ScrollView/> <ScrollIntoViewHelper/>
                               <object anchor="top" pivot="top" size="100 0"> <Grid columns="1" fits="y" pad="0 20 0 0"/> </object> </object>)");
        for (int i = 0; i < 10; i++) SceneObject::Create("Item", list->Child(0))->SetSize({100, 100});
        ScrollIntoViewHelper& helper = *list->Get<ScrollIntoViewHelper>();
        const auto way = [&](int item) {
            const Vector3 at = list->Child(0)->Child(item)->WorldPosition();
            return std::round(isAcross ? at.x : -at.y);
        };
        helper.BringImmediately(list->Child(0)->Child(6), true);
        EXPECT_EQ(way(6), 75);
        helper.BringImmediately(list->Child(0)->Child(5), true);
        EXPECT_EQ(way(6), 75);
        helper.BringNextFrame(helper, list->Child(0)->Child(0), true);
        Frames(2);
        EXPECT_EQ(way(0), isAcross ? -75 : -55);
    }
}

TEST_F(SmallWidgets, ScreensAreFittedToTheDevice) {
    const Ref<SceneObject> all =
        Make(R"(<object anchor="fill"> <object name="List" anchor="0 0.5 1 0.5"> <ScrollViewScaler/> </object>
        <object name="Dots" size="500 100"> <CornerAlignment/> <object size="100 100"/> <object active="no"/> <object/> <object/> </object> </object>)");
    const std::tuple<int, int, float, float, float, float> cases[] = {{2048, 1536, 0.72f, 10, 8, 1750},
                                                                      {2732, 2048, 0.68f, 32, 0, 1850},
                                                                      {1600, 900, 0.8f, 90, 90, 1950},
                                                                      {2400, 1080, 1, 120, 0, 2000}};
    for (const auto& [width, height, scale, left, right, length] : cases) {
        Screen::Resize(width, height);
        Frames(2);
        const SceneObject& list = *all->Find("List");
        EXPECT_EQ(list.Scale().x, scale);
        EXPECT_EQ(list.Size().y, length);
        EXPECT_NEAR(list.Position().x + list.Area().Left() - all->Area().Left(), left, 0.01f);
        EXPECT_NEAR(all->Area().Right() - list.Position().x - list.Area().Right(), right, 0.01f);
    }
    for (const auto& [dot, x] : {std::pair(0, -200), {2, 0}, {3, 200}}) EXPECT_EQ(all->Find("Dots")->Child(dot)->Position().x, x);

    for (const auto& [width, scale] : {std::pair(1024, 1.0f), {2732, 1.059f}}) {
        Screen::Resize(width, width * 3 / 4);
        const Ref<SceneObject> canvas = Make("<object> <CanvasScalerMatchSetter/> </object>");
        Frames();
        EXPECT_NEAR(canvas->Scale().x, scale, 0.001f);
    }
}

TEST_F(SmallWidgets, DecorationsMoveByThemselves) {
    const Ref<SceneObject> all = Make(R"(<object>
        <object name="Frames"> <Image/> <SpriteAnimation Speed="0.3"> <sprite>icons/key</sprite> <sprite>icons/gem</sprite> <sprite>icons/star</sprite> </SpriteAnimation> </object>
        <object name="Film"> <Image/> <SequenceAnimation WaitPerSprite="0.4"> <sprite>icons/key</sprite> <sprite>icons/gem</sprite> </SequenceAnimation> </object>
        <object name="Wheel"> <RotateUIImage/> </object> <object name="Coin"> <Rotate/> </object>
        <object name="Hover" at="0 5"> <HoverFloat hoverSpeed="10"/> </object> <object name="Float" at="0 5"> <FloatingUI/> </object>
        <object name="Sway" at="7 0"> <Image sprite="icons/key"/> <IdleAnimation amplitude="10"/> </object>
        <object> <LoadingHandles/> <object name="CoinIcon"/> </object>
        <object name="Curve"> <Line/> <Bezier animationDuration="2"/> <object name="ObjectToMove"/>
          <object name="ControlPoints"> <object/> <object at="0 400"/> <object at="600 400"/> <object at="600 0"/> </object> </object> </object>)");
    game.Pass(0.5);
    for (const char* name : {"Frames", "Film"}) EXPECT_EQ(all->Find(name)->Get<Image>()->Sprite(), "icons/gem");
    EXPECT_NEAR(all->Find("Coin")->Angles().y, 50, 2);
    game.Pass(0.5);
    for (const char* name : {"Frames", "Film"}) EXPECT_EQ(all->Find(name)->Get<Image>()->Sprite(), "icons/key");
    EXPECT_NEAR(all->Find("Wheel")->Angles().z, 100, 2);
    EXPECT_NEAR(all->Find("Hover")->Position().y, 15, 0.1);
    EXPECT_NEAR(all->Find("Float")->Position().y, 5 + 10 * std::sin(Clock::Now()), 0.01);
    EXPECT_NEAR(all->Find("Sway")->Position().x, 7 + 10 * std::sin(2), 0.3);
    EXPECT_NEAR(all->Find("Sway")->Get<Image>()->Alpha(), 0.5, 0.02);
    EXPECT_GT(std::abs(all->Child(7)->Child(0)->Angles().z), 45);
    EXPECT_NEAR(all->Find("Curve/ObjectToMove")->Position().y, 300, 3);
    EXPECT_EQ(all->GetBelow<Line>()->Points.back(), Vector2(600, 0));
}

TEST_F(SmallWidgets, DecorativeCardsFollowTheTheme) {
    const Ref<SceneObject> all = Make(R"(<object> <ThemeManager/>
        <object name="BackgroundImages"> <object> <Image/> </object> </object>
        <object name="LeftForegroundImage"> <Image/> </object> <object name="RightForegroundImage"> <Image/> </object>
        <object name="Back"> <Image/> <SpriteReplace/> </object> <object name="Plus"> <Image/> <SpriteReplace IsPlusCard="yes"/> </object>
        <object name="Wild"> <Image sprite="icons/wild"/> <SpriteReplace IsWildCard="yes"/> </object> </object>)");
    Frames();
    for (const auto& [card, sprite] : {std::pair("Back", "cards/back"), {"Plus", "cards/plus_1"}, {"Wild", "icons/wild"}})
        EXPECT_EQ(all->Find(card)->Get<Image>()->Sprite(), sprite);
}

TEST_F(SmallWidgets, SurfacesAreShadedAndScroll) {
    const Ref<SceneObject> shaded =
        Make(R"(<object size="100 100"> <Image sprite="icons/gem" color="#f00"/> <Gradients Offset="0.5"/> </object>)");
    const auto corners = DrawnNear({}, 100);
    ASSERT_EQ(corners.size(), 4u);
    const float gray = 127 / 255.0f;
    for (const auto& corner : corners)
        EXPECT_EQ(corner.color, DrawList().Pack(corner.at.y > 0 ? Color{gray, gray, gray, 1} : Color::Black));
    SceneObject::Destroy(shaded);

    Make(R"(<object size="100 100"> <RawImageOffsetAnimator sprite="icons/gem" scrollSpeed="0.25 0"/> </object>)");
    game.Pass(1);
    EXPECT_FALSE(DrawnNear({25, 50}, 1.5f).empty()) << "the seam has come a quarter of the way";
}

TEST_F(SmallWidgets, ARewardItemTellsItsCountAndComesFreshFromThePool) {
    const Ref<JigsawReward> item = Templates::Make("Widgets/JigsawReward")->Get<JigsawReward>();
    const std::tuple<const char*, int, const char*> cases[] = {
        {"infinite_life", 7200, "2h"}, {"coin3", 2500, "2.5K"}, {"jigsaw_puzzle_piece", 3, "x3"}};
    for (const auto& [name, quantity, text] : cases) {
        item->Setup({.MilestoneReward = name, .MilestoneRewardQuantity = quantity});
        EXPECT_EQ(item->RewardText->Content(), text);
    }
    EXPECT_FALSE(item->TrailEffect->IsActive());
    item->PlayJigsawPuzzlePieceVanishAnimation();
    item->RewardImage->SetAlpha(0);
    ScaleTo(item->Object(), 0, 1);
    game.Pass(0.5);
    item->OnReturnedToPool();
    item->Object().SetActive(false);
    item->Object().SetActive(true);
    item->OnRetrievedFromPool();
    game.Pass(0.2);
    EXPECT_TRUE(game.Sees("x3") && item->TrailEffect->IsActive());
    EXPECT_EQ(item->RewardImage->Object().WorldScale().x * item->RewardImage->Alpha(), 1);
}

TEST_F(SmallWidgets, LinksAndAnimationHooks) {
    const Ref<SceneObject> all = Make(R"x(<object> <ConditionalAudioOnLastFrame/>
        <EventData> <event>PlayAudioIfActive(0)</event> <event>PlayAudioIfActive(1)</event> <event>PlayAudioIfActive(2)</event> </EventData>
        <object name="animatedObjectParent"> <object/> <object active="no"/> </object>
        <object name="Link"> <Image sprite="icons/globe"/> <LinkOpener URL="https://example.org"/> </object> </object>)x");
    Heard();
    for (const auto& [call, sounds] : {std::pair("InvokeEvents(0)", 1u), {"InvokeEvents(1)", 0u}, {"InvokeEvents(2)", 0u}}) {
        CallOperation(*all, call);
        EXPECT_EQ(Heard().size(), sounds) << call;
    }
    game.Tap("Link");
    game.Pass(0.3);
    game.Tap("Link");
    EXPECT_EQ(Browser::LastOpened(), "");
    game.Pass(0.25);
    EXPECT_EQ(Browser::LastOpened(), "https://example.org");
    Browser::Open("elsewhere");
    game.Pass(0.5);
    EXPECT_EQ(Browser::LastOpened(), "elsewhere");
}
