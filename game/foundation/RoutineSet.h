#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"

// Tasks that run side by side, such as the progress animations of several events after a level, with something to do when the
// last is over. A task whose object is destroyed counts as over.
class RoutineSet {
public:
    explicit RoutineSet(Ref<Component> owner) : _owner(std::move(owner)) {}

    RoutineSet(const RoutineSet&) = delete;
    ~RoutineSet() { Stop(); }

    int Count() const { return static_cast<int>(_routines.size()); }
    void Add(Task<> routine) { _routines.push_back(std::move(routine)); }

    // The first begins at once, all others together after the delay. Without any, `onComplete` is never called. It can be
    // awaited.
    Running Start(float delayBetweenRoutines, std::function<void()> onComplete = nullptr);
    // Ends what still runs; `onComplete` isn't called any more.
    void Stop() { _running.Stop(); }

private:
    Ref<Component> _owner;
    std::vector<Task<>> _routines;
    Running _running;
};
