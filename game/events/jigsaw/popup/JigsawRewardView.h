#pragma once

#include "engine/scene/Component.h"

class Payment;
class PuzzleTokenHUD;

// The reward of one of the first five puzzles: it is shown for a moment and flies off by itself.
class JigsawRewardView : public Component {
public:
    Task<> ShowRewardScreen(Ref<PuzzleTokenHUD> JigsawHUD);  // pays the current puzzle

private:
    Task<> Present(Payment paid, Ref<PuzzleTokenHUD> JigsawHUD);

    Ref<SceneObject> jigsawRewardPopup = InScene("RewardPopup"), jigsawItemRewardsPanel = InScene("Cells");
};
