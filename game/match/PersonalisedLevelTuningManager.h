#pragma once

#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/foundation/Persist.h"
#include "game/match/ZoneAction.h"

struct PersonalizerConfigValue;

// Makes levels easier or harder for a player by how the last ones went.
class PersonalisedLevelTuningManager : public Component {
public:
    static inline Ref<PersonalisedLevelTuningManager> Instance;

    float LSI = 0;
    int SEI = 0;
    int SEIWindowSize = 0;
    std::string NextLevelConfigId;

    void OnPersonalisedLevelTunningExperimentInitialized() { NotBuiltYet(); }
    void SetUserLevelTuning(bool /*fromTapOnPlayButton*/) { NotBuiltYet(); }
    float GetNextLevelTalonChange() { return NotBuiltYet(); }
    Shared<PersonalizerConfigValue> GetNextLevelConfigChange() { return NotBuiltYet(); }
    std::string GetCurrentPersonalizerName() const { return NotBuiltYet(); }

    void RecordResult() { NotBuiltYet(); }  // the level is won
    void OnWildRushStreakBreak() { NotBuiltYet(); }
    void ZoneActionOccurred(ZoneAction /*action*/, int /*value*/ = 0) { NotBuiltYet(); }

private:
    void OnCreate() override {
        if (!Persist(*this)) SceneObject::Destroy(Object());
    }
};
