#include "game/screens/SceneManagerHelper.h"

#include <algorithm>
#include <string_view>

#include "engine/scene/Stage.h"
#include "engine/ui/Taps.h"
#include "game/foundation/Persist.h"

COMPONENT(SceneManagerHelper);

static constexpr std::string_view SignIn = "SignIn";
static constexpr std::string_view objsToNotDestroy[] = {
    SignIn, "SceneManagerHelper",         "SessionManager", "SignInSceneManager", "StoreManager", "GameClock", "AdManager",
    "FB",   "AddressablesRequestManager",
};
static constexpr std::string_view scriptsToKeep[] = {"LoginConfig", "ServerConfig", "ProcessConfig"};

static bool Has(const auto& names, std::string_view name) { return std::ranges::find(names, name) != std::end(names); }

void SceneManagerHelper::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(*this);
}

static bool IsWanted(const SceneObject& object, bool keepsSignIn) {
    // The window of another maker's service isn't the game's to close.
    if (!object.IsActive() || &object == Taps::Cover().Get()) return true;
    return Has(objsToNotDestroy, object.Name()) && (object.Name() != SignIn || keepsSignIn);
}

static void RemoveUnwantedObjects(bool keepsSignIn) {
    const std::vector<SceneObject*> kept(Stage::Kept().Children().begin(), Stage::Kept().Children().end());
    for (SceneObject* object : kept)
        if (!IsWanted(*object, keepsSignIn)) SceneObject::Destroy(*object);
}

void SceneManagerHelper::RemoveUnwantedObjectsForSignIn() { RemoveUnwantedObjects(true); }
void SceneManagerHelper::RemoveUnwantedObjectsForReboot() { RemoveUnwantedObjects(false); }

void SceneManagerHelper::RemoveUnwantedScripts(SceneObject& object) {
    const std::vector<Component*> components = object.Components();
    for (Component* component : components)
        if (!Has(scriptsToKeep, component->Type().name)) SceneObject::Destroy(*component);
}
