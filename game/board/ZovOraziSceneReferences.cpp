#include "game/board/ZovOraziSceneReferences.h"

COMPONENT(ZovOraziSceneReferences);

void ZovOraziSceneReferences::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
}
