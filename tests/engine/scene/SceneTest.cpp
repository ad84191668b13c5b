/*
 * Checks objects and their components: the order of their calls, cloning, tasks, calls by name,
 * failures, places in the tree and events. Probe and Stepper write each call they get into the
 * shared text heard, and the tests compare it with the order expected. Frame does one step of the
 * game by hand: time, due tasks, the components' frame, and then the freeing of what was
 * destroyed.
 */
#include <gtest/gtest.h>

#include "engine/data/Problem.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"

namespace {

std::string heard;

class Probe : public Component {
public:
    static inline Ref<Probe> Instance;

    Setting<float> Speed{"Speed", 1.5f};
    Ref<Probe> Friend = Maybe("Friend");
    Refs<SceneObject> Things = Maybe("Things");
    bool throws = false;

    void OnClaim(int count, std::string what) { heard += what + std::to_string(count); }
    Task<> OnWait() {
        co_await NextFrame();
        heard += "waited";
    }
    Task<> Tick() {
        struct End {
            // Writes when the task is taken down, which is the only way out of the endless loop
            // below.
            ~End() { heard += "~"; }
        } end;
        while (true) {
            heard += ".";
            co_await NextFrame();
        }
    }

private:
    void Hear(const char* what) { heard += Name() + what + " "; }
    void OnCreate() override { Instance = this, Hear("+"); }
    void OnEnable() override { Hear("on"); }
    void OnStart() override { Hear("!"); }
    void OnFrame() override {
        if (throws) throw std::runtime_error("oh");
    }
    void OnDisable() override { Hear("off"); }
    void OnDestroy() override { Hear("-"); }
};
// Names the operations that can be called by their text, besides the component itself.
COMPONENT(Probe, OnClaim, OnWait);

struct Stepper : Component {
    void OnStart() override { heard += "start "; }
    void OnFixedStep() override { heard += "step "; }
    void OnLateFrame() override { heard += "late "; }
};
COMPONENT(Stepper);

void Frame() {
    Clock::Step(1 / 60.0);
    Routine::RunDue();
    Stage::Frame();
    Stage::FreeDestroyed();
}

struct Scene : testing::Test {
    void SetUp() override { heard.clear(); }
    void TearDown() override { Stage::ClearAll(); }
};

}

TEST_F(Scene, ComponentsHearOfTheirLifeInOrder) {
    Ref<SceneObject> outer = SceneObject::Create("a");
    // On an object that is off, a new component hears nothing, not even its creation, until the
    // object is switched on.
    outer->SetActive(false);
    Ref<SceneObject> inner = SceneObject::Create("b", outer);
    outer->Add<Probe>();
    inner->Add<Probe>();
    EXPECT_EQ(heard, "");
    outer->SetActive(true);
    // All are created before the first is enabled, the outer one ahead of the inner one.
    EXPECT_EQ(heard, "a+ b+ aon bon ");
    Frame();
    inner->SetActive(false);
    inner->SetActive(true);
    Frame();
    heard.clear();
    Ref<Probe> probe = inner->Get<Probe>();
    SceneObject::Destroy(outer);
    EXPECT_EQ(heard, "aoff boff a- b- ");
    // References are empty at once, although the memory is freed only with the next frame.
    EXPECT_FALSE(outer);
    EXPECT_FALSE(probe);
    EXPECT_THROW(probe->Get<Probe>(), MissingReference);
    Frame();
}

TEST_F(Scene, WhateverCallComesFirstTheStartIsBefore) {
    Ref<SceneObject> first = SceneObject::Create("a");
    first->Add<Stepper>();
    Stage::FixedStep();
    Stage::LateFrame();
    SceneObject::Destroy(first);
    SceneObject::Create("b")->Add<Stepper>();
    Stage::LateFrame();
    // The start comes once, before whichever call is first: the fixed step for a, the late frame
    // for b.
    EXPECT_EQ(heard, "start step late start late ");
}

TEST_F(Scene, AClonePointsIntoItself) {
    Ref<SceneObject> original = SceneObject::Create("a");
    Ref<SceneObject> inner = SceneObject::Create("b", original);
    Ref<SceneObject> outside = SceneObject::Create("c");
    Ref<Probe> probe = original->Add<Probe>();
    probe->Speed = 3;
    probe->Friend = inner->Add<Probe>();
    probe->Things.Add(inner);
    probe->Things.Add(outside);
    inner->SetPosition({5, 6, 0});

    Ref<Probe> twin = SceneObject::Clone(*original)->Get<Probe>();
    EXPECT_EQ(twin->Speed, 3);
    EXPECT_NE(twin->Friend, probe->Friend);
    // A reference to something inside the original leads to its counterpart inside the copy, while
    // one to the outside stays as it is.
    EXPECT_EQ(twin->Friend, twin->Object().Child(0)->Get<Probe>());
    EXPECT_EQ(twin->Things[0], twin->Object().Child(0));
    EXPECT_EQ(twin->Things[1], outside);
    EXPECT_EQ(twin->Things[0]->Position(), Vector3(5, 6, 0));
    EXPECT_THROW(twin->Things[2], MissingReference);
}

TEST_F(Scene, TasksEndWithTheirObject) {
    Ref<SceneObject> object = SceneObject::Create("a");
    Ref<Probe> probe = object->Add<Probe>(), other = SceneObject::Create("b")->Add<Probe>();
    heard.clear();
    // Runs up to its first wait at once, so the two tasks give two dots. This one is run by its
    // own component and ends when the object is switched off.
    Running own = probe->Run(probe->Tick());
    Running lent = other->Run(probe->Tick());  // goes on while its object is off, but not beyond its end
    object->SetActive(false);
    EXPECT_FALSE(own);
    EXPECT_TRUE(lent);
    SceneObject::Destroy(object);
    EXPECT_FALSE(lent);
    // The components hear of the change first, and the tasks end after that.
    EXPECT_EQ(heard, "..aoff ~a- ~");
    Frame();
}

TEST_F(Scene, OperationsAreCalledByName) {
    Problems::Expect("The call OnClaim(2)");
    Problems::Expect("The call OnNothing");
    Ref<SceneObject> object = SceneObject::Create("a");
    object->Add<Probe>();
    Ref<SceneObject> below = SceneObject::Create("b", object);
    heard.clear();
    // The object b has no Probe, so the operation is found on its parent.
    CallOperation(*below, "OnClaim(2, x)");
    CallOperation(*below, "Probe.OnClaim(3,y)");
    CallOperation(*below, "OnWait");
    Frame();
    // The waiting task goes on before the components' frame, so it is heard ahead of the start of
    // a.
    EXPECT_EQ(heard, "x2y3waiteda! ");
    EXPECT_TRUE(Problems::All().empty());
    // One argument too few is reported and the operation isn't called.
    CallOperation(*below, "OnClaim(2)");
    CallOperation(*below, "OnNothing");
    EXPECT_EQ(Problems::All().size(), 2u);
}

TEST_F(Scene, AFailureIsReportedByNameAndTheRestGoesOn) {
    Problems::Expect("Probe.OnFrame");
    // The name of the component, the call and the object all go into the report checked below.
    SceneObject::Create("bad")->Add<Probe>()->throws = true;
    Frame();
    ASSERT_EQ(Problems::All().size(), 1u);
    EXPECT_EQ(Problems::All()[0], "Probe.OnFrame of \"bad\": oh");
}

TEST_F(Scene, PlacesFollowTheTree) {
    Ref<SceneObject> parent = SceneObject::Create("a"), child = SceneObject::Create("b");
    parent->SetPosition({100, 50, 0});
    parent->SetAngles({0, 0, 90});
    parent->SetScale(2);
    child->SetPosition({100, 70, 0});
    child->SetParent(parent);
    // The child keeps its place in the world, 20 above the parent. Turned back by 90 degrees that
    // is (20, 0), and halved by the scale (10, 0).
    EXPECT_NEAR(child->Position().x, 10, 0.001);
    EXPECT_NEAR(child->Position().y, 0, 0.001);
    EXPECT_NEAR(child->Angles().z, 270, 0.001);
    EXPECT_NEAR(child->WorldPosition().y, 70, 0.001);

    // A card that turns about its upright axis narrows, and then shows its back.
    child->SetParent(nullptr, false);
    child->SetScale(1);
    child->SetAngles({0, 60, 0});
    // The cosine of 60 degrees is what remains of the width.
    EXPECT_NEAR(child->World().Flat().right.x, 0.5f, 0.001);
    child->SetAngles({0, 180, 0});
    EXPECT_LT(child->World().Flat().Area(), 0);

    // Anchored to the upper right corner, and stretched over the whole width.
    parent->SetAngles({});
    parent->SetScale(1);
    parent->SetSize({200, 100});
    child->SetAngles({});
    child->SetParent(parent, false);
    child->SetAnchors({1, 1}, {1, 1});
    child->SetPosition({-10, -10, 0});
    // The parent is 200 by 100 around (100, 50), so its upper right corner is (200, 100), and the
    // child sits 10 inside it.
    EXPECT_EQ(child->WorldPosition(), Vector3(190, 90, 0));
    child->SetAnchors({0, 0}, {1, 0});
    child->SetSizeDelta({-20, 30});
    // The width is the stretch between the anchors, 200, less 20; the height has no stretch, so it
    // is 30 itself.
    EXPECT_EQ(child->Size(), Vector2(180, 30));
}

TEST(Event, ListenersLeaveWithTheirObjectAndMayChangeTheList) {
    Event<int> event;
    std::string log;
    Ref<SceneObject> object = SceneObject::Create("a");
    event.Add(object.Get(), [&](int) { log += "o"; });
    int once = 0;
    // Removes itself and adds another while the event is being raised. The new one is not called
    // in that round, only in the next: hence 1 and then n.
    once = event.Add([&](int value) {
        log += std::to_string(value);
        event.Remove(once);
        event.Add([&](int) { log += "n"; });
    });
    event(1);
    SceneObject::Destroy(object);
    event(2);
    EXPECT_EQ(log, "o1n");
    Stage::FreeDestroyed();
}

TEST(Event, OneThatIsNeverRaisedKeepsNobodyWhoLeft) {
    Event<> event;
    const auto kept = std::make_shared<int>();
    for (int i = 0; i < 1000; ++i) {
        Ref<SceneObject> screen = SceneObject::Create("screen");
        event.Add(screen.Get(), [kept] {});
        SceneObject::Destroy(screen);
        Stage::FreeDestroyed();
    }
    // Each listener holds a copy, so the count shows how many are kept. Those of destroyed screens
    // must go even though the event is never raised.
    EXPECT_LT(kept.use_count(), 10);
}

namespace {

// There is one of it; a later one leaves as soon as it is made.
class Only : public Component {
public:
    static inline Ref<Only> Instance;

private:
    void OnCreate() override {
        // The first one stays in Instance; others destroy themselves while they are still being
        // created, and so never get to OnEnable.
        if (Instance) return SceneObject::Destroy(*this);
        Instance = this;
    }
    void OnEnable() override { heard += "only "; }
};
COMPONENT(Only);

}

TEST_F(Scene, AComponentThatLeavesAtOnceDoesntDisturbItsNeighbours) {
    SceneObject::Create("first")->Add<Only>();
    SceneObject::Create("second")->Add<Only>();
    Ref<SceneObject> third = SceneObject::Create("third");
    third->SetActive(false);
    third->Add<Only>();
    third->Add<Probe>();
    third->SetActive(true);
    // The second Only is silent, and the Probe behind the third one still gets both its calls.
    EXPECT_EQ(heard, "only third+ thirdon ");
    Frame();
}
