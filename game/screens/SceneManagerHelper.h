#pragma once

#include "engine/scene/Component.h"

// Clears away what is kept across scenes, so that the game starts afresh for another account.
class SceneManagerHelper : public Component {
public:
    static inline Ref<SceneManagerHelper> Instance;

    void RemoveUnwantedObjectsForSignIn();
    void RemoveUnwantedObjectsForReboot();  // the account's own objects as well
    // Takes everything off an object but the sign-in, the player's record and the busy gate.
    static void RemoveUnwantedScripts(SceneObject& object);

private:
    void OnCreate() override;
};
