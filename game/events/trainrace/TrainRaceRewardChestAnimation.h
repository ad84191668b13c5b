#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Animator;
class Arc;
class FadeGroup;
class Payment;
class RewardCell;
class TapPrompt;

// The chest of a won station: it falls in and opens by itself, and a tap pays what it holds and sends that off.
class TrainRaceRewardChestAnimation : public Component {
public:
    static constexpr double SecondsToCome = 0.2;

    void Prewarm(int stageIndex);  // builds it unseen, once
    void Appear();                 // may come before Play, over the race
    Task<> Play(int stageIndex);   // pays however it goes, and leaves the input off for a second

private:
    Task<> OpenTreasureBox();
    Task<> CollectSequence(Payment paid);

    Ref<FadeGroup> chestPanel = InScene("ChestPanel"), shade = InScene("Shade");
    Ref<Animator> treasureBoxAnimator = InScene("TreasureBox");
    Ref<Arc> radialLayout = InScene("RadialLayout");
    Ref<SceneObject> tapText = InScene("TapToClaim");
    Ref<TapPrompt> prompt = InScene("Prompt");

    List<Ref<RewardCell>> rewardClones_;
    bool isPrewarmed_ = false;
};
