#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/time/Task.h"

// The game's talk with the service that runs the experiments.
namespace ABTestHelper {

// Tells whether the service answered. Until there is one, nobody has to wait for it.
inline Task<bool> Initialize() {
    NotBuiltYet();
    co_return true;
}
inline void SetIId(const std::string& /*installationId*/) { NotBuiltYet(); }
inline Task<> RetryPendingSetUId() {
    NotBuiltYet();
    co_return;
}
inline void SetUId(const std::string& /*userId*/) { NotBuiltYet(); }
inline void ValidateUserInstallCampaign() { NotBuiltYet(); }
inline void RegisterOnOnlineStatusChanged() { NotBuiltYet(); }
inline void DeregisterOnOnlineStatusChanged() { NotBuiltYet(); }
inline void Reset() { NotBuiltYet(); }

}
