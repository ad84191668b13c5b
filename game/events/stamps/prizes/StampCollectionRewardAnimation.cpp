#include "game/events/stamps/prizes/StampCollectionRewardAnimation.h"

#include "game/events/stamps/PackReward.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/Shows.h"

COMPONENT(StampCollectionRewardAnimation);

void StampCollectionRewardAnimation::Fill(const List<Reward>& rewards, bool hasTimedApart) {
    List<Reward> ordinary, timed;
    for (const Reward& reward : rewards)
        (hasTimedApart && RewardHelper::IsTimedReward(reward.Name) ? timed : ordinary).Add(reward);
    for (const auto& [row, inRow] : {std::pair(ItemPanel, ordinary), std::pair(TimedPanel, timed)}) {
        RewardCell::Fill(row, inRow, RewardCell::Label::OneUnit, CellSize);
        row->SetActive(!inRow.empty());
    }
    if (!CountsInFull) return;
    for (const Ref<RewardCell>& cell : Object().GetAllBelow<RewardCell>())
        cell->Initialize(cell->RewardName, PackReward::GetDisplayCount(cell->RewardName, cell->RewardValue));
}

Task<> StampCollectionRewardAnimation::SendOff(Payment paid, std::function<void(const Reward&)> onTakeOff) {
    co_await Seconds(1);
    for (const Ref<RewardCell>& cell : Object().GetAllBelow<RewardCell>()) {
        if (RewardHelper::IsRewardTypeCoin(cell->RewardName))
            AnimateCoinsToHUDForRewards(paid, cell->Rewards, 0.4f);
        else
            AnimateInventoryRewardsToHUD(paid, cell, cell->RewardName);
        co_await Seconds(0.125);
        if (onTakeOff) onTakeOff({cell->RewardName, cell->RewardValue});
    }
}

Task<> StampCollectionRewardAnimation::ShowRewardsAnimation(Payment paid) {
    Fill(paid.Rewards(), false);
    co_await SendOff(paid);
    co_await Seconds(paid.Coins() > 0 ? 2.5 : 1.5);
    Fill({}, false);
}
