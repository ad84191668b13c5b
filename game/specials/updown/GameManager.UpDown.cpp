#include "game/match/GameManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/LevelEvents.h"

void GameManager::CheckIncrementalCards(int influencer) {
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards) {
        if (!card->IsIncrementalCard || card->Is_Folded || !card->Object().IsActive()) continue;
        card->ChangeCardValue(influencer);
        LogUpDownCardValueChanged(*card, card->IncrementValue);
    }
}

void GameManager::LogUpDownCardValueChanged(const Card& card, int changeValue) const {
    LevelEvents::LogAction("value_change", {.phylum = Constants::AnalyticsConstants::Obstacle::UP_DOWN_CARDS,
                                            .value = changeValue,
                                            .value3 = TrainStationForLog(card.GetCardCode())});
}
