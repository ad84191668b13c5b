#include "game/match/PlayingScore.h"

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "game/ads/AdEventTracker.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Balance.h"
#include "game/foundation/StaticData.h"
#include "game/hud/StreakMeter.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Economy.h"

COMPONENT(PlayingScore);

using ServerDataConfig::Player;

void PlayingScore::OnCreate() {
    if (Instance)
        SceneObject::Destroy(*this);
    else
        Instance = this;
}

void PlayingScore::OnStart() { Notify(); }

void PlayingScore::Notify() {
    ScoreUpdate(ServerDataConfig::TotalCoins(), ServerDataConfig::TotalStars(), ServerDataConfig::TotalTrophies());
}

int PlayingScore::GetCardMatchCoinCount(int needIncremented) {
    if (!ExperimentHelper::IsNoBuyInEconomyAssigned()) return needIncremented + StreakCount();
    const FirebaseData::LevelCostData& costs = FirebaseData::GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex());
    return costs.GetValidMoveStart() + costs.GetValidMoveIncr();
}

void PlayingScore::AddMistake() {
    ++CurrentLevelMistakeCounts;
    if (ServerDataConfig::CurrentLevelIndex() > 5) IsMistakeManipulated = true;
    MistakeCounts = Preferences::GetInt(StaticData::Mistakes) + 1;
    Preferences::SetInt(StaticData::Mistakes, MistakeCounts);
}

void PlayingScore::AddCoinsSilently(int count) { AddTo(Player().TotolCoins, count); }

void PlayingScore::AddCoins(int count) {
    AddCoinsSilently(count);
    Notify();
    AdEventTracker::TrackVirtualResourceTransaction(count, true);
}

void PlayingScore::DeductCoins(int count) {
    Player().TotolCoins -= count;
    Notify();
    AdEventTracker::TrackVirtualResourceTransaction(count, false);
}

void PlayingScore::AddStars(int count) {
    Player().TotolStars += count;
    Notify();
}

void PlayingScore::AddTrophy(int count) {
    Player().TotalTrophies += count;
    Notify();
}

// ---- What a level is meant to pay ----

int PlayingScore::Get_Credits(int target) const {
    const int streaks = StreakMeter::Instance->Streak_Total;
    const auto between = [target](float from, float to) { return int(Random::Between(from * target, to * target)); };
    if (streaks < 0) return between(0.03f, 0.20f);
    if (streaks == 0) return between(0.20f, 0.35f);
    return streaks == 1 ? between(0.35f, 0.55f) : between(0.55f, 0.75f);
}

void PlayingScore::Level_Complete(bool isWon) {
    const int target = int(Random::Between(1.05f * Entry_Fee, 1.35f * Entry_Fee));
    Credit_Collected_Coins = Get_Credits(target);
    if (isWon) Level_Cleared_Coins = target - Credit_Collected_Coins;
}
