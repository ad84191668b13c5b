#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/ScriptableDataExtension.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/match/GameManager.h"
#include "game/specials/gem/GemCard.h"
#include "game/specials/gem/GemCardSlot.h"
#include "game/specials/undo/UndoManager.h"

namespace {

const Data& Layout() { return *LevelMapData::Instance->map.data; }

Ref<Card> ShieldOf(const Card& gem) { return BoardManager::Instance->Initial_Map_Cards[gem.gemCard->AllocatedShieldIndex]; }

// None while the table is being dealt, and once the card has become another one.
Ref<GemCard> ViewAt(int slot) {
    const List<Ref<Card>>& cards = BoardManager::Instance->Initial_Map_Cards;
    return cards.Has(slot) && cards[slot] ? cards[slot]->gemCard : nullptr;
}

}

// ---- A gem flies into its shield ----

int GameManager::GetGemPosOnBlocker(Ref<Card> BlockerCard) const {
    if (!BlockerCard->IsGemBlocker()) return -1;
    return BlockerCard->gemCard->GemSlots.IndexWhere(
        [](const Ref<GemCardSlot>& slot) { return !slot->IsGemCollected && !slot->IsGemCollectInProgress; });
}

void GameManager::CollectGem(Ref<Card> GemCard) {
    const Ref<Card> shield = ShieldOf(*GemCard);
    if (const int slot = GetGemPosOnBlocker(shield); slot >= 0) Run(FlyGem(GemCard->gemCard, shield, slot));
}

// The gem may outlive its card, which the slicer cuts.
Task<> GameManager::FlyGem(Ref<GemCard> view, Ref<Card> shield, int index) {
    const Ref<GemCardSlot> slot = shield->gemCard->GemSlots[index];
    const Ref<SceneObject> gem = view->CardGem->Object();
    const Unrest::Work flying(isGemCollectAnimationStart);
    slot->IsGemCollectInProgress = true;
    AddCanvasGem(gem);
    gem->SetParent(slot->Object());
    Stop(gem);
    co_await NextFrame();

    RotateTo(gem, 0, 1);
    ScaleTo(gem, 1.1f, 0.8, Ease::Linear).Then([gem] { ScaleTo(gem, 1, 0.2, Ease::Linear); });
    Run(SetGemInShape(view, index));
    co_await MoveTo(gem, InParent(slot->Gem->Object().LocalPosition()), 1, Ease::InBack);

    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    try {
        ParticlePoolHelper::PlayAndReturn(Constants::PoolKeys::PARTICLE_GEM_COLLECT, gem->WorldPosition(), nullptr, 1.5f);
    } catch (...) {
        AnalyticsSDK::LogException("GameManager.CollectGem.ParticlePool");
    }
    AudioManager::Instance->PlayGemAttachedSound();
    RemoveCanvasGem(gem);
    slot->IsGemCollectInProgress = false;
    slot->IsGemCollected = true;
    if (shield->gemCard->IsAllGemsCollected()) Run(CheckAndUnlockShield(IsFishCardAnimation ? 1 : 0, shield));
    PunchScale(gem, {-0.1f, -0.1f, 0}, 0.3);
}

Task<> GameManager::SetGemInShape(Ref<GemCard> view, int index) {
    co_await Seconds(0.5);
    if (view) view->SetGemSizeForGemBlockCard(false, 0);
    co_await Seconds(0.3);
    if (view) view->SetGemSizeForGemBlockCard(true, index);
}

void GameManager::CollectGemsWithoutAnimation(const ShieldCard& shieldCard, int BlockrCardSlot) {
    const GemCard& shield = *ViewAt(shieldCard.index);
    for (int i = 0; i < BlockrCardSlot; i++) {
        GemCardSlot& slot = *shield.GemSlots[i];
        slot.IsGemCollectInProgress = false;
        slot.IsGemCollected = true;
        slot.FillGemImage(shield.GemSprite(i));
        slot.Key->Object().SetActive(false);
    }
}

bool GameManager::IsGemCollectInProgress() const {
    return std::ranges::any_of(Layout().GemCards, [](const GemCards& gem) {
        const Ref<GemCard> view = ViewAt(gem.index);
        return view && view->IsGemCollectInProgress();
    });
}

void GameManager::AddCanvasGem(Ref<SceneObject> gem) { ScriptableDataExtension::AddCanvas(*gem, Layout().IsRopeLevel ? 50 : 6); }

void GameManager::RemoveCanvasGem(Ref<SceneObject> gem) { RemoveCanvasFromWildCard(gem); }

// ---- A full shield breaks ----

Task<> GameManager::CheckAndUnlockShield(float delay, Ref<Card> shield) {
    const Unrest::Work flying(isGemCollectAnimationStart);
    co_await Seconds(delay);
    CheckAndUnlockBlockerCard(shield);
}

void GameManager::CheckAndUnlockBlockerCard(Ref<Card> shield) {
    constexpr double duration = 0.3;
    constexpr float popScaleMultiplier = 1.2f, popScaleMultiplierForWoodCard = 1.3f;
    const Ref<GemCard> view = shield->gemCard;
    const Ref<SceneObject> wood = view->WoodCard->Object();
    AudioManager::Instance->PlayShieldUnlockkSound();
    for (int i = 0; i < view->GemSlots.Count() - 1; i++) view->GemSlots[i]->Key->Object().SetActive(false);

    shield->EnableCardMaskAndShadow();  // the card shows as the wood shrinks
    view->GemBlockCardUnlockParticle->SetActive(true);
    ScaleTo(view->MaskForAnimation, popScaleMultiplier, duration, Ease::OutQuad).After(0.1).BackAndForth(2).Then([view] {
        view->GemBlockCardUnlockParticle->SetActive(false);
        ScaleTo(view->MaskForAnimation, 0, 0.5);
    });
    HapticManager::PlayBuildUpBuzz(2 * duration, 5, 255);
    ScaleTo(wood, popScaleMultiplierForWoodCard, duration, Ease::OutQuad).BackAndForth(2).Then([wood] { ScaleTo(wood, 0, 0.5); });
    RotateBy(view->GetShieldBG(), 360, 1.5, Ease::Linear).After(0.05).Loops();

    shield->LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::SHIELD_GEM, false, true);
    Run(DisableRemoveCardandFlipCard(shield));
    BoardManager::Instance->Run(BoardManager::Instance->AllKiteBlockersFlyOffWhenBoardIsEmpty());
}

Task<> GameManager::DisableRemoveCardandFlipCard(Ref<Card> BlockerCard) {
    const Unrest::Work breaking(isShieldAnimationRunning);
    UndoManager::Instance->Clear_UndoData();
    co_await Seconds(1.5);
    // Nothing is revealed under an undo that is still putting cards back.
    while (UndoManager::Instance->Is_Undo_Task_Running) co_await NextFrame();
    if (Current_Game_State == Game_States::OVER) co_return;
    ReleaseShieldCard(BlockerCard);
    BoardManager::Instance->SettleTable();
    co_await Seconds(1);
}

// The card behind the shield is a plain one from now on. It slips under the waste pile, which keeps its top card.
void GameManager::ReleaseShieldCard(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    UndoManager::Instance->Clear_UndoData();
    card->gemCard->IsBlocker = false;
    card->EnableCardMaskAndShadow();
    card->Flip_Card(false);
    card->ResetGemCard();

    board.TakeOffTable(card, board.Current_Card_Parent);
    card->Object().SetFirst();
    RemoveCanvasFromWildCard(card);
    board.Current_Cards.Insert(0, card);
    const bool isAmongTheShown = board.Current_Cards.Count() <= BoardManager::ShownWasteCards;
    if (isAmongTheShown) GameStateHelper::AddHeadCard(*card, true);

    const double seconds = IsResuming() ? 0 : 0.5;
    RotateTo(card, Vector3{}, seconds).After(seconds / 2);
    ScaleTo(card, 1, seconds).After(seconds / 2);
    MoveTo(card, {0, 0}, seconds, Ease::InOutQuad).After(seconds / 2).Then([card, isAmongTheShown] {
        card->Shadow->SetEnabled(false);
        if (!isAmongTheShown) card->Object().SetActive(false);
    });
    card->Check_Depended_Cards(true);
}
