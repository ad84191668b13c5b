/*
 * Sends requests to one service and hands back the body of the answer. PostJsonAsync and GetAsync
 * prepare a request; Send adds address, token and headers, then returns the text or throws
 * ServiceError. The requests of a transport share authToken_: GetAuthToken fills it by signing in
 * through InitializeUser, and a 401 can empty it, so that the repeat signs in anew.
 */
#include "game/foundation/sdk/ServiceTransport.h"
#include "game/foundation/constants/Server.h"

#include "engine/data/DateTime.h"
#include "engine/data/Names.h"
#include "engine/data/Packing.h"
#include "engine/net/Http.h"
#include "engine/time/Workers.h"

static constexpr int Unauthorized = 401, RetryLimit = 1;

// Removes a header of the same name first, whatever its case, so the last call wins and a repeated
// request doesn't carry two Authorization headers.
static void SetHeader(HttpRequest& request, const std::string& name, std::string value) {
    std::erase_if(request.Headers, [&](const auto& header) { return SameIgnoringCase(header.first, name); });
    request.Headers.emplace_back(name, std::move(value));
}

// The timeout is held by reference: the caller's int has to outlive the transport.
ServiceTransport::ServiceTransport(Preference<std::string> token, const int& timeoutInSeconds)
    : storedToken_(token),
      authToken_(token.Get()),
      timeoutInSeconds_(timeoutInSeconds),
      probeTimeoutInSeconds_(timeoutInSeconds) {}

Task<std::string> ServiceTransport::PostJsonAsync(std::string path, std::string json, ServiceOptions options) {
    HttpRequest request{.Body = std::move(json)};
    if (options.gzipBody) {
        request.Body = co_await OnWorker([body = std::move(request.Body)] { return Gzip(body); });
        SetHeader(request, "Content-Encoding", "gzip");
    }
    SetHeader(request, "Content-Type", "application/json");
    co_return co_await Send("PostJsonAsync", std::move(path), std::move(request), std::move(options));
}

Task<std::string> ServiceTransport::GetAsync(std::string path, std::string json, ServiceOptions options) {
    HttpRequest request{.Body = std::move(json), .Method = "GET"};
    if (!request.Body.empty()) SetHeader(request, "Content-Type", "application/json");
    return Send("GetAsync", std::move(path), std::move(request), std::move(options));
}

Task<std::string> ServiceTransport::Send(const char* operation, std::string path, HttpRequest request, ServiceOptions options) {
    request.Url = BaseUrl() + path;
    // Two rounds at most, retryCount 0 and 1. Each has its own start time and its own pair of
    // OnInitiated and OnAnswered.
    for (int retryCount = 0;; ++retryCount) {
        const Exchange exchange{operation, path, DateTime::UtcNow().ToUnixMilliseconds()};
        OnInitiated(exchange);
        std::string token;
        if (options.isAuthorizationRequired) {
            token = co_await GetAuthToken();
            SetHeader(request, Constants::API::Header::Authorization, "Bearer " + token);
        }
        // After the token, so that a caller's own Authorization header replaces it.
        for (const auto& [name, value] : options.headers) SetHeader(request, name, value);
        request.TimeoutSeconds = timeoutInSeconds_;

        HttpAnswer answer = co_await Http::Send(request);
        OnAnswered(exchange, answer);
        if (answer) co_return std::move(answer.Text);
        if (answer.Status != Unauthorized || retryCount == RetryLimit) throw ServiceError(answer.Error);
        // Another request may have met the same refusal first and signed in since.
        if (authToken_ == token) ResetAuthToken();
    }
}

Task<std::optional<std::string>> ServiceTransport::Probe() {
    HttpAnswer answer = co_await Http::Send({.Url = BaseUrl(), .TimeoutSeconds = double(probeTimeoutInSeconds_)});
    if (!answer || answer.Status / 100 != 2) co_return std::nullopt;
    co_return std::move(answer.Text);
}

Task<std::string> ServiceTransport::GetAuthToken() {
    if (!authToken_.empty()) co_return authToken_;
    const Gate::Pass pass = co_await tokenLock_.Enter();
    // Asked again behind the gate: whoever waited there finds the token of the one before.
    // InitializeUser runs while the gate is held, so its own requests must not require
    // authorization, or they would wait for themselves. An empty token isn't saved, and the next
    // request tries again.
    if (authToken_.empty()) SaveAuthToken(co_await InitializeUser());
    co_return authToken_;
}

void ServiceTransport::SaveAuthToken(const std::string& token) {
    if (token.empty()) return;
    storedToken_.Set(token);
    authToken_ = token;
}

void ServiceTransport::ResetAuthToken() {
    storedToken_.Set("");
    authToken_.clear();
}
