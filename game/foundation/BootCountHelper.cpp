/*
 * Passes on the device's boot count, and logs an error when it is negative but still returns it.
 */
#include "game/foundation/BootCountHelper.h"

#include "engine/data/Log.h"
#include "engine/device/Device.h"

int BootCountHelper::GetBootCount() const {
    const int count = Device::BootCount();
    if (count < 0) Log::Error("Failed to retrieve BOOT_COUNT: the device doesn't tell");
    return count;
}
