#include "game/events/jigsaw/popup/RewardFlight.h"

#include "engine/content/Templates.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/PuzzleTokenHUD.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/Shows.h"
#include "game/widgets/JigsawReward.h"

namespace RewardFlight {

using Constants::PoolKeys::JIGSAW_REWARDS;

void InitializePool() {
    using namespace Constants::PoolSizes;
    const Ref<ObjectPoolManager>& pools = ObjectPoolManager::Instance;
    if (!pools || pools->PoolExists(JIGSAW_REWARDS)) return;
    pools->CreatePool(JIGSAW_REWARDS, Templates::Find("Widgets/JigsawReward"), JIGSAW_REWARDS_INITIAL_SIZE,
                      JIGSAW_REWARDS_MAX_SIZE);
    pools->PreWarmPool(JIGSAW_REWARDS, JIGSAW_REWARDS_PREWARM);
}

static void ReturnRewardsToPool(const SceneObject& parent) {
    for (const Ref<JigsawReward>& item : parent.GetAllBelow<JigsawReward>())
        ObjectPoolManager::Instance->ReturnToPool(JIGSAW_REWARDS, item->Object());
}

void Fill(const Ref<SceneObject>& panel, const List<Reward>& rewards) {
    ReturnRewardsToPool(*panel);
    for (const Reward& reward : rewards) {
        const Ref<SceneObject> item = ObjectPoolManager::Instance->GetFromPool(JIGSAW_REWARDS, panel);
        item->SetSize({panel->Size().y, panel->Size().y});
        item->Get<JigsawReward>()->Setup({.MilestoneReward = reward.Name, .MilestoneRewardQuantity = reward.Quantity});
    }
}

static Task<> FlyTokens(Payment paid, Ref<JigsawReward> item, Ref<PuzzleTokenHUD> counter) {
    item->TrailEffect->SetActive(true);
    co_await counter->PuzzleToHUDBezierAnimation(item->RewardIconAndEffectsParent);
    paid.Land(Constants::Rewards::JIGSAW_PUZZLE_PIECE);
}

Task<> SendOff(Payment paid, Ref<SceneObject> cells, Manner manner) {
    for (const Ref<JigsawReward>& item : cells->GetAllBelow<JigsawReward>()) {
        const std::string name = item->milestone.MilestoneReward;
        item->SparkleEffect->SetActive(false);
        if (RewardHelper::IsRewardTypeCoin(name))
            AnimateCoinsToHUDForRewards(paid, item->RewardIconAndEffectsParent, manner.CoinDelay);
        else if (manner.Tokens && RewardHelper::IsRewardTypeJigsawPuzzlePiece(name))
            manner.Tokens->Run(FlyTokens(paid, item, manner.Tokens));
        else if (RewardHelper::IsRewardTypeStampEnvelope(name))
            item->PlayJigsawPuzzlePieceVanishAnimation();
        else
            AnimateInventoryRewardsToHUD(paid, item->Object(), name, 0.25f, manner.LifeScale);
        co_await Seconds(0.125);
    }
    co_await Seconds(paid.Coins() > 0 ? manner.WaitWithCoins : manner.WaitWithoutCoins);
    paid.LandAll();
    ReturnRewardsToPool(*cells);
}

Task<> OpenEnvelopes(Payment paid) {
    if (!StampCollectionRewardController::HasEnvelope(paid.Rewards())) co_return;
    co_await StampCollectionRewardController::ShowRewardAndWait();
}

void LogViewed(const SceneObject& screen, const List<Reward>& rewards) {
    const auto timed = std::ranges::count_if(rewards, RewardHelper::IsTimedReward, &Reward::Name);
    AnalyticsSDK::LogUIViewedEvent(screen, {.phylum = Constants::AnalyticsConstants::Home::EVENT,
                                            .value = rewards.Count() - static_cast<int>(timed),
                                            .value2 = static_cast<float>(timed)});
}

}
