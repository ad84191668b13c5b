/*
 * Times the two costs of opening a scene template: building it and cloning it. Each is measured
 * for two templates, and the work between passes, unloading or destroying, is kept out of the time
 * by pausing it. A RealGame lives through each benchmark.
 */
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/content/Templates.h"
#include "engine/scene/SceneObject.h"
#include "tools/levels/workshop/RealGame.h"

// What opens a scene or a popup. The first time its template is built, and each time it is copied: both happen within a frame.
namespace {

int CountOf(const SceneObject& object) {
    // Starts at one for the object itself: a parent with two childless children gives 3.
    int count = 1;
    for (const SceneObject* child : object.Children()) count += CountOf(*child);
    return count;
}

void BuildTemplate(benchmark::State& state, const char* path) {
    RealGame game;
    for (auto _ : state) {
        state.PauseTiming();
        // Without this, Find would meet the template of the pass before and there would be nothing
        // to build.
        Templates::Unload(path);
        state.ResumeTiming();
        Templates::Find(path);
    }
    state.counters["objects"] = CountOf(*Templates::Find(path));
}
BENCHMARK_CAPTURE(BuildTemplate, Home, "Scenes/Dashboard")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BuildTemplate, Level, "Scenes/ZovOrazi")->Unit(benchmark::kMillisecond);

void CopyTemplate(benchmark::State& state, const char* path) {
    RealGame game;
    // Builds the template ahead of the loop, so that the first pass times a copy like the others.
    Templates::Find(path);
    const Ref<SceneObject> shelf = SceneObject::Create("Shelf");
    // Copies hang below an inactive parent and so aren't active in the scene.
    shelf->SetActive(false);
    for (auto _ : state) {
        const Ref<SceneObject> copy = SceneObject::Clone(*Templates::Find(path), shelf);
        state.PauseTiming();
        SceneObject::Destroy(copy);
        // Destroyed objects are freed in a step, so one is made here to keep copies from piling
        // up.
        Engine::Step();
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(CopyTemplate, Home, "Scenes/Dashboard")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(CopyTemplate, Level, "Scenes/ZovOrazi")->Unit(benchmark::kMillisecond);

}
