#pragma once

#include "engine/scene/Component.h"

class Choice;
class LifetimeNoAdsPopup;
class Tooltip;

ENUM(NoAdsBenefitType, None, Timed, Lifetime)

// Whether ads between levels are off for this player, and for how long. Those that a player asks for stay.
namespace NoAdsBenefitService {

NoAdsBenefitType GetBenefitType();
TimeSpan GetTimedBenefitRemainingTime();
std::string FormatDuration(TimeSpan time);  // "2d 5h", "3h 20m", and "1m" at least

}

// The switch in a level that shows whether ads are on. It switches nothing: a tap offers a game without ads, or tells a player
// who has that how long it lasts.
class NoAdsToggle : public Component {
public:
    static inline Ref<NoAdsToggle> Instance;

    void Initialize();
    bool IsFeatureEnabled() const { return isFeatureEnabled_; }
    void Show();  // in a level that has it
    void Hide();
    void DismissAllNoAdsUI();

    void OnToggleTap();
    void CloseLifetimePopup();
    void OnPurchaseSuccess();

private:
    void OnCreate() override;
    void OnTimeUpdate();
    void UpdateToggleState();
    void WriteTooltip();

    Ref<SceneObject> toggleContainer = InScene("toggleContainer");
    Ref<Choice> toggleState = InScene("toggleState");
    Ref<Tooltip> tooltipObject = InScene("tooltipObject");
    Ref<LifetimeNoAdsPopup> lifetimeNoAdsPopup = InScene("lifetimeNoAdsPopup");
    bool isFeatureEnabled_ = false, ShouldShow = false;
};
