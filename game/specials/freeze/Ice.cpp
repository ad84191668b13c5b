#include "game/specials/freeze/Ice.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Special.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/match/GameManager.h"
#include "game/specials/freeze/Fires.h"

bool Ice::IsInSight() const { return card->Object().IsActive() && card->IsOnTable() && !card->Is_Folded && !card->Is(Draped); }

bool Ice::TakesTap() {
    GameManager& game = *GameManager::Instance;
    if (!game.IsMoveBeingApplied) game.Refuse(card);
    return true;
}

// ---- It forms ----

void Ice::OnTurnsUp() { Fires::Instance->Run(Fires::Instance->StartFreezeAnimation()); }

void Ice::OnFaceUp() {
    if (isFireCardAnimation) return;
    Run(FreezeCardAnim());
    Fires::Instance->AwaitFire(this);
}

Task<> Ice::FreezeCardAnim() {
    DisableFreezeCard();
    CloneFreezeCard = card->Wear("Specials/Ice");
    co_await RealSeconds(0.5);
    if (CloneFreezeCard) CloneFreezeCard->Get<Animator>()->Play("01_Ice_Freeze");
}

void Ice::OnTurnsDown() {
    DisableFreezeCard();
    Fires::Instance->FreezeCardUndo();
}

// ---- And breaks ----

static Task<> UnFreezeCardAnim(Ref<Ice> ice, std::function<void()> action) {
    const GameStateManager::Clone before;  // the fire and the ice are gone, or neither
    const Ref<Card> card = ice->card;
    const Ref<SceneObject> block = ice->CloneFreezeCard;
    BoardManager::Instance->HideShadowOfLastWasteCard();
    FadeTo(GameManager::Instance->Head_Card->Object().Add<FadeGroup>(), 0, 0.75);
    if (block) block->Get<Animator>()->Play("02_Ice_break");
    ice->TakeOff();
    co_await RealSeconds(0.7);

    ScaleTo(card, card->TargetScale * 0.8f, 0.25, Ease::OutCirc);
    ScaleTo(card, card->TargetScale, 0.15, Ease::OutCirc).After(0.25);
    try {
        ParticlePoolHelper::PlayAndReturn(Constants::PoolKeys::PARTICLE_FREEZE_UNLOCK, card->Object().WorldPosition(), nullptr,
                                          2);
    } catch (...) {
        AnalyticsSDK::LogException("Card.UnFreeze.Pool");
    }
    co_await RealSeconds(0.75);

    SceneObject::Destroy(block);
    action();
}

void Ice::UnFreezeCard(std::function<void()> action) {
    card->LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::FROZEN_CARD, false, false);
    Fires::Instance->Run(UnFreezeCardAnim(this, std::move(action)));
}
