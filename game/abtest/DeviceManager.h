#pragma once

#include <cstdint>
#include <string>

namespace ABTestSDK {

// What the client knows of this installation and of the world around it.
class DeviceManager {
public:
    // Until the service has assigned an installation id, each launch makes up a new one.
    DeviceManager();

    const std::string& GetInstallationId() const { return installationId_; }
    void SetInstallationId(const std::string& instanceId);
    void CreateInstallationId();

    bool HasServerSetIId() const { return hasServerSetIId_; }
    void SetHasServerSetIId(bool has);

    bool IsOnline = false;
    int64_t ServerTimestamp = 0;  // the last that was heard, in Unix milliseconds; 0: none yet

private:
    bool hasServerSetIId_;
    std::string installationId_;
};

}
