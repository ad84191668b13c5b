#include "game/specials/Specials.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateData.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/ObstacleType.h"
#include "game/cards/Special.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/GameManager.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/gem/GemCard.h"
#include "game/specials/lock/BlockerLock.h"
#include "game/specials/lock/Locks.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/pirate/Pirate.h"
#include "game/specials/updown/UpDown.h"

// ---- In their order ----

void Specials::Deal(Ref<Card> card, const BoardCard* record) {
    BoardManager& board = *BoardManager::Instance;
    const Data& layout = *LevelMapData::Instance->map.data;
    const int slot = card->Card_Index;
    const auto find = [slot](const auto& specials) {
        return specials.Find([slot](const auto& special) { return special.index == slot; });
    };
    const bool isCovered = board.isCardIsColorCard(slot);

    if (const int plus = board.Plus_Card_Index.IndexOf(slot); plus >= 0 && !isCovered)
        card->Set_Card_As_Plus_Card(board.Plus_Card_Value[plus]);
    if (layout.IsRopeLevel) board.PlaceAmongRopes(card);
    if (layout.WildCards.Contains(slot) && !isCovered) card->Set_Wild_Card();
    if (const auto* wild = find(layout.ColorWildCards)) card->SetUpColorWildCard(wild->Value);
    Bombs::Instance->Deal(card);
    Locks::Instance->Deal(card, record);
    if (const auto* step = find(layout.IncrementalCards)) Special::On<UpDown>(*card).IncrementValue = step->Value;
    if (layout.MirrorCards.Contains(slot)) Special::On<Mirror>(*card);
    if (layout.PirateCard.Contains(slot)) Special::On<Pirate>(*card);
    if (find(layout.GemBlockerCards)) card->HideCard();
    if (const auto* two = find(layout.DoubleValueCardsV2)) {
        ScaleTo(card, 1.35f, 0.3);
        card->Set_DoubleCard(record ? record->CardNumber - 1 : two->Value, record ? record->CardSuitType : -1);
    }
}

void Specials::OnTableOpen() {
    Locks& locks = *Locks::Instance;
    locks.Run(locks.LockCards());
    locks.Run(locks.BlockerLockCards());
}

void Specials::OnMove(int by, Ref<Card> played) {
    Bombs::Instance->MoveNumberForTurnBasedBombCardUpdated(by, played);
    if (!played) UpDown::CheckIncrementalCards(by);  // else once the card has left the table
}

void Specials::AfterMatch(bool wasWasteWild) {
    UpDown::CheckIncrementalCards(1);
    if (!wasWasteWild) Mirror::ShakeActiveMirrorCards();
}

void Specials::OnWasteCard() { Mirror::DrawChangeMirrorCards(); }

void Specials::OnCardPlayed() { Locks::Instance->CheckBlockerLockCard(); }

// ---- Traits ----

namespace {

struct Kind {
    bool (*isOne)(const Card&);
    unsigned traits;
};

template <bool Card::* Mark>
bool Is(const Card& card) {
    return card.*Mark;
}
template <class Special>
bool Has(const Card& card) {
    return bool(card.Get<Special>());
}

constexpr unsigned Apart = Odd | EndsRuns | Shut | LeafProof | BladeProof | WindProof;

// clang-format off
const Kind kinds[] = {
    {Is<&Card::isFreezeCard>,          Held | Faceless | Apart},
    {Is<&Card::isFishCard>,            Held | Faceless | Apart},
    {Is<&Card::isGemBlockerCard>,      Apart},
    {[](const Card& card) { return card.IsGemBlocker(); }, Held},
    {Has<BlockerLock>,                 Apart},
    {Has<TrapLock>,                    EndsRuns | LeafProof | WindProof | Staying},
    {Has<Bomb>,                        LeafProof | WindProof},
    {Has<Pirate>,                      EndsRuns | LeafProof},
    {Has<UpDown>,                      EndsRuns | LeafProof},
    {Is<&Card::isColorCard>,           Faceless | EndsRuns | LeafProof | WindProof},
    {Is<&Card::IsTintCard>,            WindProof},
    {Is<&Card::Has_DoubleValue>,       LeafProof},
    {Is<&Card::isGemCard>,             LeafProof},
    {Has<Mirror>,                      EndsRuns | LeafProof | BladeProof},
    {Mirror::IsAtWork,                 Faceless | Odd},
    {Is<&Card::Is_WildCard>,           LeafProof | BladeProof | WindProof},
    {Is<&Card::IsColorWildCard>,       LeafProof | BladeProof | WindProof},
    {Is<&Card::Is_PlusCard>,           Odd | Shut},
    {Is<&Card::IsRope>,                EndsRuns | LeafProof},          // a locked partner couldn't follow
    {Is<&Card::IsRopeCardOfMove>,      Held | Faceless | Odd | Shut},  // its partner isn't free yet
    {Is<&Card::IsSecondCardMove>,      Odd},                           // it follows its partner
};
// clang-format on

}

bool Card::Is(Trait trait) const {
    return std::ranges::any_of(kinds, [&](const Kind& kind) { return (kind.traits & trait) && kind.isOne(*this); });
}

// ---- What it is called: the first that applies ----

namespace Names = Constants::AnalyticsConstants::Obstacle;

Obstacle Card::GetObstacle() const {
    if (Has<Bomb>(*this)) return Obstacle::BOMB;
    if (Has<Pirate>(*this)) return Obstacle::PIRATE;
    if (!isColorCard && Has<TrapLock>(*this)) return Obstacle::LOCKED;
    if (!isColorCard && Has<UpDown>(*this)) return Obstacle::UP_DOWN;
    if (IsTintCard && !isColorCard) return Has_DoubleValue ? Obstacle::TINT_DOUBLE : Obstacle::TINT;
    if (isColorCard && colorCardType != ColorCardTypes::NONE)
        return colorCardType <= ColorCardTypes::Clubs ? Obstacle::COLOR_SUIT : Obstacle::COLOR;
    if (isGemCard) return Obstacle::GEM;
    if (Has_DoubleValue) return Obstacle::DOUBLE;
    if (IsRope && !IsRopeCardOfMove && !IsSecondCardMove) return Obstacle::ROPE;
    return Obstacle::NONE;
}

std::optional<std::string> Card::GetObstacleName() const {
    if (IsOutsideOfViewArea) return Names::SCROLLABLE_CARD;
    switch (GetObstacle()) {
        case Obstacle::BOMB: return Names::COUNTER_BOMB_CARD;
        case Obstacle::PIRATE: return Names::PIRATE_CARD;
        case Obstacle::LOCKED: return Names::TRAP_CARDS;
        case Obstacle::UP_DOWN: return Names::UP_DOWN_CARDS;
        case Obstacle::TINT_DOUBLE: return Names::TINT_DOUBLE_CARDS;
        case Obstacle::TINT: return Names::TINT_CARDS;
        case Obstacle::COLOR_SUIT: return Names::COLOUR_SUIT_DRAPE;
        case Obstacle::COLOR: return Names::COLOUR_DRAPE;
        case Obstacle::GEM: return Names::GEM_CARD;
        default: break;
    }
    if (isGemBlockerCard) return Names::SHIELD_GEM;
    if (Has_DoubleValue) return Names::DOUBLE_CARDS;
    if (GetObstacle() == Obstacle::ROPE) return Names::ROPE;
    if (Mirror::IsAtWork(*this)) return Names::MIRROR_CARD;
    if (isFreezeCard) return Names::FROZEN_CARD;
    if (isFishCard) return Names::LOCK_KEY;
    return {};
}

bool Card::HasObstacle() const { return IsOutsideOfViewArea || Has<TrapLock>(*this) || Has<Bomb>(*this) || Has<UpDown>(*this); }

// ---- What an interrupted level remembers of it ----

static ObstacleType TypeOf(const Card& card) {
    if (Has<UpDown>(card)) return ObstacleType::INCREMENT_CARD;
    if (Has<TrapLock>(card)) return ObstacleType::TRAP_CARD;
    if (card.Has_DoubleValue) return ObstacleType::DOUBLE_VALUE_CARD;
    if (card.isFishCard) return ObstacleType::LOCK_AND_KEY_CARD;
    if (card.isColorCard) return ObstacleType::COLOR_CARD;
    if (const Ref<Mirror> mirror = card.Get<Mirror>(); mirror && !mirror->isMirrorFixed) return ObstacleType::MIRROR_CARD;
    if (card.isFreezeCard) return ObstacleType::FROZEN_CARD;
    if (card.IsTintCard) return ObstacleType::TINT_CARD;
    if (card.IsColorWildCard) return ObstacleType::COLOR_WILD;
    if (Has<Bomb>(card)) return ObstacleType::BOMB_CARD;
    if (card.isGemCard) return ObstacleType::GEM;
    if (card.isGemBlockerCard) return ObstacleType::SHIELD;
    if (card.IsRope) return ObstacleType::ROPE_CARD;
    return card.Is_WildCard ? ObstacleType::WILD_CARD : ObstacleType::NORMAL_CARD;
}

int GameStateHelper::GetObstacalType(const Card& card) { return static_cast<int>(TypeOf(card)); }

int GameStateHelper::GetObstacalValue(const Card& card) try {
    if (const Ref<UpDown> step = card.Get<UpDown>()) return step->IncrementValue;
    if (card.isFishCard) return static_cast<int>(card.fishCardType);
    if (card.isColorCard) return static_cast<int>(card.colorCardType);
    if (const Ref<Mirror> mirror = card.Get<Mirror>()) return mirror->isMirrorCardActivated;
    if (card.IsTintCard) return static_cast<int>(card.tintCardType);
    if (card.IsColorWildCard) return static_cast<int>(card.wildCardType);
    if (const Ref<Bomb> bomb = card.Get<Bomb>()) return bomb->CurrentTextValue;
    if (card.isGemCard) return card.gemCard->IsBlocker;
    if (card.isGemBlockerCard) return static_cast<int>(card.shieldType);
    if (const Ref<BlockerLock> lock = card.Get<BlockerLock>()) return lock->LeafIndex;
    return -1;
} catch (...) {
    AnalyticsSDK::LogException("GetObstacalValue");
    return 0;
}

int GameStateHelper::GetObstacalState(const Card& card) try {
    if (const Ref<Bomb> bomb = card.Get<Bomb>()) return bomb->HasBombStarted;
    if (card.isGemCard) return static_cast<int>(card.gemCard->shielType);
    return card.IsCardUnderCloud ? 1 : -1;
} catch (...) {
    AnalyticsSDK::LogException("GetObstacalState");
    return 0;
}
