#include "engine/draw/Sprites.h"

#include <gtest/gtest.h>

#include <fstream>
#include <future>

#include "engine/data/Log.h"
#include "engine/data/Packing.h"
#include "engine/data/Problem.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/DrawnPictures.h"
#include "engine/draw/Screen.h"
#include "engine/time/Workers.h"

namespace fs = std::filesystem;

namespace {

// A panel of 100 by 60 with a red rim 10 wide around white.
constexpr const char* panel =
    "<svg xmlns='http://www.w3.org/2000/svg' width='100' height='60' viewBox='0 0 100 60' data-slice='10 10 10 10'>"
    "<rect width='100' height='60' fill='#ff0000'/><rect x='10' y='10' width='80' height='40' fill='#ffffff'/></svg>";

struct SpritesTest : testing::Test {
    SpritesTest() : folder(fs::temp_directory_path() / ("sprites" + std::to_string(::getpid()))) {
        Write("game/kit/panel.svg", panel);
        Sprites::AddRoot(folder / "game");
        Log::Listen([this](Log::Level, std::string_view line) { log.emplace_back(line); });
    }
    ~SpritesTest() override {
        Log::Listen({});
        fs::remove_all(folder);
    }

    void Write(const std::string& name, const std::string& text) {
        fs::create_directories((folder / name).parent_path());
        std::ofstream(folder / name) << text;
    }

    Bitmap Paint(const std::function<void(DrawList&)>& draw) {
        DrawList list;
        list.Start({{0, 0, 300, 200}, 1, true});
        draw(list);
        return Screen::Paint(list);
    }

    fs::path folder;
    std::vector<std::string> log;
};

constexpr uint32_t red = 0xff0000ff, white = 0xffffffff;

}

TEST_F(SpritesTest, StretchingKeepsTheRimOfAPanel) {
    Sprite& sprite = Sprites::Find("kit/panel");
    EXPECT_EQ(sprite.Size(), Vector2(100, 60));
    const Bitmap sliced = Paint([&](DrawList& list) { list.DrawSliced(sprite, {}, {0, 0, 300, 200}); });
    EXPECT_EQ(sliced.At(8, 100), red);
    EXPECT_EQ(sliced.At(12, 100), white);
    EXPECT_EQ(sliced.At(150, 187), white);
    EXPECT_EQ(sliced.At(150, 192), red);
    const Bitmap plain = Paint([&](DrawList& list) { list.Draw(sprite, {}, {0, 0, 300, 200}); });
    EXPECT_EQ(plain.At(25, 100), red);
}

TEST_F(SpritesTest, AMissingPictureIsLoudAndReportedOnce) {
    Problems::Expect("The picture kit/nowhere");
    for (int i = 0; i < 3; ++i) {
        const Bitmap picture = Paint([&](DrawList& list) { list.Draw(Sprites::Find("kit/nowhere"), {}, {0, 0, 300, 200}); });
        EXPECT_NE(std::find(picture.pixels.begin(), picture.pixels.end(), 0xffff00ff), picture.pixels.end());
    }
    ASSERT_EQ(log.size(), 1u);
    EXPECT_NE(log[0].find("kit/nowhere"), std::string::npos);
    EXPECT_FALSE(Sprites::Exists("kit/nowhere"));
}

TEST_F(SpritesTest, BrokenFilesCountAsMissing) {
    Problems::Expect("The picture half");
    Problems::Expect("The picture text");
    Write("game/half.svg", std::string(panel).substr(0, 150));
    Write("game/text.png", "this is no picture");
    for (const char* name : {"half", "text"}) EXPECT_TRUE(Sprites::Find(name).IsMissing()) << name;
    EXPECT_EQ(log.size(), 2u);
    EXPECT_FALSE(Sprites::Add("download", std::as_bytes(std::span("<html>"))));
}

TEST_F(SpritesTest, DownloadedPicturesComeFirstWhileTheyAreThere) {
    Problems::Expect("The picture kit/later");
    Sprite& sprite = Sprites::Find("kit/panel");
    Sprite& later = Sprites::Find("kit/later");
    EXPECT_EQ(sprite.Size().x, 100);
    EXPECT_TRUE(later.IsMissing());
    Write("bundle/kit/panel.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 40 40'><circle cx='20' cy='20' r='20'/></svg>");
    Write("bundle/kit/later.svg", panel);
    Sprites::AddRoot(folder / "bundle");
    EXPECT_EQ(sprite.Size().x, 40);
    EXPECT_FALSE(later.IsMissing());
    Sprites::RemoveRoot(folder / "bundle");
    EXPECT_EQ(sprite.Size().x, 100);
    EXPECT_TRUE(later.IsMissing());
}

TEST_F(SpritesTest, ZoomingDrawsNothingAnewUntilItRests) {
    Sprite& sprite = Sprites::Find("kit/panel");
    const View view;
    const auto width = [&](float zoom) {
        const int pixels = sprite.At(view, {100, 60}, zoom).width;
        Sprites::Finish();
        return pixels;
    };
    for (float zoom = 0; zoom < 3; zoom += 0.3f) EXPECT_EQ(width(zoom), 100) << zoom;
    for (int i = 0; i < 20; ++i) width(3);
    EXPECT_EQ(width(3), 300);
    EXPECT_EQ(width(1), 100);
}

TEST_F(SpritesTest, GrowingGoesByLargeSteps) {
    Sprite& sprite = Sprites::Find("kit/panel");
    std::set<int> widths;
    for (float size = 20; size < 400; size += 4) {
        widths.insert(sprite.At({}, {size, size * 0.6f}, 1).width);
        Sprites::Finish();
    }
    EXPECT_LE(widths.size(), 8u);
    EXPECT_GE(*widths.rbegin(), 360);
}

TEST_F(SpritesTest, WhatTurnsAwayGetsANarrowerCopyInTime) {
    Sprite& sprite = Sprites::Find("kit/panel");
    std::vector<int> widths;
    for (const float left : {1.0f, 0.7f, 0.5f, 0.25f, 0.25f, 1.0f}) {
        const Patch patch = sprite.At(View(), {100, 60}, 1, {left, 1});
        EXPECT_EQ(patch.height, 60);
        widths.push_back(patch.width);
        Sprites::Finish();
    }
    EXPECT_EQ(widths, (std::vector{100, 100, 50, 50, 25, 100}));
}

TEST_F(SpritesTest, APictureStaysWhileItIsDrawnInAnotherSize) {
    Sprite& sprite = Sprites::Find("kit/panel");
    const auto show = [&](float density) { return sprite.At({.density = density}, {100, 60}, 1); };
    show(1);
    Sprites::Finish();
    for (int frame = 0; frame < 20; ++frame) {
        const Patch patch = show(2);
        ASSERT_EQ(patch.page->Pixels()[(patch.y + 2) * patch.page->width + patch.x + 2], red) << "it is empty in frame " << frame;
        Sprites::Finish(0);  // no time is left
    }
    Sprites::Finish();
    EXPECT_GE(show(2).width, 200);
}

TEST_F(SpritesTest, APictureAppearsAlsoWhileAllWorkersAreBusy) {
    std::promise<void> end;
    const std::shared_future<void> until = end.get_future().share();
    for (size_t i = 0; i < Workers::Count(); ++i) Workers::Do([until] { until.wait(); });
    const Patch patch = Sprites::Find("kit/panel").At(View(), {300, 180}, 1);
    const auto rim = [&] { return patch.page->Pixels()[(patch.y + 2) * patch.page->width + patch.x + 2]; };
    for (int frame = 0; frame < 100 && rim() != red; ++frame) Sprites::Finish(5);
    EXPECT_EQ(rim(), red);
    end.set_value();
    Workers::Finish();
}

TEST_F(SpritesTest, NoFrameWaitsForALargeDrawing) {
    DrawnPictures::KeepIn(folder / "kept");
    Sprite& sprite = Sprites::Find("kit/panel");
    const auto widthShown = [&] { return sprite.At(View(), {2000, 1200}, 1).width; };
    const auto drawAnew = [&] {
        Sprites::Unload("kit/panel");
        EXPECT_LT(widthShown(), 200) << "a coarse one serves meanwhile";
        EXPECT_FALSE(Sprites::AreAllDrawn());
        EXPECT_FALSE(Sprites::Finish()) << "it may be left out";
        Workers::Finish();
        EXPECT_TRUE(Sprites::AreAllDrawn());
        const Patch patch = sprite.At(View(), {2000, 1200}, 1);
        EXPECT_TRUE(Sprites::Finish());
        EXPECT_EQ(patch.width, 2000);
        return patch.page->Pixels()[(patch.y + 600) * patch.page->width + patch.x + 199];
    };
    EXPECT_EQ(drawAnew(), red);

    const fs::path kept = fs::directory_iterator(folder / "kept")->path();
    std::ofstream(kept) << Gzip(std::string(2000 * 1200 * 4, '\xff'));
    EXPECT_EQ(drawAnew(), white) << "it comes from the disk";
    fs::resize_file(kept, 100);
    EXPECT_EQ(drawAnew(), red) << "unless that is damaged";

    Write("game/wall.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 60'><rect width='100' height='60'/></svg>");
    Sprite& wall = Sprites::Find("wall");
    wall.Prepare(View(), {2000, 1200});
    Sprites::Unload("wall");  // while it is being drawn
    wall.Prepare(View(), {2000, 1200});
    Workers::Finish();
    for (int frame = 0; frame < 3; ++frame) Sprites::Finish();
    Sprites::UnloadUnused();  // a popup that closes makes room while the next one is on its way
    EXPECT_EQ(wall.At(View(), {2000, 1200}, 1).width, 2000) << "what was prepared is sharp at once";
}

TEST_F(SpritesTest, WhatHasNoMorePixelsIsNotDrawnLargerAgainAndAgain) {
    Write("game/glow.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 200 200' data-soft='50'><circle r='200'/></svg>");
    Sprites::Add("photo", Bitmap(1200, 800));
    for (const auto& [name, width] : {std::pair{"glow", 50}, {"photo", 1200}}) {
        const auto show = [&] { return Sprites::Find(name).At(View(), {6000, 6000}, 1); };
        const Patch first = show();
        EXPECT_EQ(first.width, width);
        Sprites::Finish();
        EXPECT_EQ(show(), first);
    }
}

TEST_F(SpritesTest, GradientsMayBeGivenAsPartsOfTheShape) {
    Write(
        "game/sky.svg",
        "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 100 100'><defs><linearGradient id='g' x1='0' y1='0' x2='0' y2='1'>"
        "<stop offset='0' stop-color='#000000'/><stop offset='1' stop-color='#ffffff'/></linearGradient></defs>"
        "<rect width='100' height='100' fill='url(#g)'/></svg>");
    const Bitmap picture = Paint([&](DrawList& list) { list.Draw(Sprites::Find("sky"), {}, {0, 0, 300, 200}); });
    EXPECT_NEAR(int(picture.At(150, 100) & 255), 128, 6);
}

TEST_F(SpritesTest, UnloadedPicturesComeBackWhenTheyAreNeeded) {
    Problems::Expect("The picture face");
    Sprites::Add("face", Bitmap(10, 10));
    Sprites::Unload("face");
    EXPECT_TRUE(Sprites::Find("face").IsMissing());
    const auto draw = [](DrawList& list) { list.Draw(Sprites::Find("kit/panel"), {}, {0, 0, 300, 200}); };
    const Bitmap before = Paint(draw);
    Paint([](DrawList&) {});
    Sprites::UnloadUnused();
    EXPECT_EQ(Paint(draw).pixels, before.pixels);
}
