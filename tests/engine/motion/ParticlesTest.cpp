/*
 * Checks particles, lines and trails by stepping the clock in tenths of a second and then counting
 * particles or measuring what is drawn. Add leaves the shared object switched off, so that a test
 * can fill in the settings before SetActive(true) sets the emitter going. Drawn turns the corners
 * in a draw list into one rectangle, which is how the tests see where things are.
 */
#include "engine/motion/Particles.h"

#include <gtest/gtest.h>

#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Sprites.h"
#include "engine/motion/Line.h"
#include "engine/motion/Trail.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"

namespace {

struct Sparks : testing::Test {
    Ref<SceneObject> object = SceneObject::Create("sparks");

    void SetUp() override {
        // Lives and speeds are drawn from ranges, and a fixed seed makes them the same in each
        // run.
        Random::Seed(1);
        for (const char* name : {"test/spark", "test/star"}) Sprites::Add(name, Bitmap(10, 10));
    }
    void TearDown() override { Stage::ClearAll(); }

    Ref<Particles> Add() {
        object->SetActive(false);
        Ref<Particles> particles = object->Add<Particles>();
        particles->sprite = "test/spark test/star";
        // Particles stay where they are born unless a test gives them a speed.
        particles->speed = {0, 0};
        return particles;
    }
    void Pass(double seconds) {
        // The half rounds to the nearest frame, so a product that falls just short of a whole
        // number doesn't lose one: 0.3 gives 3.5, cut to 3.
        for (int frames = static_cast<int>(seconds * 10 + 0.5); frames > 0; --frames) {
            Clock::Step(0.1);
            Stage::Frame();
            Stage::LateFrame();
        }
    }
    // The part of the world that it covers.
    Rect Drawn(Graphic& graphic) {
        DrawList list;
        list.Start({.still = true});
        graphic.Draw(list, 1);
        // Nothing drawn gives an empty rectangle, and the first corner below may be read only when
        // there is one.
        if (list.Corners().empty()) return {};
        Vector2 low = list.Corners()[0].at, high = low;
        for (const auto& corner : list.Corners()) {
            low = {std::min(low.x, corner.at.x), std::min(low.y, corner.at.y)};
            high = {std::max(high.x, corner.at.x), std::max(high.y, corner.at.y)};
        }
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
};

}

TEST_F(Sparks, ABurstFliesAndEnds) {
    Ref<Particles> burst = Add();
    burst->burst = {24, 24};
    burst->life = {0.4f, 0.8f};
    burst->speed = {100, 200};
    burst->gravity = {50, 50};
    burst->atEnd = ParticleEnd::Off;
    object->SetActive(true);
    Pass(0.1);
    EXPECT_EQ(burst->Count(), 24);
    const Rect near = Drawn(*burst);
    Pass(0.3);
    EXPECT_GT(Drawn(*burst).width, near.width * 1.5f);
    // At 0.9 seconds even the longest life, 0.8, is over, while the emitter goes on until 1.
    Pass(0.5);
    EXPECT_EQ(burst->Count(), 0);
    EXPECT_TRUE(burst->IsAlive());  // it lasts a second
    Pass(0.2);
    EXPECT_FALSE(burst->IsAlive());
    EXPECT_FALSE(object->IsActive());

    // Switching the object on again plays the burst from its beginning.
    object->SetActive(true);
    Pass(0.1);
    EXPECT_EQ(burst->Count(), 24);
}

TEST_F(Sparks, AStreamGoesOnUntilItIsStopped) {
    // The child below is not made by Add and keeps its default picture, which the fixture doesn't
    // provide.
    Problems::Expect("The picture kit/spark");
    Ref<Particles> stream = Add();
    stream->rate = {100, 100};
    stream->loop = true;
    stream->prewarm = true;
    stream->most = 60;
    stream->life = {0.5f, 0.5f};
    Ref<Particles> below = SceneObject::Create("more", object)->Add<Particles>();
    below->burst = {5, 5};
    below->bursts = 3;
    below->burstEvery = 0.2f;
    below->life = {10, 10};
    object->SetActive(true);
    // Prewarmed, it is full before any time has passed: 100 a second living 0.5 seconds make 50,
    // under the limit of 60.
    EXPECT_NEAR(stream->Count(), 50, 5);
    Pass(3);
    EXPECT_NEAR(stream->Count(), 50, 5);
    EXPECT_EQ(below->Count(), 15);
    stream->Stop();
    Pass(0.2);
    // No new ones come, and 0.2 seconds take away 20 of the 50.
    EXPECT_NEAR(stream->Count(), 30, 5);
    EXPECT_TRUE(stream->IsAlive());
    stream->StopAndClear();
    EXPECT_FALSE(stream->IsAlive());
    stream->Play();
    Pass(0.1);
    // Clearing and playing reach the child too: its 15 long-lived particles are gone and its first
    // burst of 5 is back.
    EXPECT_EQ(below->Count(), 5);
}

TEST_F(Sparks, WhatFliesStaysBehindUnlessItFollows) {
    for (bool follows : {false, true}) {
        Ref<Particles> burst = Add();
        burst->burst = {1, 1};
        burst->follows = follows;
        object->SetPosition({100, 0, 0});
        object->SetActive(true);
        Pass(0.1);
        object->SetPosition({300, 0, 0});
        EXPECT_NEAR(Drawn(*burst).Center().x, follows ? 300 : 100, 1);
        // Only the component goes; the next round adds a new one to the same object.
        SceneObject::Destroy(*burst);
    }
}

TEST_F(Sparks, LinesAndTrailsFollowTheirPoints) {
    Problems::Expect("The picture kit/white");
    Ref<Line> line = object->Add<Line>();
    EXPECT_TRUE(Drawn(*line).IsEmpty());
    line->Points = {{0, 0}, {100, 0}, {100, 50}};
    line->SetWidth({8, 8});
    const Rect drawn = Drawn(*line);
    EXPECT_NEAR(drawn.Left(), 0, 1.5f);
    // Half the width of 8 sticks out beyond the upright part at 100, while the ends at 0 and 50
    // are cut flat.
    EXPECT_NEAR(drawn.Right(), 104, 2.5f);
    EXPECT_NEAR(drawn.Top(), 50, 1.5f);

    Ref<Trail> trail = object->Add<Trail>();
    for (int i = 0; i < 5; ++i) {
        object->SetPosition({50.0f * i, 0, 0});
        Pass(0.1);
    }
    // It is 0.4 seconds long, and fades when the thing rests.
    EXPECT_NEAR(Drawn(*trail).Right(), 200, 1);
    EXPECT_LT(Drawn(*trail).Left(), 60);
    Pass(0.5);
    EXPECT_TRUE(Drawn(*trail).IsEmpty());
}
