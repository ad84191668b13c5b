#include "game/specials/undo/UndoManager.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "game/specials/gem/GemCard.h"
#include "game/specials/gem/GemCardSlot.h"

static constexpr Vector3 GemOnItsCard{20, -48.2f, 0};

static Task<> SetGemInGemCard(Ref<GemCard> view) {
    view->SetGemSizeForGemCard(true);
    co_await Seconds(0.7);
    view->SetGemSizeForGemCard(false);
}

static Task<> FlyOutOfShield(Ref<GemCard> view, Ref<GemCard> shield) {
    GameManager& game = *GameManager::Instance;
    const Ref<SceneObject> gem = view->CardGem->Object();
    const Ref<GemCardSlot> slot = gem->GetAbove<GemCardSlot>();
    if (!slot) co_return;  // its shield had no room for it
    co_await Seconds(0.7);
    slot->IsGemCollectInProgress = slot->IsGemCollected = false;
    game.AddCanvasGem(gem);
    co_await NextFrame();

    shield->UndoGemFromShield();
    gem->SetParent(view->Object());
    Stop(gem);
    ScaleTo(gem, 0.9f, 0.2);
    ScaleTo(gem, 1.5f, 0.65, Ease::Linear).After(0.15).Then([gem] { ScaleTo(gem, 1, 0.2, Ease::Linear); });
    RotateTo(gem, 0, 1);
    co_await All(MoveTo(gem, InParent(GemOnItsCard), 1, Ease::InBack), SetGemInGemCard(view));
    game.RemoveCanvasGem(gem);
}

// The card goes back like any other, and its gem follows it.
Task<> UndoManager::Match_Gem_Card_Undo() {
    const Ref<GemCard> view = Top().Card->gemCard;
    const Ref<Card> shield = BoardManager::Instance->Initial_Map_Cards[view->AllocatedShieldIndex];
    // One gem more than it had room for may be played after it broke.
    if (shield->IsOnTable() && !std::exchange(shield->gemCard->IsBlocker, true)) {
        shield->Fold_Card();
        GameStateHelper::UpdateCardInBoard(*shield);
    }
    co_await All(Card_Match_Undo(), FlyOutOfShield(view, shield->gemCard));
}
