/*
 * Keeps the one AudioManager, its music and the clips held in memory. The manager created on the
 * splash screen is carried along from scene to scene and unloads the clips that belong to the
 * other side of the game; one created later stays with its scene. Music goes through
 * Set_BackgroundClip, which either switches at once or crossfades, and both ways end in
 * StartMusic. The saved preferences are read anew at each step, so a change has to be saved before
 * these methods are called.
 */
#include "game/device/AudioManager.h"

#include <algorithm>

#include "engine/content/SceneLoaded.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Stage.h"
#include "game/analytics/GameAnalyticsConfig.h"
#include "game/device/Clips.h"
#include "game/device/DeviceFailure.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/Ask.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(AudioManager, Play_TalonOverClip);

// For each half of a crossfade, so the whole takes 3 seconds.
static constexpr double FadeSeconds = 1.5;
static constexpr float Inaudible = 0.01f;

// In spite of their names, both keys hold 1 for off.
bool AudioManager::IsMusicOn() { return Preferences::GetInt(StaticData::IsMusicOn) == 0; }
bool AudioManager::IsSoundOn() { return Preferences::GetInt(StaticData::IsSoundOn) == 0; }

// Firework_AS and Animation_AS keep their volume; for them the setting counts when an effect
// starts.
void AudioManager::ApplySoundSetting() {
    Sounds_AS.SetVolume(IsSoundOn() ? 1 : 0);
    PanelPopSounds_AS.SetVolume(IsSoundOn() ? 0.5f : 0);
}

// ---- Scenes ----

static std::string CurrentScreen() {
    // As long as there is no ProcessConfig, the game counts as being on its splash screen.
    return ProcessConfig::Instance ? ProcessConfig::Instance->GetCurrentScreen() : Constants::SceneName::SPLASH;
}

void AudioManager::OnCreate() {
    // The first manager stays in charge, and a later one removes itself before it touches music or
    // volumes.
    if (Instance) return SceneObject::Destroy(Object());
    Instance = *this;
    Background_AS.SetLoops(true);
    ApplySoundSetting();

    const std::string screen = CurrentScreen();
    isSplashScreenInstance = screen == Constants::SceneName::SPLASH;
    if (isSplashScreenInstance) {
        Object().SetParent(Stage::Kept());
        // Only this one listens, so a manager created on another screen unloads nothing.
        SceneLoaded.Add(this, &AudioManager::OnSceneLoaded);
    }
    Set_BackgroundClip(isSplashScreenInstance || screen == "home" ? DashboardMusic : LevelMusic(), false);
}

void AudioManager::Cleanup() {
    // Does nothing for a manager that belongs to a scene, or on any screen but the game's.
    if (isSplashScreenInstance && CurrentScreen() == "game") SceneObject::Destroy(Object());
}

void AudioManager::OnSceneLoaded(const SceneObject& scene) try {
    // Each side frees the other's clips as it opens. A clip that both sides use, such as
    // ButtonClick_Clip, therefore stands in neither list and isn't unloaded here.
    if (scene.Name() == Constants::SceneName::ZOVORAZI) UnloadAudioClips(GetDashboardOnlyClips());
    if (scene.Name() == Constants::SceneName::DASHBOARD) UnloadAudioClips(GetGameplayOnlyClips());
} catch (...) {
    ReportDeviceFailure("AudioManager.OnSceneLoaded");
}

const std::vector<Clip>& AudioManager::GetDashboardOnlyClips() {
    using enum Clip;
    // clang-format off
    static const std::vector clips = {
        DashBoardMusic_Clip, Trumpet_Clip, StarCollect_Clip, IslandUnlock_Clip, ObjectBuild_Clip, AreaLockButton_Clip,
        SpinWheel_Clip, DogBarkAudio, HarpRevealAudio, DramaticPianoAudio, RankUp, DooberPop, VaultOpen, AnimationClip,
        MilestoneAchive, SkyDashBGM, SkyDashDogIdle, SkyDashDogIdleToForward, SkyDashDogForwardToStop, SkyDashDogHalfPaddle,
        SkyDashDogFullPaddle, SkyDashDogCelebrate, SkyDashDogFall};
    // clang-format on
    return clips;
}

const std::vector<Clip>& AudioManager::GetGameplayOnlyClips() {
    using enum Clip;
    // clang-format off
    static const std::vector clips = {
        GamePlayMusic_Clip, CardNonMatch_Clip, CardUnlock_Clip, CardDraw_Clip, Cardopen_Clip, WildCardHighlight_Clip,
        StreakReward_Clip, Scissor_Clip, Dice_Clip, GameWin_Clip, WinBast_Clip, WinTrumpet_Clip, DynamicText_Clip,
        StartToReward_Clip, Firework_Clip, RewardToWallet_Clip, StreakFill_Clip, GameOver_Clip, GameOverTrimmed_Clip,
        CoinAdded_Clip, BombBlast_Clip, MagicSwoosh2, MagicWoosh, CollectItem2, Pop, WinPopup, GemAttachedAudio, ShieldUnlockAudio,
        KiteFlyOff, KiteCut, TrackCollected, TrainMoving, TrackBuild, TrainLastStop, TrainLevelStart, CardMatch_Clip1,
        CardMatch_Clip2, CardMatch_Clip3, CardMatch_Clip4, CardMatch_Clip5};
    // clang-format on
    return clips;
}

void AudioManager::UnloadAudioClips(const std::vector<Clip>& clips) {
    const SoundSource* sources[] = {&Background_AS, &Sounds_AS, &PanelPopSounds_AS, &Firework_AS, &Animation_AS};
    for (const Clip clip : clips) {
        const std::string name = NameOf(clip);
        // Spares a clip that a source is still playing, such as music that fades out while the
        // next scene loads. It stays in memory until a later pass finds it idle.
        const auto playsIt = [&](const SoundSource* source) { return source->IsPlaying() && source->Clip() == name; };
        if (std::ranges::none_of(sources, playsIt)) Sound::Unload(name);
    }
}

// ---- Music ----

AudioManager::MusicId AudioManager::LevelMusic() { return Ask::IsDaviPuzzleLevel() ? DaviMusic : GamePlayMusic; }

static Clip ClipOf(int music) {
    switch (music) {
        case AudioManager::GamePlayMusic: return Clip::GamePlayMusic_Clip;
        case AudioManager::SkyDashMusic: return Clip::SkyDashBGM;
        case AudioManager::DaviMusic: return Clip::DaviDailyPuzzleBGM;
        case AudioManager::TrainRaceMusic: return Clip::TrainRaceBGM;
        default: return Clip::DashBoardMusic_Clip;
    }
}

// Goes by the clip and not the id, so an unknown id, for which ClipOf gives the dashboard's music,
// gets 0.2 as well.
static float VolumeOf(int music) { return ClipOf(music) == Clip::DashBoardMusic_Clip ? 0.2f : 1; }

void AudioManager::Set_BackgroundClip(int Music, bool isSceneChange) try {
    Background_AS.SetEnabled(IsMusicOn());
    // Ends a crossfade that is still under way, whose next steps would overwrite the volume set
    // below.
    Stop(this);
    if (isSceneChange) return Crossfade(Music);
    // Set before the piece starts, so that it doesn't begin at the volume of the one before.
    if (IsMusicOn()) Background_AS.SetVolume(VolumeOf(Music));
    StartMusic(Music);
} catch (...) {
    GameAnalyticsConfig::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                          ReportDeviceFailure("Set_BackgroundClip"));
}

// From its beginning. Tells whether it plays.
bool AudioManager::StartMusic(int Music) {
    Background_AS.Stop();
    // The old piece has been stopped by now, so switching music off needs no other call. Crossfade
    // takes the false as a target volume of 0.
    if (!IsMusicOn()) return false;
    Background_AS.SetClip(NameOf(ClipOf(Music)));
    Background_AS.Play();
    return true;
}

void AudioManager::Crossfade(int Music) {
    // Shared, because both lambdas keep copies of what they capture and the second has to see what
    // the first has written.
    const auto newVolume = std::make_shared<std::optional<float>>();  // known once the pieces have been switched
    const auto fadeOut = [=, this](double volume) {
        Background_AS.SetVolume(float(volume));
        // The pieces change once, when the old one can hardly be heard; from then on newVolume has
        // a value and later steps only lower the volume. From the dashboard to a level, the volume
        // sinks from 0.2 to 0.01, the level's piece starts, and after the fade it rises from 0 to
        // 1.
        if (!*newVolume && Background_AS.Volume() <= Inaudible) *newVolume = StartMusic(Music) ? VolumeOf(Music) : 0;
    };
    CountTo(*this, Background_AS.Volume(), 0, FadeSeconds, fadeOut).Then([=, this] {
        CountTo(*this, 0, newVolume->value_or(0), FadeSeconds, [this](double volume) { Background_AS.SetVolume(float(volume)); });
    });
}

// Starts the piece that was set last, without reading the setting or changing the volume.
void AudioManager::Play_BackgroundClip() { Background_AS.Play(); }
void AudioManager::Stop_BackgroundClip() { Background_AS.Stop(); }
