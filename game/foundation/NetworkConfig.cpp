#include "game/foundation/NetworkConfig.h"

#include "engine/data/Json.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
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
    HttpRequest request = HttpRequest::Json(ServerConfig::Instance->API_GET_CURRENT_SERVER_TIME, std::move(body),
                                            API::BACKGROUND_TIMEOUT_IN_SECONDS);
    request.Method = "GET";
    const HttpAnswer answer = co_await NetworkService::SendAsync("NetworkConfig.CreateWebRequest", std::move(request));
    if (!answer) co_return "";
    try {
        co_return Json::Parse(answer.Text)["data"].AsText();
    } catch (const BadJson&) {
        co_return "";
    }
}
