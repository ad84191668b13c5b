#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "game/localization/Localize.h"

class Animator;
class Button;
class DaviActivity;
class Image;
class Text;

// What the dog does with a thing in his yard. It stands beside the thing's DaviActivity.
class IDaviActivityPerformer : public Component {
public:
    virtual void Perform(DaviActivity& /*context*/) {}
};

// A thing in the dog's yard (Dog/Activity). It is locked until the puzzle streak is long enough, and waits while he sleeps.
class DaviActivity : public Component {
public:
    std::function<void(std::string)> OnPerformActivity;  // with the dog's animation

    void Init(bool isAvailable, std::function<void(std::string)> onPerform, std::function<void(DaviActivity&)> onTooltip);
    void OnActivityClick();
    void MarkAsUnavailable();
    void EnableActivtyImage();

    void CloseTooltip();
    void DisableTooltipObject();
    void OnTooltipCloseClick();

    bool CanShowHandIndicator() const { return isActivityUnlocked && isActivityAvailable && handIndicator; }
    void ShowHandIndicator();
    void HideHandIndicator();

private:
    void OnDisable() override { closeTooltipCoroutine.Stop(); }

    Ref<IDaviActivityPerformer> ActivityPerformer() const { return Get<IDaviActivityPerformer>(); }
    void Refuse(Localize why);
    void ShowTooltip();
    Task<> DisableTooltipObjectAnim();

    Setting<std::string> activityName{"activityName"}, disabledSprite{"disabledSprite"};
    Ref<Image> activityImage = InScene("Thing");
    Ref<SceneObject> marker = InScene("Marker"), tooltip = InScene("Tooltip"), tooltipCloseButton = InScene("TooltipClose");
    Ref<Text> tooltipText = InScene("Tooltip/Text");
    Ref<Animator> tooltipAnimator = InScene("Tooltip");
    Ref<SceneObject> handIndicator = Maybe("Hand");

    std::function<void(DaviActivity&)> OnTooltipInteraction;
    std::string ownSprite_;
    bool isActivityUnlocked = false, isActivityAvailable = true;
    Running closeTooltipCoroutine;
};
