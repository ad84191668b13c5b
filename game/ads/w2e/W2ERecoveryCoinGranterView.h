#pragma once

#include "engine/scene/Component.h"
#include "game/rewards/Payment.h"

class Text;

// Tells the player that the coins of an ad that was cut short are theirs after all. A tap sends them to the counter.
class W2ERecoveryCoinGranterView : public Component {
public:
    static Task<> Show(Payment paid);  // until they have landed

    void Animate();

private:
    void OnEnable() override;

    Ref<Text> coinText = InScene("CoinText");
    Ref<SceneObject> rewardCoins = InScene("RewardCoins");
    Refs<SceneObject> objectsToDeactivate = InScene("Overlay");
    bool isCollected_ = false;
};
