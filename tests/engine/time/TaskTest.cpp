#include "engine/time/Task.h"

#include <gtest/gtest.h>

#include <string>
#include <thread>

#include "engine/data/Problem.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "engine/time/Workers.h"
#include "tests/engine/time/Frames.h"

namespace {

// Tells when it ends, however it ends.
struct Trace {
    std::string& log;
    std::string text;
    Trace(std::string& log, std::string text) : log(log), text(std::move(text)) {}
    ~Trace() { log += "~" + text; }
};

struct Thing : Referable {
    std::string* log;
    explicit Thing(std::string* log) : log(log) {}
    using Referable::Forget;

    Task<int> Count(int to) {
        Trace trace(*log, "count");
        for (int i = 0; i < to; ++i) {
            *log += std::to_string(i);
            co_await Seconds(1);
        }
        co_return to;
    }
    Task<> Outer(Ref<Thing> other) try {
        Trace trace(*log, "outer");
        *log += "=" + std::to_string(co_await other->Count(3));
    } catch (const MissingReference&) {
        *log += "missing";
    }
};

Task<std::string> Echo(std::string text) {
    co_await NextFrame();
    co_return text + "!";
}

}

TEST(Task, ReadsFromTopToBottom) {
    std::string log;
    Thing a(&log), b(&log);
    Running running = Start(a.Outer(&b));
    EXPECT_EQ(log, "0");  // the first step at once
    Pass(1.1);
    EXPECT_EQ(log, "01");
    Pass(2);
    EXPECT_EQ(log, "012~count=3~outer");
    EXPECT_FALSE(running);
}

TEST(Task, TemporariesLiveAsLongAsTheyAreNeededAndNoLonger) {
    std::string log;
    auto task = [](std::string* log) -> Task<> {
        auto text = std::make_shared<int>(1);
        std::weak_ptr<int> weak = text;
        *log += co_await Echo(std::string("a long text that lives on the heap, not in place ") + std::to_string(1));
        co_await Until([text = std::move(text)] { return true; });
        *log += weak.expired() ? " gone" : " leaked";
        co_await All(Seconds(0.1), Echo("x"), Within(1, Echo("y")));
        *log += " all";
    };
    Start(task(&log));
    Pass(1);
    EXPECT_EQ(log, "a long text that lives on the heap, not in place 1! gone all");
}

TEST(Task, StoppingUnwindsFromTheInside) {
    std::string log;
    Thing a(&log), b(&log);
    Running running = Start(a.Outer(&b));
    running.Stop();
    EXPECT_EQ(log, "0~count~outer");
    Pass(5);
    EXPECT_EQ(log, "0~count~outer");
}

TEST(Task, ADestroyedObjectIsMissingToWhoeverAwaitsItsTask) {
    std::string log;
    Thing a(&log);
    auto b = std::make_unique<Thing>(&log);
    Start(a.Outer(b.get()));
    // Destroyed things are forgotten first and freed when the frame ends.
    b->Forget();
    Routine::EndOfDestroyed();
    EXPECT_EQ(log, "0~count");
    b.reset();
    Pass(0.1);
    EXPECT_EQ(log, "0~count~outermissing");
}

TEST(Task, WhatFailsAfterItHasDestroyedWhoeverAwaitsItIsReported) {
    Problems::Expect("too late");
    struct Waiter : Referable {
        using Referable::Forget;
        Task<> Wait() {
            auto destroys = [](Waiter* waiter) -> Task<> {
                co_await NextFrame();
                waiter->Forget();
                Routine::EndOfDestroyed();
                throw std::runtime_error("too late");
            };
            co_await All(destroys(this), Seconds(1));
        }
    } waiter;
    Start(waiter.Wait());
    Pass(0.1);
    EXPECT_EQ(Problems::All().size(), 1u);
}

TEST(Task, ATaskMayStopItselfAndWakeOthers) {
    std::string log;
    Signal signal;
    Running self;
    auto waits = [](Signal* signal, std::string* log, Running* other) -> Task<> {
        Trace trace(*log, "waits");
        co_await *signal;
        *log += "woken ";
        other->Stop();
        *log += "on ";
        co_await NextFrame();
        *log += "never";
    };
    auto wakes = [](Signal* signal, std::string* log) -> Task<> {
        Trace trace(*log, "wakes");
        co_await NextFrame();
        signal->Raise();
        *log += "back ";
        co_await NextFrame();
        *log += "never";
    };
    Running waiting = Start(waits(&signal, &log, &self));
    self = Start(wakes(&signal, &log));
    Pass(0.02);
    EXPECT_EQ(log, "woken on back ~wakes");
    waiting.Stop();
    EXPECT_EQ(log, "woken on back ~wakes~waits");
}

// Two wait for one signal. The first, woken, destroys what the second awaits.
TEST(Task, WhoLosesWhatItAwaitsWhileOthersAreWokenGoesOnOnce) {
    std::string log;
    Signal signal, never;
    struct Waiter : Referable {
        using Referable::Forget;
        Task<> Wait(Signal* signal) { co_await *signal; }
    } waiter;
    auto destroys = [](Signal* signal, Waiter* waiter) -> Task<> {
        co_await *signal;
        waiter->Forget();
        Routine::EndOfDestroyed();
    };
    auto awaits = [](Signal* signal, Waiter* waiter, Signal* never, std::string* log) -> Task<> {
        try {
            co_await waiter->Wait(signal);
        } catch (const MissingReference&) {
            *log += "missing ";
        }
        co_await *never;
        *log += "woken by nobody";
    };
    Start(destroys(&signal, &waiter));
    Running waits = Start(awaits(&signal, &waiter, &never, &log));
    signal.Raise();
    Pass(0.5);
    EXPECT_EQ(log, "missing ");
    waits.Stop();
}

TEST(Task, FailuresReachTheAwaiterOrAreReported) {
    Problems::Expect("A task");
    std::string log;
    auto fails = [](int) -> Task<int> {
        co_await NextFrame();
        throw std::runtime_error("broken");
    };
    auto catches = [](std::string* log, Task<int> inner) -> Task<> {
        try {
            co_await std::move(inner);
        } catch (const std::exception& e) {
            *log += e.what();
        }
    };
    Start(catches(&log, fails(1)));
    Start(AsTask(fails(2)));
    Pass(0.1);
    EXPECT_EQ(log, "broken");
    ASSERT_EQ(Problems::All().size(), 1u);
    EXPECT_NE(Problems::All()[0].find("broken"), std::string::npos);
}

TEST(Task, WithinAndUnlessGiveUp) {
    std::string log;
    Cancel cancel;
    auto task = [](std::string* log, Cancel cancel) -> Task<> {
        *log += co_await Within(0.5, Seconds(1)) ? "y" : "n";
        *log += co_await Within(1, Seconds(0.5)) ? "y" : "n";
        *log += (co_await Within(1, Echo("z"))).value_or("none");
        *log += co_await Unless(cancel, Seconds(100)) ? "y" : "n";
    };
    Start(task(&log, cancel));
    Pass(2);
    EXPECT_EQ(log, "nyz!");
    cancel.Now();
    Pass(0.1);
    EXPECT_EQ(log, "nyz!n");
}

TEST(Task, TheGateLetsOneThroughAtATime) {
    std::string log;
    Gate gate;
    auto enters = [](Gate* gate, std::string* log, std::string name) -> Task<> {
        Gate::Pass pass = co_await gate->Enter();
        *log += "+" + name;
        co_await Seconds(0.1);
        *log += "-" + name;
    };
    Running first = Start(enters(&gate, &log, "a"));
    Start(enters(&gate, &log, "b"));
    Start(enters(&gate, &log, "c"));
    first.Stop();
    Pass(1);
    EXPECT_EQ(log, "+a+b-b+c-c");
}

TEST(Task, WorkersFinishInsideTheFrame) {
    std::string log;
    auto task = [](std::string* log) -> Task<> {
        std::thread::id main = std::this_thread::get_id();
        std::string name = "text";
        *log += co_await OnWorker([name, main] { return std::this_thread::get_id() != main ? name : "main"; });
        try {
            co_await OnWorker([] { throw std::runtime_error(" failed"); });
        } catch (const std::exception& e) {
            *log += e.what();
        }
    };
    Start(task(&log));
    Pass(0.1);
    EXPECT_EQ(log, "text failed");
}

TEST(Task, AFailedJobIsReportedAndTheNextOnesAreDone) {
    Problems::Expect("no such file");
    std::atomic<int> done = 0;
    for (auto hand : {Workers::Do, Workers::DoInOrder})
        for (int i = 0; i < 10; ++i) {
            hand([] { throw std::runtime_error("no such file"); });
            hand([&] { ++done; });
        }
    Workers::Finish();
    EXPECT_EQ(done, 20);
    EXPECT_EQ(Problems::All().size(), 20u);
}
