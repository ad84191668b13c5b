#pragma once

#include "engine/data/Fields.h"
#include "engine/data/Shared.h"

namespace FirebaseData {
struct VozudChallengeConfig;
}

// How the challenge's simulated players play. When it is absent, the remote config says it.
struct VozudChallengeConfigVariableValue {
    Shared<FirebaseData::VozudChallengeConfig> VozudChallengeConfig;

    FIELDS(VozudChallengeConfig)
};
