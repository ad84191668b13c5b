#pragma once

#include <cstdint>
#include <exception>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/time/Task.h"
#include "game/analytics/EventProperties.h"

class SceneObject;

// The one road by which the game reports what happens: what players do, what they earn and spend, which screens they see,
// and every failure that the game caught.
namespace AnalyticsSDK {

using Text = std::optional<std::string>;

// The same report with the level and the attempt at it
EventProperties InLevel(EventProperties properties);        // those being played, the dog's puzzle too
EventProperties BeforeAttempt(EventProperties properties);  // the next one, from home
EventProperties AfterAttempt(EventProperties properties);   // the last one, from home

// The time as events carry it: Unix milliseconds, mostly as a text
std::int64_t Now();
std::string NowText();

// Events carry the level that is being played; after a win, the won one, until the level screen closes.
inline bool ShouldUseCurrentLevel = true;

void LogActivityEvent(std::string_view eventName, const EventProperties& properties, bool isPriority = false,
                      bool shouldFlushEvent = false);
void LogActivityEventWithLevel(std::string_view eventName, const EventProperties& properties, int level, int attemptNumber,
                               bool isPriority = false, bool shouldFlushEvent = false);
void LogEconomyEvent(std::string_view eventName, std::string_view currency, std::string_view transaction,
                     const EventProperties& properties, bool isPriority = false, bool shouldFlushEvent = false);

void LogEconomyEventWithLevel(std::string_view eventName, std::string_view currency, std::string_view transaction,
                              const EventProperties& properties, int level, int attemptNumber, bool isPriority = false,
                              bool shouldFlushEvent = false);

// A screen opened or closed. Without a `value3`, an opened one names the screen from which the player came.
void LogUIViewedEvent(const SceneObject& currentScreen, EventProperties properties = {});
void LogUIViewedEvent(const std::string& kingdom, EventProperties properties = {});
void LogUIClosedEvent(const SceneObject& currentScreen, EventProperties properties = {});
void LogUIClosedEvent(const std::string& kingdom, EventProperties properties = {});

// Reports a caught failure. `phylum` is its tag, such as "SpinWheelPopup.Turn"; `analyticsClass` may carry the step reached.
// The first form stands in a catch block and takes the exception being handled.
void LogException(std::string_view phylum, Text analyticsClass = {}, Text order = {}, Text family = {},
                  std::optional<int> value = {}, std::optional<float> value2 = {});
void LogException(const std::exception& ex, std::string_view phylum, Text analyticsClass = {}, Text order = {}, Text family = {},
                  std::optional<int> value = {}, std::optional<float> value2 = {});
// Failures of the player's own connection say nothing about the game and are not reported.
bool ShouldIgnoreExceptionForLogging(std::string_view message);

// One record when a request starts (`startTime` 0) and one when it ends; times are Unix milliseconds.
void LogAPIEvent(std::string_view functionName, std::string_view url, std::string_view type, std::string_view error = "",
                 std::int64_t startTime = 0);

void NoInternetButtonClick(std::string kingdom, std::string phylum);

// ---- The service behind it ----
void Init();              // before the first event
Task<bool> Initialize();  // signs in to it, once; tells whether that succeeded
void LogFirstAppOpen();   // of this install

// The player and the device
void SetUId(const std::string& uId);
std::string GetInstallationId();
void RegisterOnOnlineStatusChanged();
void DeregisterOnOnlineStatusChanged();
void SendEventsToServer(bool ShouldCheckInternetConnection = false);
void Reset();

struct ReportedEvent {
    std::string Name;
    EventProperties Properties;
    std::string Currency;
    std::string Transaction;
};
// The latest events of this run, oldest first, for tests to look at.
std::vector<ReportedEvent> Reported();
std::vector<ReportedEvent> Reported(std::string_view eventName);

}
