#include "engine/draw/WindowPlace.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/data/Files.h"

TEST(WindowPlace, TheWindowFitsIntoAnyDisplay) {
    const struct {
        WindowPlace left;
        Rect room, expected;
    } cases[] = {
        {{}, {0, 0, 2560, 1440}, {480, 238, 1600, 900}},
        {{}, {0, 0, 3840, 2160}, {768, 400, 2304, 1296}},    // larger on a very fine display
        {{}, {0, 0, 1440, 900}, {32, 31, 1376, 774}},        // with its frame neither as wide as the display
        {{}, {0, 0, 1600, 900}, {57, 0, 1486, 836}},         // nor as high
        {{}, {1366, 28, 1366, 740}, {1448, 28, 1201, 676}},  // on a second display, below a panel
        {{}, {0, 0, 2160, 3840}, {32, 1298, 2096, 1179}},    // upright
        {{.width = 1000, .height = 600}, {0, 0, 3840, 2160}, {1420, 748, 1000, 600}},
        {{.width = 800, .height = 1200}, {0, 0, 1280, 1024}, {320, 0, 640, 960}},
    };
    for (const auto& one : cases) {
        const Rect place = one.left.In(one.room);
        EXPECT_EQ(place, one.expected) << place.x << " " << place.y << " " << place.width << " " << place.height;
    }
}

TEST(WindowPlace, ItComesBackAsItWasLeft) {
    const std::string folder = std::filesystem::temp_directory_path() / ("dozarodev" + std::to_string(getpid()));
    const std::string file = folder + "/window.json";
    const auto width = [&] { return WindowPlace::Read(file).In({0, 0, 1920, 1080}).width; };
    EXPECT_EQ(width(), 1600);
    WindowPlace{.width = 1000, .height = 600, .isFullScreen = true}.Write(file);
    EXPECT_EQ(width(), 1000);
    EXPECT_TRUE(WindowPlace::Read(file).isFullScreen);
    for (const char* broken : {"", "{\"width\":", "{\"width\":0,\"height\":600}"}) {
        Files::Write(file, broken);
        EXPECT_EQ(width(), 1600) << broken;
    }
    std::filesystem::remove_all(folder);
}
