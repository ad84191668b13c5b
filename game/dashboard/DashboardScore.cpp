#include "game/dashboard/DashboardScore.h"

#include <algorithm>

#include "game/ads/AdEventTracker.h"
#include "game/foundation/Balance.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"

COMPONENT(DashboardScore);

using ServerDataConfig::Player;

void DashboardScore::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

void DashboardScore::OnDestroy() { SceneObject::Destroy(Object()); }

void DashboardScore::AddCoins(int CoinCount, float coinsDuration) {
    AddCoinsSilently(CoinCount);
    TellTotals(coinsDuration);
    AdEventTracker::TrackVirtualResourceTransaction(CoinCount, true);
}

void DashboardScore::AddCoinsSilently(int coins) { AddTo(Player().TotolCoins, coins); }

void DashboardScore::AddCoinsViaCheat(int CoinCount) {
    AddCoinsSilently(CoinCount);
    TellTotals(1.25f);
}

void DashboardScore::DeductCoins(int CoinCount) {
    Player().TotolCoins -= CoinCount;
    TellTotals();
    AdEventTracker::TrackVirtualResourceTransaction(CoinCount, false);
}

void DashboardScore::DecreaseCoins(int CoinCount) {
    Player().TotolCoins = std::max(0, Player().TotolCoins - CoinCount);
    TellTotals();
}

void DashboardScore::AddStars(int StarCount) {
    Player().TotolStars += StarCount;
    TellTotals();
}

void DashboardScore::DeductStar(int StarCount) { AddStars(-StarCount); }

void DashboardScore::AddTrophy(int Trophy) { SetTrophy(Player().TotalTrophies + Trophy); }

void DashboardScore::SetTrophy(int Trophy) {
    Player().TotalTrophies = Trophy;
    TellTotals();
}

void DashboardScore::TellTotals(float coinsDuration) {
    ScoreUpdate(ServerDataConfig::TotalCoins(), ServerDataConfig::TotalStars(), ServerDataConfig::TotalTrophies(), coinsDuration);
}

void DashboardScore::ScoreUpdate(int CoinCount, int StarCount, int TrophiCount, float coinsDuration) {
    OnScoreUpdate(CoinCount, StarCount, TrophiCount, coinsDuration);
}
