#include "game/playerdata/SyncAdapters.h"

#include "engine/data/Names.h"
#include "engine/net/Http.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/SyncDecisionAnalytics.h"

using namespace Dozarodev::Sync;
using namespace Constants;

static bool MentionsTimeout(std::string text) {
    for (char& letter : text) letter = LowerLetter(letter);
    return text.find("timeout") != text.npos;
}

Task<SyncHttpResponse> DefaultSyncHttpClient::PostJsonAsync(std::string url, std::string body, int timeoutSeconds,
                                                            std::string token) {
    constexpr auto name = "ServerDataSyncLayer.PostJsonAsync";
    const int seconds = timeoutSeconds >= 1 ? timeoutSeconds : API::TIMEOUT_IN_SECONDS;
    HttpRequest request = HttpRequest::Json(url, std::move(body), seconds);
    request.Headers.emplace_back(API::Header::Authorization, token);

    const int64_t startTime = AnalyticsSDK::Now();
    AnalyticsSDK::LogAPIEvent(name, url, API::Result::INITIATED);
    HttpAnswer answer = co_await Http::Send(std::move(request));

    // A refusal is an answer like any other: the sync reads what it says.
    const bool isRefusal = answer.Status >= 400 && answer.Status < 600;
    if (!answer && !isRefusal) {
        AnalyticsSDK::LogAPIEvent(name, url, API::Result::FAILURE, answer.Error, startTime);
        if (answer.Result != HttpResult::NoConnection) throw std::runtime_error("Network error: " + answer.Error);
        if (MentionsTimeout(answer.Error))
            throw SyncTimeoutException("Timeout after " + std::to_string(seconds) + "s: " + answer.Error);
        throw SyncNetworkException("Network error: " + answer.Error);
    }
    AnalyticsSDK::LogAPIEvent(name, url, API::Result::SUCCESS, "", startTime);
    co_return SyncHttpResponse{answer.Status, std::move(answer.Text)};
}

std::string ServerConfigSyncEnvironment::UserId() const { return ServerConfig::Instance->DeviceID; }
std::string ServerConfigSyncEnvironment::SaveUrl() const { return ServerConfig::Instance->API_SYNC_SAVE; }
std::string ServerConfigSyncEnvironment::AuthToken() const { return ServerConfig::GetAuthToken(); }

void DefaultSyncAnalytics::LogSyncDecision(const std::string& decision, const std::string& reason, int sentBytes, int version,
                                           std::optional<int> fullBytes, std::optional<float> percent,
                                           std::optional<std::string> detail) {
    SyncDecisionAnalytics::Log(decision, reason, sentBytes, version, fullBytes, percent, std::move(detail));
}
