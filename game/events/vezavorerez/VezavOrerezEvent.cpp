#include "game/events/vezavorerez/VezavOrerezEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/events/vezavorerez/LeagueWeek.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Limits.h"
#include "game/playerdata/record/NewEventProgress.h"

ENLIST(EventKinds, EventKind::Of<VezavOrerezEvent, &EventSlots::VezavOrerez>(Constants::Event::VezavOrerez::Id,
                                                                             Constants::Event::VezavOrerez::Slug));

// ---- What is released ----

std::optional<VezavOrerezWeekData> VezavOrerezEvent::GetCurrentWeekData() const {
    constexpr int MostWeeks = 53;
    int week = LeagueWeekOf(EventClock::UtcNow());
    for (int tries = 0; tries < MostWeeks; tries++, week = week == 1 ? MostWeeks : week - 1)
        if (const auto entry = WeekMaxLevels.find(week); entry != WeekMaxLevels.end()) return entry->second;
    return {};
}

int VezavOrerezEvent::GetEventUnlockLevel() const {
    const auto week = GetCurrentWeekData();
    return week && week->Level <= Constants::Limit::MaxLevels ? week->Level + 1 : -1;
}

int VezavOrerezEvent::GetEventUnlockBundleIndex() const {
    const auto week = GetCurrentWeekData();
    return week ? week->BundleIndex : -1;
}

// ---- The player's week ----

Shared<VezavOrerezEventUserProgress> VezavOrerezEvent::GetNewVezavOrerezEventUserProgress() const {
    return FirebaseData::GetVezavOrerezEventUserProgress(
        {.id = Id, .instanceId = EventInstanceId, .experimentId = ExperimentId, .variantId = Variant, .version = Version});
}

Shared<VezavOrerezEventUserProgress> VezavOrerezEvent::VezavOrerezProgress() const {
    const auto bound = UserProgress.As<VezavOrerezEventUserProgress>();
    return bound && !bound->Id.empty() ? bound : GetNewVezavOrerezEventUserProgress();
}

void VezavOrerezEvent::SetUserProgress() { UserProgress = GetNewVezavOrerezEventUserProgress(); }

bool VezavOrerezEvent::HasUserJoinedEvent() const {
    const auto stored = GetNewVezavOrerezEventUserProgress();
    return stored && stored->HasUserJoined;
}

void VezavOrerezEvent::JoinEvent(int startLevel, int currentRank, std::string leaderboardId, std::string weekId, int levelEnd) {
    SetUserProgress();
    BeginRun();
    VezavOrerezProgress()->ModifyDataWhenJoined(startLevel, currentRank, std::move(leaderboardId), std::move(weekId), levelEnd);
    UserProgress->IsEventCompleted = false;
}

// The week that the player has joined ends although the next has begun.
TimeSpan VezavOrerezEvent::RemainingPlayableEventTime() const {
    const auto progress = VezavOrerezProgress();
    const DateTime storedEnd = progress ? progress->EndTime() : DateTime::Min;
    if (!IsWholeEventDurationPlayable() || storedEnd == DateTime::Min) return EventBase::RemainingPlayableEventTime();
    return std::max(storedEnd - EventClock::UtcNow(), TimeSpan());
}

// ---- Prizes ----

static void AssignRewardToUser(VezavOrerezRewardItem& item, UserType userType) {
    const auto& variant = VariantFor(userType, item.BuyInRewardItem, item.NoBuyInRewardItem, item.NoBuyInWithLivesRewardItem,
                                     item.DefaultRewardItem);
    if (!variant) return;
    item.RewardName = variant->RewardName;
    item.RewardValue = variant->RewardValue;
}

static void SetMilestoneReward(VezavOrerezOptionalReward& currentReward, const VezavOrerezMilestoneReward& userReward) {
    currentReward.MilestoneReward = userReward.RewardName;
    currentReward.MilestoneRewardQuantity = userReward.MilestoneRewardQuantity;
    currentReward.MilestoneRewardType = userReward.MilestoneRewardType;
}

static void AssignMilestoneRewardToUser(VezavOrerezOptionalReward& currentReward, UserType userType) {
    if (!currentReward.RewardByUserType) return;
    if (const auto& variant = MilestoneRewards::For(userType, *currentReward.RewardByUserType))
        SetMilestoneReward(currentReward, *variant);
}

static void RemoveOptionalItems(VezavOrerezReward& entry) {
    entry.Rewards.RemoveWhere([](const VezavOrerezRewardItem& item) { return item.IsOptionalReward; });
}

static bool Holds(const std::optional<VezavOrerezCondition>& condition) {
    return condition && MilestoneRewards::Holds({condition->Type, condition->EventId});
}

void VezavOrerezEvent::SetRewardsForUser(UserType userType) {
    for (const Shared<VezavOrerezReward>& entry : Rewards) {
        RemoveOptionalItems(*entry);
        for (VezavOrerezRewardItem& item : entry->Rewards) AssignRewardToUser(item, userType);
        for (VezavOrerezOptionalReward& optional : entry->OptionalRewards) AssignMilestoneRewardToUser(optional, userType);
    }
    for (VezavOrerezRewardItem& item : ParticipationRewards) AssignRewardToUser(item, userType);
}

void VezavOrerezEvent::UpdateDataForEvent() try {
    if (Rewards.empty()) return;
    EventRewards = Rewards;
    for (const Shared<VezavOrerezReward>& entry : Rewards) {
        RemoveOptionalItems(*entry);
        for (const VezavOrerezOptionalReward& optional : entry->OptionalRewards)
            if (Holds(optional.Condition))
                entry->Rewards.Add({.RewardName = optional.MilestoneReward,
                                    .RewardValue = optional.MilestoneRewardQuantity,
                                    .IsOptionalReward = true});
    }
} catch (...) {
    AnalyticsSDK::LogException("VezavOrerezEvent.UpdateDataForEvent");
}
