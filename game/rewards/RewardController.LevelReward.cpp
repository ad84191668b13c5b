#include "game/rewards/RewardController.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardKind.h"

using namespace Constants::PlayerPrefsKeys;
using ServerDataConfig::PendingLevelReward;
namespace Words = Constants::AnalyticsConstants;

static std::optional<PendingLevelReward>& InRecord() { return ServerDataConfig::Data()->CurrentData->PendingLevelReward; }

// A record that doesn't know of it yet leaves the preferences as they are.
static void FollowRecord() {
    if (!InRecord()) return;
    Preferences::SetInt(LEVEL_REWARD_COINS, InRecord()->Coins);
    Preferences::SetInt(IS_START_COLLECTED, InRecord()->IsStarWaiting);
}
ENLIST(ServerConfig::OnDataRestored, FollowRecord);

static PendingLevelReward& Pending() {
    if (!InRecord()) InRecord() = {Preferences::GetInt(LEVEL_REWARD_COINS), Preferences::GetInt(IS_START_COLLECTED) == 1};
    OneSave::Afterwards(FollowRecord);
    return *InRecord();
}

void RewardController::SetRewardCoins(int coins) {
    if (InRecord() && InRecord()->Coins == coins && Preferences::GetInt(LEVEL_REWARD_COINS) == coins) return;
    OneSave::Of([&] { Pending().Coins = coins; });
}

void RewardController::SetStarWaiting() {
    OneSave::Of([] { Pending().IsStarWaiting = true; });
}

bool RewardController::IsStarWaiting() { return Preferences::GetInt(IS_START_COLLECTED) == 1; }

static void FollowTrophies() {
    if (InRecord() && InRecord()->Trophies) Preferences::SetInt(StaticData::NumOfTrophyCollected, *InRecord()->Trophies);
}
ENLIST(ServerConfig::OnDataRestored, FollowTrophies);

void RewardController::SetTrophiesWaiting(int trophies) {
    const bool isKnown = !InRecord() || InRecord()->Trophies.value_or(trophies) == trophies;
    if (isKnown && TrophiesWaiting() == trophies) return;
    OneSave::Of([&] {
        Pending().Trophies = trophies;
        OneSave::Afterwards(FollowTrophies);
    });
}

int RewardController::TrophiesWaiting() { return Preferences::GetInt(StaticData::NumOfTrophyCollected); }

static void LogLevelWinEconomy(int coins) {
    const auto log = [&](const char* currency, const char* transaction, int value, int total) {
        VezavOrerezAnalytics::LogEconomyWithEocFallback(
            Constants::AnalyticsEvents::LEVEL_WIN, currency, transaction,
            {.kingdom = Words::Game::MAIN,
             .order = std::to_string(RewardController::GetLastLevelWonIndex()),
             .family = std::to_string(RewardController::GetLastLevelWonAttemptCount()),
             .value = value,
             .value2 = float(coins),
             .totalValue = total});
    };
    log(Words::Rewards::COINS, Words::Economy::EARN, coins, ServerDataConfig::TotalCoins());
    log(Words::Rewards::CLUTCH, Words::Economy::SPEND, coins, 0);
    log(Words::Rewards::STARS, Words::Economy::EARN, 1, ServerDataConfig::TotalStars());
}

Payment RewardController::PayLevelReward() {
    List<Reward> rewards{{Constants::Rewards::COINS, Preferences::GetInt(LEVEL_REWARD_COINS)}};
    if (IsStarWaiting() && !ServerDataConfig::IsVezavOrerezRunning()) rewards.Add({RewardKind::Star, 1});
    const Payment paid = Pay(rewards, [] { Pending() = {.Trophies = Pending().Trophies}; });
    LogLevelWinEconomy(paid.Coins());
    return paid;
}

void RewardController::GrantPendingReward() {
    if (IsStarWaiting()) PayLevelReward();
}

int RewardController::StarsOnTheirWay() {
    return Payment::OnItsWay(RewardKind::Star) + (IsStarWaiting() && !ServerDataConfig::IsVezavOrerezRunning());
}
