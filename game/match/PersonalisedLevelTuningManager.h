#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/match/ZoneAction.h"

struct PersonalizerConfigValue;

// Makes levels easier or harder for a player by how the last ones went.
class PersonalisedLevelTuningManager : public Component {
public:
    static inline Ref<PersonalisedLevelTuningManager> Instance;

    Shared<PersonalizerConfigValue> GetNextLevelConfigChange() { return NotBuiltYet(); }
    void ZoneActionOccurred(ZoneAction /*action*/) { NotBuiltYet(); }
};
