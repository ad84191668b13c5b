#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Gives the reward of a full streak meter, and chooses the next.
class StreakRewardManager : public Component {
public:
    static inline Ref<StreakRewardManager> Instance;

    bool IsStreakAnimRunning = false;
    bool IsStreakCoinAnimRunning = false;
    bool IsExtraCardRewardEnable = false;
    bool IsNewStreakStarted = false;
    Ref<SceneObject> Current_Reward;  // a StreakReward, given for the next full meter

    void LevelStart() { NotBuiltYet(); }
    bool isStreakAnimRunning() const { return IsStreakAnimRunning || IsExtraCardRewardEnable || IsStreakCoinAnimRunning; }
    // `action` is the rest of the move, which comes first.
    void Reward(std::function<void()> action) {
        NotBuiltYet();
        if (action) action();
    }

private:
    void OnCreate() override { Instance = this; }
};
