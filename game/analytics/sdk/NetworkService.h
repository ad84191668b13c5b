#pragma once

#include "game/foundation/sdk/ServiceTransport.h"

namespace HM::Tessary {

class DeviceManager;

struct AuthResult {
    bool IsSuccess = false;
    std::string Token;
    std::optional<std::string> IId;
    std::string Error;
};

// Whether the service took something, and its message when it didn't.
struct CallResult {
    bool IsSuccess = false;
    std::string Error;
};

// The line to the analytics service, and its calls. It reports nothing about itself.
class NetworkService : public ServiceTransport {
public:
    explicit NetworkService(DeviceManager& deviceManager);

    void SaveAppKeys(std::string appId, std::string clientId);
    // `body` is a batch as JSON. No answer counts as a refusal.
    Task<CallResult> SendEvents(std::string body);
    Task<bool> CheckInternetConnection();

    // Both throw when there is no answer.
    Task<CallResult> LogoutUser();
    Task<AuthResult> AuthenticateAsync(std::string key, std::string appId, std::string instanceId, std::string bundleId);

private:
    const std::string& BaseUrl() const override;
    Task<std::string> InitializeUser() override;

    DeviceManager& deviceManager_;
    std::string appId_;
    std::string clientId_;
};

}
