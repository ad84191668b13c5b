#pragma once

#include <stdexcept>

#include "game/playerdata/sync/SyncHost.h"

// The save sync's way to the server. Its type tells the sync why nothing came back.
struct SyncTimeoutException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct SyncNetworkException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct DefaultSyncHttpClient : Dozarodev::Sync::ISyncHttpClient {
    Task<Dozarodev::Sync::SyncHttpResponse> PostJsonAsync(std::string url, std::string body, int timeoutSeconds,
                                                          std::string token) override;
};

// The player as the backend client knows them.
struct ServerConfigSyncEnvironment : Dozarodev::Sync::ISyncEnvironment {
    std::string UserId() const override;
    std::string SaveUrl() const override;
    std::string AuthToken() const override;
};

struct DefaultSyncAnalytics : Dozarodev::Sync::ISyncAnalytics {
    void LogSyncDecision(const std::string& decision, const std::string& reason, int sentBytes, int version,
                         std::optional<int> fullBytes, std::optional<float> percent, std::optional<std::string> detail) override;
};
