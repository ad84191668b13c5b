#include "game/match/GameManager.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/StreakMeter.h"
#include "game/match/AIManager.h"
#include "game/match/LevelEvents.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/train/TrainLevel.h"
#include "game/tutorial/FirstTimeUserInterface.h"

void GameManager::Check_Card(Ref<Card> card, bool isCardSeconRopeCard) {
    const Card& waste = *Head_Card;

    if (isCardSeconRopeCard && card->Is(Draped)) return card->ropeManager->EndMove();
    // The move before this one isn't applied yet: the waste card would be the old one.
    if (IsMoveBeingApplied && !isCardSeconRopeCard) return;
    if (waste.IsRope && !card->IsRope && RopeManager::IsRopeAnimationWork) return;

    const bool isMatch = AIManager::Fits(waste, *card);
    if (card->IsRope) {
        RopeManager& rope = *card->ropeManager;
        if (rope.IsAnyRopeCardIsColorCard() && isMatch) {
            card->isRopeButJointcardisColorCard = true;
            for (const Ref<Card>& tied : rope.Cards_script) tied->IsRope = false;
            return Accept(card);
        }
        return rope.IsCardMove && (isMatch || card->IsSecondCardMove) ? Accept(card) : Refuse(card);
    }

    if (!isMatch) {
        Refuse(card);
        if (card->GetObstacle() != Obstacle::BOMB && !card->Has_DoubleValue && !waste.Has_DoubleValue) OfferHint();
        return;
    }
    Accept(card);
}

void GameManager::Refuse(Ref<Card> card) {
    LogInvalidMove(card);
    card->Shake(false, true, true);
}

void GameManager::OfferHint() const {
    const Ref<FirstTimeUserInterface>& tutorial = FirstTimeUserInterface::Instance;
    if (tutorial->ShouldShowHint() && !tutorial->IsHoldingPlay() && !tutorial->GetHand()->IsActiveInScene() && Head_Card)
        tutorial->ShowHint();
}

void GameManager::LogInvalidMove(Ref<Card> card) {
    GameStateManager::SetInvalidMoveCount(++invalidMoveCount);
    LevelEvents::LogMove(Constants::AnalyticsConstants::Game::INVALID,
                         {.phylum = Constants::AnalyticsConstants::Game::TABLE,
                          .analyticsClass = card->GetObstacleName(),
                          .value2 = static_cast<float>(StreakMeter::Instance->Streak),
                          .value3 = TrainLevel::TrainStationForLog(card->GetCardCode())});
}

void GameManager::MoveUsed() { GameStateManager::SetMoveNumber(++moveNumber); }

void GameManager::HideHints() {
    FirstTimeUserInterface::Instance->DisableFtueHand();
    if (BoardManager::Instance->ActiveGhostCard) BoardManager::Instance->ActiveGhostCard->HideRecommendedCardUI();
}
