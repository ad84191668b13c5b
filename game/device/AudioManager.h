#pragma once

#include "engine/scene/Component.h"
#include "engine/sound/Sound.h"

enum class Clip;  // game/device/Clips.h

// The game's music and sounds. Callers say what happened; what that sounds like, and whether the player wants to hear it, is
// decided here. Every scene brings a manager, and that of the splash screen stays until the first level.
class AudioManager : public Component {
public:
    static inline Ref<AudioManager> Instance;

    // The player's two switches
    static bool IsMusicOn();
    static bool IsSoundOn();

    // Who plays on one of these directly goes around the sound switch.
    SoundSource Background_AS, Sounds_AS, PanelPopSounds_AS, Firework_AS, Animation_AS;

    // ---- Music ----
    enum MusicId { DashboardMusic, GamePlayMusic, SkyDashMusic, DaviMusic, TrainRaceMusic };
    // With `isSceneChange` the old piece fades out and the new one in; otherwise it begins at once.
    void Set_BackgroundClip(int Music, bool isSceneChange);
    void Play_BackgroundClip();
    void Stop_BackgroundClip();
    static MusicId LevelMusic();  // the dog's puzzle has a piece of its own
    void ApplySoundSetting();     // silences effects that are playing, or lets them be heard again

    // ---- Buttons and popups ----
    void OnButtonClick();  // is felt as well
    void PlayButtonClickSound();
    void OnPopupOpenSound(float WaitTime);
    void OnPopupCloseSound(float WaitTime);
    void Play_AreaLockButtonClip();
    void PlayPopSound();
    void PlayDooberPoppingSound();
    void PlaySparklePopSound();

    // ---- Cards ----
    void Play_CardEnterClip();
    void Play_CardDrawClip();
    void Play_CardOpenClip();
    void Play_CardMatchClip(int index);  // 0 to 4, each a note higher
    void Play_CardNonMatchClip();
    void Play_CardUnlockClip();
    void Play_WildCardHighlightClip();
    void Play_ScissorClip();
    void Play_DiceClip();
    void Play_BombBlastClip();
    void PlayDoorUnlockSound();
    void PlayGemAttachedSound();
    void PlayShieldUnlockkSound();
    Task<> PlayKiteCutSound();  // waits for the blades to close
    void PlayKiteFlyOffSound();
    void PlayBasketHay();

    // ---- Streaks, winning and losing ----
    void PlayStreakFillSound();
    void Play_StreakRewardClip();
    void PlayDynamicTextSound();
    void PlayWildrushFill();
    void PlayProgressFill();
    void Play_TalonOverClip();
    void Play_GameOverClip();
    void PlayVictorySound();
    void PlayTrumpetSound();
    void PlayWinPopupSound();
    void Play_GameWinClip();
    void Play_FireWorkShootClip();
    void PlayGameWinFireWorkClip();
    void Play_AnimationWinClip();  // loops
    void PlayCelebration();        // in place of the music, which the caller starts again

    // ---- Coins, stars and chests ----
    void Play_CoinAddedClip();
    void Play_CoinOutFromTreasureBoxClip();
    void Play_CoinCollectFromTreasureBoxClip();
    void PlayRewardCoinToWalletSound();
    void Play_RewardClip();
    void PlayRewardScreenOpenSound();
    void Play_TreasureBoxClip();
    void Play_TreasureBoxSwooshClip();
    void Play_TreasureBoxThudClip();
    void Play_TreasureBoxOpenClip();
    void PlayVaultOpenSound();
    void Play_ScoreItemCenterClip();
    void Play_ScoreItemSetUpClip();
    void PlayCollectItem2Sound();
    void Play_StarCollectClip();
    void PlayStarSparkleSound();
    void PlayStarToRewardSound();
    void PlayStarTrasferToRewardSound();
    void Play_RightTickSignInTastPopUpClip();  // after half a second
    void PlayTaskCheckSound();
    void PlayLivesAddnAnimSound();
    void PlayMilestoneAcheiveSound();
    void PlayRankUpSound();
    void Play_SpinWheelClip();
    void PlayEnvelopeSwish();
    void PlayEnvelopeSwoosh();
    void PlayEnvelopeOpen();

    // ---- Magic and the castle ----
    void PlayMagicSwooshSound();
    void PlayMagicSwoosh2Sound();
    void PlayMagicWhooshSound();
    void PlayHarpRevealSound();
    void PlayDramaticPianoSound();
    void Play_ObjectBuild_Clip();
    void Play_IslandUnlockClip();
    void Play_TrumpateClip();
    void PlayKingTrumpetSound();
    void PlayPlayerJumpSound();
    void PlayPlayerDiveWaterSound();
    void PlayZerirarGasp();

    // ---- Trains ----
    void Play_TrainChooClip();
    void PlayTrainLevelStartSound();
    void PlayTrackCollectedSound();
    void PlayTrackBuildSound();
    void PlayTrainMovingSound();
    void PlayTrainLastStopSound();

    // ---- The dog barks ----
    void PlayDogBarkSound();
    void PlayDaviBark();

    // ---- What the dog does: each takes the place of the last, and the first five loop ----
    void Play_DogWalkClip();
    void Play_DogSleepClip();
    void PlayDaviSnoring();
    void PlayDaviEating();
    void PlaySkyDashDogIdleSound();
    void PlaySkyDashDogIdleToForwardSound();
    void PlaySkyDashDogHalfPaddleSound();
    void PlaySkyDashDogFullPaddleSound();
    void PlaySkyDashDogForwardToStopSound();
    void PlaySkyDashDogCelebrateSound();
    void PlaySkyDashDogFallSound(bool shouldLoop);

    // ---- Stopping: each ends all effects, also while sound is off ----
    void Stop_DogWalkClip();
    void Stop_DogSleepClip();
    void PlayDaviStopEating();
    void Stop_ObjectBuild_Clip();
    void Stop_GameWinClip();   // lets the effects ring on for a moment
    void Stop_TrumpateClip();  // the same
    void StopFireworkAndSfxAudio();

    // ---- Scenes ----
    void Cleanup();  // another scene is about to be loaded
    static const std::vector<Clip>& GetDashboardOnlyClips();
    static const std::vector<Clip>& GetGameplayOnlyClips();
    void UnloadAudioClips(const std::vector<Clip>& clips);  // but for those that a source is playing as its own

private:
    void OnCreate() override;
    void OnSceneLoaded(const SceneObject& scene);
    bool StartMusic(int Music);
    void Crossfade(int Music);

    bool isSplashScreenInstance = false;
    Running endingEffects;
};
