#pragma once

#include "engine/scene/Component.h"

class Text;

// The tutorials of the home screen (Dashboard/Tutorials), and the hand that shows an idle beginner where to play.
class DashboardTutorial : public Component {
public:
    static inline Ref<DashboardTutorial> Instance;

    bool IsTutorialEnable = false;  // one of them is on the screen

    // ---- The first task: DashboardTutorial.cpp ----

    Task<> OnShowTaskButtonTutorial();
    bool IsAskingForTap() const;
    void OnTaskTutorialClose();  // of the button's step
    void OnTaskTutorial();       // points at the first row of the window
    void OnTaskTutorialClosed();
    void GiveUpTaskTutorial();  // the window closes or doesn't come
    Ref<SceneObject> TaskTutorial = InScene("TaskTutorial");
    bool IsFirstTaskBuild = false;           // from its beginning until the stars are spent
    bool IsFirstBuildTaskCompleted = false;  // it is over, or not due

    // ---- Coins, and the entry fee ----

    void OnShowCreditTutorial();
    bool IsCreditTutorialShown() const { return CreditTutorial->IsActiveInScene(); }
    void OnCloseCreditTutorial();                             // the entry fee comes next
    void OnCreditCostTutorial();                              // ends that step
    Ref<SceneObject> HandTutorial = InScene("HandTutorial");  // then points at the play button

    // ---- The dog ----

    void CheckHarvestTutorial() { ShowHarvestTutorial(); }
    void ShowHarvestTutorial();
    void OnHarvestEventTutorialClose();
    void CheckKennelArrivalEvent();
    void onCheckKennelArrivalEventFinish() { IsTutorialEnable = false; }

    // ---- How to play ----

    void OpenHowToPlay();
    void HowToPlayscreenAnim(int index);
    void OnClickPlayButtonInHowToPlaySCreen();

    // ---- The idle hand: DashboardTutorial.Idle.cpp ----

    Ref<SceneObject> PlayButton = InScene("LevelBtn");
    Ref<SceneObject> LevelStartPlayButtonHandTutorial = InScene("LevelStartPlayButtonHandTutorial");
    bool IsLevelPlayButtonTutorial = false;
    void StartTrackingIdleTime();
    void CloseLevelPlayButtonTutorial();
    void ResetLevelStartFTUE();  // hides the hand in the popup before a level
    void OnDashboardAutoEventComplete();

private:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    Task<> ExplainEntryFee();

    static bool IsLevelStartPopupOpen();
    bool IsLevelStartPopupFTUEShowing() const;
    bool ShoudShowPlayFTUE() const;
    bool IsWatchingForIdleness() const;
    bool ShouldResetUserActivity() const;
    void ResetUserActivity();
    Task<> TrackIdleTime();
    void ShowPlayHint();
    void LiftPlayButton(bool isLifted);

    Ref<SceneObject> TaskButtonTutorial = InScene("TaskButtonTutorial"), TaskButton = InScene("TaskBtn");
    Ref<SceneObject> taskHand_ = InScene("TaskTutorial/Pointer"), highlightedTask_;
    Ref<SceneObject> CreditTutorial = InScene("CreditTutorial"), CreditCostTutorial = InScene("CreditCostTutorial");
    Ref<SceneObject> entryFee_ = InScene("LevelStart/LevelRequireCoinText");
    Ref<SceneObject> HarvestEventTutorial = InScene("HarvestEventTutorial"), HarvestIcon = Maybe("HarvestIcon");
    Ref<Text> HarvestEventTutorialText = InScene("HarvestEventTutorial/Words");
    Ref<SceneObject> HowToPlayPopup = InScene("HowToPlayPopup");
    Refs<SceneObject> HowToPlayPopupObjects = InScene("HowToPlaySteps/*");
    Ref<SceneObject> PlayTipFTUE = InScene("PlayTipFTUE"), PlayTipFTUEHand = InScene("PlayTipFTUEHand");

    bool isUserActive = true, isPopupPlayButtonFTUEShown = false, isPlayButtonFTUEShown = false;
    Running idleRoutine;
};
