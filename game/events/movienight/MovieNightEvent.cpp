#include "game/events/movienight/MovieNightEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/events/shared/WeeklyInstances.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/NewEventProgress.h"

ENLIST(EventKinds, EventKind::Of<MovieNightEvent, &EventSlots::MovieNight>(Constants::Event::MovieNight::Id,
                                                                           Constants::Event::MovieNight::Slug));

void MovieNightEvent::SetUserProgress() {
    UserProgress = FirebaseData::GetEventUserProgressForMovieNight(Zadivavor::EventVersionDetails::Of(*this));
}

MovieNightEventUserProgress& MovieNightEvent::Progress() const { return *UserProgress.As<MovieNightEventUserProgress>(); }

void MovieNightEvent::SetInstanceDetails() try {
    List<Shared<EventBase>> schedules;
    for (const Shared<MovieNightEvent>& instance : Instances) schedules.Add(instance);
    const auto adopted = WeeklyInstances::Adopt(*this, schedules).As<MovieNightEvent>();
    if (adopted && adopted->EventStartConditions) EventStartConditions = adopted->EventStartConditions;
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEvent.SetInstanceDetails");
}

bool MovieNightEvent::CheckEntryCondition() const try {
    if (!EventStartConditions) return false;
    if (!EventStartConditions->ShouldShowToPaidUser && ServerDataConfig::IsAPaidUser()) return false;
    const int limit = EventStartConditions->MaxWalletLimit;
    if (limit != -1 && ServerDataConfig::TotalCoins() > limit) return false;
    return !ServerDataConfig::IsNoAdsOfferRunning();
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEvent.CheckEntryCondition");
    return false;
}

// ---- What it pays ----

void MovieNightEvent::SetRewardsForUser(UserType userType) try {
    if (MovieNightPacks.empty()) return;
    for (Milestone& pack : MovieNightPacks) MilestoneRewards::Choose(userType, pack);
    if (MovieNightGrandPrize) MilestoneRewards::Choose(userType, *MovieNightGrandPrize);
    for (auto* optionals : {&OptionalMilestones, &OptionalGrandPrizeMilestones})
        for (Milestone& optional : *optionals) MilestoneRewards::Choose(userType, optional);
    UpdateDataForEvent();
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEvent.SetRewardsForUser");
}

void MovieNightEvent::UpdateDataForEvent() try {
    packs_ = MilestoneRewards::WithOptional(MovieNightPacks, OptionalMilestones, MilestoneRewards::AsItsBehaviour);
    if (!MovieNightGrandPrize || OptionalGrandPrizeMilestones.empty()) return;
    MovieNightGrandPrizePack& prize = MovieNightGrandPrizeUpdated.emplace(*MovieNightGrandPrize);
    for (const OptionalMilestone& optional : OptionalGrandPrizeMilestones) {
        const int place = optional.MilestoneOrder - 1;
        if (!MilestoneRewards::IsActive(optional) || !prize.NestedRewards.Has(place)) continue;
        prize.NestedRewards[place] = optional.MilestoneReward;
        prize.NestedRewardsQuantity[place] = optional.MilestoneRewardQuantity;
    }
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEvent.UpdateDataForEvent");
}

MovieNightPack MovieNightEvent::GetNthMovieNightReward(int n) const try {
    if (n < 1) AnalyticsSDK::LogException(std::invalid_argument("Invalid N value (is negative)"), "GetNthMovieNightReward");
    return packs_[n - 1];
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEventController.GetNthMovieNightReward");
    auto pack = StandByPack<MovieNightPack>();
    pack.MilestoneOrder = n;  // so that it can be taken, and the track goes on
    return pack;
}

List<Reward> MovieNightEvent::GrandPrize() const {
    const auto& prize = MovieNightGrandPrizeUpdated ? MovieNightGrandPrizeUpdated : MovieNightGrandPrize;
    return prize ? Reward::AllOf(prize->NestedRewards, prize->NestedRewardsQuantity) : List<Reward>();
}
