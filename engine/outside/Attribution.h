#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/Event.h"

// The service that finds out which advertisement brought a player, and hears what became of them. On a computer it works within
// the program, and nothing leaves it.
namespace Attribution {

using Values = std::map<std::string, std::string>;

void Init(const std::string& devKey, const std::string& appId);
// A moment later it tells where this install came from, as a JSON object, or why it can't.
void StartMeasuring();
inline Event<const std::string&> OnConversionDataSuccess, OnConversionDataFail;
// The same for a link that opened the app.
inline Event<const std::string&> OnAppOpenAttribution, OnAppOpenAttributionFailure;

void SetCustomerUserId(const std::string& id);
void SetCurrentDeviceLanguage(const std::string& name);
void SetUninstallToken(const std::string& pushToken);  // by silent messages it learns when the app is gone
void SendEvent(const std::string& name, const Values& values);
struct AdRevenue {
    std::string MonetizationNetwork, MediationNetwork, Currency;
    double Revenue = 0;
    Values Details;
    bool operator==(const AdRevenue&) const = default;
};
void LogAdRevenue(const AdRevenue& revenue);
std::string DeviceId();  // its own name for this device
void WriteLog(const std::string& what, const std::string& text);

// ---- For tests and stories ----
struct SentEvent {
    std::string Name;
    Values Parameters;
    bool operator==(const SentEvent&) const = default;
};
struct State {
    std::string Campaign;  // that brought this install; empty: the player came by themselves
    std::string DevKey;
    std::string AppId;
    std::string CustomerUserId;
    std::string DeviceLanguage;
    std::vector<std::string> UninstallTokens;
    std::vector<SentEvent> Events;  // the latest, as of the revenues
    std::vector<AdRevenue> AdRevenues;
};
State& TheDevice();

}
