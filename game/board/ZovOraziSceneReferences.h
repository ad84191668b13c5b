#pragma once

#include "engine/scene/Component.h"

class ZerirarCastleEventController;
class ZerirarCastleEventScreens;
class ZerirarCastleGameManager;

// What stands in a level for code that runs on the home screen as well. There is an Instance only while a level is loaded.
class ZovOraziSceneReferences : public Component {
public:
    static inline Ref<ZovOraziSceneReferences> Instance;

    Ref<::ZerirarCastleEventScreens> ZerirarCastleEventScreens = Maybe("ZerirarCastle");
    Ref<::ZerirarCastleEventController> ZerirarCastleEventController = Maybe("ZerirarCastle");
    Ref<::ZerirarCastleGameManager> ZerirarCastleGameManager = Maybe("ZerirarCastle");
    Ref<SceneObject> PopupParent = InScene("LoadedPopups");

private:
    void OnCreate() override;
};
