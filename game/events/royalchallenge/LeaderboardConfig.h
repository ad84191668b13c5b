#pragma once

#include "engine/scene/Component.h"

class Animator;
class DooberIcon;
class Text;

// The challenge's icon on the home screen: what a tap on it opens, and the trophies that fly to it. Its rank, countdown and jewel
// are set by VozudChallengeEventController.
class LeaderboardConfig : public Component {
public:
    static inline Ref<LeaderboardConfig> Instance;

    Ref<Text> eventTimerText = InScene("TimerText"), LeaderBoardRank = InScene("RankText");
    Ref<SceneObject> RankPlate = InScene("RankPlate"), LBJewelNotif = InScene("Jewel"), LBIconGreen = InScene("GreenFrame");
    Ref<Animator> TrophySheenAndSpinAnimator = InScene("IconAnimator");

    Task<> OnleaderboardIconClick();
    Task<> PlayTrophyRewardAnimation(int dooberSpawnCount);

private:
    void OnCreate() override;
    void SetTrophyDisplayText(int count);

    Ref<DooberIcon> doobers_ = InScene("Face");
    Ref<Text> TrophySpawnText = InScene("DooberText");
};
