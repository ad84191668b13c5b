#include "game/events/movienight/MovieNightTrack.h"

#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/movienight/MovieNightEvent.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/OneSave.h"
#include "game/rewards/RewardController.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

namespace MovieNightTrack {

namespace {

constexpr auto GrandReward = Words::Home::GRAND_REWARD;

EventProperties Economy(const MovieNightEvent& event, const std::string& order, int value, int total) {
    return {.kingdom = "event",
            .phylum = EventAnalytics::TagOf(event),
            .analyticsClass = event.Progress().EventStartTimeInUTCString,
            .order = order,
            .value = value,
            .value3 = Words::Home::ADHOC,
            .totalValue = total};
}

void LogTickets(const char* eventName, const char* transaction, const EventProperties& properties) {
    AnalyticsSDK::LogEconomyEvent(eventName, Constants::Rewards::MOVIE_NIGHT_TICKET, transaction, properties);
}

void LogClaim(const MovieNightEvent& event, const MovieNightPack& pack) try {
    const std::string id = EventAnalytics::TagOf(event), start = event.Progress().EventStartTimeInUTCString;
    AnalyticsSDK::LogActivityEvent(
        Events::EVENT, {.kingdom = Words::Home::MILESTONE_COMPLETE, .phylum = id, .family = start, .value = pack.MilestoneOrder});
    for (const Reward& reward : pack.Rewards())
        RewardController::LogEconomyRewardGrant(pack.MilestoneOrder, pack.MilestoneRewardType, id, reward.Name, reward.Quantity,
                                                start, false);
    LogTickets(Events::REWARD_GRANTED, Words::Economy::EARN,
               Economy(event, std::to_string(pack.MilestoneOrder), pack.TicketCount, event.Progress().CollectedTickets));
} catch (...) {
    AnalyticsSDK::LogException("MovieNightEventController.LogMilestoneCompleted");
}

void LogRewardClaimedEconomy(const MovieNightEvent& event, const Reward& reward) {
    EventProperties properties = Economy(event, GrandReward, reward.Quantity, EventManager::GetRewardCurrentCount(reward.Name));
    properties.value2 = 0;
    properties.value3 = NameOf(EventRewardCollectionType::AdHoc);
    AnalyticsSDK::LogEconomyEvent(Events::REWARD_GRANTED, reward.Name, Words::Economy::EARN, properties);
}

}

Payment Claim(const MovieNightPack& pack) {
    const auto event = EventManager::Instance ? EventManager::Instance->GetMovieNightEvent() : nullptr;
    Payment paid = Pay(pack.Rewards(), [&] {
        const auto run = EventManager::StoredProgress(Constants::Event::MovieNight::Id).As<MovieNightEventUserProgress>();
        if (!run) return;
        run->CollectedTickets += pack.TicketCount;
        run->CurrentRewardOrder++;
        if (event && run->CurrentRewardOrder > event->MilestoneCount) run->IsGrandPrizeRewardPending = true;
    });
    if (event) LogClaim(*event, pack);
    return paid;
}

Payment ClaimGrandPrize(const MovieNightEvent& event) {
    MovieNightEventUserProgress& run = event.Progress();
    const int lastMilestone = LastMilestone(event);
    const bool isTimeOver = run.IsEventTimeOver();
    Payment paid = Pay(event.GrandPrize(), [&] {
        run.HasUserWonEvent = true;
        run.IsGrandPrizeRewardPending = false;
        if (isTimeOver) return;
        run.ResetData();
        run.CooldownTimeStamp = float(EventClock::UtcNow().ToUnixSeconds() + event.GetCooldownPeriodAfterEventWinInSeconds());
        OneSave::Afterwards([] { Preferences::SetInt(Constants::PlayerPrefsKeys::SHOW_MOVIE_NIGHT_JEWEL_ICON, 1); });
    });
    for (const Reward& reward : paid.Rewards()) LogRewardClaimedEconomy(event, reward);
    if (!isTimeOver) EventAnalytics::LogEventEnd(event, Words::Home::ALL_MILESTONE_COMPLETE, lastMilestone);
    return paid;
}

void LogGrandPrizeReached(const MovieNightEvent& event) {
    const int tickets = event.Progress().CollectedTickets;
    LogTickets(Events::TICKET_EXCHANGED, Words::Economy::SPEND, Economy(event, std::to_string(event.MilestoneCount), tickets, 0));
    LogTickets(Events::REWARD_GRANTED, Words::Economy::EARN, Economy(event, GrandReward, tickets, 0));
}

int LastMilestone(const MovieNightEvent& event) { return std::min(event.Progress().CurrentRewardOrder, event.MilestoneCount); }

}
