/*
 * Moves the dog along a list of points and plays the turn animations at the right moment of each
 * step. StartWalking checks its input, ends the idle loop and any earlier walk, and runs Walk,
 * which takes the steps one by one and finishes with the visit to the kennel. A skip request ends
 * the steps early but not that visit. Bad input, an error or a skip still leads to onComplete, on
 * which the caller depends.
 */
#include "game/specials/davi/DogWalker.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/AnimatorActionLooper.h"
#include "game/specials/davi/PathWaypoints.h"

COMPONENT(DogWalker);

using PathWaypoints::GetTransition;

// Keeps durations above zero: TakeStep divides by one, and a jump pause longer than the whole move
// to the start would make another negative.
static float AtLeastAMoment(float seconds) { return std::max(seconds, 0.01f); }

void DogWalker::StartIdleAnimation() {
    // Ends the loop in idle_ first, so that a repeated call doesn't leave two of them driving one
    // animator.
    StopIdleAnimation();
    idle_ =
        AnimatorActionLooper::StartActionTriggerLoop(this, animator, "P-Davi_Run_Sitting_Idle-2", "P-Davi_Run_Sitting_Idle-3", 8);
}

void DogWalker::StopIdleAnimation() { AnimatorActionLooper::StopActionTriggerLoop(this, idle_); }

// ---- Where he turns ----

bool DogWalker::IsCornerStep(const Dirs& dirs, int step) { return dirs.Has(step + 1) && dirs[step] != dirs[step + 1]; }

// True for a step with a corner at both ends: in NORTH, EAST, NORTH it is step 1.
bool DogWalker::IsDoubleTurnStep(const Dirs& dirs, int step) {
    return step > 0 && IsCornerStep(dirs, step - 1) && IsCornerStep(dirs, step);
}

List<DogWalker::TransitionEvent> DogWalker::BuildTransitionSchedule(const Dirs& dirs, float offsetSteps) {
    List<TransitionEvent> schedule;
    for (int step = 0; step < dirs.Count(); step++) {
        if (!IsCornerStep(dirs, step)) continue;
        // A turn is due at the end of its step, less the offset. For step 2 and an offset of 0.25
        // that is 2.75, so step 2 at 0.75; with no offset it is 3, the very start of step 3. A
        // negative offset counts as zero, and a turn can't come before the walk begins.
        const float at = std::max(step + 1 - std::max(offsetSteps, 0.f), 0.f);
        schedule.Add({int(at), at - int(at), GetTransition(dirs[step], dirs[step + 1])});
    }
    return schedule;
}

// A step between two corners gets both turns, each at its own set time. TakeStep plays them in
// list order, so the first time shouldn't be later than the second. Other steps take their share
// of the whole schedule.
List<DogWalker::TransitionEvent> DogWalker::TurnsOf(const Dirs& dirs, int step) const {
    if (IsDoubleTurnStep(dirs, step))
        return {{step, firstTurnFireT, GetTransition(dirs[step - 1], dirs[step])},
                {step, secondTurnFireT, GetTransition(dirs[step], dirs[step + 1])}};
    List<TransitionEvent> turns = BuildTransitionSchedule(dirs, transitionOffsetSteps);
    turns.RemoveWhere([step](const TransitionEvent& turn) { return turn.stepIndex != step; });
    return turns;
}

// ---- The way home ----

void DogWalker::StartWalking(Points waypoints, Dirs stepDirs, std::function<void()> onComplete) {
    skipRequested = false;
    if (!actor) actor = Object();
    // Nine points need eight directions. An empty list of points fails as well, since no count
    // equals -1, so Walk can rely on a first and a last point.
    const char* fault = !animator || !animator->IsOn()              ? "The dog has no running animator."
                        : stepDirs.Count() != waypoints.Count() - 1 ? "stepDirs must have exactly (waypoints.Count - 1) entries."
                                                                    : nullptr;
    if (fault) {
        Log::Error("{}", fault);
        return onComplete();  // the level's end waits for it
    }
    StopIdleAnimation();
    StopWalking();
    animator->Play("P-Davi_Run_Idel-Right_Jump");
    // Walk takes the lists by value and so owns them while it is suspended, long after the
    // caller's are gone.
    walk_ = Run(Walk(std::move(waypoints), std::move(stepDirs), std::move(onComplete)));
    AudioManager::Instance->Play_DogWalkClip();
}

void DogWalker::StopWalking() {
    if (!walk_) return;
    walk_.Stop();
    // The movement awaited by the walk is stopped separately, or it could go on pulling the dog
    // along. A walk stopped here doesn't reach its onComplete.
    Stop(actor);
    AudioManager::Instance->Stop_DogWalkClip();
}

Task<> DogWalker::Walk(Points points, Dirs dirs, std::function<void()> onComplete) {
    try {
        co_await Seconds(jumpAnticipationSeconds);
        // The pause is part of the time to the start: 0.8 seconds with a pause of 0.3 leaves 0.5
        // for the move.
        co_await MoveTo(actor, points.front(), AtLeastAMoment(moveToStartSeconds - jumpAnticipationSeconds), Ease::Linear);
        for (int step = 0; step < dirs.Count() && !skipRequested; step++)
            co_await TakeStep(points[step], points[step + 1], IsCornerStep(dirs, step) ? cornerSecondsPerStone : secondsPerStone,
                              TurnsOf(dirs, step));
        // The third point from the end is the last stone, as the final two lie inside the kennel:
        // index 6 of nine. Shorter lists fall back to the first point.
        co_await VisitKennel(points.back(), points[std::max(points.Count() - 3, 0)]);
    } catch (...) {
        AnalyticsSDK::LogException("DogWalker.Walk");
    }
    onComplete();
}

Task<> DogWalker::TakeStep(Vector2 from, Vector2 to, float seconds, List<TransitionEvent> turns) {
    int next = 0;
    for (float part = 0; part < 1 && !skipRequested;) {
        // The cap makes the step end exactly on its target, whatever the frame rate.
        part = std::min(part + float(Clock::Delta()) / AtLeastAMoment(seconds), 1.f);
        // A loop, not a single test, so that a long frame which passes two turns plays both in
        // order.
        for (; turns.Has(next) && turns[next].triggerT <= part; next++) animator->Play(turns[next].stateName);
        actor->SetPosition(from + (to - from) * part);
        co_await NextFrame();
    }
}

// Sets the dog's position outright, so it works equally well after a skip that left him halfway.
// The clip is stopped here because skipped steps don't do it, and the last pause holds back
// onComplete for a moment.
Task<> DogWalker::VisitKennel(Vector2 door, Vector2 lastStone) {
    AudioManager::Instance->Stop_DogWalkClip();
    animator->Play("P-Davi_Run_Sitting_Idle-1");
    actor->SetPosition(door + Vector2{18, 0});
    co_await Seconds(1);
    animator->Play("P-Davi_Left-Kennel-out");
    actor->SetPosition(door);
    co_await MoveTo(actor, lastStone, AtLeastAMoment(setToEndSeconds), Ease::Linear);
    co_await Seconds(0.75);
}
