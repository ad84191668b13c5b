#include "game/match/GameManager.h"
#include "engine/motion/Tween.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/AIManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/undo/UndoManager.h"

// ---- A key looks for a door, and a door for a key ----

static bool IsReadyToPair(const Card& card) {
    return AIManager::IsOpen(card) && card.isFishCard && !card.isColorCard && !card.isFishAnimationRunning;
}

static Ref<Card> FirstReady(FishCardType type) {
    return BoardManager::Instance->Map_Cards.Find(
        [type](const Ref<Card>& card) { return card && IsReadyToPair(*card) && card->fishCardType == type; });
}

void GameManager::CheckFishCard(Ref<Card> card, bool shouldShake) {
    // Since it turned up, an undo may have covered it again; and on a wide table it may not be in view yet.
    if (!IsReadyToPair(*card) || !card->IsOnTable()) return;
    const bool isKey = card->fishCardType == FishCardType::SharkCard;
    if (const Ref<Card> partner = FirstReady(isKey ? FishCardType::FishCard : FishCardType::SharkCard)) {
        HideHints();
        Run(isKey ? FishCardAnimation(card, partner) : FishCardAnimation(partner, card));
    } else if (shouldShake) {
        Refuse(card);
    }
}

Task<> GameManager::CheckLockKeyUnlock(Ref<Card> card) {
    if (!card->isFishCard || card->isColorCard) co_return;
    const Unrest::Work searching(IsWaitingForLockAndKey);
    co_await Seconds(0.5);
    CheckFishCard(card, false);
}

// ---- The pair leaves ----

Task<> GameManager::FishCardAnimation(Ref<Card> shark, Ref<Card> fish) {
    // An undo that is under way needs its record to the end, and may cover one of the two.
    while (UndoManager::Instance->Is_Undo_Task_Running) co_await NextFrame();
    if (!IsReadyToPair(*shark) || !IsReadyToPair(*fish)) co_return;
    shark->isFishAnimationRunning = fish->isFishAnimationRunning = true;
    const Unrest::Work leaving(IsFishCardAnimation);
    BoardManager::Instance->Is_Card_Draw = true;
    UndoManager::Instance->Clear_UndoData();
    AddCanvasInCard(shark, 21);
    shark->Set_Moving_CardIndex();
    co_await NextFrame();
    // The door stands still before the key takes aim.
    while (IsLevelScrolling) co_await NextFrame();

    shark->FishCollect(fish->Object().LocalPosition(), fish->Object().Angles(), [this, shark, fish, leaving] {
        shark->BlockerKeyObject->SetActive(false);
        for (const Ref<Card>& card : {shark, fish}) BoardManager::Instance->TakeOffTable(card, nullptr);
        fish->SpawnUnlockedFishCard();
        Run(FishCardAnimationComplete(shark, fish));
        for (const Ref<Card>& card : {shark, fish})
            card->LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::LOCK_KEY, false, true);
    });
}

Task<> GameManager::FishCardAnimationComplete(Ref<Card> shark, Ref<Card> fish) {
    std::optional<Unrest::Work> leaving(std::in_place, IsFishCardAnimation);
    BoardManager& board = *BoardManager::Instance;
    ScaleTo(shark, 0, 0.2, Ease::InExpo);
    co_await Seconds(0.3);
    shark->Object().SetParent(DiscardedCardsParent);
    co_await RealSeconds(1.05);

    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    const bool isLastPair = IsFishCardAnimation.Count() == 1;
    ScaleTo(fish, 0, 0.1, Ease::InExpo).With(this).Then([this, &board] {
        // What the pair uncovered may hold the talon in its turn.
        if (!IsFishCardAnimation && !IsPlusCardAnimating && !IsLevelScrolling) board.Is_Card_Draw = false;
    });
    fish->Object().SetParent(DiscardedCardsParent);
    shark->Check_Depended_Cards(true);
    fish->Check_Depended_Cards(true);
    if (!isLastPair) co_return;
    co_await Seconds(0.05);
    if (IsFishCardAnimation.Count() > 1) co_return;  // what they uncovered is a pair again
    leaving.reset();
    board.SettleTable();  // at once, or the player might seem out of moves before a wide table scrolls on
}

// ---- With the remover, each of them leaves by itself ----

Task<> GameManager::RemoveFishCard(Ref<Card> card) {
    if (card->isFishAnimationRunning) co_return;  // it has found a partner meanwhile
    card->isFishAnimationRunning = true;
    BoardManager& board = *BoardManager::Instance;
    ProcessConfig::Instance->IsAnimationPlaying = true;
    UndoManager::Instance->Clear_UndoData();
    const Ref<SceneObject> puff = Bombs::Instance->BombDefuseParticle;
    if (puff) {
        puff->SetWorldPosition(card->Object().WorldPosition());
        puff->SetActive(true);
    }
    co_await Seconds(0.05);

    board.TakeOffTable(card, board.Map_Parent->Parent());
    card->Object().SetActive(false);
    card->Check_Depended_Cards(true);
    board.Is_Card_Draw = false;
    co_await Seconds(0.5);

    if (puff) puff->SetActive(false);
    ProcessConfig::Instance->IsAnimationPlaying = false;
    board.SettleTable();
}
