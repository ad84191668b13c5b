#include "game/specials/gem/Shield.h"

#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/GameManager.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/gem/GemCard.h"
#include "game/specials/gem/GemCardSlot.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/undo/UndoManager.h"

void Shield::SetUpShield(Card& card, ShielType type) {
    Shield& shield = Special::On<Shield>(card);
    shield.gemCard = Templates::Make("Specials/Shield", card.Object())->Get<GemCard>();
    shield.gemCard->shielType = type;
    shield.gemCard->AllocatedShieldIndex = card.Card_Index;
    card.HideCard();
    GameStateHelper::UpdateCardInBoard(card);
}

void Shield::EnableGemsBlockerCard() {
    gemCard->Object().SetActive(true);
    gemCard->EnableGemBlocker();
}

void Shield::LoseCover() {
    card->Is_Folded = false;
    card->Is_Revealed = true;
    EnableGemsBlockerCard();
    GameStateHelper::UpdateCardInBoard(*card);
}

void Shield::OnDestroy() {
    if (gemCard) SceneObject::Destroy(gemCard->Object());
}

int Shield::GetGemPosOnBlocker() const {
    return gemCard->GemSlots.IndexWhere(
        [](const Ref<GemCardSlot>& slot) { return !slot->IsGemCollected && !slot->IsGemCollectInProgress; });
}

// ---- It is full, and breaks ----

Task<> Shield::CheckAndUnlockShield(Ref<Shield> shield) {
    {
        const Unrest::Work flying(Gem::isGemCollectAnimationStart);
        co_await Seconds(Fish::IsFishCardAnimation ? 1 : 0);
        shield->CheckAndUnlockBlockerCard();
    }
    const Unrest::Work breaking(isShieldAnimationRunning);
    UndoManager::Instance->Clear_UndoData();
    co_await Seconds(1.5);
    // Nothing is revealed under an undo that is still putting cards back.
    while (UndoManager::Instance->Is_Undo_Task_Running) co_await NextFrame();
    if (GameManager::Instance->Current_Game_State == Game_States::OVER) co_return;
    shield->ReleaseShieldCard();
    BoardManager::Instance->SettleTable();
    co_await Seconds(1);
}

void Shield::CheckAndUnlockBlockerCard() {
    constexpr double duration = 0.3;
    constexpr float popScaleMultiplier = 1.2f, popScaleMultiplierForWoodCard = 1.3f;
    const Ref<GemCard> view = gemCard;
    const Ref<SceneObject> wood = view->WoodCard->Object();
    AudioManager::Instance->PlayShieldUnlockkSound();
    for (int i = 0; i < view->GemSlots.Count() - 1; i++) view->GemSlots[i]->Key->Object().SetActive(false);

    card->EnableCardMaskAndShadow();  // the card shows as the wood shrinks
    view->GemBlockCardUnlockParticle->SetActive(true);
    ScaleTo(view->MaskForAnimation, popScaleMultiplier, duration, Ease::OutQuad).After(0.1).BackAndForth(2).Then([view] {
        view->GemBlockCardUnlockParticle->SetActive(false);
        ScaleTo(view->MaskForAnimation, 0, 0.5);
    });
    HapticManager::PlayBuildUpBuzz(2 * duration, 5, 255);
    ScaleTo(wood, popScaleMultiplierForWoodCard, duration, Ease::OutQuad).BackAndForth(2).Then([wood] { ScaleTo(wood, 0, 0.5); });
    RotateBy(view->GetShieldBG(), 360, 1.5, Ease::Linear).After(0.05).Loops();

    card->LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::SHIELD_GEM, false, true);
    KiteBlockerManager::Instance->AllKiteBlockersFlyOffWhenBoardIsEmpty();
}

// The card behind the shield is a plain one from now on. It slips under the waste pile, which keeps its top card.
void Shield::ReleaseShieldCard() {
    BoardManager& board = *BoardManager::Instance;
    const Ref<Card> freed = card;
    UndoManager::Instance->Clear_UndoData();
    freed->EnableCardMaskAndShadow();
    freed->Flip_Card(false);  // analytics hear of a shield
    freed->IsCardUnderCloud = false;
    TakeOff();

    board.TakeOffTable(freed, board.Current_Card_Parent);
    freed->Object().SetFirst();
    GameManager::Instance->RemoveCanvasFromWildCard(freed);
    board.Current_Cards.Insert(0, freed);
    const bool isAmongTheShown = board.Current_Cards.Count() <= BoardManager::ShownWasteCards;
    if (isAmongTheShown) GameStateHelper::AddHeadCard(*freed, true);

    const double seconds = GameManager::IsResuming() ? 0 : 0.5;
    RotateTo(freed, Vector3{}, seconds).After(seconds / 2);
    ScaleTo(freed, 1, seconds).After(seconds / 2);
    MoveTo(freed, {0, 0}, seconds, Ease::InOutQuad).After(seconds / 2).Then([freed, isAmongTheShown] {
        freed->Shadow->SetEnabled(false);
        if (!isAmongTheShown) freed->Object().SetActive(false);
    });
    freed->Check_Depended_Cards(true);
}

// ---- An interrupted level ----

void Shield::CollectGemsWithoutAnimation(int count) {
    for (int i = 0; i < count; i++) {
        GemCardSlot& slot = *gemCard->GemSlots[i];
        slot.IsGemCollected = true;
        slot.FillGemImage(gemCard->GemSprite(i));
        slot.Key->Object().SetActive(false);
    }
}

// A shield has all of its gems but those that still lie on the table.
void Shield::RestoreShields() {
    const Data& layout = *LevelMapData::Instance->map.data;
    for (const ShieldCard& one : layout.GemBlockerCards) {
        const Ref<Shield> shield = BoardManager::Instance->Initial_Map_Cards[one.index]->Get<Shield>();
        if (!shield) continue;
        if (const int missing = static_cast<int>(std::ranges::count(layout.GemCards, one.index, &GemCards::Value)))
            shield->CollectGemsWithoutAnimation(GemCard::SlotCount(shield->gemCard->shielType) - missing);
        else
            shield->ReleaseShieldCard();
    }
}
