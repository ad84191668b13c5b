/*
 * Times animation at a steady 1/60 second a pass. The clock is stepped first, so that what follows
 * has new time to work with: the tweens alone in one case, a stage with one particle system in the
 * other.
 */
#include <benchmark/benchmark.h>

#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"

// What a frame costs while a hundred cards fly at once.
static void MovingCards(benchmark::State& state) {
    for (int i = 0; i < 100; ++i) {
        Ref<SceneObject> card = SceneObject::Create("card");
        // 25 cards of each kind. Each tween repeats, so the load doesn't run out after its one
        // second.
        switch (i % 4) {
            case 0: MoveTo(card, {500, 300}, 1, Ease::OutBack).BackAndForth(); break;
            case 1: RotateTo(card, 360, 1).Loops(); break;
            case 2: MoveBy(card, {5, 3}, 1).Loops(); break;
            default: ScaleTo(card, 2, 1, Ease::InOutSine).BackAndForth();
        }
    }
    for (auto _ : state) {
        Clock::Step(1 / 60.0);
        Motion::Advance();
    }
    Stage::ClearAll();
}
BENCHMARK(MovingCards);

static void ThousandSparks(benchmark::State& state) {
    Ref<SceneObject> object = SceneObject::Create("sparks");
    // Kept inactive while the fields are set, so that activation finds them in place.
    object->SetActive(false);
    Ref<Particles> sparks = object->Add<Particles>();
    sparks->rate = {1000, 1000};
    sparks->loop = sparks->prewarm = true;
    object->SetActive(true);
    for (auto _ : state) {
        Clock::Step(1 / 60.0);
        Stage::Frame();
    }
    Stage::ClearAll();
}
BENCHMARK(ThousandSparks);
