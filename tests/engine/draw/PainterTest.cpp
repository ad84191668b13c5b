#include "engine/draw/Painter.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <utility>

#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"

// Without a graphics card a frame costs as much as it paints.
TEST(Painter, OnlyWhatChangesIsPaintedAndNothingEarlierStays) {
    constexpr int width = 330, height = 250, frames = 100;
    const Matrix toPixels{{1, 0}, {0, -1}, {0, height}};
    std::minstd_rand random(7);
    const auto upTo = [&](float most) { return float(random() % 1000) / 1000 * most; };
    struct Thing {
        Matrix place;
        Color color;
    };
    const auto any = [&] {
        return Thing{Matrix::Move({upTo(width), upTo(height)}) * Matrix::Turn(upTo(90)), {upTo(1), upTo(1), upTo(1), upTo(1)}};
    };
    std::vector<Thing> things(40);
    std::ranges::generate(things, any);
    Patch neighbour = Atlas::Reserve(40, 40);  // keeps the page while its picture is replaced
    Bitmap picture(width, height);
    std::vector<size_t> looks;
    int painted = 0;
    for (int frame = 0; frame < frames; ++frame) {
        Thing& one = things[random() % things.size()];
        if (frame % 15 == 0) {
            Bitmap pixels(30, 30);
            std::ranges::fill(pixels.pixels, 0xff000000 | uint32_t(random()));
            Sprites::Add("spot", std::move(pixels));
        } else {
            frame % 3 == 1 ? std::swap(one, things.front()) : void(one = any());
        }
        DrawList list;
        list.Start({{0, 0, width, height}, 1, true});
        for (const Thing& thing : things) list.Fill(thing.place, {0, 0, 40, 20}, thing.color);
        list.Draw(Sprites::Find("spot"), things.back().place, {0, 0, 30, 30});
        Sprites::Finish();
        for (const Page::Area& area : Paint(list, toPixels, picture, looks)) painted += area.width * area.height;
        Bitmap whole(width, height);
        std::vector<size_t> none;
        Paint(list, toPixels, whole, none);
        ASSERT_EQ(picture.pixels, whole.pixels) << "in frame " << frame;
    }
    EXPECT_LT(painted / frames, width * height / 4);
    Atlas::Release(neighbour);
}

// SDL's dummy driver is a window that nobody sees, and has no card.
TEST(Painter, AWindowShowsTheWholePictureInAnySizeAndNothingBesideIt) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    Screen::Open("Test");
    DrawList list;
    float x = -900;
    for (const auto& [width, height] : {std::pair(800, 450), std::pair(801, 201), std::pair(333, 777), std::pair(1000, 700)}) {
        Screen::Resize(width, height);
        for (int frame = 0; frame < 3; ++frame) {
            list.Start(Screen::GetView());
            list.Fill(Matrix(), list.GetView().area, {0, 0.5f, 0, 1});
            list.Fill(Matrix(), {x += 100, -500, 300, 1000}, Color::White);
            Screen::Show(list);
            const Bitmap painted = Screen::Paint(list);
            Bitmap expected(width, height), seen(width, height);
            std::ranges::fill(expected.pixels, 0xff000000);
            for (int y = 0; y < painted.height; ++y)
                std::copy_n(&painted.pixels[size_t(y * painted.width)], painted.width,
                            &expected.At((width - painted.width) / 2, y + (height - painted.height) / 2));
            SDL_Surface* window = SDL_GetWindowSurface(SDL_GetWindowFromID(1));
            SDL_ConvertPixels(width, height, window->format->format, window->pixels, window->pitch, SDL_PIXELFORMAT_RGBA32,
                              seen.pixels.data(), width * 4);
            ASSERT_TRUE(seen.pixels == expected.pixels) << width << " by " << height << ", frame " << frame;
        }
    }
    Screen::Close();
}
