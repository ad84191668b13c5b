#include "game/foundation/DeviceTypeChecker.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/draw/Screen.h"

namespace DeviceTypeChecker {

float DeviceDiagonalSizeInInches() { return Screen::Size().Length() / Device::Facts().DotsPerInch; }

DeviceType GetDeviceType() {
    const int width = static_cast<int>(Screen::Size().x), height = static_cast<int>(Screen::Size().y);
    const bool isLong = std::max(width, height) >= 2 * std::min(width, height);
    return DeviceDiagonalSizeInInches() > 6.5f && !isLong ? DeviceType::Tablet : DeviceType::Phone;
}

}
