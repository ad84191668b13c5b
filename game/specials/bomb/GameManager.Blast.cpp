#include "game/match/GameManager.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/bomb/BombReviveManager.h"
#include "game/store/NoAdsToggle.h"

Ref<Card> GameManager::BombAtZero() const {
    return BombCardsInGame.Find(
        [](const Ref<Card>& bomb) { return bomb && bomb->HasBombStarted && bomb->CurrentTextValue <= 0 && bomb->IsOnTable(); });
}

// However many bombs run out with one move, there is one blast and one offer.
void GameManager::CheckForBlast(Ref<Card> bomb, int ValueChange) {
    if (isEligibleForRevive) return;
    if (!BombAtZero()) {
        BoardManager::Instance->IsBombExplodeAnimationRunning = false;
    } else if (ValueChange == 0 && BombCardsInGame.Contains(bomb)) {
        isEligibleForRevive = true;
        BombBlast(bomb);
        PlayingHandle::Instance->LogBombBlast(bomb->GetCardCode());
    }
}

// What the fatal move set off comes to its end first.
static bool IsMoveStillPlaying() {
    const GameManager& game = *GameManager::Instance;
    return StreakRewardManager::Instance->isStreakAnimRunning() || ProcessConfig::Instance->IsViewing ||
           BoardManager::Instance->isFreezrCardAnimCallonce || game.IsPlusCardAnimating || game.IsColorCardAnimationRunning ||
           game.IsFishCardAnimation;
}

static void CloseNoAdsPopups() try {
    if (NoAdsToggle::Instance) NoAdsToggle::Instance->DismissAllNoAdsUI();
} catch (...) {
    AnalyticsSDK::LogException("GameManager.BombBlastAnimRoutine.CloseNoAdsPopups");
}

Task<> GameManager::BombBlastAnimRoutine(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    if (!card->IsOnTable() || board.IsLevelComplete()) {  // the dog is home, whatever lies beside its path
        isEligibleForRevive = board.IsBombExplodeAnimationRunning = false;
        co_return;
    }
    ProcessConfig::Instance->IsAnimationPlaying = IsBombAnimationRunning = true;
    board.IsBombExplodeAnimationRunning = board.Is_Card_Draw = true;
    InputController::Instance->DisableInput();
    AddCanvasInWildCard(card->BombObject, 1);  // it swells over the cards beside its own
    card->BombScaleAnimator->Play("Bomb_scaling");
    HapticManager::PlayBuildUpBuzz(1, 5, 255);
    co_await Seconds(1);

    card->BombScaleAnimator->SetSpeed(0);
    if (!isEligibleForRevive) co_return void(Run(OnReviveCancel(card)));
    CloseNoAdsPopups();
    while (IsMoveStillPlaying()) co_await NextFrame();

    const auto blast = [this, card] { Run(OnReviveCancel(card)); };
    PlayingUI::Instance->bombReviveManager->Setup([blast] { GameUIManager::Instance->ShowWantToContinuePopup(true, blast); });
}

void GameManager::ReviveBombCard() {
    isEligibleForRevive = false;
    Run(PlayingUI::Instance->bombReviveManager->OnRevive());  // its popup is switched off
}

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

Task<> GameManager::DeckCardBombAnim(Ref<SceneObject> card) {
    ScaleTo(card, 1.4f, 0.9);
    for (int i = 0; i < 6; i++) {
        Run(Shake(card));
        co_await Seconds(0.15);
    }
    RotateTo(card, 0, 0.25);
    co_await Seconds(0.25);
    card->SetParent(card->Parent()->Parent());
    card->SetActive(false);
}
