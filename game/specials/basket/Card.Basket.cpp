#include <algorithm>

#include "game/attempt/GameStateData.h"
#include "game/cards/Card.h"

void Card::RestoreBallonBasketCard(const BallonBasketCard& saved) {
    Card_Type = saved.CardSuitType;
    SetCard_Number(std::clamp(saved.CardNumber, 1, 13));
    Is_Revealed = true;
    ValidateCardNumber("RestoreBallonBasketCard");
    ValidateCardSuit("RestoreBallonBasketCard");
}
