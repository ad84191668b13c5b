#include "game/cards/Card.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"

static void ShowCountdown(Card& bomb, int moves) {
    bomb.TurnBasedBombRedGlowObject->SetActive(moves < 4);
    bomb.TurnBasedBombCardCountdownText->SetText(std::to_string(moves));
}

void Card::Set_BombCard() {
    if (!Bomb) {
        Bomb = Wear("Specials/Bomb");
        NewBomb = BombObject = Bomb->Find("BombObject");
        BombScaleAnimator = BombObject->Get<Animator>();
        BombImage = BombObject->Find("BombImage")->Get<Image>();
        BombParticle = BombObject->Find("BombParticle");
        TurnBasedBombRedGlowObject = Bomb->Find("TurnBasedBombRedGlowObject");
        TurnBasedBombCardCountdownText = BombObject->Find("TurnBasedBombCardCountdownText")->Get<Text>();
        BombCardTextAnimator = TurnBasedBombCardCountdownText->Get<Animator>();
    }
    IsBombCard = true;
    Object().SetName("Bomb : " + GetType(Card_Type) + GetName(cardNumber));
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::Set_BombCard2(int maxMoves) {
    TurnBasedBombCardCountdownMaxMoves = CurrentTextValue = maxMoves;
    Set_BombCard();
    ShowCountdown(*this, maxMoves);
}

void Card::ResetBombCard() {
    IsBombCard = HasBombStarted = false;
    TurnBasedBombCardCountdownMaxMoves = -1;
    CurrentTextValue = 0;
    ActivateBombCard = nullptr;
    SceneObject::Destroy(Bomb);
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::BombAnim() { Run(BombActiveAnim(Bomb)); }

Task<> Card::BombActiveAnim(Ref<SceneObject> object) {
    object->SetScale(0);
    co_await Seconds(0.25);
    if (Is_Folded || !IsOnTable()) co_return;  // the player was quicker
    object->SetActive(true);
    BombParticle->SetActive(!IsOutsideOfViewArea);
    if (!IsOutsideOfViewArea) {
        if (BoardManager::Instance->Current_Cards.empty())
            ActivateBombCard = [this] { StartBombCard(); };
        else
            StartBombCard();
    }
    GameUIManager::Instance->Object_Bounce_Anim(object);
}

void Card::StartBombCard() {
    if (TurnBasedBombCardCountdownMaxMoves < 1) return;  // without a countdown it is only for show
    HasBombStarted = true;
    ShowCountdown(*this, CurrentTextValue);
    GameStateHelper::UpdateCardInBoard(*this);
}

Task<> Card::BombTextChangeAnim(bool IsDecrement) {
    GameManager& game = *GameManager::Instance;
    if (!IsDecrement && CurrentTextValue >= TurnBasedBombCardCountdownMaxMoves) co_return;
    const int moves = CurrentTextValue += IsDecrement ? -1 : 1;
    GameStateHelper::UpdateCardInBoard(*this);
    if (moves == 0 && game.BombCardsInGame.Contains(this)) BoardManager::Instance->IsBombExplodeAnimationRunning = true;

    BombCardTextAnimator->Play(Constants::ANIMATIONS::BOMB_CARD_ROTATION, 0);
    co_await Seconds(0.3);
    if (IsBombCard) {
        ShowCountdown(*this, moves);
        PlayingHandle::Instance->LogCounterBombValueChangeEvent(moves, GetCardCode());
    }
    game.CheckForBlast(this, moves);
}
