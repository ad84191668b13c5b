#include "game/foundation/RoutineSet.h"

#include "game/analytics/AnalyticsSDK.h"

static Task<> RunOne(Task<> routine, float delay) try {
    if (delay > 0) co_await Seconds(delay);
    co_await std::move(routine);
} catch (const MissingReference&) {
    // Its object is gone, and nobody is left who could see the rest.
} catch (...) {
    AnalyticsSDK::LogException("RoutineSet.Start");
}

static Task<> RunAll(std::vector<Task<>> routines, float delay, std::function<void()> onComplete) {
    std::vector<Task<>> all;
    for (Task<>& routine : routines) all.push_back(RunOne(std::move(routine), all.empty() ? 0 : delay));
    co_await All(std::move(all));
    if (onComplete) onComplete();
}

Running RoutineSet::Start(float delayBetweenRoutines, std::function<void()> onComplete) {
    if (!_routines.empty()) _running = _owner->Run(RunAll(std::move(_routines), delayBetweenRoutines, std::move(onComplete)));
    _routines.clear();
    return _running;
}
