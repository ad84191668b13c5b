#include "game/events/stamps/StampCollectionEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/shared/EventCalendar.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionInstance.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/NewEventProgress.h"

ENLIST(EventKinds, EventKind::Of<StampCollectionEvent, &EventSlots::StampCollection>(Constants::Event::StampCollection::Id,
                                                                                     Constants::Event::StampCollection::Slug));

// ---- Rewards ----

static void assignMilestoneRewardForUser(PackReward& packReward, UserType userType) {
    // Beginners have no rewards of their own here.
    if (userType == UserType::EARLY_LEVELS_WITH_LIVES) userType = UserType::None;
    if (const auto& variant = MilestoneRewards::For(userType, packReward.RewardByUserType.value()))
        return packReward.Assign(*variant);
    AnalyticsSDK::LogException(std::invalid_argument("The prize has no reward for this player"), "assignMilestoneRewardForUser");
    packReward.Assign({.RewardName = Constants::Rewards::UNDO, .MilestoneRewardQuantity = 1});
}

void StampCollectionEvent::SetRewardsForUser(UserType userType) try {
    if (Collections.empty()) return;
    const auto assign = [userType](GrandPrizeDetails& prize) {
        assignMilestoneRewardForUser(prize.Reward, userType);
        assignMilestoneRewardForUser(prize.GrandReward, userType);
    };
    std::ranges::for_each(Collections, assign);
    std::ranges::for_each(StarsReward, assign);
    assign(GrandPrize);
} catch (...) {
    AnalyticsSDK::LogException("SetMilestoneForUser");
}

int StampCollectionEvent::MinimumStarsForChestUnlock() const {
    const auto cheapest = std::ranges::min_element(StarsReward, {}, &StarRewardDetails::StarsRequirement);
    return cheapest == StarsReward.end() ? 0 : cheapest->StarsRequirement;
}

// ---- The player's part ----

Shared<StampCollectionEventUserProgress> StampCollectionEvent::GetNewUserProgressForStampCollection() const {
    return FirebaseData::GetEventUserProgressForStampCollection(Zadivavor::EventVersionDetails::Of(*this));
}

Shared<StampCollectionEventUserProgress> StampCollectionEvent::StampCollectionProgress() const {
    const auto attached = UserProgress.As<StampCollectionEventUserProgress>();
    return attached ? attached : GetNewUserProgressForStampCollection();
}

void StampCollectionEvent::SetUserProgress() { UserProgress = GetNewUserProgressForStampCollection(); }

bool StampCollectionEvent::IsPlayed() const {
    const auto album = UserProgress.As<StampCollectionEventUserProgress>();
    return !album || (!album->IsEventOver() && ServerDataConfig::Player().hasSeenStampFTUI && album->HasSeenEventStartPopup);
}

std::string StampCollectionEvent::GetCollectionNameInEnglish() const {
    if (const auto progress = StampCollectionProgress(); !progress->CollectionName.empty()) return progress->CollectionName;
    const auto season = GetRunningOrNearestEvent();
    return season ? season->CollectionName : "";
}

std::string StampCollectionEvent::GetEventIdForAnalytics() const {
    return std::string(Constants::Event::StampCollection::Id) +
           (StampCollectionProgress()->IsGrandCollectionRunning ? "_gc" : "");
}

TimeSpan StampCollectionEventUserProgress::RemainingPlayableEventTime() const {
    if (EndTime() == DateTime::Min) throw std::invalid_argument("'" + EventEndTimeInUTCString + "' is no end of a collection");
    return TimeLeft();
}

// ---- When it runs ----

DateTime StampCollectionInstance::Start() const { return EventCalendar::ReadStart(StartDate, StartTime); }

void StampCollectionEvent::SetInstanceDetails() { Instances = ExperimentHelper::GetStampCollectionInstanceVariableValue(); }

Shared<StampCollectionInstance> StampCollectionEvent::GetRunningOrNearestEvent() const try {
    return EventCalendar::RunningOrNearest(Instances, Now());
} catch (...) {
    AnalyticsSDK::LogException("GetRunningOrNearestEvent");
    return nullptr;
}

Shared<StampCollectionInstance> StampCollectionEvent::GetNextRunningEventInstance() const try {
    const auto next = EventCalendar::NextToStart(Instances, Now());
    return next ? next : GetRunningOrNearestEvent();
} catch (...) {
    AnalyticsSDK::LogException("GetNextRunningEvent");
    return nullptr;
}

DateTime StampCollectionEvent::GetEventStartTime() const {
    const auto season = GetRunningOrNearestEvent();
    return season ? EventCalendar::InUtc(season->Start(), StartTz) : DateTime::Min;
}

DateTime StampCollectionEvent::GetEventEndTime() const {
    const auto season = GetRunningOrNearestEvent();
    return season ? EventCalendar::InUtc(season->End(), StartTz) : DateTime::Min;
}

TimeSpan StampCollectionEvent::RemainingPlayableEventTime() const {
    return GetEventStartTime() > EventClock::UtcNow() ? TimeSpan() : RemainingPlayableEventTime1();
}

TimeSpan StampCollectionEvent::RemainingPlayableEventTime1() const {
    return std::max(GetEventEndTime() - EventClock::UtcNow(), TimeSpan());
}

bool StampCollectionEvent::IsWithinTimeRange() const { return EventCalendar::IsOpen(*this); }
