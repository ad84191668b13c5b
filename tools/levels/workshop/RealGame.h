#pragma once

#include <string>

// Plays levels in the real game, without a window: by its own hints, with card values as its difficulty chooses them. No
// boosters, no streak rewards, no help when the talon is empty.
class RealGame {
public:
    RealGame();
    ~RealGame();

    struct Result {
        bool isWon = false;
        std::string trouble;  // a fault of the game; empty when all went well
        int moves = 0;
        int left = 0;        // cards on the table
        double seconds = 0;  // of playing time
    };
    // This document is the level from now on, in place of a built-in or a downloaded one.
    void Use(int level, const std::string& document);

    // The same number is the same deal.
    Result Play(int level, int deal);
    Result PlayPuzzle(int number, const std::string& document, int deal);  // one of the dog's
    // Levels that were dealt the same cards would be lucky together.
    static int DealOf(int level, int attempt) { return level * 10'000 + attempt; }

    // What the remote config says of a level
    enum class Grade { Plain, Hard, SuperHard, Bonus };
    static Grade GradeOf(int level);
    static int EaseOf(int level);

private:
    std::string folder_;
};
