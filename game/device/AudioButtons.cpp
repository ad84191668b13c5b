/*
 * Lets the player switch music and sound on and off. A tap flips m_on, logs it and goes through
 * SetSprites to Store, which saves the choice and moves the toggles. AudioManager is asked to
 * apply it only after that, because it reads the saved preference and not the button.
 */
#include "game/device/AudioButtons.h"

#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "game/device/AudioManager.h"
#include "game/device/LogToggle.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(MusicButton, ToggleSprite, CheckVolumes);
COMPONENT(SoundButton, ToggleSprite);

void AudioButton::Store(const char* key, bool isEnabled) {
    m_on = isEnabled;
    Preferences::SetInt(key, isEnabled ? 0 : 1);
    Get<Toggle>()->SetChosen(isEnabled);
    if (m_duplicateimage) m_duplicateimage->SetChosen(isEnabled);
}

// ---- Music ----

void MusicButton::OnStart() {
    m_on = AudioManager::IsMusicOn();
    if (!Preferences::Has(StaticData::IsMusicOn)) Preferences::SetInt(StaticData::IsMusicOn, 0);
    // At level index 0 the toggle isn't touched and keeps the look it came with.
    if (ServerDataConfig::CurrentLevelIndex() != 0) SetSprites(m_on);
}

void MusicButton::ToggleSprite() {
    if (!ProcessConfig::IsBusy()) AudioManager::Instance->OnButtonClick();
    m_on = !m_on;
    LogToggle(Object(), Words::Settings::BG_MUSIC, m_on);
    SetSprites(m_on);
    AudioManager::Instance->Set_BackgroundClip(
        ProcessConfig::IsGameSceneActive() ? AudioManager::LevelMusic() : AudioManager::DashboardMusic, false);
}

void MusicButton::SetSprites(bool IsEnabled) { Store(StaticData::IsMusicOn, IsEnabled); }

void MusicButton::CheckVolumes() {
    // Sets the volume only; the piece stays. The dashboard's 0.5 replaces the 0.2 from
    // AudioManager::Set_BackgroundClip, so the later of the two calls counts.
    AudioManager::Instance->Background_AS.SetVolume(!m_on ? 0 : ProcessConfig::IsDashboardSceneActive() ? 0.5f : 1);
}

// ---- Sound ----

void SoundButton::OnStart() { SetSprites(AudioManager::IsSoundOn()); }

void SoundButton::ToggleSprite() {
    m_on = !m_on;
    LogToggle(Object(), Words::Settings::SOUND_FX, m_on);
    SetSprites(m_on);
    // Comes last, so that the click is heard on switching on and not on switching off. The haptic
    // tap is asked for both times.
    AudioManager::Instance->OnButtonClick();
}

void SoundButton::SetSprites(bool IsEnabled) {
    Store(StaticData::IsSoundOn, IsEnabled);
    CheckVolumes();
}

void SoundButton::CheckVolumes() {
    // OnStart comes through here as well, and there may be no AudioManager yet.
    if (AudioManager::Instance) AudioManager::Instance->ApplySoundSetting();
}
