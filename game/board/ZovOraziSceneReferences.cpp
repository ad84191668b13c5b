#include "game/board/ZovOraziSceneReferences.h"

#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"
#include "game/events/zirazascastle/ZerirarCastleGameManager.h"

COMPONENT(ZovOraziSceneReferences);

void ZovOraziSceneReferences::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
}
