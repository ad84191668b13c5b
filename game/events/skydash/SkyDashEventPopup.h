#pragma once

#include <vector>

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class Animator;
class Button;
class Image;
class ProgressBar;
class ScrollView;
class SkyDashEventPopupPillar;
class SkyDashMilestoneIndicator;
class Text;
struct SkyDashEvent;
struct SkyDashEventUserProgress;
struct SkyDashPedalPlan;

// The towers above the clouds. Each time it opens, the dog rides from where the player last saw him to where the wheels have
// brought him, and the pillars that he passes can be claimed. The first time, a flight shows the way instead.
class SkyDashEventPopup : public Component {
public:
    using Pillar = SkyDashEventPopupPillar;

    void Open(Shared<SkyDashEvent> dash);
    void TimerHandler(bool isRunning, const std::string& time);

    void EnableContinueButton();  // the tutorial is over, and the run starts
    void OnContinueButtonClick();
    void EnableCloseButton();
    void OnCloseIconClick();
    void OnInfoIconClick();
    void LogTapToContinueClick() const;

    void OnScollViewClicked();  // closes the open tooltip
    Ref<Pillar> LastPillar() const;

    // ---- For the tutorial's timeline ----
    void FlyToLastPillar(float seconds);
    void ShowFinalReward();
    void FlyBack(float seconds);

private:
    void OnCreate() override;
    void OnDisable() override;
    SkyDashEventUserProgress& Progress() const;
    int PillarCount() const;  // as many as are served

    void Show();
    void SetPopupChangesForXL();
    void LeaveOutSpareTowers();
    void SetPillars();
    void LevelMilestonesSetup();
    Task<> FTUISequence();
    void CloseTooltipIfOpen(Ref<Pillar> pillar);
    bool IsAtRest() const;
    void Hide();
    void LogEventProgressUIViewed() const;
    void LogInfoButtonClick() const;

    // ---- The ride: SkyDashEventPopup.Ride.cpp ----

    // A place on the way: the number of a milestone, and how much of its rope lies behind, from 0 to 100
    struct Place {
        int milestone = 0;
        float percent = 0;
        float BarValue() const { return float(milestone - 1) + percent / 100; }
    };
    Place PlaceOf(int milestone, int wheels) const;
    Vector3 RopePoint(int milestone, int point) const;  // these two on the track
    Vector3 PositionOf(Place place) const;

    Task<> ShowProgress();
    void ResetAreaAndDogPosition();
    void SetDogCharacterPosition(Place place);
    float AreaPositionFor(float dogX) const;
    void SetLastSeenPosition(Place seen);
    Task<> PanAreaToDog(Place from, int toMilestone);
    Task<> ShowEventProgression(float barFrom);
    std::vector<Vector3> PathTo(Place target, bool hasOvershoot) const;
    Task<> PlayDogProgressAnimation(std::vector<Vector3> path, SkyDashPedalPlan plan);

    Task<> AnimateProgressBar(float fromValue, float toValue, double duration, bool isCameraPan, double delay);
    int WheelsAt(float barValue, bool isFinalCount) const;
    void ShowWheelCount(int wheels);
    void SetProgressTooltipObjctVisibility(float barValue);
    void OnMilestoneReached(int currentWhole, bool isCameraPan);

    void PlayIdleLoop();
    Task<> IdleLoop();
    Task<> PlayCelebrateAnimation();
    void PlayDogAnimation(const char* AnimationName);

    Ref<Image> BG = InScene("BG"), HeaderBackground = InScene("Header"), FinalPillar = InScene("FinalPillar");
    Refs<Image> Trees = InScene("Tree"), Clouds = InScene("Cloud");
    Ref<SceneObject> XLHeaderBadge = InScene("XLBadge"), Fireworks = InScene("Fireworks");
    Ref<Text> timerText = InScene("Timer/Time");
    Ref<Animator> timerClockAnimator = InScene("Timer"), FTUIObject = InScene("Tutorial");
    Ref<Button> closeButton = InScene("CloseBtn"), infoButton = InScene("InfoBtn"), continueButton = InScene("ContinueBtn");
    Ref<SceneObject> TooltipCloseButton = InScene("TooltipCloseButton");

    Ref<ScrollView> scrollRect = InScene("Track");
    Ref<SceneObject> AreaContent = InScene("AreaContent"), DogCharacter = InScene("Rider");
    Ref<Animator> DogCharacterAnimator = InScene("Rider"), MainScreenDogSkeleton = InScene("Rider/Davi");
    Refs<Pillar> Pillars = InScene("Pillars/*");
    Ref<ProgressBar> ProgressBar_ = InScene("Bar");
    Refs<SkyDashMilestoneIndicator> MilestoneIndicators = InScene("Stones/*");  // the first stands for the start
    Ref<SceneObject> ProgressTooltipObjct = InScene("WheelCount");
    Ref<Text> ProgressTooltipText = InScene("WheelCount/Wheels");

    Shared<SkyDashEvent> dash_;
    Ref<Pillar> lastViewedTooltipPillar;
    Vector3 DogCharacterInitialPosition, AreaInitialPosition;
    Place dog_;
    Running DogIdleAnimCoroutine, celebration_;
    bool hasBeenShown_ = false, HasCameraPanned = false;
};
