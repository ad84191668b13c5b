#include "game/rewards/RewardController.h"
#include "engine/data/Preferences.h"
#include "game/foundation/Enlist.h"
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

Payment RewardController::PayLevelReward() {
    List<Reward> rewards{{Constants::Rewards::COINS, Preferences::GetInt(LEVEL_REWARD_COINS)}};
    if (IsStarWaiting() && !ServerDataConfig::IsVezavOrerezRunning()) rewards.Add({RewardKind::Star, 1});
    return Pay(rewards, [] { Pending() = {}; });
}

void RewardController::GrantPendingReward() {
    if (IsStarWaiting()) PayLevelReward();
}

int RewardController::StarsOnTheirWay() {
    return Payment::OnItsWay(RewardKind::Star) + (IsStarWaiting() && !ServerDataConfig::IsVezavOrerezRunning());
}
