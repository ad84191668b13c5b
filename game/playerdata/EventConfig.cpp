#include "game/playerdata/EventConfig.h"

#include "engine/data/Json.h"
#include "game/events/EventBase.h"
#include "game/events/EventHelper.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerConfig.h"

COMPONENT(EventConfig);

using namespace Constants;

struct EventVersionDetailsCollection {
    List<Zadivavor::EventVersionDetails> events;
    FIELDS(events)
};

void EventConfig::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(*this);
}

Task<EventConfig::Definitions> EventConfig::FetchEvents(List<Zadivavor::EventVersionDetails> events) {
    if (!NetworkData::IsInternetConnection()) co_return std::nullopt;
    co_return co_await CreateWebRequest(ToJson(EventVersionDetailsCollection{std::move(events)}));
}

Task<EventConfig::Definitions> EventConfig::CreateWebRequest(std::string body) {
    HttpRequest request = HttpRequest::Json(ServerConfig::Instance->API_GET_EVENTS, std::move(body), API::TIMEOUT_IN_SECONDS);
    request.Method = "GET";
    const HttpAnswer answer = co_await NetworkService::SendAsync("EventConfig.CreateWebRequest", std::move(request));
    if (!answer) co_return std::nullopt;
    co_return EventHelper::DeserilizeEventsFromResponse(answer.Text);
}
