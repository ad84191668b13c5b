/*
 * Signs the installation in to the experiment service, holds on to the server's time and reports
 * requests as log events. InitializeUser overrides the transport's sign-in step: it sends the
 * installation id with the app keys and hands back the token. An id assigned by the server
 * replaces the one made on the device. OnInitiated and OnAnswered bracket a request, and both
 * report through LogRequest. SaveAppKeys has to run before the sign-in, which sends whatever keys
 * are held at that moment.
 */
#include "game/abtest/NetworkService.h"

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/net/Http.h"
#include "game/abtest/Constants.h"
#include "game/abtest/DeviceManager.h"
#include "game/abtest/Experiment.h"
#include "game/abtest/PreferenceKeys.h"
#include "game/abtest/WireRecords.h"
#include "game/foundation/constants/Server.h"

namespace ABTestSDK {

NetworkService::NetworkService(DeviceManager& deviceManager)
    : ServiceTransport(Stored::Token, Constants::API::TIMEOUT_IN_SECONDS), deviceManager_(deviceManager) {}

const std::string& NetworkService::BaseUrl() const { return Constants::API::BaseUrl(); }

void NetworkService::SaveAppKeys(std::string appId, std::string clientId) {
    appId_ = std::move(appId);
    clientId_ = std::move(clientId);
}

Task<std::string> NetworkService::InitializeUser() {
    if (deviceManager_.GetInstallationId().empty()) deviceManager_.CreateInstallationId();  // after a reset
    const AuthRequest request{::Constants::App::PROD_BUNDLE_ID, clientId_, appId_, deviceManager_.GetInstallationId(),
                              deviceManager_.HasServerSetIId()};
    // This request is the one that obtains the token, so it can't ask for authorization itself.
    const std::string text = co_await PostJsonAsync(Constants::API::Path::Auth, ToJson(request, JsonNames::CamelCase),
                                                    {.isAuthorizationRequired = false});
    const std::optional<AuthData> data = FromJson<AuthResponse>(text).authData;
    if (!data) throw BadJson("The answer to a sign-in has no authData");
    // The id and its flag change together, so the next AuthRequest carries the server's id along
    // with the news that the server set it. The server's time is taken in this branch too.
    if (data->IId) {
        deviceManager_.SetInstallationId(*data->IId);
        deviceManager_.SetHasServerSetIId(true);
        deviceManager_.ServerTimestamp = data->ServerTimestamp;
    }
    co_return data->Token;
}

Task<int64_t> NetworkService::GetCurrentServerTimeStamp() try {
    // A known time is returned as it was heard, without adding the time that has passed since.
    if (deviceManager_.ServerTimestamp != 0) co_return deviceManager_.ServerTimestamp;
    if (const auto text = co_await Probe()) deviceManager_.ServerTimestamp = FromJson<BaseAPIResponse>(*text).ServerTimestamp;
    co_return deviceManager_.ServerTimestamp;
} catch (const BadJson&) {
    co_return deviceManager_.ServerTimestamp;
}

// An absent error leaves the order field of the event empty.
static void LogRequest(const char* operation, const std::string& path, const char* step, std::optional<std::string> error,
                       int64_t milliseconds) {
    Experiment::Instance().HandleLogEvent("dev_api_event", {.kingdom = std::string("ABTestSDK.") + operation,
                                                            .phylum = path,
                                                            .analyticsClass = step,
                                                            .order = std::move(error),
                                                            .value2 = static_cast<float>(milliseconds)});
}

// The number logged here is the start time itself, while OnAnswered logs the milliseconds from
// start to answer.
void NetworkService::OnInitiated(const Exchange& exchange) {
    LogRequest(exchange.Operation, exchange.Path, "initiated", {}, exchange.StartTime);
}

void NetworkService::OnAnswered(const Exchange& exchange, const HttpAnswer& answer) {
    const int64_t elapsed = DateTime::UtcNow().ToUnixMilliseconds() - exchange.StartTime;
    if (answer) return LogRequest(exchange.Operation, exchange.Path, "success", {}, elapsed);
    LogRequest(exchange.Operation, exchange.Path, "failed", answer.Error, elapsed);
    // Operation is wrapped in a string_view so that its text is compared and not a pointer.
    Log::Error("{} failed: {}", std::string_view(exchange.Operation) == "GetAsync" ? "GET" : "POST", answer.Error);
}

}
