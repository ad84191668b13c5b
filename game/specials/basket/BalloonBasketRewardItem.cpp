#include "game/specials/basket/BalloonBasketRewardItem.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/rewards/RewardHelper.h"

COMPONENT(BalloonBasketRewardItem);

void BalloonBasketRewardItem::SetupBalloonBasketRewardObject(const std::string& rewardName, int rewardQuantity) {
    RewardName = rewardName;
    RewardValue = rewardQuantity;
    RewardIcon->SetSprite(RewardHelper::IconOf(rewardName));
    RewardValueTextField->SetText(RewardHelper::GetDisplayCount(rewardName, rewardQuantity));
}
