#pragma once

#include <atomic>

#include "game/analytics/sdk/EventDetails.h"
#include "game/foundation/sdk/Installation.h"

namespace HM::Tessary {

// What the SDK knows of the device and of this installation on it.
class DeviceManager : public Installation {
public:
    DeviceManager();
    void Initialize();  // until then neither the device nor the installation has an id

    const std::string& GetDeviceId() const { return deviceUniqueIdentifier_; }

    static const std::string& GetDevicePlatformName();
    static int GetClientId();  // the platform's number

    DeviceDetails& GetDeviceDetails();
    // All of them, once, after the system or what it allows advertisers has changed; otherwise none.
    DeviceDetails GetUpdatedDeviceDetails();

    std::atomic<bool> IsOnline = false;

private:
    void buildDeviceDetails();

    std::string deviceUniqueIdentifier_;
    DeviceDetails deviceDetails_;
};

}
