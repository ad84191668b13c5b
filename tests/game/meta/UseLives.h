#pragma once

#include "game/experiments/LivesVariableValue.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

// Whether levels cost lives, as the remote config would say it.
inline void UseLives(bool areOn) {
    const auto config = FirebaseConfig::Instance ? FirebaseConfig::Instance->FirebaseStaticData : nullptr;
    if (config && config->LivesData) config->LivesData->IsEnabled = areOn;
}
