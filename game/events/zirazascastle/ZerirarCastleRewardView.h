#pragma once

#include "engine/scene/Component.h"

class Payment;
class PlayerLook;
class Portrait;
class Text;

// The grand prize of a won climb: the player's share counts up above those who share it, and a tap collects it.
class ZerirarCastleRewardView : public Component {
public:
    static inline Ref<ZerirarCastleRewardView> Instance;

    void Show(int prizeCoins, int numberOfWinners);  // nothing while it is shown already
    void OnTapToContinueReward();

    static int ShareOf(int prizeCoins, int numberOfWinners);

private:
    void OnCreate() override { Instance = this; }

    Task<> CountUp();
    void ShowOtherWinners(int others);
    Task<> GiveRewardToUser(Payment paid);
    Task<> FlyCoins(Payment paid);

    Ref<SceneObject> RewardView = InScene("RewardView");
    Ref<Text> NumberOfRewardCoinsText = InScene("RewardView/Share"), WillShareThisRewardText = InScene("WillShare");
    Ref<SceneObject> NumberOfRewardCoinsTextEfx = InScene("ShareEfx");
    Ref<PlayerLook> UserProfile = InScene("User");
    Refs<Portrait> ProfileIconObjects = InScene("Winners/*");
    // The coins stay on the screen when the popup has gone.
    Ref<SceneObject> DuplicateRewardView = InScene("Duplicate"), DuplicateRewardCoinView = InScene("DuplicateCoins");
    Ref<Text> DuplicateNumberOfRewardCoinsText = InScene("DuplicateShare");

    int FinalRewardCount = 0, NumberOfWinners = 0;
    bool isRewardShowing = false;
};
