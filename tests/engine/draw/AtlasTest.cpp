#include "engine/draw/Atlas.h"

#include <gtest/gtest.h>

#include "engine/draw/Bitmap.h"

// The graphics card has only what it was sent. A picture that moves into a larger one's place must not show that at its edge.
TEST(Atlas, TheCardSeesWhatThePageHolds) {
    const auto paint = [](const Patch& patch) {
        Bitmap red(patch.width, patch.height);
        std::fill(red.pixels.begin(), red.pixels.end(), 0xff0000ff);
        Atlas::Write(patch, red);
        Atlas::Changed(patch);
    };
    Patch neighbour = Atlas::Reserve(8, 8), large = Atlas::Reserve(60, 60);
    Page& page = *large.page;
    std::vector<uint32_t> card(page.Pixels(), page.Pixels() + size_t(page.width) * page.height);
    page.TakeChanges();
    const auto send = [&] {
        for (const Page::Area& area : page.TakeChanges())
            for (int y = area.y; y < area.y + area.height; ++y)
                std::copy_n(page.Pixels() + size_t(y) * page.width + area.x, area.width, &card[size_t(y) * page.width + area.x]);
    };

    paint(large);
    send();
    const int right = large.x + 55, row = large.y + 10;
    EXPECT_EQ(card[size_t(row) * page.width + right], 0xff0000ffu);
    Atlas::Release(large);
    Patch small = Atlas::Reserve(52, 52);
    ASSERT_EQ(small.page, &page);
    paint(small);
    send();
    EXPECT_TRUE(std::equal(card.begin(), card.end(), page.Pixels()));
    Atlas::Release(small);
    Atlas::Release(neighbour);
}
