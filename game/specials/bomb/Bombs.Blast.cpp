#include "game/specials/bomb/Bombs.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "game/attempt/PauseMenu.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/match/GameManager.h"
#include "game/screens/InputLock.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/bomb/BombReviveManager.h"
#include "game/specials/train/TrainLevel.h"
#include "game/store/StoreUI.h"

namespace Words = Constants::AnalyticsConstants;

static Unrest::Kind explosion{"explosion", Unrest::Buttons};

Ref<Bomb> Bombs::BombAtZero() const {
    return BombCardsInGame.Find([](const Ref<Bomb>& bomb) {
        return bomb && bomb->HasBombStarted && bomb->CurrentTextValue <= 0 && bomb->card->IsOnTable();
    });
}

static void LogBombBlast(const Card& card) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Constants::AnalyticsEvents::GAME_ACTION, {.kingdom = Words::Game::OBSTACLE_MOVE,
                                                  .phylum = Words::Game::EXPLODE,
                                                  .analyticsClass = Constants::AnalyticsConstants::Obstacle::COUNTER_BOMB_CARD,
                                                  .value3 = TrainLevel::TrainStationForLog(card.GetCardCode())});
}

// However many bombs run out with one move, there is one blast and one offer.
void Bombs::CheckForBlast(Ref<Bomb> bomb, int ValueChange) {
    if (isEligibleForRevive) return;
    if (!BombAtZero()) {
        IsBombExplodeAnimationRunning = false;
    } else if (ValueChange == 0 && BombCardsInGame.Contains(bomb)) {
        isEligibleForRevive = true;
        Run(BombBlastAnimRoutine(bomb));
        LogBombBlast(*bomb->card);
    }
}

Task<> Bombs::BombBlastAnimRoutine(Ref<Bomb> bomb) {
    BoardManager& board = *BoardManager::Instance;
    while (StoreUI::IsVisited()) co_await NextFrame();          // the player shall see it
    if (!bomb->card->IsOnTable() || board.IsLevelComplete()) {  // the dog is home, whatever lies beside its path
        isEligibleForRevive = false;
        IsBombExplodeAnimationRunning = false;
        co_return;
    }
    const Unrest::Work swelling(explosion);
    IsBombAnimationRunning = IsBombExplodeAnimationRunning = board.Is_Card_Draw = true;
    InputLock quiet;
    PauseMenu::Instance->CloseMenus("GameManager.BombBlastAnimRoutine.CloseNoAdsPopups");
    GameManager::Instance->AddCanvasInWildCard(bomb->BombObject, 1);  // it swells over the cards beside its own
    bomb->BombScaleAnimator->Play("Bomb_scaling");
    HapticManager::PlayBuildUpBuzz(1, 5, 255);
    co_await Seconds(1);

    bomb->BombScaleAnimator->SetSpeed(0);
    if (!isEligibleForRevive) co_return void(Run(OnReviveCancel(bomb)));
    while (Unrest::Holds(Unrest::Blast)) co_await NextFrame();
    quiet.End();
    co_await InputLock::AllEnded();  // the basket may still be shown

    const auto goOff = [this, bomb] { Run(OnReviveCancel(bomb)); };
    bombReviveManager->Setup([goOff] { PlayOnOffer::Instance->ShowWantToContinuePopup(true, goOff); });
}

void Bombs::ReviveBombCard() {
    isEligibleForRevive = false;
    Run(bombReviveManager->OnRevive());  // its popup is switched off
}

// Nobody stopped the bomb: it goes off, and the attempt is over.
Task<> Bombs::OnReviveCancel(Ref<Bomb> bomb) {
    const InputLock quiet;
    const Unrest::Work exploding(explosion);
    constexpr auto pool = Constants::PoolKeys::PARTICLE_BOMB_BLAST;
    const Vector3 place = bomb->BombObject->WorldPosition();
    bomb->card->Object().SetActive(false);
    AudioManager::Instance->Play_BombBlastClip();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Heavy);
    bomb->BombScaleAnimator->SetSpeed(1);

    Ref<SceneObject> blast = ParticlePoolHelper::PlayWithoutAutoReturn(pool, place, nullptr);
    bool isPooled = static_cast<bool>(blast);
    if (!isPooled && BombBlastParticle) {
        blast = SceneObject::Clone(*BombBlastParticle);
        blast->SetWorldPosition(place);
        blast->SetActive(true);
    }
    BombCardsInGame.Remove(bomb);
    co_await Seconds(0.75);
    if (blast && blast->IsActiveInScene()) {
        if (isPooled)
            ParticlePoolHelper::StopAndReturn(pool, blast);
        else
            SceneObject::Destroy(blast);
    }
    PlayingHandle::Instance->AfterBombBlast();
}

Task<> Bombs::DeckCardBombAnim(Ref<SceneObject> card) {
    ScaleTo(card, 1.4f, 0.9);
    for (int i = 0; i < 6; i++) {
        Run(GameManager::Instance->Shake(card));
        co_await Seconds(0.15);
    }
    RotateTo(card, 0, 0.25);
    co_await Seconds(0.25);
    card->SetParent(card->Parent()->Parent());
    card->SetActive(false);
}
