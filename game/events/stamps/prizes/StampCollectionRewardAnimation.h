#pragma once

#include "engine/scene/Component.h"
#include "game/rewards/Payment.h"

class RewardCell;

// Rewards side by side in the middle of the screen, from where they fly to the home screen's counters. Its template is
// StampCollection/RewardRows.
class StampCollectionRewardAnimation : public Component {
public:
    void Fill(const List<Reward>& rewards, bool hasTimedApart);  // then those stand in a row of their own

    // They stand for a second and take off one after the other. Over when the last has; `onTakeOff` hears of each.
    Task<> SendOff(Payment paid, std::function<void(const Reward&)> onTakeOff = nullptr);
    // Fill, SendOff, and the time that they need to land
    Task<> ShowRewardsAnimation(Payment paid);

private:
    Ref<SceneObject> ItemPanel = InScene("ItemPanel"), TimedPanel = InScene("TimedPanel");
    Setting<float> CellSize{"CellSize", 170};
    Setting<bool> CountsInFull{"CountsInFull"};  // "3,000" as in the album, for "3K"
};
