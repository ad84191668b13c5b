#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "engine/sound/Sound.h"
#include "game/foundation/Persist.h"

// The game's music and sounds.
class AudioManager : public Component {
public:
    static inline Ref<AudioManager> Instance;

    SoundSource Sounds_AS, Background_AS;  // the effects and the music

    void OnButtonClick() { NotBuiltYet(); }
    void OnPopupOpenSound(float /*delay*/) { NotBuiltYet(); }
    void OnPopupCloseSound(float /*delay*/) { NotBuiltYet(); }
    void Play_CardOpenClip() { NotBuiltYet(); }
    void Play_CardDrawClip() { NotBuiltYet(); }
    void Play_CardMatchClip(int /*index*/) { NotBuiltYet(); }
    void Play_CardEnterClip() { NotBuiltYet(); }
    void PlayTaskCheckSound() { NotBuiltYet(); }
    void Play_WildCardHighlightClip() { NotBuiltYet(); }
    void Cleanup() { NotBuiltYet(); }

    void Play_CardUnlockClip() { NotBuiltYet(); }
    void PlayGemAttachedSound() { NotBuiltYet(); }
    void PlayShieldUnlockkSound() { NotBuiltYet(); }
    void PlayKiteFlyOffSound() { NotBuiltYet(); }
    Task<> PlayKiteCutSound() { co_return; }
    void PlayPopSound() { NotBuiltYet(); }
    void Play_BombBlastClip() { NotBuiltYet(); }
    void Play_GameOverClip() { NotBuiltYet(); }
    void Play_StreakRewardClip() { NotBuiltYet(); }
    void Play_CoinAddedClip() { NotBuiltYet(); }
    void Play_CoinOutFromTreasureBoxClip() { NotBuiltYet(); }
    void Play_CoinCollectFromTreasureBoxClip() { NotBuiltYet(); }
    void PlayVictorySound() { NotBuiltYet(); }
    void Play_GameWinClip() { NotBuiltYet(); }
    void Stop_GameWinClip() { NotBuiltYet(); }
    void PlayTrumpetSound() { NotBuiltYet(); }
    void PlayRewardCoinToWalletSound() { NotBuiltYet(); }
    void StopFireworkAndSfxAudio() { NotBuiltYet(); }
    void PlayStarTrasferToRewardSound() { NotBuiltYet(); }
    // The music: 0 on the home screen, 1 in a level, 3 in the dog's puzzle.
    void Set_BackgroundClip(int /*clip*/, bool /*isSceneChange*/) { NotBuiltYet(); }

private:
    void OnCreate() override {
        if (!Persist(*this)) SceneObject::Destroy(Object());
    }
};
