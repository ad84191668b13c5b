#include "game/specials/lock/Locks.h"

#include "engine/data/Random.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateData.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Pools.h"
#include "game/match/GameManager.h"
#include "game/specials/lock/BlockerLock.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/undo/UndoManager.h"

COMPONENT(Locks);

void Locks::OnCreate() {
    Instance = this;
    BoardManager::CreateParticlePool(Constants::PoolKeys::PARTICLE_LOCK_UNLOCK, LockUnlockParticleTemplate);
}

// A blocker lock comes back with the leaves that it had left.
void Locks::Deal(Ref<Card> card, const BoardCard* record) {
    if (!LevelMapData::Instance->map.data->BlockerLockedCards.Contains(card->Card_Index)) return;
    Special::On<BlockerLock>(*card).LeafIndex = record ? record->ObstacleValue : 0;
    GameStateHelper::UpdateCardInBoard(*card);
}

// ---- After the deal, one card after the other, and a moment for the last one ----

Task<> Locks::LockCards() {
    const Unrest::Work locking(IsLockCardAnimating);
    const List<int>& slots = LevelMapData::Instance->map.data->LockedCards;
    const List<Ref<Card>>& table = BoardManager::Instance->Initial_Map_Cards;
    // They count before they are seen: the level may be left at any moment.
    for (int slot : slots) {
        Special::On<TrapLock>(*table[slot]);
        GameStateHelper::UpdateCardInBoard(*table[slot]);
    }
    for (int slot : slots) {
        TrapLock::Lock_Card(*table[slot]);
        co_await Seconds(0.1);
    }
    if (!slots.empty()) co_await Seconds(0.8);
}

Task<> Locks::BlockerLockCards() {
    const Unrest::Work locking(IsBlockerLockCardAnimating);
    const List<int>& slots = LevelMapData::Instance->map.data->BlockerLockedCards;
    for (int slot : slots) {
        BoardManager::Instance->Initial_Map_Cards[slot]->Get<BlockerLock>()->BlockerLock_Card();
        co_await Seconds(0.1);
    }
    if (!slots.empty()) co_await Seconds(0.95);
}

// ---- A lock opens ----

void Locks::StandStill(Card& card) {
    Finish(&card);  // on a table that scrolls it must not stay behind
    card.Shadow->SetEnabled(false);
    if (!card.Has_DoubleValue) card.Object().SetScale(1);
}

Task<> Locks::CardUnlockAnim_WithHeadCard(Ref<Card> card) {
    if (IsTrapCardAnimRunning) co_return;
    const Unrest::Work opening(IsTrapCardAnimRunning);
    GameStateManager::Clone before;  // the waste card is gone and the lock open, or neither
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    UndoManager::Instance->Clear_UndoData();
    co_await board.WasteCardAtRest();
    board.Is_Card_Draw = true;
    const Ref<SceneObject> waste = game.Head_Card->Object();
    board.HideShadowOfLastWasteCard();
    game.AddCanvasInWildCard(waste, 27);
    co_await NextFrame();

    BlueSparkles_PS->Object().SetWorldPosition(waste->WorldPosition());
    BlueSparkles_PS->Play();
    RotateBy(waste, 360, 0.25, Ease::Linear).Loops(4);
    for (Ref<SceneObject> flying : {waste, Ref<SceneObject>(BlueSparkles_PS)})
        MoveTo(flying, InWorld(card->Object().WorldPosition()), 0.35);
    co_await Seconds(0.3);

    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    AudioManager::Instance->PlayDoorUnlockSound();
    TrapLock::LockUnlockParticle(card);
    co_await Seconds(0.05);

    BlueSparkles_PS->Stop();
    waste->SetActive(false);
    if (const Ref<BlockerLock> blocker = card->Get<BlockerLock>()) blocker->BlockerCardUnlock();
    if (const Ref<TrapLock> lock = card->Get<TrapLock>()) {
        lock->CardUnlock();
        card->LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::TRAP_CARDS, true, false, game.moveNumber);
    }
    if (board.ConsumeWasteCard()) board.EnablePlaying();
    before.Drop();
    co_await Seconds(1);
}

void Locks::Open(Ref<Card> card, const std::function<void()>& finishMove) {
    GameManager::Instance->PostCardMatchAction(card);
    Run(CardUnlockAnim_WithHeadCard(card));
    finishMove();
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

void Locks::CheckBlockerLockCard() {
    const List<Ref<Card>> blockers =
        Those(BoardManager::Instance->Map_Cards, [](const Card& card) { return IsOpen(card) && card.Get<BlockerLock>(); });
    if (blockers.empty()) return;
    const bool hasTarget = !NormalCards().empty();
    for (const Ref<Card>& blocker : blockers)
        if (hasTarget)
            BlockOtherCard(blocker);
        else
            blocker->Get<BlockerLock>()->ConertBlockCardIntoLockCard();
}

void Locks::BlockOtherCard(Ref<Card> blockCard) {
    const List<Ref<Card>> all = NormalCards(), inView = Those(all, IsInView), open = Those(all, IsOpen);
    Run(LockOtherCard(!open.empty() ? open : !inView.empty() ? inView : all, blockCard));
}

Task<> Locks::LockOtherCard(List<Ref<Card>> cards, Ref<Card> blockCard) {
    const Ref<BlockerLock> blocker = blockCard->Get<BlockerLock>();
    if (!blocker->Leaves.Has(blocker->LeafIndex)) co_return;  // its last leaf is still on the way
    const GameStateManager::Clone before;                     // a leaf that is left in the air would lock nothing
    GameManager& game = *GameManager::Instance;
    const Ref<Card> target = Random::Pick(cards);
    bool isLast;
    {
        const Unrest::Work locking(IsOtherCardLocking);
        BoardManager::Instance->Is_Card_Draw = true;
        // Counted at once: a quick next move must take the next leaf.
        const Ref<SceneObject> leaf = blocker->Leaves[blocker->LeafIndex++];
        isLast = blocker->LeafIndex == blocker->Leaves.Count();

        game.AddCanvasInWildCard(leaf, 27);
        Leaf_PS->Object().SetWorldPosition(leaf->WorldPosition());
        Leaf_PS->Play();
        for (Ref<SceneObject> flying : {leaf, Ref<SceneObject>(Leaf_PS)})
            MoveTo(flying, InWorld(target->Object().WorldPosition()), 0.75);
        co_await Seconds(0.75);

        if (leaf) leaf->SetActive(false);
        Leaf_PS->Stop();
        if (target->IsOnTable()) target->Highlight_Card();
        co_await Seconds(0.5);

        if (target->IsOnTable()) TrapLock::Lock_Card(*target);
        if (isLast && blocker) blocker->ConertBlockCardIntoLockCard();
        GameStateHelper::UpdateCardInBoard(*blockCard);
    }
    BoardManager::Instance->EnablePlaying();
}
