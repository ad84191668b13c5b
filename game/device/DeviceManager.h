#pragma once

#include <string>

#include "engine/device/Device.h"

namespace DeviceManager {
// What the game server knows this device by
inline const std::string& GetDeviceUniqueIdentifier() { return Device::Facts().Id; }
}

namespace KeychainBridge {
// An identifier that outlives the app. Where there is no keychain to keep one in, it is the device's own.
inline const std::string& GetPersistentUUID() { return DeviceManager::GetDeviceUniqueIdentifier(); }
}
