#pragma once

#include <string>

#include "engine/data/Shared.h"
#include "engine/time/Task.h"

namespace ABTestSDK {
struct PlayerPrefsData;
struct VariableDetails;
}

// The game's talk with the service that runs the experiments. What fails here is tried again at a later start.
namespace ABTestHelper {

// From the start on, the client hears whether the game is online, and the game's analytics hear of the client's requests.
void RegisterOnOnlineStatusChanged();
void DeregisterOnOnlineStatusChanged();
Task<bool> Initialize();  // tells whether this installation is signed in

// ---- Who is playing ----
void SetIId(const std::string& iid);
void SetUId(const std::string& uid);
Task<> SetUIdAsync(std::string uid);
Task<> RetryPendingSetUId();

// A new player who came by an advertising campaign may get other variants for it.
void ValidateUserInstallCampaign();
inline bool isValidatingCampaign = false;

// The installation's identity outlives a reset of the game, but not a deleted account.
ABTestSDK::PlayerPrefsData GetAllPlayerPrefs();
void SetAllPlayerPrefs(const ABTestSDK::PlayerPrefsData& playerPrefsData);
void Reset();

// ---- Variables: nothing when the client has none ----
Task<Shared<ABTestSDK::VariableDetails>> GetVariable(std::string variableName, bool shouldRefresh, int version);
Task<Shared<ABTestSDK::VariableDetails>> GetLocalVariable(std::string variableName);

}
