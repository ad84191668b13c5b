#include "game/foundation/NetworkConfig.h"

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"

COMPONENT(NetworkConfig);

using namespace Constants;

void NetworkConfig::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(*this);
}

Task<std::string> NetworkConfig::FetchCurrentServerTime() {
    if (!NetworkData::IsInternetConnection()) co_return "";
    co_return co_await CreateWebRequest("");
}

Task<std::string> NetworkConfig::CreateWebRequest(std::string body) {
    constexpr auto name = "NetworkConfig.CreateWebRequest";
    const std::string url = ServerConfig::Instance->API_GET_CURRENT_SERVER_TIME;
    HttpRequest request = HttpRequest::Json(url, std::move(body), API::BACKGROUND_TIMEOUT_IN_SECONDS);
    request.Method = "GET";

    const int64_t startTime = DateTime::UtcNow().ToUnixMilliseconds();
    AnalyticsSDK::LogAPIEvent(name, url, API::Result::INITIATED);
    HttpAnswer answer = co_await Http::Send(std::move(request));
    if (!answer) {
        AnalyticsSDK::LogAPIEvent(name, url, API::Result::FAILURE, answer.Error, startTime);
        co_return "";
    }
    AnalyticsSDK::LogAPIEvent(name, url, API::Result::SUCCESS, "", startTime);
    try {
        co_return Json::Parse(answer.Text)["data"].AsText();
    } catch (const BadJson&) {
        co_return "";
    }
}
