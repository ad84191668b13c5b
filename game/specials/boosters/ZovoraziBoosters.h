#pragma once

#include <array>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/rewards/TimedPeriod.h"
#include "game/specials/boosters/Booster.h"

class Text;

// The choice of boosters before a level, and the timed periods as the player sees them. One stands on the home screen and one in
// each level. Any number of rows (Boosters/Row) show the choice.
class ZovoraziBoosters : public Component {
public:
    static inline Ref<ZovoraziBoosters> Instance;

    // ---- The choice: ZovoraziBoosters.Choice.cpp ----

    static inline Event<> Changed;  // for the slots
    Ref<SceneObject> BoostersGroup = Maybe("BoostersGroup");

    void SetData();
    void CheckTutorial();
    void OnBoosterSelect(Boosters boosters, bool IsNeedSound);
    void DeselectNonInfiniteBoosters();
    static bool IsAnyBoosterSelected();

    bool IsSuggested(Boosters kind) const { return isSuggested_[static_cast<int>(kind)]; }
    void DisableBoosterSuggestionIfOpen();
    bool IsCrumpledTutorialShown() const { return isCrumpledTutorialShown_; }

    // ---- Timed periods: ZovoraziBoosters.cpp. Whoever gives seconds calls TimedPeriod::Grant. ----

    void CheckTimerEvents();  // takes up all six when a scene starts
    void CheckFreePeriods();
    void StartNoAdsTimer() { TimedPeriod::NoAds.Resume(); }
    void StartInfiniteLivesRewardTimer();

    static bool IsAnyBoosterTimerOn();  // lives and no ads don't count
    static bool IsAnyInfiniteRewardTimerOn();
    static bool IsInfiniteLivesTimerOn() { return TimedPeriod::Lives.IsOn(); }
    static int RemainingInfinteLifeTime() { return TimedPeriod::Lives.SecondsLeft(); }

    // Around the home screen's play button (Boosters/PlayButtonTimer)
    Ref<SceneObject> InfiniteBoosterTimerUI = Maybe("InfiniteBoosterTimerUI"), InfiniteBoosterIcon = Maybe("InfiniteBoosterIcon");
    Ref<Text> InfiniteBoosterTimerUIText = Maybe("InfiniteBoosterTimerUI/Time");
    Ref<SceneObject> TwoXRewardsTimerEffects = Maybe("TwoXRewardsTimerEffects");
    Ref<SceneObject> TwoXRewardsIndicator = Maybe("TwoXRewardsIndicator");
    void Enable2xEffects();
    void Disable2xEffects();

    // The first period of the dice and of the slicer is a gift, which the home screen's queue brings.
    void OpenDiceUnlockRewardPopup();
    void OpenSlicerUnlockRewardPopup();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;

    void OnResumed(const TimedPeriod& period);
    void OnLanded(const struct Reward& reward);
    void OnEnded(const TimedPeriod& period);
    void TimeHandle();
    void CheckTimerOnPlayButton();
    void ShowLivesTimerUI();
    Task<> ReportBalances();

    void CheckData();
    static void CheckInfiniteTime();
    void Toggle(const Booster& booster);
    void EnableBoosterSuggestionIfAvailable(const Booster& booster);
    void ShowCrumpledTutorial();
    void CloseCrumpledTutorial();

    std::array<bool, 3> isSuggested_{};
    bool isCrumpledTutorialShown_ = false;
};
