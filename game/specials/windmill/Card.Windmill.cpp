#include <algorithm>

#include "engine/ui/Image.h"
#include "game/cards/Card.h"
#include "game/cards/ThemeManager.h"
#include "game/specials/windmill/WindmillHelper.h"

void Card::SetWindMill() {
    Card_Type = 1;
    SetCard_Number(1);
    isWindMillCard = true;
    Card_Img->SetSprite(ThemeManager::Instance->GetWindMillSprite(true));
}

bool WindmillHelper::CanRemoveCard(const Card& card) {
    static constexpr Obstacle allowedObstacles[] = {Obstacle::PIRATE, Obstacle::UP_DOWN, Obstacle::GEM, Obstacle::DOUBLE,
                                                    Obstacle::ROPE};
    const bool isHeld = card.isFreezeCard || card.isGemBlockerCard || card.Is_BlockerCardLocked || card.isFishCard;
    const bool isOfUse = card.IsAnyWildCard() || card.Is_PlusCard || (card.isMirrorCard && card.isMirrorCardActivated);
    if (isHeld || isOfUse || card.IsRopeCardOfMove || card.IsSecondCardMove) return false;
    return card.GetObstacle() == Obstacle::NONE || std::ranges::count(allowedObstacles, card.GetObstacle()) > 0;
}
