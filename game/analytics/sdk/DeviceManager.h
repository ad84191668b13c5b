#pragma once

#include <atomic>

#include "game/analytics/sdk/EventDetails.h"

namespace HM::Tessary {

// What the SDK knows of the device and of this installation on it.
class DeviceManager {
public:
    void Initialize();

    const std::string& GetDeviceId() const { return deviceUniqueIdentifier_; }  // empty before Initialize
    const std::string& GetInstallationId() const { return uniqueInstanceId_; }
    void SetInstallationId(const std::string& instanceId);
    void CreateInstallationId();
    bool HasServerSetIId() const { return hasServerSetIId_; }
    void SetHasServerSetIId(bool has);

    static const std::string& GetDevicePlatformName();
    static int GetClientId();  // the platform's number

    DeviceDetails& GetDeviceDetails();
    // All of them, once, after the system or what it allows advertisers has changed; otherwise none.
    DeviceDetails GetUpdatedDeviceDetails();

    std::atomic<bool> IsOnline = false;

private:
    void buildDeviceDetails();

    bool hasServerSetIId_ = false;
    std::string deviceUniqueIdentifier_;
    std::string uniqueInstanceId_;
    DeviceDetails deviceDetails_;
};

}
