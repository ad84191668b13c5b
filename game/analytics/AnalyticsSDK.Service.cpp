#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/analytics/sdk/Analytics.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"

namespace AnalyticsSDK {

static HM::Tessary::Analytics& Sdk() { return HM::Tessary::Tessary::Instance(); }

static bool isInitalized = false;
static std::vector<int> onlineSubscriptions;

void Init() {
    Sdk().Initialize();
    Problems::SetListener(LogUncaught);
}

Task<bool> Initialize() {
    if (!isInitalized) isInitalized = co_await Sdk().Configure(Constants::AnalyticsKey(), Constants::AnalyticsId());
    co_return isInitalized;
}

void Reset() {
    isInitalized = false;
    Sdk().Reset();
}

// ---- Events that carry no level ----

Task<> SendActivityEvent(std::string eventName, EventProperties properties) {
    if (isInitalized) co_await Sdk().SendActivityEvent(GetDailyPuzzleEventName(eventName), std::move(properties));
}

void LogSocialEvent(std::string_view eventName, const std::string& uId, const EventProperties& properties) {
    Sdk().LogSocialEvent({{std::string(eventName), properties}, uId}, false);
}

void LogInstallAttributesEvent(std::map<std::string, Json> attributes) { Sdk().LogInstallAttributesEvent(std::move(attributes)); }
void SetUserProperties(const std::string& key, const Json& value) { Sdk().AddUserProperty(key, value); }
void SetUId(const std::string& uId) { Sdk().SetUId(uId); }

// ---- Sessions and uploads ----

void CheckForNewSesson() { Sdk().CheckForNewSesson(); }
void StartNewSession() { Sdk().StartNewSession(); }
void CheckForDeviceDetailsChanges() { Sdk().CheckForDeviceDetailsChanges(); }
void FlushEventsToFile() { Sdk().FlushEventsToFile(); }
void WriteEventsNow() { Sdk().WriteEventsNow(); }

void SendEventsToServer(bool ShouldCheckInternetConnection) {
    if (ShouldCheckInternetConnection || NetworkData::IsOnline()) Sdk().SendEventsToServer(ShouldCheckInternetConnection);
}

void SendEventsToServerAsync() {
    if (NetworkData::IsOnline()) Sdk().SendEventsToServerAsync();
}

void RegisterOnOnlineStatusChanged() {
    onlineSubscriptions.push_back(
        NetworkData::OnOnlineStatusChanged.Add([&sdk = Sdk()](bool isOnline) { sdk.HandleOnlineStatusChanged(isOnline); }));
}

void DeregisterOnOnlineStatusChanged() {
    if (onlineSubscriptions.empty()) return;
    NetworkData::OnOnlineStatusChanged.Remove(onlineSubscriptions.back());
    onlineSubscriptions.pop_back();
}

// ---- The installation ----

std::string GetInstallationId() { return Sdk().GetInstallationId(); }
HM::Tessary::PlayerPrefsData GetAllPlayerPrefs() { return Sdk().GetAllPlayerPrefs(); }
void SetAllPlayerPrefs(const HM::Tessary::PlayerPrefsData& data) { Sdk().SetAllPlayerPrefs(data); }
void LogoutUser() { Sdk().LogoutUser(); }

}
