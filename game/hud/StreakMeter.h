#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/hud/StreakEvent.h"
#include "game/match/Unrest.h"

class Animator;
class Card;
class FadeGroup;
class Image;
struct StreakInfo;

// The streak meter: cards played in a row fill its dots, a draw empties it, and a full one gives its reward and begins anew.
class StreakMeter : public Component {
public:
    static inline Ref<StreakMeter> Instance;

    // ---- The run: StreakMeter.cpp ----

    static constexpr int Streak_Reward_At = 5;  // a full meter: it has so many dots
    int Streak = 0;                             // cards played in a row, as the meter shows them
    int pendingExtraStreaks = 0;                // played while the full meter celebrates; they begin the next run
    int Streak_Total = 0;                       // full meters in this attempt
    // A full meter must have given its reward, and moved the next one up, before it can have it back.
    Unrest::Phase isStreakIconAnimationRunning{"isStreakIconAnimationRunning", Unrest::Undo};

    int GetCurrentStreak() const { return (Streak + pendingExtraStreaks) % Streak_Reward_At; }
    int GetPendingStreak() const { return pendingExtraStreaks; }
    void ResetPendingStreak() { pendingExtraStreaks = 0; }
    bool IsFullAgain() const;  // a quick run has filled it once more while it still celebrates

    void OnCardMatchStreakUpdate(Ref<Card> card);  // a played card counts, and those under it turn up
    void StreakUpdateAnim(std::function<void()> action);
    void Check_Streak(std::function<void()> action);  // the action is the rest of the move
    void resetStreak();
    void BreakStreak();  // by a draw
    void ResumeStreak(StreakInfo saved);

    // ---- The cards of the run ----

    List<int> StreakIconIndex;      // of every card played in this level; the last ones are the run's
    List<std::string> StreakCards;  // the codes of the run's cards
    void AddToStreakIconIndex(int icon) { StreakIconIndex.Add(icon); }
    void AddToStreakCards(Ref<Card> card);
    int LastStreakIcon() const { return StreakIconIndex.back(); }
    void RemoveLastStreakIcon();
    void RemoveLastStreakCard();
    void ClearStreakCard() { StreakCards.clear(); }
    std::optional<std::string> GetStreakCode() const;  // "3_H7:5_C8", nothing while the run is empty

    // ---- What is seen of it: StreakMeter.Dots.cpp ----

    Ref<FadeGroup> Streaks = Maybe("Streaks");  // all of it
    Ref<Animator> StreakAnimator = Maybe("StreakAnimator");
    Refs<Image> StreakDots = Maybe("StreakDots/*");
    Refs<Image> StreakDotCardAnimImage = Maybe("StreakDotCardAnimImage/*");  // copies of the dots, which fly off when it is full
    Ref<Image> streakRewardImage = Maybe("streakRewardImage");
    Ref<SceneObject> StreakRewardParent = Maybe("StreakRewardParent");
    Ref<SceneObject> Streak_Parent = Maybe("Streak_Parent");
    Ref<SceneObject> Streak_Template = Maybe("Streak_Template");
    List<Ref<SceneObject>> Streak_Imgs;

    int oldStreakValue = 0;  // what the meter shows
    std::string currentRunningStreakAnimation, currentStreakLongAnimation;
    Ref<Animator> currentRunningStreakAnimator;

    void Update_Streak(StreakEvent event);
    void setStreakDotEnable();
    void LoadStreakImgs(int count);

private:
    void OnCreate() override { Instance = this; }

    void Update_Streak(Ref<Card> currentCard);
    void UpdateMatchStreak(Ref<Card> cardMatched, bool arePlusCardsUncovered);
    Task<> StartNextStreak();
    void LogStreakBreakEvent() const;

    void PlayStreakState(const std::string& state);
    void ShowStreakIcons(int count);
    void NoteRun(int count) const;
    Task<> CheckStreakAnimationCompletion(bool shouldComplete);
    void OnStreakAnimationComplete();
    void PlayFullStreakAnim();
    Task<> PlayNewRewardAnimation();
    void FillAgain();
};
