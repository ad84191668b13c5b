#pragma once

#include <random>
#include <string>

#include "tests/Game.h"

// Plays the running level by taps, with all the whims of a player: cards that fit and cards that don't, draws, undos and wild
// cards, mostly without waiting for anything to land. Takes some offers to play on if it is rich, and stops at the next. Fails
// the test when the level locks up, when a change isn't noted for the interrupted level, or when a card lies astray once all is
// at rest.
class RandomPlayer {
public:
    RandomPlayer(Game& game, unsigned seed);

    enum class End { NotYet, Win, Offer };
    End Play(int taps = 5000);
    void TapOnce();  // a move or an undo

    // Waits until nothing moves any more. False when the game has taken over instead: with a win, an offer or a blast.
    bool Rest();

    std::string Story() const;  // its last taps and the state of the board, for messages

private:
    bool Chance(int percent) { return static_cast<int>(dice_() % 100) < percent; }
    Ref<SceneObject> Whim();
    Ref<SceneObject> SoundMove();
    void Tap(Ref<SceneObject> target);
    bool Answer(Ref<SceneObject> offer);
    void Wait();
    void Pause();

    Game& game_;
    std::mt19937 dice_;
    int haste_, whims_, playOns_;
    bool isRestless_;
    double movedAt_ = 0;  // when the level last went on, but for naps
    std::vector<std::string> taps_;
};
