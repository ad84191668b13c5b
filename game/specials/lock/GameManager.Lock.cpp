#include "game/match/GameManager.h"
#include "engine/data/Random.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/undo/UndoManager.h"

Task<> GameManager::CardUnlockAnim_WithHeadCard(Ref<Card> card) {
    if (IsTrapCardAnimRunning) co_return;
    Hold busy(IsTrapCardAnimRunning);
    GameStateManager::Clone before;  // the waste card is gone and the lock open, or neither
    BoardManager& board = *BoardManager::Instance;
    UndoManager::Instance->Clear_UndoData();
    co_await board.WasteCardAtRest();
    board.Is_Card_Draw = true;
    const Ref<SceneObject> waste = Head_Card->Object();
    board.HideShadowOfLastWasteCard();
    AddCanvasInWildCard(waste, 27);
    co_await NextFrame();

    BlueSparkles_PS->Object().SetWorldPosition(waste->WorldPosition());
    BlueSparkles_PS->Play();
    RotateBy(waste, 360, 0.25, Ease::Linear).Loops(4);
    for (Ref<SceneObject> flying : {waste, Ref<SceneObject>(BlueSparkles_PS)})
        MoveTo(flying, InWorld(card->Object().WorldPosition()), 0.35);
    co_await Seconds(0.3);

    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    AudioManager::Instance->PlayDoorUnlockSound();
    card->LockUnlockParticle(card);
    co_await Seconds(0.05);

    BlueSparkles_PS->Stop();
    waste->SetActive(false);
    if (card->Is_BlockerCardLocked) card->BlockerCardUnlock();
    if (card->Is_CardLocked) {
        card->CardUnlock();
        card->LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::TRAP_CARDS, true, false, moveNumber);
    }
    IsRopeAnimationWork = false;
    if (board.ConsumeWasteCard()) board.EnablePlaying();
    before.Drop();
    co_await Seconds(1);
}

// ---- Blocker locks ----

template <class Test>
static List<Ref<Card>> Those(List<Ref<Card>> cards, Test test) {
    cards.RemoveWhere([&](const Ref<Card>& card) { return !card->Object().IsActive() || !test(*card); });
    return cards;
}

static bool IsInView(const Card& card) { return !card.IsOutsideOfViewArea; }
static bool IsOpen(const Card& card) { return IsInView(card) && !card.Is_Folded; }
static List<Ref<Card>> NormalCards() { return Those(BoardManager::Instance->Map_Cards, GameManager::IsItNormalCard); }

bool GameManager::IsItNormalCard(Card& card) {
    const bool isSpecial = card.IsAnyWildCard() || card.Is_CardLocked || card.IsIncrementalCard || card.Has_DoubleValue ||
                           card.isMirrorCard || card.isPirateCard || card.isColorCard || card.IsBombCard ||
                           card.Is_BlockerCardLocked || card.isFishCard || card.isFreezeCard || card.isGemCard ||
                           card.isGemBlockerCard;
    return !isSpecial && !card.CheckForDependedPlusCards(false);
}

void GameManager::CheckBlockerLockCard() {
    const List<Ref<Card>> blockers =
        Those(BoardManager::Instance->Map_Cards, [](const Card& card) { return card.Is_BlockerCardLocked && IsOpen(card); });
    if (blockers.empty()) return;
    const bool hasTarget = !NormalCards().empty();
    for (const Ref<Card>& blocker : blockers)
        if (hasTarget)
            blocker->ChangeBlockerLockCardCount();
        else
            blocker->ConertBlockCardIntoLockCard();
}

void GameManager::BlockOtherCard(Ref<Card> blockCard) {
    const List<Ref<Card>> all = NormalCards(), inView = Those(all, IsInView), open = Those(all, IsOpen);
    Run(LockOtherCard(!open.empty() ? open : !inView.empty() ? inView : all, blockCard));
}

Task<> GameManager::LockOtherCard(List<Ref<Card>> cards, Ref<Card> blockCard) {
    if (!blockCard->Leaves.Has(blockCard->LeafIndex)) co_return;  // its last leaf is still on the way
    ProcessConfig::Instance->IsAnimationPlaying = IsOtherCardLocking = BoardManager::Instance->Is_Card_Draw = true;
    const Ref<Card> target = Random::Pick(cards);
    // Counted at once: a quick next move must take the next leaf.
    const Ref<SceneObject> leaf = blockCard->Leaves[blockCard->LeafIndex++];
    const bool isLast = blockCard->LeafIndex == blockCard->Leaves.Count();

    AddCanvasInWildCard(leaf, 27);
    Leaf_PS->Object().SetWorldPosition(leaf->WorldPosition());
    Leaf_PS->Play();
    for (Ref<SceneObject> flying : {leaf, Ref<SceneObject>(Leaf_PS)})
        MoveTo(flying, InWorld(target->Object().WorldPosition()), 0.75);
    co_await Seconds(0.75);

    leaf->SetActive(false);
    Leaf_PS->Stop();
    if (target->IsOnTable()) target->Highlight_Card();
    co_await Seconds(0.5);

    if (target->IsOnTable()) target->Lock_Card();
    if (isLast && blockCard->Is_BlockerCardLocked) blockCard->ConertBlockCardIntoLockCard();
    IsOtherCardLocking = false;
    BoardManager::Instance->EnablePlaying();
}
