#pragma once

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class Animator;
class Image;
class ProgressBar;
class Text;
class Tooltip;
struct MonthlyPassEvent;

// The vault at the end of the track: the gems toward its next step, and the coins in it. The way to the XL pass begins here.
class MonthlyPassPopupBonusBankView : public Component {
public:
    void Show(Shared<MonthlyPassEvent> pass);  // as the player last saw it
    void ShowUnlockedBonusBank();
    void PlayBonusBankUnlockAnimation();
    Task<> AnimateBonusBankProgress();
    void OnClickBonusBank();

private:
    void UpdateBonusBankText();
    void SetProgress(int achieved, bool withAnimation);
    void SetTotalCoinsCollectedProgress(int total);

    Ref<Animator> BonusBankAnimator = InScene("Safe");
    Ref<Image> BonusBankBG = InScene("Background");
    Ref<Text> BonusBankText = InScene("BonusBankText");
    Ref<Tooltip> BonusBankTooltip = InScene("BonusBankTooltip");
    Ref<SceneObject> xlClaimButton = InScene("XLButton"), BonusBankCoinAnimationObject = InScene("CoinAnimation");

    Ref<SceneObject> MilestoneProgressBottomContainer = InScene("Gems");
    Ref<ProgressBar> MilestoneProgressBarSlider = InScene("GemsBar");
    Ref<Text> MilestoneProgressBottomText = InScene("GemsText"), CoinsPerMilestoneText = InScene("CoinsPerMilestoneText");

    Ref<SceneObject> BonusBankProgress = InScene("Coins"), MilestoneProgressContainer = InScene("Bubble");
    Ref<ProgressBar> BonusBankTotalCoinsSlider = InScene("CoinsBar");
    Ref<Text> MilestoneProgressText = InScene("BubbleText"), MilestonesInfoText = InScene("StepsText");
    Ref<Text> MaxBonusBankCoinsText = InScene("MaxText");
    Setting<std::string> GoldenBGBonusBank{"GoldenBGBonusBank"};

    Shared<MonthlyPassEvent> pass_;
};
