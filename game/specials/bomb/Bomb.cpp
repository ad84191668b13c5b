#include "game/specials/bomb/Bomb.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/foundation/Extends.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/Movements.h"
#include "game/hud/StreakMeter.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/train/TrainLevel.h"

namespace Words = Constants::AnalyticsConstants;

Bomb& Bomb::Set_BombCard(Card& card) {
    Bomb& bomb = Special::On<Bomb>(card);
    if (!bomb.Frame) {
        bomb.Frame = card.Wear("Specials/Bomb");
        bomb.BombObject = bomb.Frame->Find("BombObject");
        bomb.BombScaleAnimator = bomb.BombObject->Get<Animator>();
        bomb.BombImage = bomb.BombObject->Find("BombImage")->Get<Image>();
        bomb.BombParticle = bomb.BombObject->Find("BombParticle");
        bomb.TurnBasedBombRedGlowObject = bomb.Frame->Find("TurnBasedBombRedGlowObject");
        bomb.TurnBasedBombCardCountdownText = bomb.BombObject->Find("TurnBasedBombCardCountdownText")->Get<Text>();
        bomb.BombCardTextAnimator = bomb.TurnBasedBombCardCountdownText->Get<Animator>();
    }
    card.Object().SetName("Bomb : " + Card::GetType(card.Card_Type) + Card::GetName(card.Card_Number()));
    GameStateHelper::UpdateCardInBoard(card);
    return bomb;
}

void Bomb::Set_BombCard2(Card& card, int maxMoves) {
    Bomb& bomb = Set_BombCard(card);
    bomb.TurnBasedBombCardCountdownMaxMoves = bomb.CurrentTextValue = maxMoves;
    bomb.ShowCountdown(maxMoves);
    GameStateHelper::UpdateCardInBoard(card);
}

void Bomb::ShowCountdown(int moves) {
    TurnBasedBombRedGlowObject->SetActive(moves < 4);
    TurnBasedBombCardCountdownText->SetText(std::to_string(moves));
}

// ---- It shows itself, and begins ----

Task<> Bomb::BombActiveAnim() {
    Frame->SetScale(0);
    co_await Seconds(0.25);
    if (card->Is_Folded || !card->IsOnTable()) co_return;  // the player was quicker
    Frame->SetActive(true);
    BombParticle->SetActive(!card->IsOutsideOfViewArea);
    Movements::Object_Bounce_Anim(Frame);
    if (card->IsOutsideOfViewArea) co_return;
    co_await Until([] { return !BoardManager::Instance->Current_Cards.empty(); });  // the first waste card
    StartBombCard();
}

void Bomb::OnInView() {
    if (Frame->IsActive()) StartBombCard();
}

void Bomb::StartBombCard() {
    if (TurnBasedBombCardCountdownMaxMoves < 1) return;
    HasBombStarted = true;
    ShowCountdown(CurrentTextValue);
    GameStateHelper::UpdateCardInBoard(*card);
}

// It is as grey as its card.
void Bomb::OnFrame() {
    if (std::exchange(isOutsideOfView_, card->IsOutsideOfViewArea) == card->IsOutsideOfViewArea) return;
    ColorTo(BombImage, isOutsideOfView_ ? ViewArea::Instance->OutsideOfViewAreaCardColor.Get() : Color::White, 0.25);
    BombParticle->SetActive(!isOutsideOfView_);
}

Task<> Bomb::BombTextChangeAnim(bool IsDecrement) {
    if (!IsDecrement && CurrentTextValue >= TurnBasedBombCardCountdownMaxMoves) co_return;
    Bombs& all = *Bombs::Instance;
    const int moves = CurrentTextValue += IsDecrement ? -1 : 1;
    GameStateHelper::UpdateCardInBoard(*card);
    if (moves == 0 && all.BombCardsInGame.Contains(this)) all.IsBombExplodeAnimationRunning = true;

    BombCardTextAnimator->Play(Constants::ANIMATIONS::BOMB_CARD_ROTATION, 0);
    co_await Seconds(0.3);
    ShowCountdown(moves);
    LevelEvents::LogAction(Words::Game::OBSTACLE_MOVE,
                           {.phylum = Words::Game::VALUE_CHANGE,
                            .analyticsClass = Constants::AnalyticsConstants::Obstacle::COUNTER_BOMB_CARD,
                            .value = moves,
                            .value3 = TrainLevel::TrainStationForLog(card->GetCardCode())});
    all.CheckForBlast(this, moves);
}

// ---- Played in time ----

bool Bomb::IsFree() const { return !Bombs::IsBombCardMatchAnimRunning; }

Task<> Bomb::Leave(std::function<void()> finishMove) {
    GameManager& game = *GameManager::Instance;
    const Ref<Card> played = card;
    played->DisableCard();
    BoardManager::Instance->Set_Card_Parent(played, BoardManager::Instance->Current_Card_Parent);
    co_await NextFrame();
    game.PostCardMatchAction(played);
    Running defusing = Bombs::Instance->Run(Bombs::Instance->BombCardDiffuseAndMatchAnim(this, StreakMeter::Instance->Streak));
    played->LogObstacleMoveEvent(Constants::AnalyticsConstants::Obstacle::COUNTER_BOMB_CARD, false, true,
                                 Extends::IntConversion(TurnBasedBombCardCountdownText->Content()));
    finishMove();
    co_await Until([&game, played, defusing] { return game.Head_Card == played || !defusing; });
}
