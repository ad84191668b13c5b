#pragma once

#include <array>

#include "engine/data/Enum.h"

// Everything that can be heard. Each is the file of its name in content/sounds, made by tools/sounds.
// clang-format off
ENUM(Clip,
     DashBoardMusic_Clip, GamePlayMusic_Clip, SkyDashBGM, DaviDailyPuzzleBGM, TrainRaceBGM,
     ButtonClick_Clip, ButtonClick, PanelPopUpOpen_Clip, PanelPopUpClose_Clip, AreaLockButton_Clip, Pop, DooberPop, SparklePop,
     CardDraw_Clip, Cardopen_Clip, CardEnter_Clip, CardNonMatch_Clip, CardMatch_Clip1, CardMatch_Clip2, CardMatch_Clip3,
     CardMatch_Clip4, CardMatch_Clip5, CardUnlock_Clip, WildCardHighlight_Clip, Scissor_Clip, Dice_Clip, BombBlast_Clip,
     DoorUnlockAudio, GemAttachedAudio, ShieldUnlockAudio, KiteCut, KiteFlyOff, BasketHay, TrackCollected, TrackBuild,
     StreakFill_Clip, StreakReward_Clip, DynamicText_Clip, WildrushFill, ProgressFill, GameOverTrimmed_Clip, GameOver_Clip,
     WinBast_Clip, WinTrumpet_Clip, GameWin_Clip, WinPopup, Firework_Clip, GameWinFirework_Clip, FireWorkShoot_Clip,
     AnimationClip, Celebration, CoinAdded_Clip, CoincollectFromTreasureBox_Clip, CoinOutFromTreasureBox_Clip,
     RewardToWallet_Clip, PowerReward_Clip, TreasureBox_Clip, TreasureBoxSwoosh_Clip, TreasureBoxThud_Clip,
     TreasureBoxOpen_Clip, VaultOpen, ScoreItemCenter_Clip, ScoreItemSetUp_Clip, CollectItem2, StarCollect_Clip,
     StarSparkleAudio, StartToReward_Clip, RightTickSignInTastPopUp_Clip, TaskCheckAudio, LivesAdditionAnim, MilestoneAchive,
     RankUp, SpinWheel_Clip, EnvelopeSwish, EnvelopeSwoosh, EnvelopeOpen, MagicSwoosh, MagicSwoosh2, MagicWoosh,
     HarpRevealAudio, DramaticPianoAudio, ObjectBuild_Clip, IslandUnlock_Clip, Trumpet_Clip, KingTrumpet, PlayerJump,
     AmbienceGarden, AmbienceHearth, AmbienceShore, AmbienceNight,
     PlayerDiveWater, ZerirarGasp, TrainChooClip, TrainMoving, TrainLevelStart, TrainLastStop, DogBarkAudio, DaviBark,
     DogWalkClip, DaviSnoring, DaviEating, SkyDashDogIdle, SkyDashDogIdleToForward, SkyDashDogHalfPaddle, SkyDashDogFullPaddle,
     SkyDashDogForwardToStop, SkyDashDogCelebrate, SkyDashDogFall)
// clang-format on

// Matches in a row climb a scale.
inline constexpr std::array CardMatch_Clips = {Clip::CardMatch_Clip1, Clip::CardMatch_Clip2, Clip::CardMatch_Clip3,
                                               Clip::CardMatch_Clip4, Clip::CardMatch_Clip5};
