/*
 * Keeps one looping music source in step with the music switch and the active scene, choosing
 * piece and volume at each check.
 */
#include "game/device/BackgroundMusic.h"

#include "game/device/AudioManager.h"
#include "game/foundation/Persist.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(BackgroundMusic, CheckBackgroundMusic);

void BackgroundMusic::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    m_audioSource.SetLoops(true);
    CheckBackgroundMusic();
}

void BackgroundMusic::CheckBackgroundMusic() {
    if (!AudioManager::IsMusicOn()) {
        m_audioSource.SetVolume(0);
        m_audioSource.Pause();
        return;
    }
    m_audioSource.Resume();
    const bool isInLevel = ProcessConfig::IsGameSceneActive();
    m_audioSource.SetVolume(isInLevel ? 0.125f : m_audiovolumes.Get());
    const std::string& wanted = isInLevel ? GameplaySoundData : BackgroundSoundData;
    // When the wanted piece is already set, returning here keeps the running music from starting
    // over.
    if (m_audioSource.Clip() == wanted) return;
    m_audioSource.SetClip(wanted);
    m_audioSource.Play();
}
