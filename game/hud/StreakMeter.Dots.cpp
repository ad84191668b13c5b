#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/data/DateTime.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/cards/ThemeManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/StreakMeter.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"

namespace States = Constants::StreakAnimations;

static constexpr int Full = StreakMeter::Streak_Reward_At;
static_assert(std::size(States::MatchAnimations) == Full + 1);

// The state for a run of that length; there are none beyond a full meter.
template <size_t Count>
static const char* At(const char* const (&states)[Count], int streak) {
    if (streak < 0 || streak >= int(Count)) throw std::out_of_range(fmt::format("A streak of {}", streak));
    return states[streak];
}

void StreakMeter::PlayStreakState(const std::string& state) {
    currentRunningStreakAnimation = state;
    currentRunningStreakAnimator = StreakAnimator;
    if (!state.empty()) StreakAnimator->Play(state, 0);
}

// The dots show the last cards that were played.
void StreakMeter::ShowStreakIcons(int count) {
    for (int i = 0; i < count; i++)
        StreakDots[i]->SetSprite(ThemeManager::Instance->GetStreakCardIcon(StreakIconIndex[StreakIconIndex.Count() - count + i]));
    NoteRun(count);
}

// An interrupted level goes on with the last cards that were played.
void StreakMeter::NoteRun(int count) const {
    GameStateManager::ResetStreakItems();
    for (int i = StreakIconIndex.Count() - count; i < StreakIconIndex.Count(); i++)
        GameStateManager::AddStreakItem(StreakIconIndex[i]);
}

void StreakMeter::Update_Streak(StreakEvent event) try {
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) return;
    int streak = std::min(Streak, Full);  // more begin the next run
    switch (event) {
        case StreakEvent::Match:
            if (streak == 0) {
                if (GetPendingStreak() > 0) GameStateManager::AddStreakItem(LastStreakIcon());
                return;
            }
            StreakDots[streak - 1]->SetSprite(ThemeManager::Instance->GetStreakCardIcon(LastStreakIcon()));
            GameStateManager::AddStreakItem(LastStreakIcon());
            // While the full meter celebrates, cards are only noted.
            if (!currentStreakLongAnimation.empty()) break;
            PlayStreakState(At(States::MatchAnimations, streak));
            if (streak == Full) {
                isStreakIconAnimationRunning = true;
                currentStreakLongAnimation = States::MatchAnimations[Full];
                Run(CheckStreakAnimationCompletion(true));
                GameStateManager::ResetStreakItems();
            }
            break;
        case StreakEvent::Break:
            NoteRun(std::max(Streak - Full, 0) + pendingExtraStreaks);  // those still begin the next run
            PlayStreakState(At(States::BreakAnimations, oldStreakValue));
            streak = 0;
            break;
        case StreakEvent::Undo:
            if (oldStreakValue > streak) {
                PlayStreakState(At(States::UndoAnimations, oldStreakValue));
                for (int dot = oldStreakValue; dot > streak; dot--) GameStateManager::RemoveStreakItem();
            } else if (oldStreakValue < streak) {
                ShowStreakIcons(streak);
                PlayStreakState(At(States::UndoBreakAnimations, streak));
            }
            break;
        case StreakEvent::New: break;
    }
    oldStreakValue = streak;
} catch (...) {
    AnalyticsSDK::LogException("Update_streak");
}

// ---- A full meter: it celebrates, its reward leaves, and the next one takes its place ----

Task<> StreakMeter::CheckStreakAnimationCompletion(bool shouldComplete) {
    co_await NextFrame();
    while (currentRunningStreakAnimator && currentRunningStreakAnimator->IsPlaying()) co_await NextFrame();
    // The next reward waits for the one that is still under way: where two meet, the second is lost. So does a run that only the
    // next card will complete.
    const auto wouldMeet = [this] {
        return currentStreakLongAnimation == States::NewRewardAnim && StreakRewardManager::Instance->isStreakAnimRunning();
    };
    while (wouldMeet()) co_await NextFrame();
    if (shouldComplete) OnStreakAnimationComplete();
}

void StreakMeter::PlayFullStreakAnim() {
    PlayStreakState(States::FullStreakAnim);
    currentStreakLongAnimation = States::FullStreakAnim;
    Run(CheckStreakAnimationCompletion(true));
}

Task<> StreakMeter::PlayNewRewardAnimation() {
    co_await Seconds(0.1);
    StreakRewardManager& rewards = *StreakRewardManager::Instance;
    streakRewardImage->SetSprite(rewards.Next_Reward->Get<StreakReward>()->Icon);
    PlayStreakState(States::NewRewardAnim);
    currentStreakLongAnimation = States::NewRewardAnim;
    Run(CheckStreakAnimationCompletion(true));
    rewards.GetNewReward();
}

void StreakMeter::OnStreakAnimationComplete() {
    std::string step = "c1";
    try {
        if (currentStreakLongAnimation == States::MatchAnimations[Full]) {
            step = "c2";
            PlayFullStreakAnim();
        } else if (currentStreakLongAnimation == States::FullStreakAnim) {
            step = "c3";
            Run(PlayNewRewardAnimation());
        } else if (currentStreakLongAnimation == States::NewRewardAnim) {
            step = "c4";
            currentStreakLongAnimation.clear();
            isStreakIconAnimationRunning = false;
            Streak += pendingExtraStreaks;
            ResetPendingStreak();
            step = "c5_1";
            if (Streak >= Full) return FillAgain();
            if (Streak < 1) return;
            step = fmt::format("c5_2-{}-{}", Streak, StreakDots.Count());
            ShowStreakIcons(Streak);
            step = "c6_1";
            step = fmt::format("c6_2-{}-{}", Streak, std::size(States::MatchAnimations));
            const char* state = At(States::MatchAnimations, Streak);
            step = "c7";
            PlayStreakState(state);
            oldStreakValue = Streak;
        }
    } catch (const std::exception& problem) {
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                       {.kingdom = "GameUIManager.OnStreakAnimationComplete",
                                        .phylum = "Exception",
                                        .analyticsClass = problem.what(),
                                        .order = step,
                                        .family = AnalyticsSDK::NowText()});
        isStreakIconAnimationRunning = false;
    }
}

// The player was so quick that the meter is full again: that run gets its reward too, and what is beyond it begins the next.
void StreakMeter::FillAgain() {
    const GameStateManager::Clone before;  // that run and its reward, or neither
    const int beyond = Streak - Full;
    Streak = Full;
    ShowStreakIcons(Full);
    StreakUpdateAnim(nullptr);
    pendingExtraStreaks = beyond;
    NoteRun(beyond);
}

// Dots side by side, for a meter without dots of its own.
void StreakMeter::LoadStreakImgs(int count) {
    while (Streak_Imgs.Count() < count) {
        const Ref<SceneObject> dot = SceneObject::Clone(*Streak_Template, Streak_Parent);
        dot->SetPosition({25.0f * Streak_Imgs.Count(), 0, 0});
        Streak_Imgs.Add(dot);
    }
}

void StreakMeter::setStreakDotEnable() {
    for (int i = 0; i < std::min(StreakDots.Count(), StreakDotCardAnimImage.Count()); ++i)
        StreakDotCardAnimImage[i]->SetSprite(StreakDots[i]->Sprite());
}

// An interrupted level goes on with the run it had.
void StreakMeter::ResumeStreak(StreakInfo saved) {
    // The reward of a meter that was full again, before it had given the last one, comes with the next card.
    saved.ItemCount = std::min(saved.ItemCount, Streak_Reward_At - 1);
    oldStreakValue = Streak = Streak_Total = saved.ItemCount;
    PlayingScore::SetStreakCount(saved.ItemCount);
    for (int i = 0; i < saved.ItemCount; i++) {
        const int icon = saved.GetItem(i);
        if (StreakDots.Count() > i) StreakDots[i]->SetSprite(ThemeManager::Instance->GetStreakCardIcon(icon));
        GameStateManager::AddStreakItem(icon);
        AddToStreakIconIndex(icon);
        if (StreakAnimator) StreakAnimator->Play(States::MatchAnimations[i + 1]);
    }
    GameStateManager::SetStreak(saved);
}
