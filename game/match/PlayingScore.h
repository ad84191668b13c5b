#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

// Counts what the running level earns: the streak, bonus coins and mistakes. Coins and stars that a level gives or takes pass
// through here, so that the screen hears of them.
class PlayingScore : public Component {
public:
    static inline Ref<PlayingScore> Instance;
    static inline Event<int, int, int> OnScoreUpdate;  // coins, stars, trophies

    int TotalStreak = 0;  // cards played since the last draw
    int LevelBonus = 0;
    int CardBonus = 0;
    int StreakBonus = 0;
    int TotalBonus = 0;
    int MistakeCounts = 0;  // over all levels
    int CurrentLevelMistakeCounts = 0;
    bool IsMistakeManipulated = false;

    static int CurrentMistake() { return Instance->CurrentLevelMistakeCounts; }
    static int StreakCount() { return Instance->TotalStreak; }
    static void SetStreakCount(int count) { Instance->TotalStreak = count; }
    // What one played card pays. `needIncremented`: 1 before it is counted in the streak, else 0.
    static int GetCardMatchCoinCount(int needIncremented);

    void ScoreUpdate(int coins, int stars, int trophies) { OnScoreUpdate(coins, stars, trophies); }
    void AddMistake();

    // None of these saves the player record.
    void AddCoins(int count);
    void DeductCoins(int count);
    void AddCoinsSilently(int count);
    void AddStars(int count);
    void DeductStar(int count) { AddStars(-count); }
    void AddTrophy(int count);

    // ---- What a level is meant to pay, in two parts ----

    int Entry_Fee = 0;
    int Credit_Collected_Coins = 0, Level_Cleared_Coins = 0;
    int CoinsAddedFromClosedDeck = 0;
    void Level_Complete(bool isWon);
    int Get_Credits(int target) const;
    void SaveLevelData() { AddCoins(Credit_Collected_Coins + Level_Cleared_Coins); }

private:
    void OnCreate() override;
    void OnStart() override;
    void Notify();
};
