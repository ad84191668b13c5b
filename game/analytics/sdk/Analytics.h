#pragma once

#include <memory>

#include "engine/time/Task.h"
#include "game/analytics/sdk/EventParams.h"
#include "game/analytics/sdk/PlayerPrefsData.h"

namespace HM::Tessary {

// The analytics SDK: stamps events, keeps them in files and brings them to the analytics service. Its first use begins a session.
// Any thread may log; all else belongs to the main thread. The game uses it through AnalyticsSDK.
class Analytics {
public:
    static Analytics& Instance();

    void Initialize();  // once the app's data is open
    // Signs in unless that was done before; tells whether there is a token.
    Task<bool> Configure(std::string appId, std::string clientId);

    // ---- Events ----
    void LogActivityEvent(std::string eventName, EventProperties properties, bool isPriority, int level, int attemptNumber,
                          bool shouldFlushEvent);
    IEventBaseParams RecordActivityEvent(std::string eventName, EventProperties properties, bool isPriority, int level,
                                         int attemptNumber);
    Task<> SendActivityEvent(std::string eventName, EventProperties properties);  // at once, and lost if that fails
    void LogEconomyEvent(EconomyEventDetails eventDetails, bool isPriority, bool shouldFlushEvent);
    void LogSocialEvent(SocialEventDetails eventDetails, bool isPriority);
    void LogInstallAttributesEvent(Attributes properties);
    void AddUserProperty(std::string key, const Json& value);  // throws for null
    void SetUId(std::string uId);

    // ---- On their way ----
    void FlushEventsToFile();
    void WriteEventsNow();                                        // waits for the disk: for when the app pauses, quits or crashes
    void SendEventsToServer(bool ShouldCheckInternetConnection);  // a pause ends it after the file it is at
    void SendEventsToServerAsync();
    void HandleOnlineStatusChanged(bool isOnline);

    // ---- Sessions ----
    void CheckForNewSesson();
    void StartNewSession();
    void CheckForDeviceDetailsChanges();

    // ---- The identity of this installation ----
    const std::string& GetInstallationId() const;
    PlayerPrefsData GetAllPlayerPrefs() const;
    void SetAllPlayerPrefs(const PlayerPrefsData& data);
    void LogoutUser();
    void Reset();  // it becomes another one

private:
    Analytics();
    void OnNewSessionStart();
    void OnPauseChanged(bool pauseStatus);

    struct Services;
    std::unique_ptr<Services> services_;
    std::string token_;  // the last that Configure saw
};

namespace Tessary {

inline Analytics& Instance() { return Analytics::Instance(); }
void SetTimeout(int timeoutInSeconds);

}

}
