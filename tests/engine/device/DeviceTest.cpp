#include "engine/device/Device.h"

#include <gtest/gtest.h>

#include <ctime>
#include <thread>

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Hardware.h"
#include "engine/time/Clock.h"

TEST(Device, ItsClockItsStartAndTheCountOfStartsAreSeparate) {
    Device::GoByEngineClock(DateTime(2026, 1, 1));
    int64_t before = Device::MillisecondsSinceBoot();
    int starts = Device::BootCount();
    Clock::Step(90);
    EXPECT_EQ(Device::UtcNow(), DateTime(2026, 1, 1, 0, 1, 30));
    EXPECT_EQ(Device::MillisecondsSinceBoot(), before + 90'000);

    Device::SetClock(DateTime(2020, 1, 1));
    Clock::Step(10);
    EXPECT_EQ(DateTime::UtcNow(), DateTime(2020, 1, 1, 0, 0, 10));
    EXPECT_EQ(Device::MillisecondsSinceBoot(), before + 100'000);
    EXPECT_EQ(Device::BootCount(), starts);

    Device::Restart();
    Clock::Step(1);
    EXPECT_EQ(Device::MillisecondsSinceBoot(), 1000);
    EXPECT_EQ(DateTime::UtcNow(), DateTime(2020, 1, 1, 0, 0, 11));
}

TEST(Device, StaysTheSameWhenTheAppsDataIsDeleted) {
    std::string folder = testing::TempDir() + "device" + std::to_string(getpid());
    Device::Open(folder);
    std::string id = Device::Facts().Id;
    int starts = Device::BootCount();
    EXPECT_EQ(id.size(), 36u);
    EXPECT_GT(starts, 0);
    Preferences::SetInt("a", 1);
    Files::Write("Save", "x");
    Files::DeleteFolder("");
    EXPECT_EQ(Preferences::GetInt("a"), 1);

    Device::Open(folder);
    EXPECT_EQ(Device::Facts().Id, id);
    EXPECT_EQ(Device::BootCount(), starts);
    EXPECT_EQ(Preferences::GetInt("a"), 1);
    Files::DeleteFolder(folder);
}

TEST(Hardware, TheTimeZoneHasANameAlsoWhileOthersAskForTheLocalTime) {
    const std::jthread other([](std::stop_token stop) {
        for (std::time_t moment = 0; !stop.stop_requested(); moment += 3600) {
            std::tm local{};
            localtime_r(&moment, &local);
        }
    });
    for (int i = 0; i < 200000; ++i) ASSERT_NO_THROW(Hardware::TimeZoneName());
}
