#include "engine/draw/Atlas.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>

static Bitmap Red(int width, int height) {
    Bitmap red(width, height);
    std::ranges::fill(red.pixels, 0xff0000ff);
    return red;
}

// The graphics card has only what it was sent, in a texture that held anything before. A picture that moves into another one's
// place must not show that at its edge.
TEST(Atlas, TheCardSeesWhatThePageHolds) {
    Patch neighbour = Atlas::Reserve(8, 8), large = Atlas::Reserve(60, 60);
    Page& page = *large.page;
    std::vector<uint32_t> card(size_t(page.width) * size_t(page.height), 0x55555555);
    const auto at = [&](int x, int y) -> uint32_t& { return card[size_t(y) * size_t(page.width) + size_t(x)]; };
    const auto send = [&] {
        for (const auto& [area, picture] : page.TakeNews())
            for (int y = 0; y < area.height; ++y)
                for (int x = 0; x < area.width; ++x) at(area.x + x, area.y + y) = picture.IsEmpty() ? 0 : picture.At(x, y);
    };

    Atlas::Write(large, Red(60, 60));
    send();
    EXPECT_EQ(at(large.x + 59, large.y + 59), 0xff0000ffu);
    Atlas::Release(large);
    Patch small = Atlas::Reserve(52, 52);
    ASSERT_EQ(small.page, &page);
    Atlas::Write(small, Red(52, 52));
    send();
    for (int y = -1; y <= 53; ++y)  // smoothing reaches beyond the rim
        for (int x = -1; x <= 53; ++x) {
            const bool isRim = x < 0 || y < 0 || x >= 52 || y >= 52;
            ASSERT_EQ(at(small.x + x, small.y + y), isRim ? 0 : 0xff0000ffu) << x << ", " << y;
        }
    Atlas::Release(small);
    Atlas::Release(neighbour);
}

TEST(Atlas, PicturesThatComeAndGoNeverOverlapAndLeaveNoPagesBehind) {
    std::minstd_rand random(7);
    const auto side = [&] { return int(random() % 300) + 1; };
    std::vector<Patch> shown;
    size_t most = 0;
    for (int i = 0; i < 20000; ++i) {
        if (shown.size() < 60) {
            const Patch patch = Atlas::Reserve(side(), side());
            for (const Patch& other : shown)
                ASSERT_TRUE(other.page != patch.page || other.x + other.width < patch.x || patch.x + patch.width < other.x ||
                            other.y + other.height < patch.y || patch.y + patch.height < other.y);
            shown.push_back(patch);
        } else {
            const size_t which = random() % shown.size();
            Atlas::Release(shown[which]);
            shown.erase(shown.begin() + long(which));
        }
        most = std::max(most, Atlas::Pages().size());
    }
    EXPECT_LE(most, 3u) << "their pixels would fill two thirds of one page";
    for (Patch& patch : shown) Atlas::Release(patch);
    EXPECT_EQ(Atlas::Pages().size(), 0u);
}
