#pragma once

#include <functional>

#include "engine/data/TimeSpan.h"
#include "engine/scene/Component.h"

class NoLivesPopup;
class Text;

// The player's lives, shown as hearts: a lost level costs one, and they grow back one by one. The home screen and the level each
// have a counter of their own.
class LivesFeature : public Component {
public:
    static inline Ref<LivesFeature> Instance;

    // ---- The stock. Saving the record is up to the caller. ----
    static TimeSpan TimeTillRegenTimeForLives();  // first adds those that have grown back
    static void IncrementLives(int IncrementValue);
    static void DecrementLives();
    static void ScheduleNotificationsForLives();
    static void LogLifeExhaustEvent();

    // ---- The counter: LivesFeature.Counter.cpp ----
    void SubscribeTimeUpdateForLives();  // it follows the stock from now on, until that is full
    void OnTimeUpdateForLives();
    void PlayLivesHUDIconEffect();
    void LivesHUDPunchScaleAnimation();
    // Show lives that are in the record already; the counter catches up when they arrive.
    Task<> LivesToHUDBezierAnimation(int LifeIncrementValue, std::function<void()> OnComplete = nullptr);  // at home
    Task<> RefillLivesAnim(std::function<void()> OnComplete = nullptr);                                    // in a level
    bool AreLivesOnTheirWay = false;  // the counter and the popup wait for them

    Ref<SceneObject> LivesHUD = InScene("LivesHUD"), LivesHUDIcon = InScene("LivesHUDIcon");
    Ref<Text> LivesHUDLivesText = InScene("LivesHUDLivesText"), LivesHUDTimerText = InScene("LivesHUDTimerText");
    Ref<SceneObject> LivesHUDInfiniteIconObject = InScene("LivesHUDInfiniteIconObject"),
                     AddLivesIconObject = InScene("AddLivesIconObject");

    // ---- More lives ----
    void OnAddLivesButtonClick();
    void OpenNoLivesPopup();
    Ref<NoLivesPopup> GetOrCreateNoLivesPopup();
    Ref<NoLivesPopup> NoLivesPopup_;  // once it was needed in this scene

private:
    void OnCreate() override { Instance = *this; }
    void OnStart() override;
    void UnsubscribeTimeUpdateForLives();
    void ShowLives();
    void UpdatePopup();
    void OnLivesArrived();
    Task<> LivesHUDIconEffectCoroutine();

    Ref<SceneObject> LivesHUDIconEffect = InScene("LivesHUDIconEffect");
    Ref<SceneObject> LivesIconForDashboardBezierAnim = Maybe("FlyingHeart");
    Ref<SceneObject> LivesIconShadowForDashboardBezierAnim = Maybe("FlyingHeartShadow");
    Ref<Text> LivesIconTextForDashboardBezierAnim = Maybe("FlyingHeartCount");
    Ref<SceneObject> LivesRefillAnimForZovoraziObject = Maybe("RefillEffect");
    bool isTimerSubscribed = false;
};
