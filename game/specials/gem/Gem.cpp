#include "game/specials/gem/Gem.h"

#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/ScriptableDataExtension.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/match/GameManager.h"
#include "game/specials/gem/GemCard.h"
#include "game/specials/gem/GemCardSlot.h"
#include "game/specials/gem/Shield.h"

void Gem::SetUpGemCard(Card& card, int shieldIndex) {
    BoardManager::CreateParticlePool(Constants::PoolKeys::PARTICLE_GEM_COLLECT, Templates::Find("Specials/GemCollect"));
    Gem& gem = Special::On<Gem>(card);
    gem.gemCard = Templates::Make("Specials/Gem", card.Visual())->Get<GemCard>();
    gem.gemCard->AllocatedShieldIndex = shieldIndex;
    GameStateHelper::UpdateCardInBoard(card);
}

void Gem::EnableGemsCard() {
    gemCard->Object().SetActive(true);
    gemCard->EnableGemCard();
    GameStateHelper::UpdateCardInBoard(*card);
}

void Gem::OnFaceDown() { gemCard->Object().SetActive(false); }

// A gem that went into its shield stays there.
void Gem::OnDestroy() {
    if (gemCard) SceneObject::Destroy(gemCard->Object());
}

Ref<Shield> Gem::ItsShield() const {
    return BoardManager::Instance->Initial_Map_Cards[gemCard->AllocatedShieldIndex]->Get<Shield>();
}

// ---- It flies into its shield ----

static void AddCanvasGem(Ref<SceneObject> gem) {
    ScriptableDataExtension::AddCanvas(*gem, LevelMapData::Instance->map.data->IsRopeLevel ? 50 : 6);
}

static void RemoveCanvasGem(Ref<SceneObject> gem) { GameManager::Instance->RemoveCanvasFromWildCard(gem); }

static Task<> SetGemInShape(Ref<GemCard> view, int index) {
    co_await Seconds(0.5);
    if (view) view->SetGemSizeForGemBlockCard(false, 0);
    co_await Seconds(0.3);
    if (view) view->SetGemSizeForGemBlockCard(true, index);
}

void Gem::CollectGem() {
    const Ref<Shield> shield = ItsShield();
    if (const int slot = shield ? shield->GetGemPosOnBlocker() : -1; slot >= 0)
        GameManager::Instance->Run(FlyGem(gemCard, shield, slot));
}

// The gem may outlive its card, which the slicer cuts.
Task<> Gem::FlyGem(Ref<GemCard> view, Ref<Shield> shield, int index) {
    GameManager& game = *GameManager::Instance;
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
    game.Run(SetGemInShape(view, index));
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
    if (shield->gemCard->IsAllGemsCollected()) game.Run(Shield::CheckAndUnlockShield(shield));
    PunchScale(gem, {-0.1f, -0.1f, 0}, 0.3);
}

// ---- And back, when its card is put back ----

static constexpr Vector3 GemOnItsCard{20, -48.2f, 0};

static Task<> SetGemInGemCard(Ref<GemCard> view) {
    view->SetGemSizeForGemCard(true);
    co_await Seconds(0.7);
    view->SetGemSizeForGemCard(false);
}

Task<> Gem::LeaveShield() {
    const Ref<SceneObject> gem = gemCard->CardGem->Object();
    const Ref<GemCardSlot> slot = gem->GetAbove<GemCardSlot>();
    if (!slot) co_return;  // its shield had no room for it
    co_await Seconds(0.7);
    slot->IsGemCollectInProgress = slot->IsGemCollected = false;
    AddCanvasGem(gem);
    co_await NextFrame();

    ItsShield()->gemCard->UndoGemFromShield();
    gem->SetParent(gemCard->Object());
    Stop(gem);
    ScaleTo(gem, 0.9f, 0.2);
    ScaleTo(gem, 1.5f, 0.65, Ease::Linear).After(0.15).Then([gem] { ScaleTo(gem, 1, 0.2, Ease::Linear); });
    RotateTo(gem, 0, 1);
    co_await All(MoveTo(gem, InParent(GemOnItsCard), 1, Ease::InBack), SetGemInGemCard(gemCard));
    RemoveCanvasGem(gem);
}
