#pragma once

#include "engine/scene/Component.h"
#include "game/events/monthlypass/MonthlyPassRules.h"

class Animator;
class DooberIcon;
class HomeIcon;
class Image;
class Text;

// The pass at the edge of the home screen: a gem in a ring that fills toward the next milestone. It turns green when one is
// reached, and becomes a vault when the bank is full.
class MonthlyPassIcon : public Component {
public:
    void Show(Shared<MonthlyPassEvent> pass);
    void SetTheme();  // the current one
    void Hide();

    // With the flag it stays at rest while a won level's gems are still to come.
    void UpdateEventUI(bool shouldCheckForLevelData);
    void UpdateEventIconState(bool shouldCheckForLevelData);
    void UpdateEventIconProgress(bool shouldAnimate);
    void UpdateEventIconBadge();
    void ShowDashboardVault();  // if the bank is full

    Task<> ShowGems(MonthlyPassRules::GemProgress progress);

    Ref<Text> EventTimerText = InScene("Button/Pill/Text");

private:
    void OnCreate() override;
    void OnEnable() override;
    Task<> RestoreState();
    Task<> GemDooberAnim(int gemCount, bool areDoubled);
    void FillRing(float fill, bool shouldAnimate);
    void PlayGem(bool isOpen);
    bool HasSeenAllProgress() const;

    Ref<HomeIcon> Button = InScene("Button");
    Ref<Animator> GemAnimator = InScene("Button");
    Ref<DooberIcon> Doobers = InScene("MonthlyPassIcon");
    Ref<Image> IconHolder = InScene("Button/Frame"), IconHolderBase = InScene("Button/Pill"),
               RingFill = InScene("Button/Ring/Fill");
    Ref<SceneObject> EventIconGem = InScene("Gem"), EventIconVault = InScene("Vault");
    Ref<SceneObject> GreenBG = InScene("GreenBG"), GreenLightBeam = InScene("GreenLightBeam");
    Ref<SceneObject> EventIconBadgeWithExclamation = InScene("Exclamation");
    Setting<std::string> IconBase{"IconBase"}, IconBaseHolder{"IconBaseHolder"};  // in place of the theme's, around a full bank

    Shared<MonthlyPassEvent> pass_;
};
