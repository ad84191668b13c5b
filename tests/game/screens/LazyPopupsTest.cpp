#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"
#include "engine/ui/Canvas.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/Closing.h"
#include "game/screens/LazyTemplateCacheRegistry.h"
#include "game/screens/PopupLazyLoader.h"
#include "game/screens/PopupManager.h"
#include "game/screens/PopupParentRegistry.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/widgets/WidgetTest.h"

namespace {

ENLIST(Closing::Ways, {"LazyTest", Closing::WhenShown, [](const Ref<SceneObject>& popup) { Extends::ClosePopup(popup); }});

struct LazyPopups : WidgetTest {
    Ref<SceneObject> scene;
    Ref<PopupManager> manager;
    std::vector<PopupLazyLoader::Result> answers;

    void SetUp() override {
        WidgetTest::SetUp();
        scene = Make(R"(<object anchor="fill"> <PopupManager/>
            <PopupParentRegistry> <entry path="Home" target="Old"/> <entry path="Home" target="Near"/> <entry path="Gone" target="Nowhere"/> </PopupParentRegistry>
            <object name="Old"/> <object name="Near" size="800 600"> <object name="Other"/> </object> <object name="Far"/>
            <object name="PopupParent" anchor="fill"/> <object name="SettingsParent" anchor="fill"> <Canvas layer="UI"/> </object> </object>)");
        manager = PopupManager::Instance;
        for (const char* id : {"Popups/Rating", "Popups/Settings"}) Write(id, R"(<use template="kit/Popup" tag="LazyTest"/>)");
    }
    void Load(const std::string& path, Ref<SceneObject> fallback) {
        manager->Run(PopupLazyLoader::LoadAndInstantiateAsync(
            path, fallback, "Feature", [this](PopupLazyLoader::Result result) { answers.push_back(result); }));
    }
    void WriteFor(const std::string& parentPath) {
        Write("Feature", R"(<object anchor="fill" at="5 5" size="-9 -9" scale="2"> <PopupMapper ParentPath=")" + parentPath +
                             "\"/> </object>");
    }
};

}

TEST_F(LazyPopups, APopupGoesUnderTheLongestKnownStartOfItsPath) {
    const std::pair<const char*, const char*> cases[] = {
        {"Home", "Near"}, {"Home/Events/League", "Near"}, {"home", "Far"}, {"Gone", "Far"}, {"", "Far"}};
    for (const auto& [path, parent] : cases) {
        WriteFor(path);
        answers.clear();
        Load("Feature", scene->Find("Far"));
        EXPECT_TRUE(answers.empty()) << "it comes a frame later";
        Frames(3);
        ASSERT_TRUE(answers.size() == 1 && answers[0].Success) << path;
        EXPECT_EQ(answers[0].ParentObject->Name(), parent) << path;
        EXPECT_EQ(answers[0].ParentObject->Child(0), answers[0].Content);
        EXPECT_EQ(answers[0].Content->Size(), answers[0].ParentObject->Size());
        EXPECT_EQ(answers[0].Content->Scale().x, 1);
    }
}

TEST_F(LazyPopups, ItsPicturesAreDrawnBeforeItShowsEachTime) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::Open("Test", 960, 540);
    Write("Feature", R"(<object anchor="fill"> <Image sprite="kit/popup"/> </object>)");
    for (size_t time = 1; time <= 2; ++time) {
        Sprites::UnloadUnused();
        Load("Feature", scene->Find("Near"));
        EXPECT_FALSE(Sprites::AreAllDrawn()) << "other threads are at it";
        Frames(5);
        ASSERT_EQ(answers.size(), time);
        EXPECT_TRUE(answers.back().Success);
        SceneObject::Destroy(answers.back().Content);
        Frames(3);
    }
    Screen::Close();
}

TEST_F(LazyPopups, ALoadThatFailsAnswersOnceAndIsReported) {
    Problems::Expect("Feature");
    WriteFor("Gone");
    for (const char* path : {"", "Popups/None", "Feature"}) Load(path, nullptr);
    Frames(3);
    ASSERT_EQ(answers.size(), 3u);
    for (const auto& answer : answers) EXPECT_FALSE(answer.Success || answer.Content);
    EXPECT_EQ(AnalyticsSDK::Reported("dev_exception_event").size(), 3u);
}

TEST_F(LazyPopups, ALoadOutlivesAnEmptiedCacheAndAFailingCompletionButNotItsHost) {
    Problems::Expect("Feature.onComplete");
    WriteFor("Home");
    manager->Run(
        PopupLazyLoader::LoadAndInstantiateAsync("Feature", nullptr, "Feature", [](auto) { throw std::runtime_error("no"); }));
    LazyTemplateCacheRegistry::ClearAll();
    Frames(3);
    EXPECT_EQ(scene->Find("Near")->ChildCount(), 2);

    Load("Feature", nullptr);
    SceneObject::Destroy(scene);
    Frames(3);
    EXPECT_TRUE(answers.empty());
}

TEST_F(LazyPopups, AClosedPopupIsDestroyedButTheSettingsStay) {
    manager->OpenLazyPopup("Rating");
    game.Pass(0.3);
    const Ref<SceneObject> rating = scene->Find("PopupParent")->Child(0);
    EXPECT_EQ(rating->Get<Canvas>()->Order(), 25);
    game.Tap("CloseBtn");
    game.Pass(0.3);
    EXPECT_FALSE(rating);

    for (int time = 0; time < 2; time++) {
        manager->OpenLazyPopup("Settings", manager->GetSettingsParent());
        game.Pass(0.3);
        game.Tap("CloseBtn");
        game.Pass(0.3);
        ASSERT_EQ(scene->Find("SettingsParent")->ChildCount(), 1);
    }
    const Ref<SceneObject> settings = scene->Find("SettingsParent")->Child(0);
    EXPECT_FALSE(settings->IsActive() || settings->Get<Canvas>());

    const Ref<SceneObject> waiting = manager->InstantiateLazyPopup("Rating");
    EXPECT_FALSE(waiting->IsActive());
    LazyTemplateCacheRegistry::ClearAll();
    EXPECT_FALSE(settings || waiting);
    EXPECT_EQ(std::ranges::count(Templates::AllLoaded(), "Popups/Rating"), 0);
}

TEST_F(LazyPopups, APopupThatCantOpenLetsItsCallerGoOn) {
    Problems::Expect("PopupManager.OpenLazyPopup");
    bool goesOn = false;
    ProcessConfig::Instance->IsPopupProcessing = true;
    manager->OpenLazyPopup("NotificationPermission", nullptr, [&] { goesOn = true; });
    EXPECT_TRUE(goesOn);
    EXPECT_FALSE(ProcessConfig::Instance->IsPopupProcessing);
}

TEST_F(LazyPopups, HooksRunOnceAndEveryThirdDestructionFreesPictures) {
    Problems::Expect("PopupManager.DestroyLazyPopup.PreDestroyHook");
    int hooks = 0;
    const auto made = [&](std::function<void()> hook) {
        const Ref<SceneObject> popup = SceneObject::Create("Popup");
        manager->RegisterLazyInstance(popup, hook);
        return popup;
    };
    const Ref<SceneObject> counted = made([&] { hooks++; }), dropped = made([&] { hooks += 10; }),
                           failing = made([] { throw std::runtime_error("no"); });
    manager->RegisterLazyInstance(counted);
    manager->UnregisterLazyInstance(dropped);
    manager->DestroyLazyPopup(counted);
    manager->DestroyLazyPopup(dropped);
    Frames(2);
    EXPECT_EQ(manager->DestroysSinceLastUnload(), 2);
    manager->DestroyLazyPopup(failing);
    Frames(2);
    EXPECT_EQ(manager->DestroysSinceLastUnload(), 0);
    EXPECT_EQ(hooks, 1);
    EXPECT_FALSE(counted || dropped || failing);
}

TEST_F(LazyPopups, CleanupsRunFromTheLastAndSurviveEachOther) {
    using namespace LazyTemplateCacheRegistry;
    Problems::Expect("LazyTemplateCacheRegistry.ClearAll");
    std::string order;
    struct Cache {
        std::string& order;
        char name;
        void Clear() {
            order += name;
            if (name == 'B') throw std::runtime_error("no");
        }
    } a{order, 'A'}, b{order, 'B'}, c{order, 'C'};
    for (Cache* cache : {&a, &b, &c, &a}) Register(Of<&Cache::Clear>(cache));
    ClearAll();
    Unregister(Of<&Cache::Clear>(&b));
    ClearAll();
    EXPECT_EQ(order, "CBACA");
    for (Cache* cache : {&a, &c}) Unregister(Of<&Cache::Clear>(cache));
}
