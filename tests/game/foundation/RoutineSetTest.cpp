/*
 * Checks the order in which a RoutineSet runs its routines and when it calls its completion.
 * Components write to one shared string as they begin and end, and the tests move the clock by
 * hand and compare that string.
 */
#include "game/foundation/RoutineSet.h"

#include <gtest/gtest.h>

#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"

namespace {

std::string heard;

// An event that shows its progress after a level.
class ShowingEvent : public Component {
public:
    // Writes the name at the start and "~" with the name at the end, so "a~abc" means a has ended
    // and b and c have begun.
    Task<> Show(double seconds) {
        heard += Name();
        co_await Seconds(seconds);
        heard += "~" + Name();
    }
};
COMPONENT(ShowingEvent);

struct RoutineSetTest : testing::Test {
    Ref<ShowingEvent> a = Make("a"), b = Make("b"), c = Make("c"), owner = Make("owner");
    RoutineSet set{owner};

    RoutineSetTest() { heard.clear(); }
    ~RoutineSetTest() override { Stage::ClearAll(); }

    static Ref<ShowingEvent> Make(const char* name) { return SceneObject::Create(name)->Add<ShowingEvent>(); }
    // Advances in frames of a sixtieth of a second; freeing destroyed objects in each is what lets
    // routines notice that their component is gone.
    static void Pass(double seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 60 + 0.5); ++i) {
            Clock::Step(1 / 60.0);
            Routine::RunDue();
            Stage::Frame();
            Stage::FreeDestroyed();
        }
    }
};

}

TEST_F(RoutineSetTest, TheFirstBeginsAtOnceAndTheOthersTogether) {
    set.Add(a->Show(0.2));
    set.Add(b->Show(1));
    set.Add(c->Show(0.6));
    // The delay counts from the start: a ends at 0.2, b and c begin at 0.5, c ends at 1.1 and b at
    // 1.5, which completes the set.
    set.Start(0.5, [] { heard += "!"; });
    EXPECT_EQ(heard, "a");
    Pass(0.4);
    EXPECT_EQ(heard, "a~a");
    Pass(0.2);
    EXPECT_EQ(heard, "a~abc");
    Pass(2);
    EXPECT_EQ(heard, "a~abc~c~b!");
}

TEST_F(RoutineSetTest, AnEventThatGoesAwayHoldsNobodyUp) {
    set.Add(a->Show(1));
    set.Add(b->Show(5));
    set.Start(0, [] { heard += "!"; });
    SceneObject::Destroy(b->Object());
    Pass(2);
    EXPECT_EQ(heard, "ab~a!");
}

TEST_F(RoutineSetTest, StoppedItIsNeverComplete) {
    set.Add(a->Show(1));
    set.Start(0, [] { heard += "!"; });
    set.Stop();
    Pass(2);
    EXPECT_EQ(heard, "a");
}
