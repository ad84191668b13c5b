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
        {{}, {0, 0, 2560, 1440}, {480, 250, 1600, 900}},
        {{}, {0, 0, 1600, 900}, {36, 0, 1528, 860}},         // with its title bar
        {{}, {1366, 28, 1366, 740}, {1427, 28, 1244, 700}},  // on a second display, below a panel
        {{.width = 800, .height = 1200}, {0, 0, 1280, 1024}, {312, 0, 656, 984}},
    };
    for (const auto& one : cases) {
        const Rect place = one.left.In(one.room);
        EXPECT_EQ(place, one.expected) << place.x << " " << place.y << " " << place.width << " " << place.height;
    }
}

TEST(WindowPlace, ItComesBackAsItWasLeft) {
    const std::string folder = std::filesystem::temp_directory_path() / ("dozarodev" + std::to_string(getpid()));
    const std::string file = folder + "/window.json";
    EXPECT_EQ(WindowPlace::Read(file).width, 1600);
    WindowPlace{.width = 1000, .height = 600, .isFullScreen = true}.Write(file);
    EXPECT_EQ(WindowPlace::Read(file).width, 1000);
    EXPECT_TRUE(WindowPlace::Read(file).isFullScreen);
    for (const char* broken : {"", "{\"width\":", "{\"width\":0,\"height\":600}"}) {
        Files::Write(file, broken);
        EXPECT_EQ(WindowPlace::Read(file).height, 900) << broken;
    }
    std::filesystem::remove_all(folder);
}
