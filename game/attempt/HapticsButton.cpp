#include "game/attempt/HapticsButton.h"

#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "game/attempt/LogToggle.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/PreferenceKeys.h"

COMPONENT(HapticsButton, ToggleSprite);

static constexpr auto Key = Constants::PlayerPrefsKeys::IS_HAPTICS_ON;

void HapticsButton::OnStart() {
    isEnabled = Preferences::GetInt(Key, 1) == 1;
    SetSprite();
}

void HapticsButton::SetSprite() { Get<Toggle>()->SetChosen(isEnabled); }

void HapticsButton::ToggleSprite() {
    isEnabled = !isEnabled;
    Preferences::SetInt(Key, isEnabled);
    SetSprite();
    AudioManager::Instance->OnButtonClick();
    LogToggle(Object(), "haptics", isEnabled);
}
