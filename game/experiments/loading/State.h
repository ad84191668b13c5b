#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <string_view>

#include "engine/data/Shared.h"
#include "engine/time/Task.h"
#include "game/foundation/constants/Experiments.h"

namespace ABTestSDK {
struct VariableDetails;
}
struct ExperimentVariableDetails;

// What the steps of loading and the getters share among themselves. Features use ExperimentHelper.h.
namespace ExperimentHelper {

// ---- The player and their versions ----

inline std::string _currentAppVersion;  // the one for which the copies on the device were last renewed
inline std::string _baseAppVersion;
inline bool _isBuyInUser = false;
inline bool _isLifeExperimentFetched = false;
inline bool _isLifeEnabled = false;

bool IsNewAppVersion();
// Whether a payload for games from that version on is meant for this player, who may have begun with an older one.
bool ShouldApplyExperiment(const std::string& SupportedAppVersion, bool AllowSupportForUpdatedApp);
bool ShouldFetchLifeExperiment();

// ---- This load ----

inline bool isUpdateMode = false;
inline bool isAuthSwitching = false;
inline bool isClientRefreshed = false;  // the batch has just brought every variable anew

bool ShouldFetchData();
// The device has no copies, or those of another version: the game must not start without the service.
bool IsServiceMandatory();
std::string CachePathOf(const Constants::ABTestVariables::Experiment& experiment);
Task<Shared<ABTestSDK::VariableDetails>> GetLatest(const Constants::ABTestVariables::Experiment& experiment, bool shouldRefresh);
bool IsOtherAssignment(const ExperimentVariableDetails& cached, const ABTestSDK::VariableDetails& latest);

// A step failed that had begun at `startTime`, in Unix milliseconds.
void LogFailure(std::string_view step, const std::exception& problem, int64_t startTime);

// ---- Its steps ----

Task<bool> FetchAllVariables();  // tells whether the client holds what this launch needs
Task<> LoadVariableValues();
Task<> LoadRemoteData(bool shouldRefresh);
void UpdateDataForNoBuyIn();  // makes the economy's payload the one that the level getters read
void SetExperimentData();

}
