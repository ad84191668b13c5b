#pragma once

#include "engine/data/Preferences.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"

// Short words for what the dog's files say again and again.
namespace Davi {

using namespace Constants::PlayerPrefsKeys::KENNEL;
using ServerDataConfig::Player;

inline bool IsSet(const char* flag) { return Preferences::GetInt(flag) == 1; }
inline void Set(const char* flag, bool isSet = true) { Preferences::SetInt(flag, isSet); }
inline void Save() { ServerConfig::Instance->SaveLocalData(); }

}
