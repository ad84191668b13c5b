#include "game/playerdata/EventConfig.h"

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventBase.h"
#include "game/events/EventHelper.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"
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
    constexpr auto name = "EventConfig.CreateWebRequest";
    const std::string url = ServerConfig::Instance->API_GET_EVENTS;
    HttpRequest request = HttpRequest::Json(url, std::move(body), API::TIMEOUT_IN_SECONDS);
    request.Method = "GET";

    const int64_t startTime = DateTime::UtcNow().ToUnixMilliseconds();
    AnalyticsSDK::LogAPIEvent(name, url, API::Result::INITIATED);
    HttpAnswer answer = co_await Http::Send(std::move(request));
    if (!answer) {
        AnalyticsSDK::LogAPIEvent(name, url, API::Result::FAILURE, answer.Error, startTime);
        co_return std::nullopt;
    }
    AnalyticsSDK::LogAPIEvent(name, url, API::Result::SUCCESS, "", startTime);
    co_return EventHelper::DeserilizeEventsFromResponse(answer.Text);
}
