#include "tests/Game.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "backend/Server.h"
#include "engine/Engine.h"
#include "engine/Journey.h"
#include "engine/Life.h"
#include "engine/content/Templates.h"
#include "engine/device/Device.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/outside/Consent.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Ui.h"
#include "game/foundation/Settings.h"

namespace {

constexpr double FrameSeconds = 1 / 60.0;

// All lives of one test play on it; it is gone when the test ends.
struct Folder {
    std::string path = std::filesystem::temp_directory_path() / "dozarodev-test-XXXXXX";
    Folder() { EXPECT_TRUE(mkdtemp(path.data())); }
    ~Folder() {
        std::error_code none;
        std::filesystem::remove_all(path, none);
    }
};
const std::string& DataFolder() {
    static const Folder folder;
    return folder.path;
}

}

void FailOnUnexpectedProblems() {
    for (const std::string& problem : Problems::Unexpected()) ADD_FAILURE() << "Unexpected problem: " << problem;
    Problems::Clear();
}

Game::Game(std::string_view scene) {
    Screen::OpenHidden();
    Engine::StartHeadless(DataFolder());
    // Only the tests of the consent form want to meet it.
    if (Consent::Status() == ConsentStatus::Unknown) Consent::MoveTo(PrivacyRegion::NotRequired);
    const bool isFirstLife = !std::filesystem::exists(DataFolder() + "/server");
    server_ = std::make_unique<Server>(DataFolder() + "/server", Device::UtcNow);
    if (isFirstLife) server_->LeaveNothingToChance();
    Settings::Set("game_server", fmt::format("http://127.0.0.1:{}", server_->Start()));
    if (!scene.empty()) EXPECT_TRUE(Templates::MakeScene(scene)) << scene;
}

Game::~Game() {
    Life::LeaveClocks();
    // Routines that are cut off here tell of it, which is no fault of the game.
    FailOnUnexpectedProblems();
    Problems::Expect("Finally: ");
    Stage::ClearAll();
    Routine::StopAll();
}

void Game::Live(const std::function<void(Game&)>& life, std::string_view scene) {
    DataFolder();
    const int result = Life::Live([&] {
        Game game(scene);
        life(game);
        FailOnUnexpectedProblems();
        Life::LeaveClocks();
        Life::End(testing::Test::HasFailure());
        return 0;
    });
    EXPECT_EQ(result, 0) << (result < 0 ? "the game crashed" : "see above");
}

void Game::Pass(double seconds) {
    for (int frames = std::max(1, static_cast<int>(std::lround(seconds / FrameSeconds))); frames > 0; --frames)
        Engine::Step(FrameSeconds);
}

bool Game::Until(const std::function<bool()>& holds, double seconds) {
    for (double passed = 0; !holds(); passed += FrameSeconds) {
        if (passed > seconds) return false;
        Engine::Step(FrameSeconds);
    }
    return true;
}

void Game::Tap(std::string_view nameOrText) {
    const std::string obstacle = Journey::TapOn(nameOrText);
    if (!obstacle.empty()) ADD_FAILURE() << "Tap " << nameOrText << ": " << obstacle << "\n" << Seen();
    Pass(2 * FrameSeconds);
}

void Game::Back() {
    Input::Add({InputEvent::Kind::Back});
    Pass(FrameSeconds);
}

void Game::BeAway(double hours) {
    Engine::BeAway(TimeSpan::FromHours(hours));
    Pass(FrameSeconds);
}

bool Game::Sees(std::string_view nameOrText) const { return static_cast<bool>(Ui::Find(nameOrText)); }
Ref<SceneObject> Game::Find(std::string_view nameOrText) const { return Ui::Find(nameOrText); }
std::string Game::Seen() const { return Journey::Seen(); }

void Game::Picture(const std::string& name) const {
    std::filesystem::create_directories("build/pictures");
    DrawList list;
    Engine::Draw(list, Screen::PictureView());
    Screen::WritePicture("build/pictures/" + name, list);
}
