#pragma once

#include <functional>

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/scene/Component.h"

class AffectionNodeUI;
class ProgressBar;

// LevelPopup: a paw bobs over the next day. LoopBackPopup: the bar slides back, again and again. PostLevelPopup: hearts fly into
// the day that was just won.
ENUM(AffectionMeterType, LevelPopup, LoopBackPopup, PostLevelPopup)

// The streak of the daily puzzle as a track of five days, with its safe points. It sets itself up whenever it is shown.
class AffectionMeterController : public Component {
public:
    static constexpr int NodeCount = 5;

    void Initialize();
    void UpdateMeter();
    void OnLevelCompleted();
    void UpdateSliderStatic(int level);
    void HeartAnimationSync(Ref<SceneObject> start, std::function<void()> onComplete);

    int GetTargetNodeIndex(int level) const;
    static int GetEndNodeIndex(int level);
    bool IsCheckpoint(int level) const { return checkpointLevels.Contains(level); }

    void StartLoopAnimation();
    void StopLoopAnimation() { loop_.Stop(); }
    void SetUpcomingNodeIndicator(bool isShown);
    void PlayLoopBackAnimations();
    void PlayPostFillAnimations();

private:
    void OnEnable() override { Initialize(); }

    Ref<AffectionNodeUI> NodeOf(int level) const;
    List<float> Thresholds() const;
    void SetLoopBounds(int level);
    Task<> Wait(float seconds) const;
    Task<> Over(float seconds, std::function<void(float)> each) const;

    Task<> LoopBack();
    void PrepareHeartSyncedFill();
    Task<> SendHearts(Vector3 from, std::function<void()> onComplete);
    Task<> FlyHeart(int index, Vector3 from);
    Task<> SyncedFill();

    Setting<AffectionMeterType> meterType{"meterType"};
    Refs<AffectionNodeUI> nodes = InScene("nodes/*");
    Ref<ProgressBar> levelProgressSlider = InScene("levelProgressSlider");
    Setting<List<float>> levelFillThresholds{"levelFillThresholds"};  // at which the bar reaches the first four days
    Setting<float> loopDurationSeconds{"loopDurationSeconds", 2}, loopCycleDelay{"loopCycleDelay", 1};
    Setting<bool> useUnscaledTime{"useUnscaledTime", true};

    Ref<SceneObject> endPointTransform = Maybe("endPointTransform");  // a marker that moves while the bar fills
    Ref<SceneObject> Headertext = Maybe("Headertext"), Subtext = Maybe("Subtext");
    Refs<SceneObject> heartObjects = Maybe("heartObjects/*");
    Setting<float> heartTravelDuration{"heartTravelDuration", 0.8f}, heartStaggerDelay{"heartStaggerDelay", 0.12f};
    Setting<float> heartArcHeight{"heartArcHeight", 200};
    Setting<float> heartStartScale{"heartStartScale", 1}, heartMidScale{"heartMidScale", 1.5f};
    Setting<float> heartEndScale{"heartEndScale", 1.3f};

    int currentlevelnum = 0;  // the streak
    List<int> checkpointLevels;
    float loopMinFill = 0, loopMaxFill = 0;
    List<Vector3> heartOriginalScales;
    Running loop_;
};
