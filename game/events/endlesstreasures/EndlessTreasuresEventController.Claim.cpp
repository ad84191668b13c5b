#include "game/events/endlesstreasures/EndlessTreasuresEventController.h"

#include "engine/motion/Animator.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/events/endlesstreasures/EndlessTreasuresPopupMapper.h"
#include "game/events/endlesstreasures/EndlessTreasuresPopupPack.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/foundation/constants/Animations.h"
#include "game/rewards/RewardController.h"

using namespace Constants::ANIMATIONS;

static constexpr double ChestRewardAnimDuration = 1.17;

// Pays the packs from the current one on and moves past them, in one save.
Payment EndlessTreasuresEventController::Take(const List<EndlessPack>& packs, const std::function<void()>& mark) {
    EndlessTreasuresEventUserProgress& run = Treasures().Progress();
    const int first = run.CurrentRewardOrder;
    List<Reward> rewards;
    for (const EndlessPack& pack : packs) std::ranges::copy(pack.Rewards(), std::back_inserter(rewards));
    Payment paid = Pay(rewards, [&] {
        run.CurrentRewardOrder += packs.Count();
        if (mark) mark();
    });
    for (int order = first; const EndlessPack& pack : packs) {
        for (const Reward& reward : pack.Rewards())
            RewardController::LogEconomyRewardGrant(pack.MilestoneOrder, pack.MilestoneRewardType, event_->Id, reward.Name,
                                                    reward.Quantity, run.EventStartTimeInUTCString, order > first);
        EventAnalytics::LogMilestoneCompletedEvent(Treasures(), order++);
    }
    return paid;
}

void EndlessTreasuresEventController::ClaimFreePack() {
    const int order = Treasures().Progress().CurrentRewardOrder;
    claim_ = Run(ClaimAnimSeqence(order, 1, Take({View().PopupPacks[0]->Pack})));
}

// Who pays when the event's time is over gets the free packs behind this one as well: there is no time left to claim them.
Task<> EndlessTreasuresEventController::ClaimBoughtPack(std::function<void()> handOver) {
    co_await opening_;
    if (!event_) co_return;
    const EndlessTreasuresEvent& event = Treasures();
    const bool isTimeOver = IsEventTimerCompleted();
    const int order = event.Progress().CurrentRewardOrder;
    List<EndlessPack> packs{event.GetNthEndlessTreasureReward(order)};
    while (isTimeOver && packs[0].IsPaid() && packs.Count() < event.EndlessPacks.Count()) {
        const EndlessPack next = event.GetNthEndlessTreasureReward(order + packs.Count());
        if (next.IsPaid()) break;
        packs.Add(next);
    }
    Payment paid = Take(packs, handOver);
    if (IsPopupShown()) claim_ = Run(ClaimAnimSeqence(order, packs.Count(), std::move(paid)));
    co_await claim_;
    if (isTimeOver) ResetEvent();
}

Task<> EndlessTreasuresEventController::ClaimAnimSeqence(int order, int count, Payment paid) try {
    for (const int last = order + count; order < last;) {
        {
            const Hold collecting(IsRewardCollectionAnimPlaying);
            const Ref<EndlessTreasuresPopupPack> first = View().PopupPacks[0];
            co_await All(first->PlayClaimed(), PlayRewardCollectionAnim(first->Pack));
            paid.LandAll();
            if (first->Pack.DoesPackHaveEnvelopeReward()) co_await StampCollectionRewardController::ShowRewardAndWait();
        }
        const Hold shuffling(IsShuffleAnimStillPlaying);
        View().PopupPacks[1]->DropLock();
        co_await PlayShuffle();
        PopulatePackData(++order);
    }
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresPopupPack.ClaimAnimSeqence");
}

// A chest gives up its rewards in groups.
Task<> EndlessTreasuresEventController::PlayRewardCollectionAnim(EndlessPack pack) {
    const EndlessTreasuresPopupMapper& view = View();
    const List<Reward> rewards = pack.Rewards();
    const int slots = view.RewardsImagesClaimAnim.Count();
    const char* state = pack.IsBundle()  ? ENDLESS_TREASURES_3_REWARDS_ANIM
                        : pack.IsChest() ? ENDLESS_TREASURES_CHEST_REWARD_ANIM
                                         : ENDLESS_TREASURES_1_REWARD_ANIM;
    for (int first = 0; first < rewards.Count(); first += slots) {
        view.RewardAnimator->Object().SetActive(true);
        PackView::ShowIcons(view.RewardsImagesClaimAnim, rewards, first, slots);
        AudioManager::Instance->Play_StarCollectClip();
        view.RewardAnimator->Play(state, 0);
        co_await Seconds(ChestRewardAnimDuration);
        view.RewardAnimator->Object().SetActive(false);
    }
}
