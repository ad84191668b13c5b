#include "game/events/jigsaw/popup/RewardFlight.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/PuzzleTokenHUD.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/Shows.h"

namespace RewardFlight {

static Task<> FlyTokens(Payment paid, Ref<RewardCell> cell, Ref<PuzzleTokenHUD> counter) {
    co_await counter->PuzzleToHUDBezierAnimation(cell->Rewards);
    paid.Land(cell->RewardName);
}

Task<> SendOff(Payment paid, Ref<SceneObject> cells, Manner manner) {
    for (const Ref<RewardCell>& cell : cells->GetAllBelow<RewardCell>()) {
        if (!cell->IsOn()) continue;
        if (RewardHelper::IsRewardTypeCoin(cell->RewardName))
            AnimateCoinsToHUDForRewards(paid, cell->Rewards, manner.CoinDelay);
        else if (manner.Tokens && RewardHelper::IsRewardTypeJigsawPuzzlePiece(cell->RewardName))
            manner.Tokens->Run(FlyTokens(paid, cell, manner.Tokens));
        else
            AnimateInventoryRewardsToHUD(paid, cell, cell->RewardName, 0.25f, manner.LifeScale);
        co_await Seconds(0.125);
    }
    co_await Seconds(paid.Coins() > 0 ? manner.WaitWithCoins : manner.WaitWithoutCoins);
    paid.LandAll();
}

Task<> OpenEnvelopes(Payment paid) {
    if (std::ranges::none_of(paid.Rewards(), RewardHelper::IsRewardTypeStampEnvelope, &Reward::Name)) co_return;
    JigsawScreens::FreeInput();
    co_await StampCollectionRewardController::ShowRewardAndWait();
}

void LogViewed(const SceneObject& screen, const List<Reward>& rewards) {
    const auto timed = std::ranges::count_if(rewards, RewardHelper::IsTimedReward, &Reward::Name);
    AnalyticsSDK::LogUIViewedEvent(screen, "event", {}, {}, {}, rewards.Count() - static_cast<int>(timed),
                                   static_cast<float>(timed));
}

}
