#pragma once

#include <map>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Animator;
class Text;

// The streak of solved days, on the dog's icon at home: its number, the time left to keep it, and its fall to the last safe point
// when a day is missed. It is there only at home; a level asks IsDaviPuzzleLevel.
class DaviDailyPuzzleController : public Component {
public:
    static inline Ref<DaviDailyPuzzleController> Instance;

    // A puzzle is being prepared, played or finished.
    static bool IsDaviPuzzleLevel() { return isDaviPuzzleLevel_; }
    static void SetIsDaviPuzzleLevel(bool isOne) { isDaviPuzzleLevel_ = isOne; }

    static void ScheduleDaviDailyPuzzleNotifications();  // for tomorrow, morning and evening

    // ---- The streak ----

    void DisableStreakProgress();
    void EnableSadIconState();  // after a failed attempt: shows again and again where the streak would fall
    void DisableSadIconState();
    void EnableStreakBreakState();
    void BreakStreak(int streak);
    void PlayCountdown(Ref<Text> label, int from, int to, float duration, bool loop = false);

    // ---- The time left to keep it ----

    Event<bool, std::string> OnTimerUpdate;  // whether it runs, and its text
    void UpdateStreakTime();
    TimeSpan RemainingTimeSpan() const;
    static std::string RemainingTime(TimeSpan time);
    void SetTimerText(const std::string& text);

private:
    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override;

    void OnTimeUpdate();
    void ShowStreak();
    Task<> LoopSadState();
    void PlaceSadBar(float part);
    Task<> ShowLoss(int before, int after);

    Ref<SceneObject> streakProgress = InScene("streakProgress"), currentPuzzleIcon = InScene("currentPuzzleIcon");
    Ref<Text> currentPuzzleStreakText = InScene("currentPuzzleStreakText"), timerText = InScene("PuzzleTimer/Words");
    Ref<Text> currentPuzzleStreakTextFeedIcon = Maybe("currentPuzzleStreakTextFeedIcon");
    Ref<SceneObject> sadStateIconDog = InScene("sadStateIconDog"), sadStateIconProgress = Maybe("sadStateIconProgress");
    Ref<Animator> streakIconStateAnimator = Maybe("streakProgress");
    Ref<Text> breakPuzzleStreakText = InScene("breakPuzzleStreakText");
    Ref<Text> breakPuzzleStreakAnimText = InScene("breakPuzzleStreakAnimText");

    static inline bool isDaviPuzzleLevel_ = false;
    bool isEventTimerOn = true;
    DateTime streakEndTime, lastPuzzleSolvedTime;
    Running sadStateLoopAnim, lossShow_;
    Tween sadBar_;
    std::map<const Text*, Tween> countTween;
};
