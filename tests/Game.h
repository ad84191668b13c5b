#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

class Server;

// The whole game for a test: without a window, on a clock that the test moves, with fresh data and its own server.
//   Game game;
//   game.Tap("SpinBtn");
//   game.Pass(2.5);
//   EXPECT_TRUE(game.Sees("Level 3"));
class Game {
public:
    Game();
    ~Game();
    Game(const Game&) = delete;

    // Frames of 1/60 second. Requests and work on other threads finish within.
    void Pass(double seconds);
    // Until it holds, at most that long; tells whether it did.
    template <class Test>
    bool Until(Test holds, double seconds = 10) {
        for (double passed = 0; !holds(); passed += 1 / 60.0) {
            if (passed > seconds) return false;
            Pass(1 / 60.0);
        }
        return true;
    }

    // Taps the middle of what is shown under this name ("Popup/CloseBtn" is one below the other), where the player would.
    // The test fails when there is no such thing or when something else lies on it.
    void Tap(std::string_view name);
    void Back();

    Ref<SceneObject> Find(std::string_view name) const;  // what is active in the scene; none when there is none
    bool Sees(std::string_view text) const;               // somewhere on the screen
    std::string Screen() const;                           // all that is active, for messages

    void Picture(const std::string& path) const;

    Server& Backend() { return *server_; }
    std::string DataFolder() const { return folder_; }

private:
    std::string folder_;
    Server* server_ = nullptr;
};
