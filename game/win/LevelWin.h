#pragma once

#include <string>

#include "engine/scene/Component.h"

// A won level in the player's record: what it pays, and all that counts it. It is recorded as soon as the table is empty, so the
// player has it whatever becomes of the celebration.
class LevelWin : public Component {
public:
    static inline Ref<LevelWin> Instance;

    bool isOnLevelCompleteCalled = false;  // the win is in the player's record
    int lastWonLevelDifficultyRewardMultiplier = 1;

    // Works out the reward, for the home screen to give, and records the win. Counts once.
    void UpdateGameState();
    void OnLevelComplete();
    bool IsLevelComplete() const { return isOnLevelCompleteCalled; }

    int GetTalonCoins() const;
    int GetWalletCoins() const;  // the reward, or what the running level has earned so far
    static int GetVezavOrerezShieldCountForWin(int round, int level);
    // Trophies and shields, in the level and when they come home. A level that began under double rewards keeps them to the end.
    static bool IsDoubled();

    // ---- Analytics ----

    struct WonLevel {
        std::string level, attempts;
    };
    static WonLevel GetWonLevel();
    static void LogTalonRewardEconomy(int coinsEarned, int walletValue);
    static void LogLevelRewardEconomy(int coinsEarned, int walletValue);

private:
    void OnCreate() override { Instance = this; }

    void RecordWin();
    void CountWildRushStreak();
    void TakeChallengeTrophies();
    void LogLeaderboardFailedToStartEvent();
    void AdvanceLevel();
};
