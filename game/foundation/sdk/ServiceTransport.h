#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/time/Wait.h"
#include "game/foundation/sdk/Preference.h"

struct HttpAnswer;
struct HttpRequest;

// The only way a request fails: no connection, no answer in time, or a refusal.
struct ServiceError : std::runtime_error {
    explicit ServiceError(const std::string& error) : std::runtime_error("Network Error: " + error) {}
};

struct ServiceOptions {
    std::vector<std::pair<std::string, std::string>> headers;  // take the place of the transport's own
    bool isAuthorizationRequired = true;
    bool gzipBody = false;
};

// The line to a service that knows an installation by a bearer token: the analytics and the experiments each have one. It keeps
// the token, signs in when there is none, and repeats a request once when the service no longer knows it.
class ServiceTransport {
public:
    virtual ~ServiceTransport() = default;

    // `path` follows the service's base address. Both give the body of the answer.
    Task<std::string> PostJsonAsync(std::string path, std::string json, ServiceOptions options = {});
    Task<std::string> GetAsync(std::string path, std::string json = "", ServiceOptions options = {});
    // What the base address itself says; nothing unless it answers with a success.
    Task<std::optional<std::string>> Probe();

    const std::string& AuthToken() const { return authToken_; }  // empty: not signed in
    // The held token, or a new one. Those who ask meanwhile share that one sign-in.
    Task<std::string> GetAuthToken();
    void SaveAuthToken(const std::string& token);  // an empty one changes nothing
    void ResetAuthToken();

protected:
    // `timeoutInSeconds` is read for each request; the probe keeps what it is now.
    ServiceTransport(Preference<std::string> token, const int& timeoutInSeconds);

    virtual const std::string& BaseUrl() const = 0;
    virtual Task<std::string> InitializeUser() = 0;  // signs in and gives the token; empty when the service gave none

    struct Exchange {
        const char* Operation;
        std::string Path;
        int64_t StartTime;  // Unix milliseconds
    };
    virtual void OnInitiated(const Exchange&) {}
    virtual void OnAnswered(const Exchange&, const HttpAnswer&) {}

private:
    Task<std::string> Send(const char* operation, std::string path, HttpRequest request, ServiceOptions options);

    Preference<std::string> storedToken_;
    std::string authToken_;
    Gate tokenLock_;
    const int& timeoutInSeconds_;
    const int probeTimeoutInSeconds_;
};
