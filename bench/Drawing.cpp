#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <vector>

#include "engine/draw/Bitmap.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"
#include "engine/draw/TextLayout.h"

// A busy screen: 500 sprites, a few of them panels, and 50 texts with rims.
namespace {

struct BusyScreen {
    std::vector<Sprite*> sprites;
    std::vector<TextLayout> texts{50};
    TextStyle style;
    DrawList list;

    BusyScreen() {
        for (int i = 0; i < 40; ++i) {
            const std::string name = fmt::format("bench/{}", i);
            Sprites::Add(name, Bitmap(128, 128));
            sprites.push_back(&Sprites::Find(name));
        }
        style.rim = 4;
        Prepare(1);
        Sprites::Finish();
    }

    void Prepare(float zoom) {
        list.Start(Screen::GetView());
        for (int i = 0; i < 500; ++i)
            list.Draw(*sprites[size_t(i % 40)],
                      Matrix::Move({float(i % 25) * 70 - 900, float(i / 25) * 50 - 500}) * Matrix::Scale({zoom, zoom}),
                      {-60, -60, 120, 120});
        for (int i = 0; i < 50; ++i) {
            texts[size_t(i)].Set("Level 1,234", style, {-150, -40, 300, 80});
            texts[size_t(i)].Draw(list, Matrix::Move({float(i % 5) * 350 - 800, float(i / 5) * 100 - 500}));
        }
    }
};

void PrepareFrame(benchmark::State& state) {
    BusyScreen screen;
    for (auto _ : state) screen.Prepare(1);
    state.counters["corners"] = double(screen.list.Corners().size());
    state.counters["strokes"] = double(screen.list.Strokes().size());
}
BENCHMARK(PrepareFrame)->Unit(benchmark::kMicrosecond);

void CompareWithLastFrame(benchmark::State& state) {
    BusyScreen screen;
    const DrawList last = screen.list;
    for (auto _ : state) benchmark::DoNotOptimize(last == screen.list);
}
BENCHMARK(CompareWithLastFrame)->Unit(benchmark::kMicrosecond);

void ChangingCounter(benchmark::State& state) {
    BusyScreen screen;
    int coins = 0;
    for (auto _ : state) {
        screen.list.Start(Screen::GetView());
        screen.texts[0].Set(fmt::format("{}", 1000000 + ++coins), screen.style, {-150, -40, 300, 80});
        screen.texts[0].Draw(screen.list, {});
    }
}
BENCHMARK(ChangingCounter)->Unit(benchmark::kMicrosecond);

void PaintPicture(benchmark::State& state) {
    BusyScreen screen;
    for (auto _ : state) benchmark::DoNotOptimize(Screen::Paint(screen.list));
}
BENCHMARK(PaintPicture)->Unit(benchmark::kMillisecond);

}
