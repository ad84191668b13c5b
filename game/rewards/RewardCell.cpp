#include "game/rewards/RewardCell.h"

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/Milestone.h"
#include "game/foundation/constants/Animations.h"

COMPONENT(RewardCell);

Ref<RewardCell> RewardCell::Make(const Reward& reward, Ref<SceneObject> parent, Label label, float side) {
    const Ref<RewardCell> cell = Templates::Make("Rewards/Cell", parent)->Get<RewardCell>();
    if (side > 0) {
        // The count grows with the picture.
        const Vector2 size = cell->Object().Size();
        cell->Rewards->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        cell->Rewards->SetSize(size);
        cell->Rewards->SetScale(side / size.x);
        cell->Object().SetSize({side, side});
    }
    cell->Init(reward.Name, reward.Quantity, label);
    return cell;
}

void RewardCell::Fill(Ref<SceneObject> parent, const List<Reward>& rewards, Label label, float side) {
    while (parent->ChildCount() > 0) SceneObject::Destroy(parent->Child(0));
    for (const Reward& reward : rewards) Make(reward, parent, label, side);
}

void RewardCell::Init(const std::string& rewardName, int rewardValue, Label label) {
    RewardValue = rewardValue;
    const bool hasCount = !RewardHelper::IsRewardTypeChest(rewardName);
    Initialize(rewardName, hasCount ? RewardHelper::GetDisplayCount(rewardName, rewardValue, label) : "");
}

void RewardCell::Setup(const Milestone& milestone) { Init(milestone.MilestoneReward, milestone.MilestoneRewardQuantity); }

void RewardCell::Initialize(const std::string& picture, const std::string& DisplayCount) {
    const bool isSprite = picture.find('/') != std::string::npos;
    RewardName = isSprite ? "" : picture;
    icon->SetSprite(isSprite ? picture : RewardHelper::IconOf(picture));
    textField->SetText(DisplayCount);
    textField->Object().SetActive(true);
    Rewards->SetActive(true);
    Object().SetActive(true);
    Rewards->Get<Animator>()->Play("Idle");
}

Task<> RewardCell::PlayVanishAnimation() {
    Rewards->Get<Animator>()->Play(Constants::ANIMATIONS::STAMP_COLLECTION::REWARDS_VANISH);
    co_await Seconds(0.5);
    Object().SetActive(false);
}
