#pragma once

#include <string>
#include <vector>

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
    // The same number is the same deal.
    Result Play(int level, int deal);

private:
    std::string folder_;
};

// Plays every level that many times and prints how often each was won.
int PlayRealGame(int deals, const std::vector<int>& levels);
