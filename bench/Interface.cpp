/*
 * Builds a scene of nested objects by hand and times turning it into a draw list. Nothing steps
 * the engine between passes, so each timed pass walks the same scene and fills the same list
 * again.
 */
#include <benchmark/benchmark.h>

#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"

// A full screen as the frame loop draws it: 500 pictures, 50 texts, a few lifted things.
static void DrawingAScreen(benchmark::State& state) {
    Sprites::AddRoot("content/sprites");
    const char* sprites[] = {"kit/button_go", "icons/coin", "cards/face", "kit/star"};
    for (int i = 0; i < 250; ++i) {
        Ref<SceneObject> parent = SceneObject::Create("parent");
        // Lays the parents out in 25 columns and 10 rows: i = 27 is column 2, row 1, which gives x
        // = -710 and y = -350.
        parent->SetPosition({float(i % 25) * 70 - 850, float(i / 25) * 100 - 450, 0});
        for (int k = 0; k < 2; ++k) {
            Ref<SceneObject> object = SceneObject::Create("picture", parent);
            object->SetSize({60, 60});
            object->Add<Image>()->SetSprite(sprites[(i + k) % 4]);
        }
        if (i % 5) continue;
        Ref<SceneObject> words = SceneObject::Create("words", parent);
        words->SetSize({200, 60});
        words->Add<Text>()->SetText("Level " + std::to_string(i));
        if (i % 50 == 0) parent->Add<Canvas>()->SetOrder(i);
    }
    DrawList list;
    const auto draw = [&] {
        list.Start(Screen::GetView());
        Ui::Draw(list);
    };
    // Untimed passes first, so that the work of a first draw stays out of the figures.
    for (int i = 0; i < 5; ++i) draw(), Sprites::Finish();
    for (auto _ : state) draw();
    Stage::ClearAll();
}
BENCHMARK(DrawingAScreen)->Unit(benchmark::kMicrosecond);
