#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Event.h"
#include "engine/time/Task.h"
#include "game/abtest/Records.h"
#include "game/abtest/VariableDetails.h"
#include "game/analytics/EventProperties.h"

namespace ABTestSDK {

using ::EventProperties;

// The A/B-test client: signs this installation in to the experiment service, fetches the variable of each experiment, keeps
// them on the device and refreshes them every hour.
//   Shared<VariableDetails> lives = co_await ABTestManager::Instance().GetLocalVariableAsync("lives");
class Experiment {
public:
    static Experiment& Instance();

    // Signs in unless a token is held; tells whether one is held afterwards. Throws when the service gives no answer.
    Task<bool> Configure(std::string appId, std::string clientId);

    // ---- Who is playing ----
    Task<bool> SetUIdAsync(std::string uId);  // false when the id had to be sent and the service didn't take it
    Task<> SetAnalyticsIId(std::string analyticsIId);
    // Nothing when the service gave no answer.
    Task<std::optional<ValidateCampaignResponse>> ValidateUserInstallCampaign(std::string uId, std::string campaignName);

    // ---- Variables. What comes back is the client's own record: read it, don't change it. ----
    // Fetches and keeps all of them at once; false when the service refused or gave no answer.
    Task<bool> GetAllVariablesAsync(GetAllVeriableRequest variableRequest, bool shouldRefresh, bool shouldRefreshSegment);
    // The held one while it is fresh, else the service's, else the held one after all; nothing when there is neither.
    Task<Shared<VariableDetails>> GetVariableAsync(std::string slug, int version, bool shouldRefresh);
    // The held one however old; asks the service only when none is held.
    Task<Shared<VariableDetails>> GetLocalVariableAsync(std::string slug);
    // Keeps none of them. Nothing when the service refused or gave no answer.
    Task<std::optional<List<Shared<VariableDetails>>>> GetAllVariablesOfVersionAsync(
        std::vector<EventVersionDetails> EventVersionDetailsList);

    // ---- The identity of this installation ----
    PlayerPrefsData GetAllPlayerPrefs() const;
    void SetAllPlayerPrefs(const PlayerPrefsData& data);
    void Reset();  // forgets it

    // ---- The client has no probe and no analytics of its own ----
    void HandleOnlineStatusChanged(bool isOnline);
    void HandleServerTimestampChanged(int64_t serverTimeStamp);
    void HandleLogEvent(const std::string& eventName, const EventProperties& properties) { OnLogEvent(eventName, properties); }
    Event<const std::string&, const EventProperties&> OnLogEvent;

private:
    Experiment();

    struct Services;
    std::unique_ptr<Services> services_;
};

namespace ABTestManager {

inline Experiment& Instance() { return Experiment::Instance(); }
void SetTimeout(int timeoutInSeconds);
void SetFetchInterval(int64_t fetchIntervalMillis);

}

}
