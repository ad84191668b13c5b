#pragma once

#include <map>

#include "engine/data/JsonDocument.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/sdk/EventParams.h"
#include "game/analytics/sdk/PlayerPrefsData.h"

// The rest of AnalyticsSDK, which few need: nearly every file of the game includes the other header.
namespace AnalyticsSDK {

// ---- What the game adds to an event ----
inline void SetShouldUseCurrentLevel(bool should) { ShouldUseCurrentLevel = should; }
int GetLevelNumber();
int GetAttemptNumber();
// While the dog's daily puzzle is played, names end with "_dp"; only that of failures never does.
std::string GetDailyPuzzleEventName(std::string_view eventName);

// ---- Other kinds of event ----
// Logs it and tells how it was stamped, for whoever reports the same elsewhere.
HM::Tessary::IEventBaseParams RecordActivityEvent(std::string_view eventName, const EventProperties& properties);
// Sends it at once, without a level. It is lost when that fails, or before Initialize has succeeded.
Task<> SendActivityEvent(std::string eventName, EventProperties properties);
void LogSocialEvent(std::string_view eventName, const std::string& uId, const EventProperties& properties);
void LogInstallAttributesEvent(std::map<std::string, Json> attributes);
void SetUserProperties(const std::string& key, const Json& value);

// An exception that ended a callback or a task, as if that had caught it by itself. One that fails in each frame would flood the
// service: after the first ten, only the log tells of it.
void LogUncaught(const std::string& operation, const std::string& message);

// ---- Sessions and uploads ----
void CheckForNewSesson();  // begins one when the current one is an hour old
void StartNewSession();
void CheckForDeviceDetailsChanges();
void FlushEventsToFile();
void WriteEventsNow();  // and waits for the disk
void SendEventsToServerAsync();

// ---- The installation stays the same one when the player's account changes ----
HM::Tessary::PlayerPrefsData GetAllPlayerPrefs();
void SetAllPlayerPrefs(const HM::Tessary::PlayerPrefsData& data);
void LogoutUser();

}
