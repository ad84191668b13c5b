#include "game/widgets/JigsawReward.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Animations.h"
#include "game/rewards/RewardHelper.h"

COMPONENT(JigsawReward);

void JigsawReward::Setup(const Milestone& shown) try {
    milestone = shown;
    RewardImage->SetSprite(RewardHelper::IconOf(milestone.MilestoneReward));
    RewardText->SetText(GetCountText());
    if (TrailEffect) TrailEffect->SetActive(false);
} catch (...) {
    AnalyticsSDK::LogException("JigsawReward.Setup");
}

std::string JigsawReward::GetCountText() const {
    return RewardHelper::GetDisplayCount(milestone.MilestoneReward, milestone.MilestoneRewardQuantity,
                                         RewardHelper::Label::OneUnit);
}

void JigsawReward::PlayJigsawPuzzlePieceVanishAnimation() try {
    Get<Animator>()->Play(Constants::ANIMATIONS::SKY_DASH_JIGSAW_PUZZLE_PIECE_REWARD_ANIMATION);
} catch (...) {
    AnalyticsSDK::LogException("JigsawReward.PlayJigsawPuzzlePieceVanishAnimation");
}

void JigsawReward::OnRetrievedFromPool() {
    SceneObject& item = Object();
    Stop(&item);
    item.SetScale(1);
    item.SetAngles({});
    item.SetPosition(Vector2(item.Position()));
    RewardImage->SetAlpha(1);
    RewardText->SetAlpha(1);
    for (const Ref<SceneObject>& part : {RewardIconAndEffectsParent, SparkleEffect, TrailEffect})
        if (part) part->SetActive(true);
}

void JigsawReward::OnReturnedToPool() {
    Stop(&Object());
    StopTasks();
}
