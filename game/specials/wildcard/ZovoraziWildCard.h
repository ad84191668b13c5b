#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Text;

// The wild card beside the talon: owned, or bought for coins at a rising price.
class ZovoraziWildCard : public Component {
public:
    static inline Ref<ZovoraziWildCard> Instance;

    Ref<SceneObject> WildCardParent = Maybe("WildCardParent");

    Ref<SceneObject> WildCardCost = Maybe("WildCardCost"), WildCardCount = Maybe("WildCardCount");
    Ref<Text> WildCardCountText = Maybe("WildCardCountText");

    void OnSpawnWildCard() { NotBuiltYet(); }
    void SetCounter(bool /*isEnough*/) { NotBuiltYet(); }
    int CurrentCost() const { return NotBuiltYet(); }
    int CurrentCount() const { return NotBuiltYet(); }
    void SetCurrentCount(int /*count*/) { NotBuiltYet(); }
    void ResetCard() { NotBuiltYet(); }
    void SetCost(bool /*isUsed*/) { NotBuiltYet(); }

private:
    void OnCreate() override { Instance = this; }
};
