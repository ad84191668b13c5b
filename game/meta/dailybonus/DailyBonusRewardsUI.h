#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Animator;
class Text;
namespace FirebaseData {
struct DailyBonus;
}

// One day on the collector's track: its gifts while it is to come, what they held once it is collected, and the rope to the next.
class DailyBonusRewardsUI : public Component {
public:
    static bool IsChestDay(const FirebaseData::DailyBonus& dailyBonus);

    void Initialize(const FirebaseData::DailyBonus& dailyBonus, bool isCollected, bool isCurrent);
    List<Ref<SceneObject>> GetGiftBoxes(const FirebaseData::DailyBonus& dailyBonus) const;  // that fly when it is collected

    void ShowRopeConnected();
    Task<> RopeConnectingAnim();
    Task<> RopeBreakAnim();
    void BonusRopeAnimation() { Run(RopeConnectingAnim()); }
    void BonusBreakRopeAnimation() { Run(RopeBreakAnim()); }

    void GiftDropAnimation();
    void GiftJumpAnimation();
    void GiftJumpWithCrossAnimation();
    void RewardDisappearAnimation();
    void ShowTickAnimation(bool isCollected);
    void OnGiftClick();

private:
    void ShowReceived(const FirebaseData::DailyBonus& dailyBonus, const SceneObject& group);

    Ref<Text> dayText = InScene("dayText");
    Ref<SceneObject> DayPlate = InScene("DayPlate"), todayText = InScene("todayText"), Chest = InScene("Chest");
    Refs<SceneObject> GiftGroups = InScene("Gifts/*"), RewardGroups = InScene("Received/*");  // for one, two and three rewards
    Ref<Animator> ropeAnimator = InScene("ropeAnimator"), giftBoxAnimator = InScene("giftBoxAnimator");
    Ref<Animator> rewardAnimator = InScene("rewardAnimator"), comebackTextAnimator = InScene("comebackTextAnimator");
};
