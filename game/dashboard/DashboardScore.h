#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

// The wallet at home: changes the player's coins, stars and trophies in the record and tells the counters. It never saves.
class DashboardScore : public Component {
public:
    static inline Ref<DashboardScore> Instance;
    // The totals of coins, stars and trophies, and the seconds in which a coin counter shall get there
    static inline Event<int, int, int, float> OnScoreUpdate;

    void AddCoins(int CoinCount, float coinsDuration);
    void AddCoinsSilently(int coins);  // the counters show them with the next change
    void AddCoinsViaCheat(int CoinCount);
    void DeductCoins(int CoinCount);    // may leave a debt
    void DecreaseCoins(int CoinCount);  // stops at 0
    void AddStars(int StarCount);
    void DeductStar(int StarCount);
    void AddTrophy(int Trophy);
    void SetTrophy(int Trophy);

    void RefreshCoinsAndStarsValuesUI() { TellTotals(); }
    void ScoreUpdate(int CoinCount, int StarCount, int TrophiCount, float coinsDuration);

private:
    void OnCreate() override;
    void OnDestroy() override;
    void TellTotals(float coinsDuration = 1);
};
