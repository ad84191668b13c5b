#include "game/cards/Card.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"

void Card::Set_Fire_Card() {
    isFireCard = true;
    Object().SetName("Fire");
    SetCardSprite(false);
}

// ---- The ice forms ----

Task<> Card::StartFreezeAnimation() {
    BoardManager& board = *BoardManager::Instance;
    if (!board.isFreezrCardAnimCallonce) co_return void(board.Run(board.FreezeCarAnimStart(0.6f)));

    constexpr float patience = 8, allBoosters = 12;  // seconds; an earlier fire lets the boosters of the level's start play first
    const auto isFireComing = []() -> bool { return BoardManager::isFreezrCardAnimCallonce; };
    co_await LevelEvents::WaitWhile(isFireComing, patience + allBoosters, [](const std::string& waited) {
        LevelEvents::LogTrouble("StartFreezeAnimation", "freeze card animation running", waited, 1);
    });
    // Cards that turn up together get their fire together.
    if (board.FlipFreezeCardList.Contains(this)) board.Run(board.FreezeCarAnimStart(0.6f));
}

void Card::FreezeCurrentCard() {
    isFreezeCard = true;
    if (!isColorCard) Run(FreezeCardAnim());
}

Task<> Card::FreezeCardAnim() {
    DisableFreezeCard();
    const Ref<SceneObject> ice = CloneFreezeCard = Wear("Specials/Ice");
    co_await RealSeconds(0.5);
    if (ice && isFreezeCard) ice->Get<Animator>()->Play("01_Ice_Freeze");
    co_await Seconds(0.125);
}

void Card::DisableFreezeCard() { SceneObject::Destroy(CloneFreezeCard); }

// ---- And breaks ----

void Card::UnFreezeCard(Action action) {
    LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::FROZEN_CARD, false, false);
    BoardManager::Instance->Run(UnFreezeCardAnim(std::move(action)));
}

Task<> Card::UnFreezeCardAnim(Action action) {
    const GameStateManager::Clone before;  // the fire and the ice are gone, or neither
    BoardManager::Instance->HideShadowOfLastWasteCard();
    FadeTo(GameManager::Instance->Head_Card->Object().Add<FadeGroup>(), 0, 0.75);
    if (CloneFreezeCard) CloneFreezeCard->Get<Animator>()->Play("02_Ice_break");
    isFreezeCard = false;
    co_await RealSeconds(0.7);

    ScaleTo(this, TargetScale * 0.8f, 0.25, Ease::OutCirc);
    ScaleTo(this, TargetScale, 0.15, Ease::OutCirc).After(0.25);
    try {
        ParticlePoolHelper::PlayAndReturn(Constants::PoolKeys::PARTICLE_FREEZE_UNLOCK, Object().WorldPosition(), nullptr, 2);
    } catch (...) {
        AnalyticsSDK::LogException("Card.UnFreeze.Pool");
    }
    co_await RealSeconds(0.75);

    DisableFreezeCard();
    action();
}
