#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"

// The game's talk with the service that runs the experiments.
namespace ABTestHelper {

inline void SetUId(const std::string& /*userId*/) { NotBuiltYet(); }
inline void ValidateUserInstallCampaign() { NotBuiltYet(); }
inline void RegisterOnOnlineStatusChanged() { NotBuiltYet(); }
inline void DeregisterOnOnlineStatusChanged() { NotBuiltYet(); }
inline void Reset() { NotBuiltYet(); }

}
