#include "game/events/royalchallenge/VozudChallengeEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/royalchallenge/VozudChallengeEventUserProgress.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/record/NewEventProgress.h"
#include "game/rewards/RewardHelper.h"

ENLIST(EventKinds, EventKind::Of<VozudChallengeEvent, &EventSlots::VozudChallenge>(Constants::Event::VozudChallenge::Id,
                                                                                   Constants::Event::VozudChallenge::Slug));
ENLIST(EventKinds, EventKind::Of<VozudChallengeEvent, &EventSlots::VozudChallengeV2>(Constants::Event::VozudChallengeV2::Id,
                                                                                     Constants::Event::VozudChallengeV2::Slug));

bool LeaderboardRewardItem::IsRewardTypeCoin() const { return RewardHelper::IsRewardTypeCoin(RewardName); }
bool LeaderboardRewardItem::IsRewardTypeInfiniteLife() const { return RewardHelper::IsRewardTypeInfiniteLife(RewardName); }
bool LeaderboardRewardItem::IsTimedReward() const { return RewardHelper::IsTimedReward(RewardName); }
std::string LeaderboardRewardItem::GetDisplayCount() const { return RewardHelper::GetDisplayCount(RewardName, RewardValue); }

// ---- The player's part in it ----

void VozudChallengeEvent::SetUserProgress() {
    UserProgress = FirebaseData::GetVozudChallengeEventUserProgress(
        {.id = Id, .instanceId = EventInstanceId, .experimentId = ExperimentId, .variantId = Variant, .version = Version});
}

// It counts as started only with a group, which the first win brings.
void VozudChallengeEvent::JoinEvent() {
    SetUserProgress();
    const bool hasGroup = UserProgress->IsEventStarted;
    BeginRun();
    UserProgress->IsEventStarted = hasGroup;
}

bool VozudChallengeEvent::IsHelpedBy2x() const { return HasJoined() && !UserProgress->IsEventCompleted; }

std::string VozudChallengeEvent::DooberSprite() const { return RewardHelper::IconOf(Constants::Rewards::LEADERBOARD_TROPHY); }

// ---- Prizes ----

namespace {

void ReportMissingVariant(const char* tag) {
    AnalyticsSDK::LogException(std::invalid_argument("The reward has no variant for this player"), tag);
}

void assignRewardToUser(LeaderboardRewardItem& item, UserType userType) {
    const auto& variant = VariantFor(userType, item.BuyInRewardItem, item.NoBuyInRewardItem, item.NoBuyInWithLivesRewardItem,
                                     item.DefaultRewardItem);
    if (!variant) ReportMissingVariant("assignRewardToUser");
    item.RewardName = variant ? variant->RewardName : Constants::Rewards::UNDO;
    item.RewardValue = variant ? variant->RewardValue : 1;
}

void assignMilestoneRewardToUser(OptionalMilestone& milestone, UserType userType) {
    const UserType payingAs = userType == UserType::EARLY_LEVELS_WITH_LIVES ? UserType::None : userType;
    const std::optional<MilestoneReward>& reward = MilestoneRewards::For(payingAs, milestone.RewardByUserType.value());
    if (!reward) ReportMissingVariant("assignMilestoneRewardToUser");
    milestone.MilestoneReward = reward ? reward->RewardName : Constants::Rewards::UNDO;
    milestone.MilestoneRewardQuantity = reward ? reward->MilestoneRewardQuantity : 1;
    if (reward) milestone.MilestoneRewardType = reward->MilestoneRewardType;
}

void RemoveOptionalRewards(LeaderboardReward& row) {
    row.Rewards.RemoveWhere([](const LeaderboardRewardItem& item) { return item.IsOptionalReward; });
}

}

void VozudChallengeEvent::SetRewardsForUser(UserType userType) try {
    if (RewardsV2.empty()) return;
    for (const Shared<LeaderboardReward>& row : RewardsV2) {
        RemoveOptionalRewards(*row);
        for (LeaderboardRewardItem& item : row->Rewards) assignRewardToUser(item, userType);
        for (OptionalMilestone& milestone : row->OptionalRewards) assignMilestoneRewardToUser(milestone, userType);
    }
    for (Items* items : {&ParticipationRewardsV2, &EntryReward})
        for (LeaderboardRewardItem& item : *items) assignRewardToUser(item, userType);
} catch (...) {
    AnalyticsSDK::LogException("SetMilestoneForUser ");
}

void VozudChallengeEvent::UpdateDataForEvent() try {
    if (RewardsV2.empty()) return;
    EventRewardsV2 = RewardsV2;
    for (const Shared<LeaderboardReward>& row : EventRewardsV2) {
        RemoveOptionalRewards(*row);
        for (const OptionalMilestone& optional : row->OptionalRewards)
            if (MilestoneRewards::IsActive(optional))
                row->Rewards.Add({optional.MilestoneReward, optional.MilestoneRewardQuantity, true});
    }
} catch (...) {
    AnalyticsSDK::LogException("Event.RefreshDataOnEventUpdate");
}

VozudChallengeEvent::Items VozudChallengeEvent::GetLeaderboardReward(int rank) const {
    const auto rankedOr = [rank](const Table& table, const Items& participation) {
        const auto row = table.Find([rank](const Shared<LeaderboardReward>& one) { return one && one->Rank == rank; });
        return row ? row->Rewards : participation;
    };
    if (!GetRewardsV2().empty()) return rankedOr(GetRewardsV2(), ParticipationRewardsV2);
    if (ExperimentHelper::IsNoBuyInEconomyAssigned()) return rankedOr(NoBuyInRewards, NoBuyInParticipationRewards);
    return rankedOr(Rewards, ParticipationRewards);
}
