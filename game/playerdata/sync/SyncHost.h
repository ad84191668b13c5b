#pragma once

#include <optional>
#include <string>

#include "engine/time/Task.h"

// What the save sync needs of its host: a way to the server, the player's identity and a log of its decisions.
namespace Dozarodev::Sync {

struct SyncHttpResponse {
    int Status = 0;
    std::string Body;
};

class ISyncHttpClient {
public:
    virtual ~ISyncHttpClient() = default;
    // Gives whatever the server answers. When nothing comes, it throws an exception whose type's name says why:
    // ...Offline..., ...Timeout... or ...Network...
    virtual Task<SyncHttpResponse> PostJsonAsync(std::string url, std::string body, int timeoutSeconds, std::string token) = 0;
};

class ISyncEnvironment {
public:
    virtual ~ISyncEnvironment() = default;
    virtual std::string UserId() const = 0;
    virtual std::string SaveUrl() const = 0;
    virtual std::string AuthToken() const = 0;
};

class ISyncAnalytics {
public:
    virtual ~ISyncAnalytics() = default;
    virtual void LogSyncDecision(const std::string& decision, const std::string& reason, int sentBytes, int version,
                                 std::optional<int> fullBytes, std::optional<float> percent,
                                 std::optional<std::string> detail) = 0;
};

}
