#include "game/match/GameManager.h"
#include "engine/motion/Animator.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/screens/ProcessConfig.h"

// Nobody stopped the bomb: it goes off, and the attempt is over.
Task<> GameManager::OnReviveCancel(Ref<Card> card) {
    constexpr auto pool = Constants::PoolKeys::PARTICLE_BOMB_BLAST;
    Vector3 place = card->BombObject ? card->BombObject->WorldPosition() : card->Object().WorldPosition();
    card->Object().SetActive(false);
    AudioManager::Instance->Play_BombBlastClip();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Heavy);
    if (card->BombScaleAnimator) card->BombScaleAnimator->SetSpeed(1);

    Ref<SceneObject> blast = ParticlePoolHelper::PlayWithoutAutoReturn(pool, place, nullptr);
    bool isPooled = static_cast<bool>(blast);
    if (!isPooled && BoardManager::Instance->BombBlastParticle) {
        blast = SceneObject::Clone(*BoardManager::Instance->BombBlastParticle);
        blast->SetWorldPosition(place);
        blast->SetActive(true);
    }
    BombCardsInGame.Remove(card);
    ProcessConfig::Instance->IsAnimationPlaying = true;
    co_await Seconds(0.75);
    if (blast && blast->IsActiveInScene()) {
        if (isPooled)
            ParticlePoolHelper::StopAndReturn(pool, blast);
        else
            SceneObject::Destroy(blast);
    }
    PlayingHandle::Instance->AfterBombBlast();
}
