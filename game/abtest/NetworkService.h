#pragma once

#include "game/foundation/sdk/ServiceTransport.h"

namespace ABTestSDK {

class DeviceManager;

// The line to the experiment service. It signs the installation in and reports every request as a log event.
class NetworkService : public ServiceTransport {
public:
    explicit NetworkService(DeviceManager& deviceManager);

    void SaveAppKeys(std::string appId, std::string clientId);
    // The server's time as it was last heard; asks for it only when none is known. 0 when that fails.
    Task<int64_t> GetCurrentServerTimeStamp();

private:
    const std::string& BaseUrl() const override;
    Task<std::string> InitializeUser() override;
    void OnInitiated(const Exchange& exchange) override;
    void OnAnswered(const Exchange& exchange, const HttpAnswer& answer) override;

    DeviceManager& deviceManager_;
    std::string appId_;
    std::string clientId_;
};

}
