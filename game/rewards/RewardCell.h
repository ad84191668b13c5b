#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/rewards/Reward.h"
#include "game/rewards/RewardHelper.h"

class Animator;
class Image;
class Text;

// One reward with its count, wherever rewards are listed. Its template is Rewards/Cell:
//   RewardCell::Make({"undo", 2}, Row);
//   <use template="Rewards/Cell" name="Prize" size="160 160"/>   and   Prize->Init("undo", 2);
class RewardCell : public Component {
public:
    using Label = RewardHelper::Label;

    // `side`: its width and height, when not as in the template
    static Ref<RewardCell> Make(const Reward& reward, Ref<SceneObject> parent, Label label = Label::OneUnit, float side = 0);
    // These and no others below `parent`
    static void Fill(Ref<SceneObject> parent, const List<Reward>& rewards, Label label = Label::OneUnit, float side = 0);

    void Init(const std::string& rewardName, int rewardValue, Label label = Label::OneUnit);  // also shows it again
    void Setup(const Milestone& milestone);
    // With a count that the caller has written. `picture` is a reward's name or a sprite.
    void Initialize(const std::string& picture, const std::string& DisplayCount);
    Task<> PlayVanishAnimation();  // hides it

    std::string RewardName;
    int RewardValue = 0;
    Ref<SceneObject> Rewards = InScene("Rewards");  // all that is seen of it
    Ref<Image> icon = InScene("Icon");
    Ref<Text> textField = InScene("Count");
};

// The same cell, as the features call it
using RCRewardsDetails = RewardCell;
using MonthlyPassUnclaimedReward = RewardCell;
using RewardToolTipIcon = RewardCell;
using ZovoraziRewardsItem = RewardCell;
