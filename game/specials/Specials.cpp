#include "game/specials/Specials.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateData.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/LevelMapData.h"
#include "game/cards/ObstacleType.h"
#include "game/cards/Special.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/freeze/FireCard.h"
#include "game/specials/freeze/Fires.h"
#include "game/specials/freeze/Ice.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/gem/GemCard.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/lock/BlockerLock.h"
#include "game/specials/lock/Locks.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/pirate/Pirate.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/rope/Ropes.h"
#include "game/specials/updown/UpDown.h"

// ---- In their order ----

static const auto* Find(const auto& specials, int slot) {
    return specials.Find([slot](const auto& special) { return special.index == slot; });
}

void Specials::Deal(Ref<Card> card, const BoardCard* record) {
    const Data& layout = *LevelMapData::Instance->map.data;
    const int slot = card->Card_Index;

    if (const auto* cloth = Find(layout.ColorCards, slot))
        Special::On<Drape>(*card).colorCardType = static_cast<ColorCardTypes>(cloth->Value);
    else
        DealShown(*card);
    if (layout.IsRopeLevel) card->Set_IndexOf_Card(Ropes::OrderOf(*card));
    Bombs::Instance->Deal(card);
    Locks::Instance->Deal(card, record);
    if (const auto* step = Find(layout.IncrementalCards, slot)) Special::On<UpDown>(*card).IncrementValue = step->Value;
    if (layout.MirrorCards.Contains(slot)) Special::On<Mirror>(*card);
    if (layout.FreezeCards.Contains(slot)) Special::On<Ice>(*card);
    if (layout.PirateCard.Contains(slot)) Special::On<Pirate>(*card);
    if (const auto* fish = Find(layout.FishCards, slot)) Fish::SetUpFishCard(*card, static_cast<FishCardType>(fish->Value));
    if (const auto* gem = Find(layout.GemCards, slot)) Gem::SetUpGemCard(*card, gem->Value);
    if (const auto* shield = Find(layout.GemBlockerCards, slot))
        Shield::SetUpShield(*card, static_cast<ShielType>(shield->Value));
    if (const auto* two = Find(layout.DoubleValueCardsV2, slot)) {
        ScaleTo(card, 1.35f, 0.3);
        card->Set_DoubleCard(record ? record->CardNumber - 1 : two->Value, record ? record->CardSuitType : -1);
    }
    if (const auto* tint = Find(layout.TintCards, slot)) card->SetUpTintCard(tint->Value);
}

void Specials::DealShown(Card& card) {
    const Data& layout = *LevelMapData::Instance->map.data;
    const int slot = card.Card_Index;
    if (const auto* plus = Find(layout.PlusCards, slot)) Plus::Set_Card_As_Plus_Card(card, plus->Value);
    if (layout.WildCards.Contains(slot)) card.Set_Wild_Card();
    if (const auto* wild = Find(layout.ColorWildCards, slot)) card.SetUpColorWildCard(wild->Value);
}

void Specials::OnTableOpen() {
    Locks& locks = *Locks::Instance;
    locks.Run(locks.LockCards());
    locks.Run(locks.BlockerLockCards());
    Fires::Instance->Run(Fires::Instance->FreezeCarAnimStart(0));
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
    {Has<Ice>,                         Held | Faceless | Apart},
    {Has<Fish>,                        Held | Faceless | Nameless | Apart},
    {Has<Shield>,                      Held | Nameless | Apart},
    {Has<BlockerLock>,                 Apart | Staying},
    {Has<TrapLock>,                    EndsRuns | LeafProof | WindProof | Staying},
    {Has<Bomb>,                        LeafProof | WindProof},
    {Has<Pirate>,                      EndsRuns | LeafProof},
    {Has<UpDown>,                      EndsRuns | LeafProof},
    {Has<Drape>,                       Draped | Faceless | EndsRuns | LeafProof | WindProof},
    {Is<&Card::IsTintCard>,            WindProof},
    {Is<&Card::Has_DoubleValue>,       LeafProof},
    {Has<Gem>,                         LeafProof},
    {Has<Mirror>,                      EndsRuns | LeafProof | BladeProof},
    {Mirror::IsAtWork,                 Held | Faceless | Odd},
    {Is<&Card::Is_WildCard>,           Unturned | LeafProof | BladeProof | WindProof},
    {Is<&Card::IsColorWildCard>,       Unturned | LeafProof | BladeProof | WindProof},
    {Has<Plus>,                        Unturned | Odd | Shut},
    {Is<&Card::IsRope>,                EndsRuns | LeafProof},          // a locked partner couldn't follow
    {Is<&Card::IsRopeCardOfMove>,      Held | Faceless | Odd | Shut},  // its partner isn't free yet
    {Is<&Card::IsSecondCardMove>,      Odd},                           // it follows its partner
    {Has<FireCard>,                    Tool},
    {Is<&Card::isWindMillCard>,        Tool},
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
    if (const Ref<Drape> cloth = Get<Drape>())
        return cloth->colorCardType <= ColorCardTypes::Clubs ? Obstacle::COLOR_SUIT : Obstacle::COLOR;
    if (Has<TrapLock>(*this)) return Obstacle::LOCKED;
    if (Has<UpDown>(*this)) return Obstacle::UP_DOWN;
    if (IsTintCard) return Has_DoubleValue ? Obstacle::TINT_DOUBLE : Obstacle::TINT;
    if (Has<Gem>(*this)) return Obstacle::GEM;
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
    if (Has<Shield>(*this)) return Names::SHIELD_GEM;
    if (Has_DoubleValue) return Names::DOUBLE_CARDS;
    if (GetObstacle() == Obstacle::ROPE) return Names::ROPE;
    if (Mirror::IsAtWork(*this)) return Names::MIRROR_CARD;
    if (Has<Ice>(*this)) return Names::FROZEN_CARD;
    if (Has<Fish>(*this)) return Names::LOCK_KEY;
    return {};
}

bool Card::HasObstacle() const { return IsOutsideOfViewArea || Has<TrapLock>(*this) || Has<Bomb>(*this) || Has<UpDown>(*this); }

// ---- What an interrupted level remembers of it ----

static ObstacleType TypeOf(const Card& card) {
    if (Has<UpDown>(card)) return ObstacleType::INCREMENT_CARD;
    if (Has<TrapLock>(card)) return ObstacleType::TRAP_CARD;
    if (card.Has_DoubleValue) return ObstacleType::DOUBLE_VALUE_CARD;
    if (Has<Fish>(card)) return ObstacleType::LOCK_AND_KEY_CARD;
    if (Has<Drape>(card)) return ObstacleType::COLOR_CARD;
    if (const Ref<Mirror> mirror = card.Get<Mirror>(); mirror && !mirror->isMirrorFixed) return ObstacleType::MIRROR_CARD;
    if (Has<Ice>(card)) return ObstacleType::FROZEN_CARD;
    if (card.IsTintCard) return ObstacleType::TINT_CARD;
    if (card.IsColorWildCard) return ObstacleType::COLOR_WILD;
    if (Has<Bomb>(card)) return ObstacleType::BOMB_CARD;
    if (Has<Gem>(card)) return ObstacleType::GEM;
    if (Has<Shield>(card)) return ObstacleType::SHIELD;
    if (card.IsRope) return ObstacleType::ROPE_CARD;
    return card.Is_WildCard ? ObstacleType::WILD_CARD : ObstacleType::NORMAL_CARD;
}

int GameStateHelper::GetObstacalType(const Card& card) { return static_cast<int>(TypeOf(card)); }

int GameStateHelper::GetObstacalValue(const Card& card) try {
    if (const Ref<UpDown> step = card.Get<UpDown>()) return step->IncrementValue;
    if (const Ref<Fish> fish = card.Get<Fish>()) return static_cast<int>(fish->fishCardType);
    if (const Ref<Drape> cloth = card.Get<Drape>()) return static_cast<int>(cloth->colorCardType);
    if (const Ref<Mirror> mirror = card.Get<Mirror>()) return mirror->isMirrorCardActivated;
    if (card.IsTintCard) return static_cast<int>(card.tintCardType);
    if (card.IsColorWildCard) return static_cast<int>(card.wildCardType);
    if (const Ref<Bomb> bomb = card.Get<Bomb>()) return bomb->CurrentTextValue;
    if (Has<Gem>(card)) return 0;
    if (const Ref<Shield> shield = card.Get<Shield>()) return static_cast<int>(shield->gemCard->shielType);
    if (const Ref<BlockerLock> lock = card.Get<BlockerLock>()) return lock->LeafIndex;
    return -1;
} catch (...) {
    AnalyticsSDK::LogException("GetObstacalValue");
    return 0;
}

int GameStateHelper::GetObstacalState(const Card& card) try {
    if (const Ref<Bomb> bomb = card.Get<Bomb>()) return bomb->HasBombStarted;
    if (const Ref<Gem> gem = card.Get<Gem>()) return static_cast<int>(gem->gemCard->shielType);
    return card.IsCardUnderCloud ? 1 : -1;
} catch (...) {
    AnalyticsSDK::LogException("GetObstacalState");
    return 0;
}
