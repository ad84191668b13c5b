#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The boosters that are chosen before a level.
class ZovoraziBoosters : public Component {
public:
    static inline Ref<ZovoraziBoosters> Instance;

    Ref<SceneObject> BoostersGroup = Maybe("BoostersGroup");  // the choice in the level-failed popup
    bool isDiceTimerOn = false, isSlicerTimerOn = false, isWindmillTimerOn = false;

    void StartNoAdsTimer() { NotBuiltYet(); }
    bool IsInfiniteLivesTimerOn() const { return NotBuiltYet(); }
    void CheckTimerEvents() { NotBuiltYet(); }
    void RefreshPanel() { NotBuiltYet(); }  // what is unlocked, owned and selected
    static int RemainingInfinteLifeTime() { return NotBuiltYet(); }  // seconds
    void DisableBoosterSuggestionIfOpen() { NotBuiltYet(); }

private:
    void OnCreate() override { Instance = this; }
};
