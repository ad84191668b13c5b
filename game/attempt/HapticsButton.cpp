#include "game/attempt/HapticsButton.h"

#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "game/device/AudioManager.h"
#include "game/device/LogToggle.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"

COMPONENT(HapticsButton, ToggleSprite);

static constexpr auto Key = Constants::PlayerPrefsKeys::IS_HAPTICS_ON;

void HapticsButton::OnStart() { Get<Toggle>()->SetChosen(Preferences::GetInt(Key, 1) == 1); }

void HapticsButton::ToggleSprite() {
    const bool isEnabled = Get<Toggle>()->IsChosen();
    Preferences::SetInt(Key, isEnabled);
    AudioManager::Instance->OnButtonClick();
    LogToggle(Object(), Constants::AnalyticsConstants::Settings::HAPTICS, isEnabled);
}
