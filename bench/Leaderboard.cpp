/*
 * Opens the leaderboard popup in a headless engine, fills it with simulated players and times
 * whole frames while the list moves. The frame lambda sets the scroll position, then steps and
 * draws, and serves both the untimed warm-up and the measured loop. The engine has to run and the
 * popup be active before the data goes in, and the photos are written before the list asks for
 * them.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "backend/Population.h"
#include "engine/Engine.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Stage.h"
#include "engine/ui/ScrollView.h"
#include "game/foundation/constants/Files.h"
#include "game/foundation/constants/Resources.h"
#include "game/social/leaderboard/GlobalLeaderboardPopup.h"
#include "game/social/pictures/ProfilePicture.h"
#include "game/widgets/RecyclingList.h"

static void PutPhotoOnDisk(const Backend::SimulatedPlayer& player) {
    const std::string folder = Constants::File::GetFilePath(Constants::File::GlobalLeaderboardProfilePictureCache);
    Files::Write(folder + "/" + ProfilePicture::FileName(player.UniqueId),
                 ProfilePicture::Decode(Backend::Population::Portrait(player.Number))->ToPng());
}

// The whole frame of a list of 1,000, with its photos on the disk, that moves by so many units a frame: 50 is a hard flick, and 0
// stands for the buttons that jump from end to end. Scrolling is to cost 0.3 ms a frame at most.
static void ScrollingTheLeaderboard(benchmark::State& state) {
    const std::string folder = std::filesystem::temp_directory_path() / "dozarodev-bench-leaderboard";
    Screen::OpenHidden();
    Engine::StartHeadless(folder);
    Templates::MakeScene("Startup/Persistent");
    // Has to come before the loop below, or this clearing would take the photos just written.
    Engine::Step();  // which clears away the photos of earlier runs
    const Ref<SceneObject> popup = SceneObject::Clone(*Templates::Find("Popups/GlobalLeaderboard/GlobalLeaderboardPopup"));
    popup->SetActive(true);

    GlobalLeaderboardUsers users;
    for (const auto& player : Backend::Population::All(DateTime(2027, 3, 5))) {
        const Look& look = player.Look;
        const ProfileData profile{
            .FrameID = look.FrameID, .AvatarID = look.AvatarID, .NameStyleID = look.NameStyleID, .BadgeID = look.BadgeID};
        // Players with another avatar get no file, as only this one stands for a photo of their
        // own.
        if (look.AvatarID == Constants::Resources::Images::Social::FB_AVATAR) PutPhotoOnDisk(player);
        // Count() is read before Add runs, so levels fall by one from place to place: 1100, 1099,
        // and 101 for the thousandth player.
        users.Add(MakeShared<GlobalLeaderboardUser>(GlobalLeaderboardUser{.uniqueId = player.UniqueId,
                                                                          .imageUrl = player.PictureUrl,
                                                                          .UserName = look.UserName,
                                                                          .currentLevel = 1100 - users.Count(),
                                                                          .profileData = profile}));
    }
    GlobalLeaderboardPopup& board = *popup->Get<GlobalLeaderboardPopup>();
    board.SetDataVirtualized(users);

    ScrollView& view = board.Rows->View();
    DrawList list;
    constexpr int FramesOfAJump = 20;
    double way = 0;
    int frames = 0;
    const auto frame = [&] {
        // Measured in heights of the content: with a content of 100,000 units, an argument of 50
        // adds 0.0005 a frame. With the argument 0 it stays at 0, which picks the jumps below.
        way += double(state.range(0)) / view.Content()->Size().y;
        if (way > 0)
            view.SetPositionY(float(std::abs(1 - std::fmod(way, 2))));
        else if (frames++ % FramesOfAJump == 0)
            view.Position().y > 0.5f ? board.ScrollToBottomQuick() : board.ScrollToTopQuick();
        Engine::Step();
        Engine::Draw(list, Screen::GetView());
    };
    // For the jumps this makes 15 of them ahead of the timing, at frames 0, 20 and so on up to
    // 280.
    for (int i = 0; i < 300; ++i) frame(), Sprites::Finish();
    for (auto _ : state) frame();
    Stage::ClearAll();
    std::filesystem::remove_all(folder);
}
BENCHMARK(ScrollingTheLeaderboard)->Arg(50)->Arg(150)->Arg(0)->Unit(benchmark::kMicrosecond);
