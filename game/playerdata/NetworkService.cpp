#include "game/playerdata/NetworkService.h"

#include "engine/data/JsonDocument.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/ServerConfig.h"

namespace NetworkService {

using namespace Constants;

static Headers ParametersFrom(const std::string& text) {
    Headers parameters;
    if (text.empty()) return parameters;
    Json document = Json::Parse(text);
    if (!document.IsObject()) throw BadJson("The parameters of a request are no object");
    for (const auto& [name, value] : document.Members()) {
        if (!value.IsText()) throw BadJson("The parameter " + name + " is no text");
        parameters.emplace_back(name, value.AsText());
    }
    return parameters;
}

static Task<std::string> Send(const char* functionName, HttpRequest request, Headers headers, int64_t startTime) {
    request.Headers.emplace_back(API::Header::Authorization, ServerConfig::GetAuthToken());
    request.Headers.insert(request.Headers.end(), headers.begin(), headers.end());
    request.TimeoutSeconds = API::TIMEOUT_IN_SECONDS;
    const std::string url = request.Url;

    HttpAnswer answer = co_await Http::Send(std::move(request));
    if (!answer) {
        AnalyticsSDK::LogAPIEvent(functionName, url, API::Result::FAILURE, answer.Error, startTime);
        throw NetworkError("Network Error: " + answer.Error, answer.Status);
    }
    AnalyticsSDK::LogAPIEvent(functionName, url, API::Result::SUCCESS, "", startTime);
    co_return std::move(answer.Text);
}

Task<std::string> GetAsync(std::string url, std::string queryParams, Headers headers) {
    constexpr auto name = "NetworkService.GetAsync";
    const int64_t startTime = AnalyticsSDK::Now();
    AnalyticsSDK::LogAPIEvent(name, url, API::Result::INITIATED);
    HttpRequest request;
    request.Url = AppendQueryParams(std::move(url), ParametersFrom(queryParams));
    co_return co_await Send(name, std::move(request), std::move(headers), startTime);
}

Task<std::string> PostJsonAsync(std::string url, std::string json, Headers headers) {
    constexpr auto name = "NetworkService.PostJsonAsync";
    const int64_t startTime = AnalyticsSDK::Now();
    AnalyticsSDK::LogAPIEvent(name, url, API::Result::INITIATED);
    HttpRequest request = HttpRequest::Json(std::move(url), std::move(json));
    co_return co_await Send(name, std::move(request), std::move(headers), startTime);
}

Task<HttpAnswer> SendAsync(std::string functionName, HttpRequest request) {
    const std::string url = request.Url;
    const int64_t startTime = AnalyticsSDK::Now();
    AnalyticsSDK::LogAPIEvent(functionName, url, API::Result::INITIATED);
    const HttpCall call = Http::Send(std::move(request));
    HttpAnswer answer = co_await call;
    AnalyticsSDK::LogAPIEvent(functionName, url, answer ? API::Result::SUCCESS : API::Result::FAILURE, answer.Error, startTime);
    co_return answer;
}

std::string AppendQueryParams(std::string url, const Headers& parameters) {
    char separator = url.find('?') == url.npos ? '?' : '&';
    for (const auto& [name, value] : parameters) {
        url += separator + Http::Escape(name) + "=" + Http::Escape(value);
        separator = '&';
    }
    return url;
}

}
