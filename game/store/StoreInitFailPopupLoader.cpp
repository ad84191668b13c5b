#include "game/store/StoreInitFailPopupLoader.h"

#include "engine/content/Templates.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/hud/GameUIManager.h"

COMPONENT(StoreInitFailPopupMapper);

namespace StoreInitFailPopupLoader {

static const std::string RESOURCE_PATH = "Popups/StoreInitFailPopup";

bool Load() try {
    if (!GameUIManager::Instance) return false;
    Ref<SceneObject>& popup = GameUIManager::Instance->StoreInitFailPopup;
    if (popup) return true;
    popup = Templates::Make(RESOURCE_PATH);
    if (!popup) throw std::runtime_error("Failed to load: " + RESOURCE_PATH);
    popup->SetActive(false);
    return true;
} catch (...) {
    AnalyticsSDK::LogException("StoreInitFailPopupLoader.Load");
    return false;
}

void Destroy() {
    if (GameUIManager::Instance && GameUIManager::Instance->StoreInitFailPopup)
        SceneObject::Destroy(GameUIManager::Instance->StoreInitFailPopup);
}

}
