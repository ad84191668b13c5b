/*
 * Throws moving bodies at pegs, floors and walls in a Game and checks what touches what, and where
 * and how fast things go afterwards. Each test builds its objects with the fixture's Add, lets
 * game time pass, and then reads velocities, positions and the contacts that a Feeler wrote down.
 * The settings reach a body as JSON, by the names of its registered members.
 */
#include "engine/motion/Body.h"

#include <gtest/gtest.h>

#include "engine/motion/Tween.h"
#include "tests/Game.h"

namespace {

// Counts what touches its object.
struct Feeler : Component {
    std::vector<std::string> met;
    std::function<void()> then;
    void OnContact(const Contact& contact) override {
        met.push_back(contact.other.Name());
        // Comes last, after the name is stored, since it may destroy this very object; nothing
        // here is touched afterwards.
        if (then) then();
    }
};
COMPONENT(Feeler);

struct Bodies : testing::Test {
    Game game{""};

    template <class T = Collider>
    Ref<T> Add(std::string name, Vector2 at, Vector2 size, Json settings = {}) {
        Ref<SceneObject> object = SceneObject::Create(std::move(name));
        object->SetPosition(at);
        object->SetSize(size);
        Ref<T> made = object->Add<T>();
        // Goes through the members of the type and not through the settings, so a setting whose
        // name fits no member is passed over in silence.
        for (const ComponentMember& member : made->Type().members)
            if (const Json* value = settings.Find(member.name)) {
                JsonReader reader;
                EXPECT_TRUE(member.value->Read(static_cast<char*>(member.In(*made)), *value, reader));
            }
        return made;
    }
};

}

// The pointer of a wheel of fortune ticks at every peg, however fast the wheel turns.
TEST_F(Bodies, APointerFeelsEveryPegOfAFastWheel) {
    Ref<SceneObject> wheel = SceneObject::Create("Wheel");
    for (int i = 0; i < 8; ++i) {
        // Steps of an eighth of a turn, shifted by half a step: the pegs stand at 22.5, 67.5,
        // 112.5 degrees and so on, so none starts or ends at the pointer, which is at 90.
        const float angle = (i + 0.5f) * 0.785398f;
        Ref<SceneObject> peg = SceneObject::Create("Peg", wheel);
        peg->SetSize({16, 16});
        peg->SetPosition({std::cos(angle) * 380, std::sin(angle) * 380});
        peg->Add<Collider>();
    }
    Ref<Body> pointer = Add<Body>("Pointer", {0, 380}, {12, 40}, Json::Object({{"solid", false}}));
    Ref<Feeler> feeler = pointer->Object().Add<Feeler>();

    RotateTo(wheel, 360 * 4, 5.5, Ease::OutCubic);  // two turns a second at first
    game.Pass(6);
    // Four turns with eight pegs make 32 contacts, and a peg missed between two frames would make
    // it fewer.
    EXPECT_EQ(feeler->met, std::vector<std::string>(32, "Peg"));
    EXPECT_EQ(pointer->Object().Position(), Vector3(0, 380, 0));

    pointer->SetEnabled(false);
    RotateTo(wheel, 360, 1);
    game.Pass(1.5);
    EXPECT_EQ(feeler->met.size(), 32);
}

TEST_F(Bodies, ABallBouncesLowerAndLowerUntilItLies) {
    Add("Floor", {0, -100}, {800, 20});
    // The floor's top is at -90 and the ball's radius is 20, so it lies with its centre at -70,
    // after a fall of 370.
    Ref<Body> ball = Add<Body>("Ball", {0, 300}, {40, 40}, Json::Object({{"round", true}, {"gravity", 1500}, {"bounce", 0.5}}));
    Ref<Feeler> feeler = ball->Object().Add<Feeler>();
    auto height = [&] { return ball->Object().Position().y; };

    ASSERT_TRUE(game.Until([&] { return !feeler->met.empty(); }, 2));
    float highest = 0;
    // The comma brings highest up to date at each check, before the condition is judged; the wait
    // ends when the ball falls again below 0.
    game.Until([&] { return highest = std::max(highest, height()), ball->Velocity().y < 0 && height() < 0; }, 2);
    EXPECT_NEAR(highest, -70 + 370 / 4, 15);  // half the speed, a quarter of the height
    game.Pass(5);
    EXPECT_NEAR(height(), -70, 1);
    const size_t hops = feeler->met.size();
    game.Pass(5);
    // A ball that lies still reports no further contacts.
    EXPECT_EQ(feeler->met.size(), hops);

    // 600 a second for half a second is 300, still on the floor, which ends at 400.
    ball->SetVelocity({600, 0});
    game.Pass(0.5);
    EXPECT_NEAR(ball->Object().Position().x, 300, 15);

    ball->Object().SetPosition({0, 300});
    ball->Rest();
    game.Pass(1);
    EXPECT_EQ(height(), 300);
}

TEST_F(Bodies, NothingFastSlipsThroughAThinWall) {
    Ref<Collider> wall = Add("Wall", {300, 0}, {10, 400});
    wall->Object().SetAngles({0, 0, 45});
    Ref<Body> ball = Add<Body>("Ball", {0, 0}, {30, 30}, Json::Object({{"velocity", "6000 0"}, {"bounce", 1}, {"round", true}}));
    game.Pass(0.3);
    // Off the slanted wall it goes straight down.
    EXPECT_NEAR(ball->Velocity().x, 0, 1);
    // Mirrored at a wall turned by 45 degrees, (6000, 0) becomes (0, -6000), and a bounce of 1
    // keeps the speed.
    EXPECT_NEAR(ball->Velocity().y, -6000, 1);
}

TEST_F(Bodies, TwoOfOneWeightTradeTheirSpeed) {
    Ref<Body> fast = Add<Body>("Fast", {-200, 0}, {40, 40}, Json::Object({{"velocity", "500 0"}, {"bounce", 1}}));
    Ref<Body> still = Add<Body>("Still", {0, 0}, {40, 40});
    game.Pass(1);
    EXPECT_EQ(fast->Velocity(), Vector2());
    EXPECT_EQ(still->Velocity(), Vector2(500, 0));
}

TEST_F(Bodies, WhoIsTouchedMayDestroyBoth) {
    Ref<Collider> wall = Add("Wall", {100, 0}, {10, 400});
    Ref<Body> ball = Add<Body>("Ball", {0, 0}, {30, 30}, Json::Object({{"velocity", "500 0"}}));
    Ref<Feeler> first = ball->Object().Add<Feeler>(), second = wall->Object().Add<Feeler>();
    // Runs in the middle of the contact's own report, so both sides vanish while they are being
    // told.
    first->then = [&] {
        SceneObject::Destroy(wall->Object());
        SceneObject::Destroy(ball->Object());
    };
    game.Pass(1);
    EXPECT_FALSE(ball);
    EXPECT_FALSE(second);
}
