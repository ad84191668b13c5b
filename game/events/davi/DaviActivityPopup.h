#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "game/screens/Animating.h"

class Animator;
class DaviActivity;
class Text;

// The dog's yard. Awake, he jumps out of his kennel and can be fed, for which he brings coins; asleep, it shows for how long.
class DaviActivityPopup : public Component {
public:
    void OnCoolDownComplete();
    void OnCollectClick();
    void OnCloseClick();
    void OpenHowToPlay();
    void CloseDaviHowToPlay();

private:
    static constexpr float INACTIVITY_DELAY = 5, HAND_INDICATOR_DURATION = 4;

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void SetupTimer();
    void SetupButtons();
    void SetupActivities();
    void SetupDog();
    void SetHarvestTime(std::string text);

    void PerformDogActivity(const std::string& animation);
    Task<> WaitForAnim(std::string animation);
    Task<> ShowActivityCompletionReward();

    void OnTooltipInteraction(DaviActivity& activity);
    void CloseOpenTooltip();

    void ShowNextHandIndicator();
    void HideAllHandIndicators();
    void ResetHandIndicatorState();

    Refs<DaviActivity> activities = InScene("Activities/*");
    Ref<Animator> dogAnimator = InScene("DogParent");
    Ref<SceneObject> dogParent = InScene("DogParent"), dogSleepingParticles = InScene("Sleeper");
    Ref<SceneObject> infoButton = InScene("InfoBtn"), closeButton = InScene("CloseBtn"), collectButton = InScene("CollectButton");
    Ref<SceneObject> coinBag = InScene("CoinBag"), timerObject = InScene("SleepTimer");
    Ref<Text> coinsAmountText = InScene("CoinsAmount"), timerText = InScene("SleepTimer/Time");

    Ref<SceneObject> DaviHowToPlayPopup;
    Ref<DaviActivity> lastInteractedActivity;
    bool isCooldownTimerRunning = false, isHandIndicatorVisible = false, isHandIndicatorDisabled = false;
    float inactivityTimer = 0, handIndicatorDisplayTimer = 0;
    int lastHandIndicatorIndex = -1;
    Running idleCoroutine;
    std::optional<Animating> isEating_;  // until he brings the coins, which keep the game busy themselves
};
