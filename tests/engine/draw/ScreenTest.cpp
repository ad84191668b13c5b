#include "engine/draw/Screen.h"

#include <gtest/gtest.h>

#include "engine/data/LoadedAsset.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Sprites.h"
#include "engine/time/Workers.h"

TEST(Screen, TheWholeDesignIsSeenOnAnyScreen) {
    Screen::OpenHidden(2400, 1080);  // a long phone
    EXPECT_EQ(Screen::GetView().area, (Rect{-1200, -540, 2400, 1080}));
    Screen::OpenHidden(1024, 768);  // a tablet
    EXPECT_EQ(Screen::GetView().area, (Rect{-960, -720, 1920, 1440}));
}

TEST(Screen, APointOfTheWindowLeadsToTheDesignAndBack) {
    Screen::OpenHidden(960, 540);
    EXPECT_EQ(Screen::ToDesign({0, 0}), Vector2(-960, 540));
    EXPECT_EQ(Screen::ToDesign({480, 135}), Vector2(0, 270));
    EXPECT_EQ(Screen::FromDesign({0, 270}), Vector2(480, 135));
}

TEST(Screen, WhereTheSceneryEndsThereAreBars) {
    Screen::OpenHidden(1280, 1024);  // an old monitor: 32 pixels above and below
    EXPECT_EQ(Screen::GetView().area, (Rect{-960, -720, 1920, 1440}));
    EXPECT_NEAR(Screen::ToDesign({0, 32}).y, 720, 0.01f);
    EXPECT_NEAR(Screen::FromDesign({960, -720}).y, 992, 0.01f);
    Screen::OpenHidden(3840, 1080);  // a very wide one
    EXPECT_EQ(Screen::GetView().area, (Rect{-1320, -540, 2640, 1080}));
    EXPECT_NEAR(Screen::ToDesign({600, 540}).x, -1320, 0.01f);
}

// SDL's dummy driver is a window that nobody sees.
TEST(Screen, ANewWindowBeginsWithASharpPicture) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::Open("Test", 960, 540);
    DrawList list;
    const auto isNextSharp = [&] {
        list.Start(Screen::GetView());
        return list.GetView().still;
    };
    EXPECT_TRUE(isNextSharp());
    Screen::Show(list);  // nothing to see yet
    EXPECT_TRUE(isNextSharp());
    list.Fill(Matrix(), {-100, -100, 200, 200}, Color::White);
    Screen::Show(list);
    EXPECT_FALSE(isNextSharp());
    Screen::Close();
}

TEST(Screen, WhatTheWindowShowsIsInUse) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::Open("Test", 960, 540);
    Bitmap red(10, 10);
    std::fill(red.pixels.begin(), red.pixels.end(), 0xff0000ff);
    Sprites::Add("red", std::move(red));
    DrawList list;
    const auto size = [] { return Sprites::Loaded().front().Bytes; };
    for (int frame = 0; frame < 3; ++frame) {
        list.Start(Screen::GetView());
        list.Draw(Sprites::Find("red"), Matrix(), {float(frame), 0, 10, 10});
        Screen::Show(list);
    }
    const size_t before = size();
    Sprites::UnloadUnused();
    EXPECT_EQ(size(), before);
    Screen::Close();
}

TEST(Screen, APictureWithoutBlursIsAwaited) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Sprites::AddRoot("content/sprites");
    Screen::Open("Test", 1920, 1080);
    DrawList list;
    const auto show = [&] {
        list.Start(Screen::GetView());
        list.Fill(Matrix(), {-100, -100, 200, 200}, Color::White);
        if (!list.GetView().still) list.Draw(Sprites::Find("spin/fair"), Matrix(), {-1320, -720, 2640, 1440});
        Screen::Show(list);
        return Screen::IsWhole();
    };
    EXPECT_TRUE(show());
    EXPECT_FALSE(show()) << "another thread draws the room";
    Workers::Finish();
    EXPECT_TRUE(show());
    Screen::Close();
}

TEST(Screen, WithoutADisplayItSaysSo) {
    setenv("SDL_VIDEODRIVER", "x11", 1);
    unsetenv("DISPLAY");
    try {
        Screen::Open("Test");
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_NE(std::string(error.what()).find("window can't be opened"), std::string::npos);
    }
    EXPECT_FALSE(Screen::HasWindow());
}
