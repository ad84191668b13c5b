#include "game/cards/Card.h"
#include "engine/content/Templates.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/cards/ThemeManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/LevelEvents.h"
#include "game/specials/train/TrainLevel.h"

namespace Words = Constants::AnalyticsConstants;

void Card::Set_Wild_Card() {
    Is_WildCard = true;
    Card_Type = 4;
    SetCard_Number(14);
    Card_Img->SetSprite(ThemeManager::Instance->Get_Wild_Card(wildCardType));
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::RemoveCardAsWildCard() {
    Is_WildCard = false;
    wildCardType = WildCardType::Regular;
    Card_Img->SetSprite(ThemeManager::Instance->Get_Card_Back());
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::Set_Card_As_Dice_Card() {
    Is_DiceCard = true;
    Card_Img->SetSprite(ThemeManager::Instance->Get_Dice_Card());
}

void Card::Set_Blank_Card() {
    Is_BlankCard = true;
    Card_Type = 4;  // of no colour
    SetCard_Number(1);
    HideCard();
}

Ref<SceneObject> Card::Wear(std::string_view overlay) { return Templates::Make(overlay, ColorCardParent); }

void Card::LogObstacleMoveEvent(const std::string& obstacle, bool isMove, bool isCardRemoved, std::optional<int> moveNumber) {
    const auto log = isMove ? LevelEvents::LogMove : LevelEvents::LogAction;
    log(Words::Game::OBSTACLE_MOVE, {.phylum = isCardRemoved ? Words::Game::REMOVE_CARD : Words::Game::REMOVE_OBSTACLE,
                                     .analyticsClass = obstacle,
                                     .value = moveNumber,
                                     .value3 = TrainLevel::TrainStationForLog(GetCardCode())});
}
