#include "game/events/stamps/StampCollectionEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionInstance.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/record/NewEventProgress.h"

ENLIST(EventKinds, EventKind::Of<StampCollectionEvent, &EventSlots::StampCollection>(Constants::Event::StampCollection::Id,
                                                                                     "stamp_collection"));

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
    return std::max(EndTime() - GameClock::UtcNow(), TimeSpan());
}

// ---- When it runs ----

DateTime StampCollectionInstance::Start() const {
    const std::optional<DateTime> start = DateTime::Parse(StartDate + " " + StartTime, "yyyy-MM-dd HH:mm");
    if (!start) throw std::invalid_argument("'" + StartDate + " " + StartTime + "' is no start of a collection");
    return *start;
}

void StampCollectionEvent::SetInstanceDetails() { Instances = ExperimentHelper::GetStampCollectionInstanceVariableValue(); }

static Shared<StampCollectionInstance> NextToStart(const StampCollectionEvent::Seasons& seasons, DateTime now) {
    Shared<StampCollectionInstance> next;
    for (const auto& season : seasons)
        if (season->Start() > now && (!next || season->Start() < next->Start())) next = season;
    return next;
}

Shared<StampCollectionInstance> StampCollectionEvent::GetRunningOrNearestEvent() const try {
    if (Instances.empty()) return nullptr;
    const DateTime now = Now();
    if (const auto running = Instances.Find([&](const auto& season) { return season->Start() <= now && now <= season->End(); }))
        return running;
    const auto next = NextToStart(Instances, now);
    return next ? next : Instances.front();
} catch (...) {
    AnalyticsSDK::LogException("GetRunningOrNearestEvent");
    return nullptr;
}

Shared<StampCollectionInstance> StampCollectionEvent::GetNextRunningEventInstance() const try {
    const auto next = NextToStart(Instances, Now());
    return next ? next : GetRunningOrNearestEvent();
} catch (...) {
    AnalyticsSDK::LogException("GetNextRunningEvent");
    return nullptr;
}

static DateTime InUtc(DateTime moment, TimeZoneType zone) {
    return zone == TimeZoneType::UTC ? moment.As(DateTime::Kind::Utc) : moment.ToUtc();
}

DateTime StampCollectionEvent::GetEventStartTime() const {
    const auto season = GetRunningOrNearestEvent();
    return season ? InUtc(season->Start(), StartTz) : DateTime::Min;
}

DateTime StampCollectionEvent::GetEventEndTime() const {
    const auto season = GetRunningOrNearestEvent();
    return season ? InUtc(season->End(), StartTz) : DateTime::Min;
}

TimeSpan StampCollectionEvent::RemainingPlayableEventTime() const {
    return GetEventStartTime() > GameClock::UtcNow() ? TimeSpan() : RemainingPlayableEventTime1();
}

TimeSpan StampCollectionEvent::RemainingPlayableEventTime1() const {
    return std::max(GetEventEndTime() - GameClock::UtcNow(), TimeSpan());
}
