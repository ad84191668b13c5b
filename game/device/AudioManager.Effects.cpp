/*
 * Gives each sound effect of the game its clip, its source and its way of playing. Most go through
 * PlayOnce and mix with what the source already plays; Replace and Loop take the source over, and
 * Clear gives it back. Nearly all share Sounds_AS, so a replacing sound ends an earlier loop, and
 * a method that stops one effect stops whatever that source plays. The player's setting is read
 * when an effect starts, and stopping works whatever the setting.
 */
#include "game/device/AudioManager.h"

#include "game/device/Clips.h"
#include "game/device/HapticManager.h"

// Over whatever the source plays
static void PlayOnce(SoundSource& source, Clip clip, float volume = 1) {
    // An effect asked for while sound is off is lost, not held back until it is on again.
    if (AudioManager::IsSoundOn()) source.PlayOnce(NameOf(clip), volume);
}

// The setting is read after the wait, so sound switched off meanwhile keeps the effect away. The
// source is held by reference and has to outlive the wait.
static Task<> PlayAfter(double seconds, SoundSource& source, Clip clip) {
    co_await Seconds(seconds);
    PlayOnce(source, clip);
}

// In place of the source's own sound
static void Replace(SoundSource& source, Clip clip, bool loops = false) {
    // With sound off the source isn't touched at all, so nothing that runs on it is ended either.
    if (!AudioManager::IsSoundOn()) return;
    source.SetClip(NameOf(clip));
    // Set every time, because a loop leaves its flag on the source: without this line, a single
    // clip that follows PlayDaviEating would repeat.
    source.SetLoops(loops);
    source.Play();
}

static void Loop(SoundSource& source, Clip clip) { Replace(source, clip, true); }

// Takes back what Replace has set, the loop flag included, so that the next use of the source
// starts afresh.
static void Clear(SoundSource& source) {
    source.SetLoops(false);
    source.Stop();
    source.SetClip("");
}

// ---- Buttons and popups ----

void AudioManager::OnButtonClick() {
    PlayOnce(Sounds_AS, Clip::ButtonClick_Clip);
    // Stands outside PlayOnce, so the tap is asked for with sound off as well.
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}
void AudioManager::PlayButtonClickSound() { PlayOnce(Sounds_AS, Clip::ButtonClick); }
// Uses a source of its own, which ApplySoundSetting keeps at half volume. The caller doesn't wait:
// Run takes over the delay.
void AudioManager::OnPopupOpenSound(float WaitTime) { Run(PlayAfter(WaitTime, PanelPopSounds_AS, Clip::PanelPopUpOpen_Clip)); }
void AudioManager::OnPopupCloseSound(float WaitTime) { Run(PlayAfter(WaitTime, PanelPopSounds_AS, Clip::PanelPopUpClose_Clip)); }
void AudioManager::Play_AreaLockButtonClip() { PlayOnce(Sounds_AS, Clip::AreaLockButton_Clip); }
void AudioManager::PlayPopSound() { PlayOnce(Sounds_AS, Clip::Pop); }
void AudioManager::PlayDooberPoppingSound() { PlayOnce(Sounds_AS, Clip::DooberPop); }
void AudioManager::PlaySparklePopSound() { PlayOnce(Sounds_AS, Clip::SparklePop); }

// ---- Cards ----

void AudioManager::Play_CardEnterClip() { PlayOnce(Sounds_AS, Clip::CardEnter_Clip); }
void AudioManager::Play_CardDrawClip() { PlayOnce(Sounds_AS, Clip::CardDraw_Clip); }
void AudioManager::Play_CardOpenClip() { PlayOnce(Sounds_AS, Clip::Cardopen_Clip, 0.15f); }
// An index beyond the list makes at() throw std::out_of_range, and so does a negative one, which
// the cast turns huge. This holds with sound off too, since the clip is looked up before PlayOnce
// reads the setting.
void AudioManager::Play_CardMatchClip(int index) { PlayOnce(Sounds_AS, CardMatch_Clips.at(size_t(index))); }
void AudioManager::Play_CardNonMatchClip() { PlayOnce(Sounds_AS, Clip::CardNonMatch_Clip); }
void AudioManager::Play_CardUnlockClip() { PlayOnce(Sounds_AS, Clip::CardUnlock_Clip); }
void AudioManager::Play_WildCardHighlightClip() { PlayOnce(Sounds_AS, Clip::WildCardHighlight_Clip); }
void AudioManager::Play_ScissorClip() { PlayOnce(Sounds_AS, Clip::Scissor_Clip); }
void AudioManager::Play_DiceClip() { PlayOnce(Sounds_AS, Clip::Dice_Clip); }
void AudioManager::Play_BombBlastClip() { PlayOnce(Sounds_AS, Clip::BombBlast_Clip); }
void AudioManager::PlayDoorUnlockSound() { PlayOnce(Sounds_AS, Clip::DoorUnlockAudio); }
void AudioManager::PlayGemAttachedSound() { PlayOnce(Sounds_AS, Clip::GemAttachedAudio); }
void AudioManager::PlayShieldUnlockkSound() { PlayOnce(Sounds_AS, Clip::ShieldUnlockAudio); }
// A caller that awaits this goes on when the sound starts, 0.238 seconds later, not when it has
// ended.
Task<> AudioManager::PlayKiteCutSound() { co_await PlayAfter(0.238, Sounds_AS, Clip::KiteCut); }
void AudioManager::PlayKiteFlyOffSound() { PlayOnce(Sounds_AS, Clip::KiteFlyOff); }
// Takes the shared source over, so a loop such as the dog's snoring ends here.
void AudioManager::PlayBasketHay() { Replace(Sounds_AS, Clip::BasketHay); }

// ---- Streaks, winning and losing ----

void AudioManager::PlayStreakFillSound() { PlayOnce(Sounds_AS, Clip::StreakFill_Clip); }
void AudioManager::Play_StreakRewardClip() { PlayOnce(Sounds_AS, Clip::StreakReward_Clip); }
void AudioManager::PlayDynamicTextSound() { PlayOnce(Sounds_AS, Clip::DynamicText_Clip); }
void AudioManager::PlayWildrushFill() { PlayOnce(Sounds_AS, Clip::WildrushFill); }
void AudioManager::PlayProgressFill() { PlayOnce(Sounds_AS, Clip::ProgressFill); }
void AudioManager::Play_TalonOverClip() { PlayOnce(Sounds_AS, Clip::GameOverTrimmed_Clip); }
void AudioManager::Play_GameOverClip() { PlayOnce(Sounds_AS, Clip::GameOver_Clip); }
void AudioManager::PlayVictorySound() { PlayOnce(Sounds_AS, Clip::WinBast_Clip); }
void AudioManager::PlayTrumpetSound() { PlayOnce(Sounds_AS, Clip::WinTrumpet_Clip); }
void AudioManager::PlayWinPopupSound() { PlayOnce(Sounds_AS, Clip::WinPopup); }
void AudioManager::Play_GameWinClip() { PlayOnce(Sounds_AS, Clip::Firework_Clip); }
void AudioManager::Play_FireWorkShootClip() { PlayOnce(Firework_AS, Clip::FireWorkShoot_Clip); }
void AudioManager::PlayGameWinFireWorkClip() { PlayOnce(Firework_AS, Clip::GameWinFirework_Clip); }
// Loops on a source that none of the stopping methods below touch, so they leave it running.
void AudioManager::Play_AnimationWinClip() { Loop(Animation_AS, Clip::AnimationClip); }
void AudioManager::PlayCelebration() {
    // Tested before the music is stopped: with sound off there is no celebration to hear, and the
    // music plays on.
    if (!IsSoundOn()) return;
    Background_AS.Stop();
    PlayOnce(Sounds_AS, Clip::Celebration);
}

// ---- Coins, stars and chests ----

void AudioManager::Play_CoinAddedClip() { PlayOnce(Sounds_AS, Clip::CoinAdded_Clip); }
void AudioManager::Play_CoinOutFromTreasureBoxClip() { PlayOnce(Sounds_AS, Clip::CoinOutFromTreasureBox_Clip, 0.3f); }
void AudioManager::Play_CoinCollectFromTreasureBoxClip() { PlayOnce(Sounds_AS, Clip::CoincollectFromTreasureBox_Clip, 0.3f); }
void AudioManager::PlayRewardCoinToWalletSound() { PlayOnce(Sounds_AS, Clip::RewardToWallet_Clip); }
void AudioManager::Play_RewardClip() { PlayOnce(Sounds_AS, Clip::PowerReward_Clip); }
// The same clip as Play_ObjectBuild_Clip.
void AudioManager::PlayRewardScreenOpenSound() { PlayOnce(Sounds_AS, Clip::ObjectBuild_Clip); }
void AudioManager::Play_TreasureBoxClip() { PlayOnce(Sounds_AS, Clip::TreasureBox_Clip); }
void AudioManager::Play_TreasureBoxSwooshClip() { PlayOnce(Sounds_AS, Clip::TreasureBoxSwoosh_Clip); }
void AudioManager::Play_TreasureBoxThudClip() { PlayOnce(Sounds_AS, Clip::TreasureBoxThud_Clip); }
void AudioManager::Play_TreasureBoxOpenClip() { PlayOnce(Sounds_AS, Clip::TreasureBoxOpen_Clip); }
void AudioManager::PlayVaultOpenSound() { PlayOnce(Sounds_AS, Clip::VaultOpen); }
void AudioManager::Play_ScoreItemCenterClip() { PlayOnce(Sounds_AS, Clip::ScoreItemCenter_Clip); }
void AudioManager::Play_ScoreItemSetUpClip() { PlayOnce(Sounds_AS, Clip::ScoreItemSetUp_Clip, 0.5f); }
void AudioManager::PlayCollectItem2Sound() { PlayOnce(Sounds_AS, Clip::CollectItem2); }
void AudioManager::Play_StarCollectClip() { PlayOnce(Sounds_AS, Clip::StarCollect_Clip); }
void AudioManager::PlayStarSparkleSound() { PlayOnce(Sounds_AS, Clip::StarSparkleAudio); }
void AudioManager::PlayStarToRewardSound() { PlayOnce(Sounds_AS, Clip::StartToReward_Clip); }
void AudioManager::PlayStarTrasferToRewardSound() { PlayOnce(Sounds_AS, Clip::RightTickSignInTastPopUp_Clip); }
void AudioManager::Play_RightTickSignInTastPopUpClip() {
    // The source is a parameter and not a capture, because the lambda is gone once this method
    // returns, while its coroutine still waits. Captures would be gone with it; parameters live on
    // in the coroutine.
    const auto tick = [](SoundSource& source) -> Task<> {
        co_await Seconds(0.5);
        source.PlayOnce(NameOf(Clip::RightTickSignInTastPopUp_Clip));
    };
    // Read before the wait here, unlike in PlayAfter. Sound switched off within the half second
    // doesn't cancel the clip and acts only through the source's volume.
    if (IsSoundOn()) Run(tick(Sounds_AS));
}
void AudioManager::PlayTaskCheckSound() { PlayOnce(Sounds_AS, Clip::TaskCheckAudio); }
void AudioManager::PlayLivesAddnAnimSound() { PlayOnce(Sounds_AS, Clip::LivesAdditionAnim); }
void AudioManager::PlayMilestoneAcheiveSound() { PlayOnce(Sounds_AS, Clip::MilestoneAchive); }
void AudioManager::PlayRankUpSound() { PlayOnce(Sounds_AS, Clip::RankUp); }
void AudioManager::Play_SpinWheelClip() { Run(PlayAfter(0.1, Sounds_AS, Clip::SpinWheel_Clip)); }
void AudioManager::PlayEnvelopeSwish() { PlayOnce(Sounds_AS, Clip::EnvelopeSwish); }
void AudioManager::PlayEnvelopeSwoosh() { PlayOnce(Sounds_AS, Clip::EnvelopeSwoosh); }
// Replaces what the source plays, while the swish and the swoosh sound over it.
void AudioManager::PlayEnvelopeOpen() { Replace(Sounds_AS, Clip::EnvelopeOpen); }

// ---- Magic and the castle ----

void AudioManager::PlayMagicSwooshSound() { PlayOnce(Sounds_AS, Clip::MagicSwoosh); }
void AudioManager::PlayMagicSwoosh2Sound() { PlayOnce(Sounds_AS, Clip::MagicSwoosh2); }
void AudioManager::PlayMagicWhooshSound() { PlayOnce(Sounds_AS, Clip::MagicWoosh); }
void AudioManager::PlayHarpRevealSound() { PlayOnce(Sounds_AS, Clip::HarpRevealAudio); }
void AudioManager::PlayDramaticPianoSound() { PlayOnce(Sounds_AS, Clip::DramaticPianoAudio); }
void AudioManager::Play_ObjectBuild_Clip() { PlayOnce(Sounds_AS, Clip::ObjectBuild_Clip); }
void AudioManager::Play_IslandUnlockClip() { PlayOnce(Sounds_AS, Clip::IslandUnlock_Clip); }
void AudioManager::Play_TrumpateClip() { PlayOnce(Sounds_AS, Clip::Trumpet_Clip); }
void AudioManager::PlayKingTrumpetSound() { PlayOnce(Sounds_AS, Clip::KingTrumpet); }
void AudioManager::PlayPlayerJumpSound() { PlayOnce(Sounds_AS, Clip::PlayerJump); }
void AudioManager::PlayPlayerDiveWaterSound() { PlayOnce(Sounds_AS, Clip::PlayerDiveWater); }
void AudioManager::PlayZerirarGasp() { PlayOnce(Sounds_AS, Clip::ZerirarGasp); }

// ---- Trains ----

void AudioManager::Play_TrainChooClip() { PlayOnce(Sounds_AS, Clip::TrainChooClip); }
void AudioManager::PlayTrainLevelStartSound() { PlayOnce(Sounds_AS, Clip::TrainLevelStart); }
void AudioManager::PlayTrackCollectedSound() { PlayOnce(Sounds_AS, Clip::TrackCollected); }
void AudioManager::PlayTrackBuildSound() { PlayOnce(Sounds_AS, Clip::TrackBuild); }
void AudioManager::PlayTrainMovingSound() { PlayOnce(Sounds_AS, Clip::TrainMoving); }
void AudioManager::PlayTrainLastStopSound() { PlayOnce(Sounds_AS, Clip::TrainLastStop); }

// ---- The dog barks ----

void AudioManager::PlayDogBarkSound() { PlayOnce(Sounds_AS, Clip::DogBarkAudio); }
void AudioManager::PlayDaviBark() { PlayOnce(Sounds_AS, Clip::DaviBark); }

// ---- What the dog does ----

void AudioManager::Play_DogWalkClip() { Loop(Sounds_AS, Clip::DogWalkClip); }
void AudioManager::Play_DogSleepClip() { PlayDaviSnoring(); }
void AudioManager::PlayDaviSnoring() { Loop(Sounds_AS, Clip::DaviSnoring); }
void AudioManager::PlayDaviEating() { Loop(Sounds_AS, Clip::DaviEating); }
// The loop needs no stop of its own before the next movement: each of the sounds below replaces it
// and sets the loop flag anew.
void AudioManager::PlaySkyDashDogIdleSound() { Loop(Sounds_AS, Clip::SkyDashDogIdle); }
void AudioManager::PlaySkyDashDogIdleToForwardSound() { Replace(Sounds_AS, Clip::SkyDashDogIdleToForward); }
void AudioManager::PlaySkyDashDogHalfPaddleSound() { Replace(Sounds_AS, Clip::SkyDashDogHalfPaddle); }
void AudioManager::PlaySkyDashDogFullPaddleSound() { Replace(Sounds_AS, Clip::SkyDashDogFullPaddle); }
void AudioManager::PlaySkyDashDogForwardToStopSound() { Replace(Sounds_AS, Clip::SkyDashDogForwardToStop); }
void AudioManager::PlaySkyDashDogCelebrateSound() { Replace(Sounds_AS, Clip::SkyDashDogCelebrate); }
// With shouldLoop the fall repeats until the source is cleared, stopped or given another clip.
void AudioManager::PlaySkyDashDogFallSound(bool shouldLoop) { Replace(Sounds_AS, Clip::SkyDashDogFall, shouldLoop); }

// ---- Stopping ----

void AudioManager::Stop_DogWalkClip() { Clear(Sounds_AS); }
void AudioManager::Stop_DogSleepClip() { Clear(Sounds_AS); }
void AudioManager::PlayDaviStopEating() { Clear(Sounds_AS); }
// Unlike Clear, this leaves the clip and the loop flag on the source.
void AudioManager::Stop_ObjectBuild_Clip() { Sounds_AS.Stop(); }
void AudioManager::Stop_GameWinClip() {
    const auto end = [](SoundSource& source) -> Task<> {
        co_await Seconds(0.8);
        // Ends what the source plays by now, so a loop started during the 0.8 seconds goes as
        // well.
        Clear(source);
        // The same volume that ApplySoundSetting gives this source, by the setting as it is after
        // the wait.
        source.SetVolume(IsSoundOn() ? 1 : 0);
    };
    // Drops an ending that still waits, so there is one at most: after calls at 0 and at 0.5
    // seconds the source is cleared once, at 1.3.
    endingEffects.Stop();
    endingEffects = Run(end(Sounds_AS));
}
// Takes effect only after the same 0.8 seconds, and shares the one pending ending.
void AudioManager::Stop_TrumpateClip() { Stop_GameWinClip(); }
void AudioManager::StopFireworkAndSfxAudio() {
    // Works at once, but doesn't cancel an ending from Stop_GameWinClip that still waits.
    Sounds_AS.Stop();
    Firework_AS.Stop();
}
