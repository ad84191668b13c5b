#include "game/playerdata/NetworkData.h"

#include <optional>

#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "engine/net/Http.h"
#include "engine/time/Wait.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/BaseAPIResponse.h"

using namespace Constants;

namespace NetworkData {

static constexpr double SecondsBetweenLooks = 10;

static bool isOnline = false;
static int64_t currentServerTimestamp = 0;
static std::optional<Cancel> looking;

bool IsOnline() { return isOnline; }
int64_t CurrentServerTimestamp() { return currentServerTimestamp; }
bool IsInternetConnection() { return Device::HasInternet(); }

int IsUsingPrivateDNS() { return Hardware::Facts().PrivateDns == "hostname"; }
int IsPlayServicesAvailable() { return Hardware::Facts().HasPlayServices; }

void SetIsOnline(bool online) {
    if (isOnline == online) return;
    isOnline = online;
    OnOnlineStatusChanged(online);
}

static void SetCurrentServerTimestamp(int64_t timestamp) {
    if (currentServerTimestamp == timestamp) return;
    currentServerTimestamp = timestamp;
    OnServerTimestampChanged(timestamp);
}

static HttpCall AskServer() { return Http::Send({.Url = API::BASE_URL(), .TimeoutSeconds = double(API::TIMEOUT_IN_SECONDS)}); }
static bool IsGood(const HttpAnswer& answer) { return answer && answer.Status >= 200 && answer.Status < 300; }

static void Take(const HttpAnswer& answer) {
    // A slow line is still a line.
    if (answer.Result == HttpResult::NoConnection && answer.Error == "Request timeout") return;
    SetIsOnline(IsGood(answer));
    if (!isOnline || answer.Text.find_first_not_of(" \t\r\n") == std::string::npos) return;
    BaseAPIResponse response;
    try {
        FromJson(answer.Text, response);
    } catch (const BadJson&) {
        return;  // a page of somebody in between
    }
    SetCurrentServerTimestamp(response.serverTimestamp);
}

static Task<> Look() {
    while (true) {
        HttpAnswer answer = co_await AskServer();
        try {
            Take(answer);
        } catch (...) {
            ReportProblem("NetworkData", std::current_exception());
        }
        co_await RealSeconds(SecondsBetweenLooks);
    }
}

Task<> StartCheckingConnection() {
    StopCheckingConnection();
    Cancel cancel;
    looking = cancel;
    co_await Unless(cancel, Look());
}

void StopCheckingConnection() {
    if (looking) looking->Now();
}

Task<bool> CheckInternetConnection() {
    if (!IsInternetConnection()) co_return false;
    HttpAnswer answer = co_await AskServer();
    co_return IsGood(answer);
}

}
