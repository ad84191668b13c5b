#include "game/events/davi/Mappers.h"

#include <fmt/format.h>

#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/localization/LocalizationData.h"

COMPONENT(CrateGauge);
COMPONENT(CrateUnlockLevelCountdownController);
COMPONENT(DaviDayOutPopupMapperBase);
COMPONENT(DaviCrateArrivalMapper);
COMPONENT(DaviCrateLandingMapper);
COMPONENT(DaviCratePopupMapper);
COMPONENT(DaviKennelPopupMapper);
COMPONENT(DaviLostPopupMapper);
COMPONENT(DaviHarvestPopupMapper);

void CrateGauge::SetValue(float value) {
    value_ = value;
    Fill->SetAmount(value * Sweep / 360);
    if (FXHolder) FXHolder->SetAngles({0, 0, -value * Sweep});
}

Task<> CrateGauge::AnimateFillChange(float from, float to, float seconds) {
    SetValue(from);
    co_await CountTo(this, from, to, seconds, [this](double value) { SetValue(static_cast<float>(value)); }, Ease::Linear);
}

void CrateUnlockLevelCountdownController::SetText(int levelsRemaining) {
    const Localize text = levelsRemaining == 1 ? Localize::CRATE_UNLOCK_LEVEL_COUNTDOWN : Localize::CRATE_UNLOCK_LEVELS_COUNTDOWN;
    Get<Text>()->SetText(fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(text)), levelsRemaining));
}

Ref<SceneObject> InstantiateLazyPopup(const std::string& path, SceneObject& fallbackParent, const char* tag) try {
    const SceneObject& original = PopupLazyLoader::RequireTemplate(path);
    const Ref<SceneObject> named = PopupLazyLoader::MapperParentResolver(original);
    const Ref<SceneObject> popup = SceneObject::Clone(original, named ? named : Ref(&fallbackParent));
    popup->Get<DaviDayOutPopupMapperBase>()->FixOverlayCanvas("DaviDayOutPopupMapperBase");
    return popup;
} catch (...) {
    AnalyticsSDK::LogException(tag);
    return nullptr;
}
