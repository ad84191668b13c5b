#include "engine/draw/DrawList.h"

#include <gtest/gtest.h>

#include "engine/draw/Bitmap.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"

namespace {

constexpr uint32_t red = 0xff0000ff, green = 0xff00ff00, black = 0xff000000;

// 100 by 100 pixels, one for each design unit, with the world's middle in their middle.
struct DrawListTest : testing::Test {
    DrawListTest() {
        list.Start({{-50, -50, 100, 100}, 1, true});
        Bitmap halves(20, 20);  // red above green
        for (int y = 0; y < 20; ++y)
            for (int x = 0; x < 20; ++x) halves.At(x, y) = y < 10 ? red : green;
        Sprites::Add("halves", std::move(halves));
    }

    // The pixel at a place of the world.
    uint32_t At(float x, float y) {
        if (picture.IsEmpty()) picture = Screen::Paint(list);
        return picture.At(int(50 + x), int(50 - y));
    }
    int CountNot(uint32_t color) {
        At(0, 0);
        return int(picture.pixels.size() - size_t(std::count(picture.pixels.begin(), picture.pixels.end(), color)));
    }

    DrawList list;
    Bitmap picture;
    Sprite& halves = Sprites::Find("halves");
};

}

TEST_F(DrawListTest, ThingsStandUprightAndWhereTheyArePut) {
    list.Draw(halves, Matrix::Move({20, 0}), {-10, -10, 20, 20});
    EXPECT_EQ(At(20, 5), red);
    EXPECT_EQ(At(20, -5), green);
    EXPECT_EQ(At(5, 5), black);
    EXPECT_EQ(CountNot(black), 400);
}

TEST_F(DrawListTest, HalfClearQuadsHaveNoSeamWhereTheirTrianglesMeet) {
    list.Fill(Matrix::Turn(17), {-30, -20, 60, 40}, Color{1, 1, 1, 0.5f});
    EXPECT_GT(CountNot(black), 2300);
    const auto isOdd = [](uint32_t pixel) { return pixel != black && pixel != 0xff808080; };
    EXPECT_EQ(std::count_if(picture.pixels.begin(), picture.pixels.end(), isOdd), 0);
}

TEST_F(DrawListTest, LightAddsToWhatIsBelow) {
    list.Fill({}, {-10, -10, 20, 20}, {1, 0, 0});
    list.SetGlow(true);
    list.Fill({}, {-10, -10, 20, 20}, {0, 1, 0});
    EXPECT_EQ(At(0, 0), 0xff00ffff);
}

TEST_F(DrawListTest, ACardThatTurnsAwayDoesntGlitter) {
    Bitmap stripes(80, 80);
    for (size_t i = 0; i < stripes.pixels.size(); ++i) stripes.pixels[i] = i % 2 ? red : green;
    Sprites::Add("stripes", std::move(stripes));
    list.Draw(Sprites::Find("stripes"), Matrix::Scale({0.2f, 1}), {-40, -40, 80, 80});
    for (int x = -6; x <= 6; ++x) EXPECT_NEAR(double(At(float(x), 0) & 255), 128, 30) << x;
}

TEST_F(DrawListTest, ACardOnEdgeIsntSeen) {
    list.Draw(halves, Matrix::Scale({0.02f, 4}), {-10, -10, 20, 20});
    EXPECT_EQ(CountNot(black), 0);
}

TEST_F(DrawListTest, MasksLieWithinEachOther) {
    list.Clip(Matrix::Move({0, 0}), {-20, -20, 40, 40});
    list.Clip(Matrix::Turn(45), {-15, -15, 30, 30});
    list.Fill({}, {-50, -50, 100, 100}, {1, 0, 0});
    list.EndClip();
    list.EndClip();
    list.Fill({}, {40, 40, 5, 5}, {1, 0, 0});
    EXPECT_EQ(At(0, 0), red);
    EXPECT_EQ(At(0, 18), red);  // the tip of the turned square reaches 21, the upright one cuts it
    EXPECT_EQ(At(0, 20.5f), black);
    EXPECT_EQ(At(14, 14), black);
    EXPECT_EQ(At(42, 42), red);
}

TEST_F(DrawListTest, AMaskCanBeRound) {
    list.Clip(Matrix::Move({10, 0}), {-20, -20, 40, 40}, 20);
    list.Fill({}, {-50, -50, 100, 100}, {1, 0, 0});
    EXPECT_NEAR(CountNot(black), 3.1416 * 20 * 20, 15);
    EXPECT_EQ(At(28, 0), red);
    EXPECT_EQ(At(25, 15), black);
}

TEST_F(DrawListTest, NothingIsSeenThroughMasksThatDontMeet) {
    list.Clip({}, {-20, -20, 10, 10});
    list.Clip(Matrix::Turn(30), {20, 20, 10, 10});
    list.Draw(halves, {}, {-50, -50, 100, 100});
    EXPECT_TRUE(list.Corners().empty());
    list.EndClip();
    list.Clip({}, {20, 20, 10, 10});
    list.Clip({}, {20, 20, 10, 10}, 5);
    list.Draw(halves, {}, {-50, -50, 100, 100});
    EXPECT_TRUE(list.Corners().empty());
}

TEST_F(DrawListTest, APieGrowsClockwiseFromTheTop) {
    list.DrawPie(halves, {}, {-10, -10, 20, 20}, 0.75f);
    EXPECT_EQ(At(5, 5), red);
    EXPECT_EQ(At(5, -5), green);
    EXPECT_EQ(At(-5, -5), green);
    EXPECT_EQ(At(-5, 5), black);
    EXPECT_NEAR(CountNot(black), 300, 12);
}

TEST_F(DrawListTest, APartCanRepeat) {
    list.DrawPart(halves, {}, {-20, -20, 40, 40}, {0.5f, 0.5f, 1, 2});  // rows from below: red, green, red, green
    EXPECT_EQ(At(0, -15), red);
    EXPECT_EQ(At(0, -5), green);
    EXPECT_EQ(At(0, 5), red);
    EXPECT_EQ(At(0, 15), green);
    EXPECT_EQ(CountNot(black), 1600);
}

TEST_F(DrawListTest, AScreenIsOneStrokeAndAnUnchangedOneIsKnown) {
    const auto prepare = [&](DrawList& frame, float x) {
        frame.Start({});
        for (int i = 0; i < 50; ++i) {
            frame.Draw(halves, Matrix::Move({float(i) + x, 0}), {0, 0, 20, 20});
            frame.Fill({}, {0, 0, 5, 5}, {1, 0, 0});
        }
    };
    DrawList first, same, other;
    prepare(first, 0);
    prepare(same, 0);
    prepare(other, 0.1f);
    EXPECT_EQ(first.Strokes().size(), 1u);
    EXPECT_TRUE(first == same);
    EXPECT_FALSE(first == other);
}

TEST_F(DrawListTest, ABandOfLightOnlyShinesOnWhatWasDrawn) {
    const size_t mark = list.Mark();
    list.Fill({}, {-20, -10, 40, 20}, {0.5f, 0, 0});
    list.Shine(mark, {-20, -10, 40, 20}, 0.5f, 0.25f, 0, Color::White);
    EXPECT_GT(At(0, 0) >> 8 & 255, 200u);
    EXPECT_EQ(At(-15, 0), 0xff000080);
    EXPECT_EQ(At(0, 15), black);
}

TEST_F(DrawListTest, WhatHardlyMovesLooksTheSame) {
    const auto drawn = [&](Vector2 at, float opacity) {
        DrawList one;
        one.Start(list.GetView());
        one.Draw(halves, Matrix::Move(at), {-10, -10, 20, 20}, {1, 1, 1, opacity});
        return one;
    };
    const DrawList shown = drawn({5, 5}, 1);
    EXPECT_TRUE(shown.LooksLike(drawn({5.2f, 5}, 0.995f)));
    EXPECT_FALSE(shown.LooksLike(drawn({5.6f, 5}, 1)));
    EXPECT_FALSE(shown.LooksLike(drawn({5, 5}, 0.95f)));
}
