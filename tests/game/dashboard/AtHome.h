#pragma once

#include <functional>
#include <memory>

#include "tests/Game.h"

// The home screen of a player who came honestly to a level, without the start of the game.
//   AtHome home(12);                               nothing has opened by itself, and the screen is the player's
//   AtHome home(12, prepare, AtHome::WithPopups);  the leaves have just gone, and what is due begins to open
// `prepare` changes what the screen finds: the record, a preference, the trigger (APP_LAUNCH otherwise).
struct AtHome {
    enum Arrival { Quiet, WithPopups };
    using Prepare = std::function<void()>;

    std::unique_ptr<Game> own;
    Game& game;

    explicit AtHome(int level, const Prepare& prepare = nullptr, Arrival arrival = Quiet);
    // In one of several lives: Game::Live([](Game& game) { AtHome home(game, 12); ... }, AtHome::Persistent);
    static constexpr auto Persistent = "Startup/Persistent";
    AtHome(Game& running, int level, const Prepare& prepare = nullptr, Arrival arrival = Quiet);

    void Arrive(Arrival arrival = WithPopups);  // once more, as from a level
    void Rest();                                // past whatever opens, as the word `home` of the stories

private:
    void Begin(int level, const Prepare& prepare, Arrival arrival);
};

// For tests of levels, to be asked again and again: a player who gets home takes the last level's reward and goes straight on to
// the next level, past all popups and without a fee. Tells whether they are in a level.
bool PassHome();
