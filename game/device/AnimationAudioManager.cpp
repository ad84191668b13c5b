/*
 * Plays sounds at the moments an animation chooses. Its events name either a value of Audio or the
 * index of an entry in `sounds`; the second way ends in the first, once the entry's target is
 * found active. PlayAnimSound hands the value to a method of AudioManager, where the player's
 * setting, the source and the volume are decided.
 */
#include "game/device/AnimationAudioManager.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"

// Animation events call these two by name, so renaming one means changing the events as well.
COMPONENT(AnimationAudioManager, PlayAnimSound, PlayAnimSoundIfActive);

void AnimationAudioManager::PlayAnimSound(Audio audio) try {
    // Without an AudioManager the animation runs on in silence.
    if (!AudioManager::Instance) return;
    AudioManager& manager = *AudioManager::Instance;
    switch (audio) {
        using enum Audio;
        // Asks for a light haptic tap too, unlike BUTTON_CLICK, which only plays a clip.
        case BUTTON: return manager.OnButtonClick();
        case CHEST_JUMP: return manager.Play_TreasureBoxClip();
        case CHEST_OPEN: return manager.Play_TreasureBoxOpenClip();
        case COLLECT_ITEM: return manager.Play_ScoreItemSetUpClip();
        case DOG_BARKING: return manager.PlayDogBarkSound();
        case DRAMATIC_PIANO: return manager.PlayDramaticPianoSound();
        case HARP_REVEAL: return manager.PlayHarpRevealSound();
        // Has no sound. The switch has no default and names every value of Audio, so a new value
        // needs its case here or stays silent.
        case HARP_REVEAL_OUT: return;
        case POPUP_CLOSE: return manager.OnPopupCloseSound(0);
        case POPUP_OPEN: return manager.OnPopupOpenSound(0);
        case STAR_SPARKLE_SPELL: return manager.PlayStarSparkleSound();
        case TASK_CHECK: return manager.PlayTaskCheckSound();
        case DYNAMIC_TEXT: return manager.PlayDynamicTextSound();
        // Shares its sound with the next case.
        case REWARD_SCREEN_OPEN: return manager.PlayStarToRewardSound();
        case STAR_TRANSFER_TO_REWARD: return manager.PlayStarToRewardSound();
        case REWARD_COIN_TO_WALLET: return manager.PlayRewardCoinToWalletSound();
        // The clip of Play_RightTickSignInTastPopUpClip, but at once instead of after half a
        // second.
        case VICTORY: return manager.PlayStarTrasferToRewardSound();
        case STREAK_FILL: return manager.PlayStreakFillSound();
        case DOOR_UNLOCK: return manager.PlayDoorUnlockSound();
        case LEVEL_UP: return manager.Play_ObjectBuild_Clip();
        case CHEST_JUMP_SWOOSH: return manager.Play_TreasureBoxSwooshClip();
        case CHEST_JUMP_THUD: return manager.Play_TreasureBoxThudClip();
        case DOOBER_POPPING: return manager.PlayDooberPoppingSound();
        case VAULT_OPEN: return manager.PlayVaultOpenSound();
        case MAGIC_SWOOSH: return manager.PlayMagicSwooshSound();
        case MAGIC_WHOOSH: return manager.PlayMagicWhooshSound();
        case POP: return manager.PlayPopSound();
        case COLLECT_ITEM_2: return manager.PlayCollectItem2Sound();
        case MAGIC_SWOOSH_2: return manager.PlayMagicSwoosh2Sound();
        case WIN_POPUP: return manager.PlayWinPopupSound();
        case BUTTON_CLICK: return manager.PlayButtonClickSound();
        case SPARKLE_POP: return manager.PlaySparklePopSound();
        case PLAYER_JUMP: return manager.PlayPlayerJumpSound();
        case PLAYER_DIVE_WATER: return manager.PlayPlayerDiveWaterSound();
        case KING_TRUMPET: return manager.PlayKingTrumpetSound();
        case FIRE_SHOOT: return manager.Play_FireWorkShootClip();
        case TRACK_COLLECTED: return manager.PlayTrackCollectedSound();
        case TRAIN_MOVING: return manager.PlayTrainMovingSound();
        case TRAIN_LASTSTOP: return manager.PlayTrainLastStopSound();
        case TRACK_BUILD: return manager.PlayTrackBuildSound();
        case TRAIN_LEVELSTART: return manager.PlayTrainLevelStartSound();
        case ENVELOPE_SWISH: return manager.PlayEnvelopeSwish();
        case WILDRUSH_FILL: return manager.PlayWildrushFill();
        case WIN: return manager.Play_CoinOutFromTreasureBoxClip();
        case ENVELOPE_OPEN: return manager.PlayEnvelopeOpen();
        case ENVELOPE_SWOOSH: return manager.PlayEnvelopeSwoosh();
        case PROGRESS_FILL: return manager.PlayProgressFill();
        // Loops, as DAVI_SNORING and DAVI_EATING do, until the shared effects source is stopped or
        // given another clip. No value of Audio merely stops it, so whoever starts the loop has to
        // see to its end.
        case DOGWALK_CLIP: return manager.Play_DogWalkClip();
        case ZERIRAR_GASP: return manager.PlayZerirarGasp();
        case BASKET_HAY: return manager.PlayBasketHay();
        case DAVI_BARK: return manager.PlayDaviBark();
        case DAVI_SNORING: return manager.PlayDaviSnoring();
        case DAVI_EATING: return manager.PlayDaviEating();
        // With sound on this also stops the music, and doesn't start it again.
        case CELEBRATION: return manager.PlayCelebration();
    }
} catch (...) {
    AnalyticsSDK::LogException("PlayAnimSound", NameOf(audio));
}

void AnimationAudioManager::PlayAnimSoundIfActive(int index) {
    // An index outside the list is passed over without a report. The sign is tested before the
    // cast below, which would make a huge number of -1.
    if (index < 0 || index >= std::ssize(sounds.Get())) return;
    const AnimSoundData& sound = sounds.Get()[size_t(index)];
    // An entry without a target sounds unconditionally, and Find isn't called for it. Otherwise
    // the target is looked up at each call, so what counts is whether it is active at that moment.
    if (sound.target.empty() || Object().Find(sound.target)->IsActive()) PlayAnimSound(sound.audio);
}
