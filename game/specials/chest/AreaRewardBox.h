#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/playerdata/remoteconfig/AreaRewards.h"

class Animator;
class Arc;
class Button;
class Text;

// A box that jumps off the streak meter and opens into a fan of rewards. It only shows them: they were paid before.
class AreaRewardBox : public Component {
public:
    using Rewards = List<FirebaseData::AreaRewards>;

    Ref<Animator> TreasureBox = InScene("TreasureBox");
    Ref<Button> TapOpenButton = InScene("TapOpenButton");
    Ref<Text> TapText = InScene("TapText");
    Ref<Arc> RadialLayout = InScene("RadialLayout");

    // Shows one in the running level. With `IsAutoCollectEnable` it doesn't wait for taps.
    static void PurchaseComplete(bool IsAutoCollectEnable, Rewards RewardData);

private:
    Task<> Present(bool IsAutoCollectEnable, Rewards rewards);
    Task<> AskForTap(std::string words);
    Task<> TapToOpen(Rewards rewards);
    Task<> TapToContinue();

    Ref<SceneObject> coinCell_;
};
