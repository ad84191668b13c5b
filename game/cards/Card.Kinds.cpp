#include "game/cards/Card.h"
#include "engine/content/Templates.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/cards/ThemeManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/specials/gem/GemCard.h"

namespace Names = Constants::AnalyticsConstants::Obstacle;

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

void Card::Set_Card_As_Plus_Card(int value) {
    Is_PlusCard = true;
    Card_Img->SetTakesTaps(false);
    Plus_Card_Value = value;
    Card_Img->SetSprite(ThemeManager::Instance->Get_Plus_Card(value - 1));
    Object().SetName("Plus_" + std::to_string(value));
}

void Card::RemoveCardAsPlusCard() {
    Is_PlusCard = false;
    Card_Img->SetSprite(ThemeManager::Instance->Get_Card_Back());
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

void Card::WakeSpecial() {
    if (IsIncrementalCard) ShowArrow();
    if (IsBombCard) BombAnim();
    if (isPirateCard) UndoPirate();
    if (isMirrorCard) EnableMirrorCard();
}

bool Card::IsGemBlocker() const { return gemCard && gemCard->IsBlocker; }

Obstacle Card::GetObstacle() const {
    if (IsBombCard) return Obstacle::BOMB;
    if (isPirateCard) return Obstacle::PIRATE;
    if ((IsIncrementalCard || Is_CardLocked) && !isColorCard) return Is_CardLocked ? Obstacle::LOCKED : Obstacle::UP_DOWN;
    if (IsTintCard && !isColorCard) return Has_DoubleValue ? Obstacle::TINT_DOUBLE : Obstacle::TINT;
    if (isColorCard && colorCardType != ColorCardTypes::NONE)
        return colorCardType <= ColorCardTypes::Clubs ? Obstacle::COLOR_SUIT : Obstacle::COLOR;
    if (isGemCard) return Obstacle::GEM;
    if (Has_DoubleValue) return Obstacle::DOUBLE;
    if (IsRope && !IsRopeCardOfMove && !IsSecondCardMove) return Obstacle::ROPE;
    return Obstacle::NONE;
}

std::optional<std::string> Card::GetObstacleName() const {
    if (IsOutsideOfViewArea) return Names::SCROLLABLE_CARD;
    switch (GetObstacle()) {
        case Obstacle::BOMB: return Names::COUNTER_BOMB_CARD;
        case Obstacle::PIRATE: return Names::PIRATE_CARD;
        case Obstacle::LOCKED: return Names::TRAP_CARDS;
        case Obstacle::UP_DOWN: return Names::UP_DOWN_CARDS;
        case Obstacle::TINT_DOUBLE: return Names::TINT_DOUBLE_CARDS;
        case Obstacle::TINT: return Names::TINT_CARDS;
        case Obstacle::COLOR_SUIT: return Names::COLOUR_SUIT_DRAPE;
        case Obstacle::COLOR: return Names::COLOUR_DRAPE;
        case Obstacle::GEM: return Names::GEM_CARD;
        default: break;
    }
    if (isGemBlockerCard) return Names::SHIELD_GEM;
    if (Has_DoubleValue) return Names::DOUBLE_CARDS;
    if (GetObstacle() == Obstacle::ROPE) return Names::ROPE;
    if (isMirrorCard && isMirrorCardActivated) return Names::MIRROR_CARD;
    if (isFreezeCard) return Names::FROZEN_CARD;
    if (isFishCard) return Names::LOCK_KEY;
    return {};
}

void Card::LogObstacleMoveEvent(const std::string& obstacle, bool isMove, bool isCardRemoved, std::optional<int> moveNumber) {
    const auto log = isMove ? LevelEvents::LogMove : LevelEvents::LogAction;
    log("obstacle_move", {.phylum = isCardRemoved ? "remove_card" : "remove_obstacle",
                          .analyticsClass = obstacle,
                          .value = moveNumber,
                          .value3 = GameManager::Instance->TrainStationForLog(GetCardCode())});
}
