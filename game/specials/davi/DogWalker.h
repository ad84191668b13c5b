#pragma once

#include <functional>
#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Animator;

// The dog on the puzzle's path. He waits at its start; once it is free he runs home, sits in his kennel, and comes out again.
class DogWalker : public Component {
public:
    using Points = List<Vector2>;
    using Dirs = List<std::string>;

    struct TransitionEvent {
        int stepIndex;
        float triggerT;  // how far into that step
        std::string stateName;
    };

    void StartIdleAnimation();
    void StopIdleAnimation();

    // One direction for each step between two points. A walk that makes no sense is over at once.
    void StartWalking(Points waypoints, Dirs stepDirs, std::function<void()> onComplete);
    void SkipWalk() { skipRequested = true; }
    void StopWalking();  // without the completion
    bool IsWalking() const { return bool(walk_); }

    static bool IsCornerStep(const Dirs& dirs, int step);
    static bool IsDoubleTurnStep(const Dirs& dirs, int step);
    static List<TransitionEvent> BuildTransitionSchedule(const Dirs& dirs, float offsetSteps);

private:
    Task<> Walk(Points points, Dirs dirs, std::function<void()> onComplete);
    Task<> TakeStep(Vector2 from, Vector2 to, float seconds, List<TransitionEvent> turns);
    List<TransitionEvent> TurnsOf(const Dirs& dirs, int step) const;
    Task<> VisitKennel(Vector2 door, Vector2 lastStone);

    Ref<SceneObject> actor = Maybe("actor");  // the dog's own object, unless there is one
    Ref<Animator> animator = InScene("dogAnim");
    Setting<float> secondsPerStone{"secondsPerStone", 0.25f}, cornerSecondsPerStone{"cornerSecondsPerStone", 0.133f};
    Setting<float> firstTurnFireT{"firstTurnFireT", 0.1f}, secondTurnFireT{"secondTurnFireT", 0.75f};
    Setting<float> moveToStartSeconds{"moveToStartSeconds", 1}, jumpAnticipationSeconds{"jumpAnticipationSeconds", 0.115f};
    Setting<float> setToEndSeconds{"setToEndSeconds", 0.5f};
    Setting<float> transitionOffsetSteps{"transitionOffsetSteps", 1};  // so much earlier he begins to turn

    Running walk_, idle_;
    bool skipRequested = false;
};
