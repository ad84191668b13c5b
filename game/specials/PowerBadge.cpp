#include "game/specials/PowerBadge.h"

#include "engine/ui/Text.h"

COMPONENT(PowerBadge);

void PowerBadge::SetCount(int owned) { CountText->SetText(std::to_string(owned)); }

void PowerBadge::SetPrice(const std::string& coins) { CostText->SetText("<sprite index=0>" + coins); }

void PowerBadge::SetCounter(bool isOwned, bool isFree) {
    Count->SetActive(isOwned && !isFree);
    Free->SetActive(isOwned && isFree);
}

void PowerBadge::Hide() {
    SetCounter(false, false);
    Cost->SetActive(false);
}

void PowerBadge::TakeCountBack() {
    Count->SetParent(Object(), false);
    Count->SetPosition(home_);
    Count->SetScale(1);
    Count->SetAngles({});
}
