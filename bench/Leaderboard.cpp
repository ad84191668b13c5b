#include <benchmark/benchmark.h>

#include <filesystem>

#include "backend/Population.h"
#include "engine/Engine.h"
#include "engine/content/Templates.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Stage.h"
#include "engine/ui/ScrollView.h"
#include "game/social/leaderboard/GlobalLeaderboardPopup.h"
#include "game/widgets/RecyclingList.h"

// The whole frame of a list of 1,000 that moves by so many units a frame: 50 is a hard flick, and at 2,500 all rows are new in
// every frame. Scrolling is to cost 0.3 ms a frame at most.
static void ScrollingTheLeaderboard(benchmark::State& state) {
    const std::string folder = std::filesystem::temp_directory_path() / "dozarodev-bench-leaderboard";
    Screen::OpenHidden();
    Engine::StartHeadless(folder);
    Templates::MakeScene("Startup/Persistent");
    const Ref<SceneObject> popup = SceneObject::Clone(*Templates::Find("Popups/GlobalLeaderboard/GlobalLeaderboardPopup"));
    popup->SetActive(true);

    GlobalLeaderboardUsers users;
    for (const auto& player : Backend::Population::All(DateTime(2027, 3, 5))) {
        const Look& look = player.Look;
        const ProfileData profile{
            .FrameID = look.FrameID, .AvatarID = look.AvatarID, .NameStyleID = look.NameStyleID, .BadgeID = look.BadgeID};
        users.Add(MakeShared<GlobalLeaderboardUser>(
            GlobalLeaderboardUser{.UserName = look.UserName, .currentLevel = 1100 - users.Count(), .profileData = profile}));
    }
    GlobalLeaderboardPopup& board = *popup->Get<GlobalLeaderboardPopup>();
    board.SetDataVirtualized(users);

    ScrollView& view = board.Rows->View();
    DrawList list;
    double way = 0;
    const auto frame = [&] {
        way += double(state.range(0)) / view.Content()->Size().y;
        view.SetPositionY(float(std::abs(1 - std::fmod(way, 2))));
        Engine::Step();
        Engine::Draw(list, Screen::GetView());
    };
    for (int i = 0; i < 300; ++i) frame(), Sprites::Finish();
    for (auto _ : state) frame();
    Stage::ClearAll();
    std::filesystem::remove_all(folder);
}
BENCHMARK(ScrollingTheLeaderboard)->Arg(50)->Arg(2500)->Unit(benchmark::kMicrosecond);
