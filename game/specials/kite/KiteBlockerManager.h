#pragma once

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class CloudPatchObject;

// The clouds over the cards of a level, and the kites that hold them.
class KiteBlockerManager : public Component {
public:
    static inline Ref<KiteBlockerManager> Instance;

    List<Ref<CloudPatchObject>> KiteBlockersInGame;
    Ref<SceneObject> KiteBlockersParentInBoard = Maybe("KiteBlockersParentInBoard");

    bool IsCloudAnimRunning = false, IsKiteFlyOffAnimRunning = false, IsKiteFlyBackInAnimRunning = false;
    bool IsKiteBlockersFadeOffOnBoardEmptyAnimRunning = false;
    void DisplayKiteBlockers() { NotBuiltYet(); }
    void IsKiteOutsideOfViewAreaSetter() { NotBuiltYet(); }
    // The level is over: every kite flies away, and its cloud fades.
    void FlyOffAll() { NotBuiltYet(); }
};
