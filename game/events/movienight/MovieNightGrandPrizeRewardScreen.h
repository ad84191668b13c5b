#pragma once

#include "engine/scene/Component.h"
#include "game/rewards/Payment.h"

class FadeGroup;
class RewardShowTime;
class TapPrompt;

// The grand prize on the red carpet; a tap sends it to the counters.
class MovieNightGrandPrizeRewardScreen : public Component {
public:
    static Task<> Show(Payment paid);

private:
    Task<> Present(Payment paid);

    Ref<FadeGroup> GrandPrizeRewardShowScreen = InScene("Stage");
    Ref<SceneObject> Cells = InScene("Cells");
    Ref<TapPrompt> Prompt = InScene("Prompt");
};
