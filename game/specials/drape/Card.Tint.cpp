#include "game/cards/Card.h"
#include "engine/data/Random.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/cards/ThemeManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/Ranks.h"
#include "game/specials/train/TrainLevel.h"

namespace Words = Constants::AnalyticsConstants;

// ---- Cards of one colour ----

// An interrupted level brings the suit with it.
static void TakeSuitOfColor(Card& card, bool isRed) {
    if (GameManager::IsResuming() && card.Card_Type < 4 && card.IsRed() == isRed) return;
    card.Card_Type = isRed ? Random::Range(1, 3) : 3 * Random::Range(0, 2);
}

void Card::SetUpTintCard(int tintType) {
    IsTintCard = true;
    tintCardType = static_cast<TintCardType>(tintType);
    TakeSuitOfColor(*this, tintCardType == TintCardType::Red);
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::ResetTintCard() {
    IsTintCard = false;
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::SetUpColorWildCard(int wildType) {
    if (static_cast<WildCardType>(wildType) == WildCardType::Regular) return;
    IsColorWildCard = true;
    wildCardType = static_cast<WildCardType>(wildType);
    TakeSuitOfColor(*this, wildCardType == WildCardType::Red);
    cardNumber = 14;
    Card_Img->SetSprite(ThemeManager::Instance->Get_Wild_Card(wildCardType));
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::RemoveCardAsColorWildCard() {
    IsColorWildCard = false;
    wildCardType = WildCardType::Regular;
    cardNumber = 13;  // 14 is for wild cards alone
    ShowBack();
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::LogColorWildCardRevealed() {
    LevelEvents::LogAction(
        Words::Game::CARD_REVEAL,
        {.phylum = Words::Game::COLOR_WILD, .value2 = -1.0f, .value3 = TrainLevel::TrainStationForLog(GetCardCode())});
}

// ---- Two values at once ----

void Card::Set_DoubleCard(int value, int cardType) {
    Has_DoubleValue = true;
    TargetScale = {1.35f, 1.35f, 1.35f};
    Card_Type = cardType == -1 ? Random::Range(0, 2) : cardType;
    SetCard_Number(value + 1);
    ValidateCardSuit("Set_DoubleCard");
    ValidateCardNumber("Set_DoubleCard");
    Object().SetName("Double-" + GetName(Ranks::Above(cardNumber)) + GetName(cardNumber));
}

void Card::ResetDoubleCard() {
    Has_DoubleValue = false;
    TargetScale = {1, 1, 1};
    GameStateHelper::UpdateCardInBoard(*this);
}
