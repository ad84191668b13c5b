#include "game/specials/train/TrainLevelLoader.h"

#include <stdexcept>

#include "engine/content/Templates.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/specials/train/TrainLevelMapper.h"

namespace TrainLevelLoader {

static const std::string RESOURCE_PATH = "Popups/TrainLevel/TrainLevel";
static constexpr Vector3 SPAWN_POSITION{0, -40, 90};
static Ref<SceneObject> _instance;

bool IsLoaded() { return static_cast<bool>(_instance); }

bool Load() try {
    if (IsLoaded()) return true;
    if (!Templates::Exists(RESOURCE_PATH)) throw std::runtime_error("Failed to load " + RESOURCE_PATH);
    _instance = Templates::Make(RESOURCE_PATH);
    _instance->SetName("Train_blocker_Parent");
    _instance->SetLocalPosition(SPAWN_POSITION);
    const Ref<TrainLevelMapper> mapper = _instance->Get<TrainLevelMapper>();
    if (!mapper) throw std::runtime_error("TrainLevelMapper is missing on " + RESOURCE_PATH);
    mapper->BindToControllers();
    return true;
} catch (...) {
    AnalyticsSDK::LogException("TrainLevelLoader.Load");
    Destroy();
    return false;
}

void Destroy() try {
    if (const Ref<SceneObject> railway = std::exchange(_instance, nullptr)) SceneObject::Destroy(railway);
} catch (...) {
    AnalyticsSDK::LogException("TrainLevelLoader.Destroy");
}

}
