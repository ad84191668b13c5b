#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/ads/AdPlacement.h"

class Image;
class Text;
class ToastAppear;
class W2EContinuationHandler;

// What a watch-ad button gives, and how many more ads the player may watch. It stands on Ads/WatchButton.
class W2EAdCappingBadge : public Component {
public:
    Ref<W2EContinuationHandler> ContinuationHandler = InScene("Waiting");

    void SetText(const std::string& text);  // the reward
    void RefreshUI();
    void ShowRetryToast();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void SetButtonEnabled(bool isEnabled);
    void HandleAdBlocked(AdPlacement blocked);
    static std::string BuildCappingToastMessage();
    Task<> Withdraw();

    Setting<AdPlacement> placement{"placement"};
    Ref<Text> countText = InScene("AdsLeft"), rewardText = InScene("RewardText");
    Ref<SceneObject> inventoryLeftContainer = InScene("Allowance");
    Ref<Image> inventoryFill = InScene("AllowanceFill");
    Ref<ToastAppear> toast = InScene("AdToast");
    Ref<SceneObject> adButtonObject = Maybe("adButtonObject");  // leaves together with the button
};
