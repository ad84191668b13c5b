#pragma once

#include "engine/scene/Component.h"
#include "game/events/Milestone.h"

class Button;
class Image;
class Payment;
class Text;

// Rewards of the sky dash in three rows, and the button that claims them: those of one pillar, or all that a run has left. It
// only shows; who opens it pays.
class SkyDashRewardScreen : public Component {
public:
    void ShowRewardPopup(const List<Milestone>& rewards);
    void SetTitle(const std::string& words);
    Task<> WaitForClaim();
    void OnClaimButtonClick();

    // The popup goes and its rewards stay; after the pause they fly to their counters. Ends when all have arrived.
    Task<> AnimateRewards(Payment paid, double pause, std::function<void()> onLastStarted = nullptr);
    void Close();  // however far it has come

    Ref<SceneObject> SkyDashRewardPopup = InScene("Popup");
    Ref<SceneObject> EnvelopePanel = InScene("Envelopes"), ItemPanel = InScene("Items"), TimedPanel = InScene("Timed");

private:
    static void InitializeSkyDashRewardsPool();
    void AddCell(const Milestone& reward);
    void ClearPreviousRewards();

    Ref<SceneObject> Rows = InScene("Rows"), Shelf = InScene("Shelf");  // the shelf holds the rows while the popup is open
    Ref<Image> Sky = InScene("Sky");
    Refs<Image> Clouds = InScene("Cloud");
    Ref<SceneObject> Overlay = InScene("Overlay");
    Ref<Text> Title = InScene("Title");
    Ref<Button> ClaimButton = InScene("ClaimBtn");
    Setting<bool> coversHUD_{"CoversHUD"};  // another screen lies between it and the counters
};
