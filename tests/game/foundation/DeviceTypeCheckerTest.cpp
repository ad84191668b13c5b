/*
 * Sets up hidden screens with a given density and checks whether each counts as a tablet or a
 * phone.
 */
#include "game/foundation/DeviceTypeChecker.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/draw/Screen.h"

TEST(DeviceTypeCheckerTest, ATabletIsLargeAndNotTooLong) {
    struct Case {
        int width, height;
        float dotsPerInch;
        DeviceType type;
    };
    // 1280 by 720 at 320 dots per inch is about 4.6 inches across, a phone. With a density of 0
    // the same screen counts as a tablet.
    for (const Case& device : {Case{2048, 1536, 264, DeviceType::Tablet}, Case{1080, 2400, 400, DeviceType::Phone},
                               Case{1280, 720, 320, DeviceType::Phone}, Case{1280, 720, 0, DeviceType::Tablet}}) {
        Screen::OpenHidden(device.width, device.height);
        DeviceFacts facts = Device::Facts();
        facts.DotsPerInch = device.dotsPerInch;
        Device::Change(facts);
        EXPECT_EQ(DeviceTypeChecker::GetDeviceType(), device.type) << device.width;
        Screen::Close();
    }
}
