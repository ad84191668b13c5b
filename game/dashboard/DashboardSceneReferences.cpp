#include "game/dashboard/DashboardSceneReferences.h"

COMPONENT(DashboardSceneReferences);

void DashboardSceneReferences::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
}
