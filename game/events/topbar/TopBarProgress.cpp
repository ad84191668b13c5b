#include "game/events/topbar/TopBarProgress.h"

#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/rewards/RewardHelper.h"

namespace {

// The won level whose cards count for this run, if there is one
Shared<UserLevelPlayData> LevelFor(const Zadivavor::Event& event) {
    const auto& levelEnd = ServerDataConfig::Player().LevelEndProgressData;
    if (!levelEnd || !levelEnd->ActiveEventIdsAtLevelEnd.Contains(event.Id)) return nullptr;
    const auto end = DateTime::Parse(levelEnd->TopBarEventEndTimeAtLevelEnd, Constants::Time::Format::DATE_TIME);
    const bool isInTime = end && EventClock::UtcNow() <= *end;
    return isInTime && !event.ZuziruzUzazuProgresss()->IsEventCompleted ? levelEnd->LevelPlayData : nullptr;
}

int CardsFor(const Milestone& step, UserLevelPlayData& level) {
    return EventManager::GetMilestoneRequirementCurrency(level, step.MilestoneRequirementCurrency);
}

// The rewards of several milestones, added up by name
struct Collection {
    EventRewardCollectionType type;
    std::string chest;
    List<Reward> rewards;

    void Add(const Reward& reward) {
        if (Reward* same = rewards.Find([&](const Reward& one) { return one.Name == reward.Name; }))
            same->Quantity += reward.Quantity;
        else
            rewards.Add(reward);
    }
};

void AddRewards(List<Collection>& collections, const Milestone& step) {
    const bool isChest = step.MilestoneRewardType == EventRewardCollectionType::Chest;
    const auto type = isChest ? EventRewardCollectionType::Chest : EventRewardCollectionType::AdHoc;
    Collection* collection = collections.Find([&](const Collection& one) { return one.type == type; });
    if (!collection) collection = &collections.emplace_back(type);
    if (isChest) collection->chest = step.MilestoneReward;
    for (const Reward& reward : Reward::AllOf(step)) collection->Add(reward);
}

void MovePastFullStep(Zadivavor::Event& event, FirebaseData::EventUserProgress& run) {
    EventAnalytics::LogMilestoneCompletedEvent(event, run.CurrentMilestoneOrder);
    if (!event.ShouldIncrementCurrentMilestoneOrder()) return;  // it was an optional one
    if (run.CurrentMilestoneOrder >= event.GetMilestonesCount()) {
        run.IsEventCompleted = true;
        EventAnalytics::LogEventEndWithoutLevel(event, Constants::AnalyticsConstants::Home::ALL_MILESTONE_COMPLETE,
                                                run.CurrentMilestoneOrder - 1);
    } else {
        ++run.CurrentMilestoneOrder;
        run.MilestoneRequirementAchieved = 0;
    }
}

// Analytics count no seconds of a period that comes by itself.
void LogClaims(const Zadivavor::Event& event, const Collection& collection) {
    for (const auto& reward : collection.rewards) {
        const bool isCounted = collection.type == EventRewardCollectionType::Chest || !RewardHelper::IsTimedReward(reward.Name);
        EventAnalytics::LogRewardClaimedEconomy(
            event,
            {reward.Name, isCounted ? reward.Quantity : 0, collection.type, EventManager::GetRewardCurrentCount(reward.Name), 0},
            std::max(event.ZuziruzUzazuProgresss()->CurrentMilestoneOrder - 1, 0));
    }
}

}

TopBarProgress TopBarProgress::TakeIn(Zadivavor::Event& event) {
    event.SetUserProgress();
    const Shared<UserLevelPlayData> level = LevelFor(event);
    if (!level) return {};
    FirebaseData::EventUserProgress& run = *event.ZuziruzUzazuProgresss();
    const Shared<Milestone> first = event.GetCurrentMilestone();
    TopBarProgress progress{.Cards = CardsFor(*first, *level), .AreDoubled = level->Is2xPowerActivated};
    if (progress.Cards < 1) return {};
    EventAnalytics::LogDooberCollected(event, first->MilestoneRequirementCurrency, progress.Cards, {}, run.CurrentMilestoneOrder);

    List<Collection> collections;
    OneSave::Of([&] {
        while (!run.IsEventCompleted) {
            const Shared<Milestone> step = event.GetCurrentMilestone();
            const int cards = CardsFor(*step, *level), achieved = event.GetCurrentMilestoneRequirementAchieved();
            if (cards < 1) break;
            const int used = std::min(cards, step->MilestoneRequirement - achieved);
            run.MilestoneRequirementAchieved += used;
            EventManager::UseMilestoneRequirementCurrency(*level, step->MilestoneRequirementCurrency, used);
            progress.Fills.Add({step, achieved + used});
            if (!progress.Fills.back().IsFull()) break;
            AddRewards(collections, *step);
            MovePastFullStep(event, run);
        }
        for (const Collection& collection : collections)
            progress.RewardsCollectionList.Add({collection.chest, Pay(collection.rewards)});
    });
    for (const Collection& collection : collections) LogClaims(event, collection);
    return progress;
}

bool TopBarProgress::HasLevelFor(const Zadivavor::Event& event) { return bool(LevelFor(event)); }

bool TopBarProgress::WouldReachMilestone(const Zadivavor::Event& event) {
    const Shared<UserLevelPlayData> level = LevelFor(event);
    if (!level) return false;
    const Shared<Milestone> step = event.GetCurrentMilestone();
    return event.GetCurrentMilestoneRequirementAchieved() + CardsFor(*step, *level) >= step->MilestoneRequirement;
}
