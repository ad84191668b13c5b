#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/data/Problem.h"
#include "engine/scene/SceneObject.h"

class Server;

// The whole game for a test: without a window, on a clock that the test moves, with fresh data and its own server.
//   Game game;
//   game.Tap("SpinBtn");
//   game.Pass(2.5);
//   EXPECT_TRUE(game.Sees("Level 3"));
// The device is in the test's hands as well: Device::SetClock(Device::UtcNow().AddDays(1)), Device::SetInternet(false).
class Game {
public:
    // Begins with the first scene, or with another template in its place; "" leaves the scene empty.
    explicit Game(std::string_view scene = FirstScene);
    ~Game();
    Game(const Game&) = delete;

    // Plays in a process of its own, which is ended at once afterwards, as when the player's battery is empty: the next life
    // finds only what is on the disk. For tests that start the game more than once; they make no Game of their own.
    //   Game::Live([](Game& game) { ... });
    //   Game::Live([](Game& game) { ... });
    static void Live(const std::function<void(Game&)>& life, std::string_view scene = FirstScene);

    // Frames of 1/60 second. Requests and work on other threads finish within.
    void Pass(double seconds);
    // Until it holds, at most that long; tells whether it did.
    bool Until(const std::function<bool()>& holds, double seconds = 10);

    // Taps the middle of what is shown under this name ("Popup/CloseBtn" is one below the other) or with this text. The test
    // fails when a finger can't reach it.
    void Tap(std::string_view nameOrText);
    void Back();
    void BeAway(double hours);  // the player puts the game away and comes back

    bool Sees(std::string_view nameOrText) const;
    Ref<SceneObject> Find(std::string_view nameOrText) const;
    std::string Seen() const;                     // all that is on the screen, for messages
    void Picture(const std::string& name) const;  // into build/pictures/

    Server& Backend() { return *server_; }

private:
    static constexpr std::string_view FirstScene = "Scenes/SplashScreen";
    std::unique_ptr<Server> server_;
};

// Ends every test and every life of one: a reported exception, a problem of the engine, a missing picture, sound or text fails
// it. A test that brings one about says so: Problems::Expect("ServerConfig.ReceiveData");
void FailOnUnexpectedProblems();
