#include "game/rewards/RewardController.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/remoteconfig/AreaDataV2.h"
#include "game/playerdata/remoteconfig/CrateUnlockReward.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/Shows.h"
#include "game/screens/InputLock.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

static int CoinsOf(const Reward& reward) { return RewardKind::Of(reward.Name).Is == RewardKind::Coins ? reward.Quantity : 0; }

static void LogGranted(const List<Reward>& rewards, const char* kingdom, const std::string& phylum) {
    for (const Reward& reward : rewards) {
        const RewardKind& kind = RewardKind::Of(reward.Name);
        AnalyticsSDK::LogEconomyEvent(Events::REWARD_GRANTED,
                                      kind.Is == RewardKind::Coins ? Constants::Rewards::COINS : kind.Name, Words::Economy::EARN,
                                      {.kingdom = kingdom,
                                       .phylum = phylum,
                                       .value = reward.Quantity,
                                       .value2 = float(CoinsOf(reward)),
                                       .totalValue = kind.Is == RewardKind::PuzzlePiece ? reward.Quantity : kind.Balance()});
    }
}

// ---- A finished area ----

static Task<> ShowAreaChest(Payment paid, bool opensByItself) {
    Hold showing(RewardController::IsAreaCompleteAnimation);
    co_await ShowChest(paid, {.OpensByItself = opensByItself});
}

Running RewardController::PlayAreaComplete(bool IsAutoCollectEnable, FirebaseData::AreaRewardData area) {
    bool& isCollected = ServerDataConfig::GetAreaData()->IsAreaCompleteRewardsCollected;
    if (isCollected) return {};
    area.AddOptionalRewards(true);
    const Payment paid = Pay(Reward::AllOf(area.NestedRewards, area.NestedRewardsQuantity), [&] { isCollected = true; });
    LogGranted(paid.Rewards(), Words::ScreenName::AREA_COMPLETE, std::to_string(ServerDataConfig::CurrentAreaUnlockedIndex()));
    return OfScene()->Run(ShowAreaChest(paid, IsAutoCollectEnable));
}

// ---- All other boxes ----

static Task<> ShowBox(Payment paid, ChestShow show) {
    co_await ShowChest(paid, show);
    RewardController::OfScene()->Run(InputLock::For(1));
    if (std::exchange(RewardController::IsSavedEvents, false))
        RewardController::SetEvent([] { RewardController::OnStoreMustRestart(); }, 0.5f);
    std::exchange(RewardController::SavedEvents, {})();
}

Running RewardController::OnLevelLoseAdWatchReward(bool IsAutoCollectEnable, const List<FirebaseData::AreaRewards>& RewardData) {
    const int before = ServerDataConfig::TotalCoins();
    const Payment paid = AddRewards(RewardData);
    for (const Reward& reward : paid.Rewards())
        VezavOrerezAnalytics::LogEconomyWithEocFallback(Events::AD_REWARD_GRANTED, Constants::Rewards::COINS,
                                                        Words::Economy::EARN,
                                                        {.kingdom = Words::Game::LEVEL_LOSE,
                                                         .value = CoinsOf(reward),
                                                         .value2 = float(CoinsOf(reward)),
                                                         .totalValue = before});
    return OfScene()->Run(ShowBox(paid, {.OpensByItself = IsAutoCollectEnable}));
}

Running RewardController::PurchaseComplete(bool IsAutoCollectEnable, const List<FirebaseData::AreaRewards>& RewardData) {
    return OfScene()->Run(ShowBox(AddRewards(RewardData), {.OpensByItself = IsAutoCollectEnable}));
}

Running RewardController::ShowCrateRewards(const List<FirebaseData::CrateUnlockReward>& rewards,
                                           const std::function<void()>& mark) {
    List<Reward> inCrate;
    for (const FirebaseData::CrateUnlockReward& reward : rewards) inCrate.Add({reward.RewardName, reward.RewardsQuantity});
    const Payment paid = Pay(inCrate, mark);
    LogGranted(paid.Rewards(), Words::ScreenName::CRATE_UNLOCK, Words::Game::GAME_REWARDS);
    return OfScene()->Run(ShowBox(paid, {.OpensByItself = true, .IsOverPopup = true}));
}
