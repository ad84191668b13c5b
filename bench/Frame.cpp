#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <filesystem>
#include <fstream>

#include "engine/Engine.h"
#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace {

// The engine with templates of its own, as the game starts it.
struct Program {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "dozarodev-bench";

    Program() {
        std::filesystem::create_directories(folder / "templates");
        std::string popup = R"(<use template="kit/Popup" title="btn/btn_play">)";
        for (int i = 0; i < 20; ++i) {  // 200 objects
            popup += fmt::format(R"(<object name="Row{}" at="0 {}" size="800 40"> <Image sprite="kit/tile_open"/>)", i, i * 20);
            for (int j = 0; j < 2; ++j) popup += R"(<use template="kit/Button" text="btn/btn_claim" look="go" size="200 60"/>)";
            popup += R"(<object anchor="left" size="50 50"> <Image sprite="icons/coin"/> </object> </object>)";
        }
        std::ofstream(folder / "templates/Popup.xml") << popup << "</use>";
        static bool started = false;
        if (!std::exchange(started, true)) Engine::StartHeadless((folder / "data").string());
        Content::AddRoot(folder);
    }
    ~Program() {
        Stage::ClearAll();
        Templates::UnloadAll();
        Content::RemoveRoot(folder);
        std::filesystem::remove_all(folder);
    }
};

int CountOf(const SceneObject& object) {
    int count = 1;
    for (const SceneObject* child : object.Children()) count += CountOf(*child);
    return count;
}

// 500 pictures and 50 texts, of which 100 move: all that a frame costs, up to what the graphics card gets.
void WholeFrame(benchmark::State& state) {
    Program program;
    Ref<SceneObject> board = SceneObject::Create("Board");
    std::vector<Ref<SceneObject>> all;
    for (int i = 0; i < 550; ++i) {
        Ref<SceneObject> object = all.emplace_back(SceneObject::Create("Thing", board));
        object->SetPosition({static_cast<float>(i % 25) * 70 - 900, static_cast<float>(i / 25) * 45 - 500, 0});
        object->SetSize({60, 60});
        if (i % 11 == 0)
            object->Add<Text>()->SetText(fmt::format("{}", i));
        else
            object->Add<Image>()->SetSprite(fmt::format("cards/{}", i % 2 ? "back" : "face"));
    }
    for (int i = 0; i < 100; ++i) MoveBy(all[static_cast<size_t>(i) * 5], {100, 0}, 1).BackAndForth();
    DrawList list;
    for (auto _ : state) {
        Engine::Step();
        Engine::Draw(list, Screen::GetView());
    }
    state.counters["corners"] = static_cast<double>(list.Corners().size());
}
BENCHMARK(WholeFrame)->Unit(benchmark::kMicrosecond);

void LoadPopup(benchmark::State& state) {
    Program program;
    for (auto _ : state) {
        Templates::Unload("Popup");
        Templates::Find("Popup");
    }
    state.counters["objects"] = CountOf(*Templates::Find("Popup"));
}
BENCHMARK(LoadPopup)->Unit(benchmark::kMicrosecond);

void ShowPopupAgain(benchmark::State& state) {
    Program program;
    Templates::Find("Popup");
    for (auto _ : state) {
        SceneObject::Destroy(Templates::Make("Popup"));
        Engine::Step();
    }
}
BENCHMARK(ShowPopupAgain)->Unit(benchmark::kMicrosecond);

}
