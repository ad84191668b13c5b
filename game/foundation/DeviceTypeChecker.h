#pragma once

enum class DeviceType { Tablet, Phone };

// Some screens give their content more room on a tablet.
namespace DeviceTypeChecker {

DeviceType GetDeviceType();
float DeviceDiagonalSizeInInches();

}
