#include "game/cards/Card.h"
#include "engine/ui/Image.h"
#include "game/cards/Special.h"
#include "game/cards/ThemeManager.h"
#include "game/specials/windmill/WindmillHelper.h"

void Card::SetWindMill() {
    Card_Type = 1;
    SetCard_Number(1);
    isWindMillCard = true;
    Card_Img->SetSprite(ThemeManager::Instance->GetWindMillSprite(true));
}

bool WindmillHelper::CanRemoveCard(const Card& card) { return !card.Is(WindProof) && !card.Is(Odd); }
