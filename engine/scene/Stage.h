#pragma once

#include <functional>
#include <limits>

#include "engine/scene/SceneObject.h"

// All that lives: the scene that is shown and what is kept across scenes, and the calls that each frame makes on them.
class Stage {
public:
    static SceneObject& Scene();  // new objects stand here
    static SceneObject& Kept();   // survives a change of scene
    static SceneObject& Shelf();  // loaded templates: outside any scene, so nothing here comes to life
    static void ClearScene();     // destroys all that stands in the scene
    static void ClearAll();

    // The parts of a frame, in their order; the frame loop calls them. Each begins with OnStart for those that are new.
    static void FixedStep();
    static void Frame();
    static void LateFrame();
    static void FreeDestroyed(int most = std::numeric_limits<int>::max());  // objects: a whole scene would take too long

    static void Pause(bool paused);
    static void Quit();

    // Grows whenever an object or a component comes or goes, or takes another place in the tree.
    static long Changes() { return changes; }

    // Calls something on a component and reports what it throws under the component's name.
    template <class Call>
    static void Guard(Component& component, const char* what, Call call);

private:
    friend class SceneObject;
    friend class Component;
    static SceneObject& NewRoot(const char* name, bool isInScene);
    static void StartNew();
    static void Enlist(Component& component);
    static void Strike(Component& component);
    static void ReportFailure(Component& component, const char* what);

    static inline long changes = 0;
};

template <class Call>
void Stage::Guard(Component& component, const char* what, Call call) {
    try {
        call();
    } catch (...) {
        ReportFailure(component, what);
    }
}
