#include "game/events/zirazascastle/ZerirarCastleOptionalReward.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/foundation/constants/Animations.h"
#include "game/rewards/RewardHelper.h"

using namespace Constants::ANIMATIONS;

COMPONENT(ZerirarCastleOptionalReward);

void ZerirarCastleOptionalReward::SetData(const std::string& rewardName, int count) {
    RewardImage->SetSprite(ImageHelper::GetImageForStoreReward(rewardName));
    RewardText->SetText("x" + std::to_string(count));
}

void ZerirarCastleOptionalReward::PlayVanishAnimation() { Get<Animator>()->Play(ZERIRAR_CASTLE_REWARD_COLLECTED); }
void ZerirarCastleOptionalReward::PlayLoseAnimation() { Get<Animator>()->Play(ZERIRAR_CASTLE_REWARD_LOSE); }
